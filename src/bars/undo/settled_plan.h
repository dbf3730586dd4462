// While hosts hear of an undone step, what they do to the plan does nothing: it stays the one that was, and the last
// that they hear is the plan as it stands.
#pragma once

#include <initializer_list>
#include <set>
#include <string>
#include <utility>

#include "model/items.h"
#include "platform/flag_scope.h"

class CSettledPlan final : private IItemObserver {
public:
    explicit CSettledPlan(CWindowListItems& items) : m_items(items) { m_items.Observers().Add(*this); }
    ~CSettledPlan() override { m_items.Observers().Remove(*this); }

    [[nodiscard]] CFlagScope Hold();
    bool IsHeld() const { return m_isHeld; }

    // Whether a call that changes what undo records does nothing. `items` are those that it names, 0 for all, and
    // `what` is the bar or link. Items that were added meanwhile are free. A program that tries the same again and
    // again gets its way, since it may be waiting for that.
    bool Refuses(std::initializer_list<HITEM> items, const std::wstring& what);

    void Release() { m_isHeld = false; }  // the plan goes as a whole

private:
    void ItemAdded(CWindowListItem& item) override;
    void ForgetItem(CWindowListItem&) override {}
    void ForgetAllItems() override { Release(); }

    CWindowListItems& m_items;
    bool m_isHeld = false;
    std::set<HITEM> m_added;
    std::set<std::pair<HITEM, std::wstring>> m_tried;
    size_t m_tries = 0;
};
