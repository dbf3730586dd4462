// What a cell shows: its value, turned into a caption by its editor, a formula, a format and the host.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "expression/computed_fields.h"
#include "platform/com/variant.h"

class CWindowListCell;
struct ICellEditing;

// How far a value is on its way to the caption.
enum class CaptionSteps { Compute, EditorAndCompute, All };

// What the cells of a list share for their captions.
struct CaptionWork {
    using Known = std::map<std::pair<const CWindowListCell*, CaptionSteps>, CVariant>;

    // A cell whose caption is being computed, and what the formula of its column gave.
    struct Computing {
        const CWindowListCell* cell;
        CVariant result;
    };

    CComputedFields fields;
    const CWindowListCell* typedCell = nullptr;  // while a CTypedReading lives
    CVariant typed;
    std::vector<Computing> computing;  // from the outermost

    // One reading of a row: formulas that read the same cell compute it once.
    struct Reading {
        size_t start = 0;  // how many cells were being computed before
        int scopes = 0;    // that are open, one inside of the other
        bool hasCircle = false;
        Known known;
        EXPR::CBudget* budget = nullptr;  // of the formula that all others are read for
    } reading;
};

// While it lives, all cells that are read share what they compute. It must end with the row: values may change then.
class CRowReading {
public:
    explicit CRowReading(CaptionWork& work) : m_reading(work.reading) { m_reading.scopes++; }
    ~CRowReading();
    CRowReading(const CRowReading&) = delete;
    CRowReading& operator=(const CRowReading&) = delete;

private:
    CaptionWork::Reading& m_reading;
};

// While it lives, what somebody is typing counts as the value of its cell: for whoever reads cells for the host.
class CTypedReading {
public:
    CTypedReading(CaptionWork& work, const ICellEditing& editing);
    ~CTypedReading();
    CTypedReading(const CTypedReading&) = delete;
    CTypedReading& operator=(const CTypedReading&) = delete;

private:
    CaptionWork& m_work;
    const CWindowListCell* m_cellBefore;
    CVariant m_before;
};

// The value, or the property of a bar that the cell shows in its place.
CVariant GetEffectiveValue(CWindowListCell& cell);

// The value that a host reads. A computed column follows its row at once, painted or not.
CVariant GetCurrentValue(CWindowListCell& cell);

// The displayed value. Without `format` only the editor and computed fields take part.
// A cell whose value is asked for while it is being computed answers 0.
CVariant GetCaption(CWindowListCell& cell, bool format);

// The displayed value as plain text, without markup.
std::wstring GetCaptionText(CWindowListCell& cell);
// The value of a cell that shows just that: searches needn't read its text. Null where the text is made otherwise.
const VARIANT* GetShownValue(const CWindowListCell& cell);
bool HasCaption(CWindowListCell& cell, std::wstring_view text);  // capitals or not

// The value as the formulas of other cells read it: computed, but neither formatted nor put into words by its editor.
CVariant GetComputedValue(CWindowListCell& cell);
