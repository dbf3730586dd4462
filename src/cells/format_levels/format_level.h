// A format level: the short text by which a host arranges columns, captions and groups of them in a header, a cell or
// the rows of the chart. "0/1:64,"Total"[a=1]" shows column 0 above column 1, which is 64 pixels wide, and a caption.
#pragma once

#include <windows.h>

#include <olectl.h>

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct FormatLine;

// Lines below each other. Those at the bottom take their room first.
struct FormatLines {
    std::vector<FormatLine> top;
    std::vector<FormatLine> bottom;
};

enum class FormatKind { Field, Caption, Group };

struct FormatUnit {
    int number = 0;  // in the order of the text, from 1
    FormatKind kind = FormatKind::Field;
    long field = 0;  // the index of a column
    std::wstring caption;
    FormatLines group;

    long size = 0;            // width in pixels at 96 DPI; units without one share what is left
    int borders = 15;         // 1 top, 2 right, 4 bottom, 8 left
    int alignment = 0x10;     // of captions: 0 left, 1 centre, 2 right; 0x00 top, 0x10 middle, 0x20 bottom
    bool wrapsWords = false;  // captions too
    std::optional<OLE_COLOR> backColour = {};
    std::optional<OLE_COLOR> foreColour = {};
};

// Units side by side.
struct FormatLine {
    long height = 0;  // as the width of units
    std::vector<FormatUnit> left;
    std::vector<FormatUnit> right;
};

struct FormatLevel {
    std::map<std::wstring, std::wstring> attributes;  // of the whole, those without a meaning too
    FormatLines lines;

    int Borders() const;                       // that units have unless they say otherwise, in the lowest four bits
    bool HasBorders(bool hasGridLines) const;  // whether any are drawn
    bool ShowsNumbers() const;                 // of its units: for whoever writes the text
    long RowCount() const;                     // how many units stand above each other at most
};

// Nothing where the text arranges nothing, nests too deep or has more units than any screen shows. Mistakes in it cost
// only the pieces that hold them.
std::shared_ptr<const FormatLevel> ParseFormatLevel(std::wstring_view text);
std::wstring WriteFormatLevel(const FormatLevel& level);

// Each field of the level once, from top to bottom and from left to right.
std::vector<long> FieldsOf(const FormatLevel& level);
bool ShowsField(const FormatLevel& level, long field);

// The text with other columns in the same places; as it is written where none changes.
std::wstring ReplaceFields(const std::wstring& text, const std::function<long(long field)>& newField);
// Without that column, where it is gone: those behind it are now numbered one less.
std::wstring WithoutField(const std::wstring& text, long field);
std::wstring SwapFields(const std::wstring& text, long one, long other);
