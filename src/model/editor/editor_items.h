// The entries that drop-down editors offer, and the captions that they give the values of cells.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/com/variant.h"

struct EditorItem {
    std::wstring caption;  // may hold markup
    std::wstring toolTip;
    std::wstring key;  // a text that cells may hold in place of the value
    long image = 0;
    bool isExpanded = false;
    std::optional<long> parent;  // the value of the entry above it
};

class CEditorItems {
public:
    // "key|caption" gives it a key as well. An entry with the same value or the same key is replaced.
    void Add(long value, std::wstring_view caption, long image = 0, std::optional<long> parent = {});
    void Remove(long value);
    void Clear();
    void Sort(bool ascending);  // by their captions, those below one entry among themselves
    void ExpandAll();

    const std::vector<long>& Order() const { return m_order; }  // the values, as they are listed
    bool HasImages() const { return m_hasImages; }              // or had some
    bool HasParents() const;
    EditorItem* Get(long value);
    const EditorItem* Get(long value) const { return const_cast<CEditorItems*>(this)->Get(value); }

    // By a value, or by a caption: letter by letter, or with any capitals after a ">".
    std::optional<long> Find(const VARIANT& name) const;
    std::optional<long> FindCaption(std::wstring_view caption) const;  // of several with the same the one added last
    CVariant FindText(const VARIANT& name) const;                      // the caption of a value, the value of a caption
    long ValueOf(const VARIANT& cell) const;                           // of what a cell holds: a key or a number
    std::optional<long> FindByPrefix(std::wstring_view text) const;    // which agrees with most of its first letters
    std::optional<long> Neighbour(long value, bool forward) const;     // around at both ends

private:
    std::unordered_map<long, EditorItem> m_items;
    std::map<std::wstring, long, std::less<>> m_keys;
    std::multimap<std::wstring, long, std::less<>> m_captions;
    std::vector<long> m_order;
    bool m_hasImages = false;
};
