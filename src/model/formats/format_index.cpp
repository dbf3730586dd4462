/*
 * Files formats under their target and under the names of their bars, leaving out those without
 * effect; lookups give the list in the order of the input, or null.
 */
#include "model/formats/format_index.h"

#include "platform/split_text.h"

namespace {

template <class Index, class Key>
const ConditionalExpressions* Find(const Index& index, const Key& key) {
    const auto found = index.find(key);
    return found == index.end() ? nullptr : &found->second;
}

}  // namespace

CFormatIndex::CFormatIndex(const ConditionalExpressions& formats) {
    for (const auto& format : formats) {
        if (!format->IsTextFormatEmpty()) m_byTarget[format->applyTo].push_back(format);
        if (format->IsBarFormatEmpty()) continue;
        // Blanks belong to the names.
        for (std::wstring_view bar : SplitText(format->applyToBars, L",")) {
            // A format for "A,B" is entered under both names, and it may stand in m_byTarget
            // besides.
            m_byBar[std::wstring(bar)].push_back(format);
        }
    }
}

const ConditionalExpressions* CFormatIndex::GetTargetFormats(long applyTo) const { return Find(m_byTarget, applyTo); }
const ConditionalExpressions* CFormatIndex::GetBarFormats(std::wstring_view bar) const { return Find(m_byBar, bar); }
