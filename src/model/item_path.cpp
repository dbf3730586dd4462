/*
 * Turns items into paths and texts back into items. A path is followed one step at a time, each
 * step searching the children of the item found last; that search and the one through the whole
 * list both take their candidates from the caption index. A common loop then goes through the
 * candidates, ruling out by value what it can before it compares written captions. Since a caption
 * may run the host's code, the loop has to cope with items that go while it runs.
 */
#include "model/item_path.h"

#include <algorithm>
#include <cmath>
#include <cwctype>
#include <optional>

#include "model/cell_caption.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/com/converted.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// Writing a number or a date takes much longer than comparing two: only those are written that may read as the caption
// sought.
class CSoughtCaption {
public:
    // Text without a digit leaves number and date empty, which rules out whole numbers, finite
    // reals and dates without writing any of them.
    explicit CSoughtCaption(std::wstring_view text) : m_text(text) {
        if (std::ranges::none_of(text, [](wchar_t c) { return std::iswdigit(c) != 0; })) return;
        const CVariant number = Converted(CVariant(text), VT_R8);
        if (!number.IsEmpty()) m_number = number.Get().dblVal;
        m_date = VariantToDate(CVariant(text));
        // Only a date that is written back exactly as the text can be judged by its distance; with
        // any other spelling, each date in the column has to be written and compared.
        m_isWholeDate = m_date && VariantToText(CVariant::Date(*m_date)) == text;
    }

    bool IsIn(CWindowListCell& cell) const {
        const VARIANT* shown = GetShownValue(cell);
        return (!shown || MayBe(*shown)) && HasCaption(cell, m_text);
    }

private:
    bool MayBe(const VARIANT& shown) const {
        switch (shown.vt) {
            case VT_DATE:
                return MayBeDate(shown.date);
            case VT_I4:
                return m_number && *m_number == shown.lVal;
            case VT_R8:
                return MayBeNumber(shown.dblVal);
            default:
                return true;
        }
    }

    // The system's formats may leave out the day or the century.
    bool MayBeDate(DATE date) const {
        // Years written with two digits make 1925 and 2025 look alike, though they lie 36525 days
        // apart.
        constexpr double Month = 31, AlmostACentury = 36000;
        if (!m_isWholeDate) return m_date.has_value();
        const double distance = std::abs(date - *m_date);
        return distance <= Month || distance >= AlmostACentury;
    }

    // Fifteen digits are written.
    bool MayBeNumber(double number) const {
        // The sum 0.1 + 0.2 misses 0.3 by about 6e-17, far less than 0.3 * 1e-13, so it still goes
        // on to the comparison of texts.
        constexpr double Rounding = 1e-13;
        if (!std::isfinite(number)) return true;
        return m_number && std::abs(number - *m_number) <= std::abs(number) * Rounding;
    }

    std::wstring_view m_text;
    std::optional<double> m_number;
    std::optional<DATE> m_date;
    bool m_isWholeDate = false;
};

// Captions may be computed by the host, which may remove items meanwhile: they are kept by their handles.
template <class Items>
CWindowListItem* FindAmong(const Items& candidates, CWindowListItems& items, long column, std::wstring_view caption) {
    PROTECTDELETEDOBJECT protect;
    const CSoughtCaption sought(caption);
    for (CWindowListItem* item : candidates) {
        CWindowListCell* cell = item->GetCell(column);
        // A removed item has lost its handle, so the lookup fails and the search goes on. This is
        // tested last because the comparison itself may lead to the removal.
        if (cell && sought.IsIn(*cell) && items.IsValidItem(item->GetHandle())) return item;
    }
    return nullptr;
}

}  // namespace

std::wstring GetFullPath(CWindowListItem& item) {
    CWindowListItems& items = item.GetItems();
    PROTECTDELETEDOBJECT protect;
    std::wstring path;
    for (CWindowListItem* at = &item; at; at = items.GetParent(*at)) {
        CWindowListCell* cell = at->GetCell(items.settings.searchColumn);
        if (!cell) return {};
        // Grows from the item upwards: "C", then "B\C", then "A\B\C".
        path = GetCaptionText(*cell) + (at == &item ? L"" : items.settings.pathSeparator) + path;
    }
    return path;
}

CWindowListItem* FindPath(CWindowListItems& items, std::wstring_view path) {
    // A copy, so that all steps are cut by the same separator.
    const std::wstring separator = items.settings.pathSeparator;
    const long column = items.settings.searchColumn;
    if (path.empty() || separator.empty() || !items.GetColumns().IsValidIndex(column)) return nullptr;

    CWindowListItem* at = &items.Root();
    while (true) {
        const size_t end = path.find(separator);
        // At the last step `end` is npos and the whole rest is taken. A separator at the end of
        // the path leaves an empty step, for which nothing is found.
        at = FindChildByCaption(*at, column, path.substr(0, end));
        if (!at || end == path.npos) return at;
        path.remove_prefix(end + separator.size());
    }
}

CWindowListItem* FindChildByCaption(const CWindowListItem& parent, long column, std::wstring_view caption) {
    if (caption.empty()) return nullptr;
    CWindowListItems& items = parent.GetItems();
    return FindAmong(items.CaptionIndex().CandidatesBelow(parent, column, caption), items, column, caption);
}

CWindowListItem* FindCaption(CWindowListItems& items, std::wstring_view caption, long column, long start) {
    return FindAmong(items.CaptionIndex().Candidates(column, caption, std::max(start, 0L)), items, column, caption);
}
