/*
 * Works out which formats hold for a row or cell and remembers the merged result by item handle
 * and target. Find answers from m_rows if it can, else it evaluates and stores. SetFormats,
 * ClearAll and Invalidate drop entries and raise m_changes, by which Find notices that the ground
 * has shifted during an evaluation. Bar colours bypass the store.
 */
#include "model/formats/cache_conditionals.h"

#include <algorithm>

#include "model/cell.h"
#include "model/item.h"

namespace {

// More than a screen shows. What is dropped is worked out again when it is next seen.
constexpr size_t MaxRows = 1000;

std::shared_ptr<const TextFontInfo> Evaluate(const ConditionalExpressions& formats, const CWindowListItem& item) {
    std::shared_ptr<TextFontInfo> look;
    for (const auto& format : formats) {
        if (!format->EvaluateFor(item)) continue;
        // Made with the first format that holds, so that null means none did.
        if (!look) look = std::make_shared<TextFontInfo>();
        MergeFormat(*look, format->text);
    }
    return look;
}

std::optional<OLE_COLOR> FindColour(const ConditionalExpressions* formats, const CWindowListItem& item,
                                    std::optional<OLE_COLOR> CConditionalExpression::*colour) {
    if (!formats) return std::nullopt;
    // The copy shares ownership of the formats, which keeps them alive if the host replaces them
    // during an evaluation.
    const ConditionalExpressions held = *formats;
    // Searched from the end, as later formats win. A format without this colour is passed over
    // before its condition is evaluated: if the last of three has none, the second is asked next.
    const auto winner = std::find_if(
        held.rbegin(), held.rend(), [&](const auto& format) { return (*format).*colour && format->EvaluateFor(item); });
    return winner == held.rend() ? std::nullopt : (**winner).*colour;
}

}  // namespace

void MergeFormat(TextFontInfo& look, const TextFontInfo& format) {
    MergeTextFontInfo(look, format);
    if (format.backColour) look.backColour = format.backColour;
    if (format.foreColour) look.foreColour = format.foreColour;
}

void CCacheConditionals::SetFormats(const ConditionalExpressions& formats) {
    m_formats = CFormatIndex(formats);
    ClearAll();
}

void CCacheConditionals::ClearAll() {
    m_changes++;
    m_rows.clear();
}

void CCacheConditionals::Invalidate(const CWindowListItem& item) {
    m_changes++;
    m_rows.erase(item.GetHandle());
}

const TextFontInfo* CCacheConditionals::FormatOf(const CWindowListCell& cell) {
    const long column = cell.GetColumnIndex();
    return column < 0 ? nullptr : Find(cell.GetItem(), column);
}

const TextFontInfo* CCacheConditionals::Find(const CWindowListItem& item, long applyTo) {
    const ConditionalExpressions* formats = m_formats.GetTargetFormats(applyTo);
    if (!formats) return nullptr;
    if (const auto row = m_rows.find(item.GetHandle()); row != m_rows.end()) {
        for (const auto& [target, look] : row->second) {
            // A stored null is an answer too: no format holds, and nothing is evaluated again.
            if (target == applyTo) return look.get();
        }
    }
    // Computing a cell may fire an event, where the host changes the row or the formats: then nothing is kept.
    const unsigned changes = m_changes;
    // The index may be replaced meanwhile, so a copy of the list is evaluated. m_answer owns the
    // result, which keeps the returned pointer valid even if nothing is stored.
    m_answer = Evaluate(ConditionalExpressions(*formats), item);
    if (changes == m_changes) {
        // At the limit the whole store is emptied, not just the oldest row.
        if (m_rows.size() >= MaxRows) m_rows.clear();
        m_rows[item.GetHandle()].emplace_back(applyTo, m_answer);
    }
    return m_answer.get();
}

std::optional<OLE_COLOR> CCacheConditionals::GetBarColor(std::wstring_view bar, const CWindowListItem& item) const {
    return FindColour(m_formats.GetBarFormats(bar), item, &CConditionalExpression::barColour);
}

std::optional<OLE_COLOR> CCacheConditionals::GetBarOverviewColor(std::wstring_view bar,
                                                                 const CWindowListItem& item) const {
    return FindColour(m_formats.GetBarFormats(bar), item, &CConditionalExpression::barOverviewColour);
}
