// Finds the bars and links that records speak of, whatever keys they have by now. It lasts for one undo or redo.
#pragma once

#include <unordered_map>

#include "platform/com/variant.h"

class CChartBars;
class CItemBar;
class CLinkBars;
class CLinksBars;

class CUndoSubjects {
public:
    CUndoSubjects(CChartBars& bars, CLinksBars& links) : m_bars(bars), m_links(links) {}

    // By the item and the key that it had. Null where it is gone, or the item: what is undone there can't be redone.
    CItemBar* FindBar(unsigned number, const VARIANT& item, const VARIANT& key);
    CItemBar* FindBarOrNamesake(unsigned number, const VARIANT& item, const VARIANT& key);
    CLinkBars* FindLink(unsigned number, const VARIANT& key);

    void BarCameBack(CItemBar& bar);

private:
    CItemBar* FindNamed(const VARIANT& item, const VARIANT& key) const;

    CChartBars& m_bars;
    CLinksBars& m_links;
    std::unordered_map<unsigned, CItemBar*> m_byNumber;  // of all bars, once one isn't where its record says
};
