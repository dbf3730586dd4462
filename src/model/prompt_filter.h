// The words that a user types to find items: which ones their cells must contain.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "expression/mask_word.h"
#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

class CPromptFilter {
public:
    // Each answers whether other items may pass now.
    bool SetText(std::wstring_view text);  // words between blanks, or masks such as "a* b*"
    bool SetType(FilterPromptEnum type);
    bool SetColumns(const VARIANT& columns);  // an index, an array of them or "0,2"; -1 is all

    void ColumnRemoved(long index);  // those behind it are now numbered one less

    const std::wstring& GetText() const { return m_text; }
    FilterPromptEnum GetType() const { return m_type; }
    const CVariant& GetColumns() const { return m_columns; }

    bool HasWords() const { return !m_words.empty(); }
    const std::vector<long>& SearchedColumns() const { return m_indexes; }  // none: all
    // Whether an item passes whose cells show these texts. `next` gives one after the other, as std::optional, until
    // there is none or the answer is known.
    template <class Next>
    bool Passes(Next next) const;

private:
    int Kind() const { return m_type & 0xFF; }
    bool HasKnownKind() const;
    bool MatchesCapitals() const { return m_type & ovFilterPromptCaseSensitive; }
    bool ReadWords();
    bool IsIn(const std::wstring_view& text, const std::wstring& word) const;  // by reference, which is faster here
    bool MayStand(std::wstring_view text, size_t start, size_t end) const;

    std::wstring m_text;
    FilterPromptEnum m_type = ovFilterPromptContainsAll;
    CVariant m_columns{-1L};

    std::vector<std::wstring> m_words;
    CMaskWord m_masks;
    std::vector<long> m_indexes;
};

// A template, since lists ask half a million times while one types.
template <class Next>
bool CPromptFilter::Passes(Next next) const {
    if (!HasWords() || !HasKnownKind()) return true;
    size_t missing = Kind() == ovFilterPromptContainsAll ? m_words.size() : 1;
    std::string isFound(m_words.size(), false);  // a few flags need no memory of their own there
    while (const std::optional<std::wstring_view> text = next()) {
        if (Kind() == ovFilterPromptPattern) {
            if (m_masks.Match(*text)) return true;
            continue;
        }
        for (size_t i = 0; i < m_words.size(); i++) {
            if (isFound[i] || !IsIn(*text, m_words[i])) continue;
            isFound[i] = true;
            if (--missing == 0) return true;
        }
    }
    return false;
}
