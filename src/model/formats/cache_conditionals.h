// How the conditional formats make rows and cells look at the moment. It is worked out once for each, until it changes.
#pragma once

#include <unordered_map>
#include <utility>

#include "model/formats/format_index.h"
#include "model/handle_table.h"

class CWindowListCell;

class CCacheConditionals {
public:
    void SetFormats(const ConditionalExpressions& formats);

    void ClearAll();
    void Invalidate(const CWindowListItem& item);  // with its cells

    // Null when no format holds. The answer stays until the next question.
    const TextFontInfo* FormatOf(const CWindowListItem& item) { return Find(item, ovFormatToItems); }
    const TextFontInfo* FormatOf(const CWindowListCell& cell);

    // For a bar without a colour of its own; none when no format gives one. Worked out each time.
    bool HasBarFormats() const { return m_formats.HasBarFormats(); }
    std::optional<OLE_COLOR> GetBarColor(std::wstring_view bar, const CWindowListItem& item) const;
    std::optional<OLE_COLOR> GetBarOverviewColor(std::wstring_view bar, const CWindowListItem& item) const;

private:
    using Look = std::shared_ptr<const TextFontInfo>;
    using Looks = std::vector<std::pair<long, Look>>;  // of the row and of its cells, by what the formats apply to

    const TextFontInfo* Find(const CWindowListItem& item, long applyTo);

    CFormatIndex m_formats;
    std::unordered_map<HITEM, Looks> m_rows;
    unsigned m_changes = 0;
    Look m_answer;
};

// Lays a format over a look: styles add up, everything else that the format sets wins, its colours too.
void MergeFormat(TextFontInfo& look, const TextFontInfo& format);
