#include "model/formats/format_index.h"

namespace {

template <class Index, class Key>
const ConditionalExpressions* Find(const Index& index, const Key& key) {
    const auto found = index.find(key);
    return found == index.end() ? nullptr : &found->second;
}

// Blanks belong to the names.
std::vector<std::wstring> SplitNames(const std::wstring& names) {
    std::vector<std::wstring> split;
    size_t start = 0;
    for (size_t comma; (comma = names.find(L',', start)) != std::wstring::npos; start = comma + 1) {
        split.push_back(names.substr(start, comma - start));
    }
    split.push_back(names.substr(start));
    return split;
}

}  // namespace

CFormatIndex::CFormatIndex(const ConditionalExpressions& formats) {
    for (const auto& format : formats) {
        if (!format->IsTextFormatEmpty()) m_byTarget[format->applyTo].push_back(format);
        if (format->IsBarFormatEmpty()) continue;
        for (const std::wstring& bar : SplitNames(format->applyToBars)) m_byBar[bar].push_back(format);
    }
}

const ConditionalExpressions* CFormatIndex::GetTargetFormats(long applyTo) const {
    return Find(m_byTarget, applyTo);
}
const ConditionalExpressions* CFormatIndex::GetBarFormats(std::wstring_view bar) const {
    return Find(m_byBar, bar);
}
