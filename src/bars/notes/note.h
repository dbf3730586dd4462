// A remark in the chart: a box beside the bar or the date that it is about, and a line between both.
#pragma once

#include <windows.h>
#include <olectl.h>

#include <array>
#include <optional>
#include <string>

#include "platform/com/variant.h"
#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

class CItemBar;
class CWindowListItem;

// The point that a note is tied to, or its box. Sizes are pixels at 96 DPI.
struct NotePart {
    bool isVisible = true;
    bool hasShadow = false;
    bool canMove = false;  // by the user
    std::wstring text;     // a caption, whose dates are those that the note is tied to
    std::wstring toolTip;
    std::wstring toolTipTitle;
    OLE_COLOR foreColour = SystemColour(COLOR_WINDOWTEXT);
    std::optional<OLE_COLOR> borderColour = SystemColour(COLOR_ACTIVEBORDER);
    std::optional<OLE_COLOR> backColour = SystemColour(COLOR_WINDOW);
    std::optional<long> width;  // in place of what the text needs
    std::optional<long> height;
    long borderSize = 1;
    POINT offset = {};
    long transparency = 0;  // in percent
    long alignment = CenterAlignment;

    void SetText(std::wstring_view newText);  // without one the part hides, unless it has a size of its own
};

struct NoteSettings {
    bool isVisible = true;
    long link = ovNoteLinkStartToEnd;  // NoteLinkTypeEnum: 1 the line, 2 an arrow at the end, 4 at the start
    long linkStyle = ovLinkSolid;
    OLE_COLOR linkColour = 0;
    long linkWidth = 1;
    CVariant data;          // the host's own
    CVariant position{0L};  // see NotePosition
    std::array<NotePart, 2> parts = {NotePart{.isVisible = false}, NotePart{.hasShadow = true, .offset = {0, 18}}};

    // By NotePartEnum; hosts may give any number.
    static size_t IndexOf(long part) { return part < 0 ? 0 : part % 2; }
    NotePart& Part(long part) { return parts[IndexOf(part)]; }
    NotePart& Start() { return parts[0]; }
    NotePart& End() { return parts[1]; }
    const NotePart& Start() const { return parts[0]; }
    const NotePart& End() const { return parts[1]; }
    bool IsSeen() const { return isVisible && (Start().isVisible || End().isVisible); }

    void Limit();  // whoever takes values from outside calls it afterwards
};

// Where along its bar a note is tied: 0.5 is the middle, "E-1" a day before the end, "S2" two days after the start. Of
// a date, the number is the share of its unit.
struct NotePosition {
    enum class From { Share, Start, End } from = From::Share;
    double value = 0;  // a share of the length, or days

    static NotePosition Read(const VARIANT& position);
    CVariant Write() const;
};

class CNote {
public:
    // CNotes makes and ties notes.
    explicit CNote(const VARIANT& id) : m_id(id) {}

    NoteSettings settings;

    const CVariant& GetID() const { return m_id; }
    std::wstring GetKey() const;  // in the collection: 1 and "1" are the same

    CWindowListItem& GetItem() const { return *m_item; }
    CItemBar* GetBar() const { return m_bar; }              // null for a note on a date
    const CVariant& GetTiedTo() const { return m_tiedTo; }  // the date, or the key of the bar as the host gave it
    DATE GetDate() const { return m_tiedTo.Get().date; }    // of a note on a date

private:
    friend class CNotes;

    CVariant m_id;
    CWindowListItem* m_item = nullptr;
    CItemBar* m_bar = nullptr;
    CVariant m_tiedTo;
};
