// The running number of each item, parents before their children, collapsed ones too. Counted when somebody asks.
#pragma once

#include <unordered_map>

class CWindowListItem;

class CTreeNumbers {
public:
    explicit CTreeNumbers(const CWindowListItem& root) : m_root(root) {}

    long NumberOf(const CWindowListItem& item);  // from 0; -1 for an item that isn't in the tree
    void Forget() {
        if (m_last) m_numbers.clear();
        m_last = nullptr;
    }

private:
    const CWindowListItem& m_root;
    const CWindowListItem* m_last = nullptr;  // the last one counted
    std::unordered_map<const CWindowListItem*, long> m_numbers;
};
