// Who keeps references to items or columns is told here when they come and go, so that nothing dangles.
#pragma once

#include <algorithm>
#include <vector>

class CWindowListItem;

struct IItemObserver {
    virtual ~IItemObserver() = default;

    virtual void ItemAdded(CWindowListItem& item) {}
    // The item still stands in its place, but is gone after the call: its neighbours can still be asked for.
    virtual void ForgetItem(CWindowListItem& item) = 0;
    virtual void AfterItemsRemoved() {}  // everybody has been told, so events may be fired
    // All items of the tree go at once; ForgetItem isn't called for each.
    virtual void ForgetAllItems() = 0;
    virtual void ItemsReordered() {}  // they count as created in another order
    virtual void EditsEnded() {}      // values that belong together are all in their cells
};

struct IColumnObserver {
    virtual ~IColumnObserver() = default;

    virtual void ColumnAdded() = 0;              // it is the last one
    virtual void ColumnRemoved(long index) = 0;  // the columns behind it are now numbered one less
    // Settings that name columns go on with those they meant. When all columns go, they are for those that come next.
    // One whose column isn't there means the first where the list needs one (see CColumnRole), all columns for the words
    // of the prompt, and else nothing.
    virtual void ColumnsRenumbered(long removed) {}
    virtual void AfterColumnRemoved() {}  // everybody has been told, so events may be fired
};

// Observers may come and go while they are told.
template <class Observer>
class CObservers {
public:
    void Add(Observer& observer) { m_observers.push_back(&observer); }
    void Remove(Observer& observer) {
        std::ranges::replace(m_observers, &observer, nullptr);
        if (!m_tellings) std::erase(m_observers, nullptr);
    }

    template <class... Parameters, class... Arguments>
    void Tell(void (Observer::*what)(Parameters...), Arguments&&... arguments) {
        const CTelling telling(*this);
        for (size_t i = 0; i < m_observers.size(); i++) {
            if (Observer* observer = m_observers[i]) (observer->*what)(arguments...);
        }
    }

private:
    class CTelling {
    public:
        explicit CTelling(CObservers& all) : m_all(all) { m_all.m_tellings++; }
        ~CTelling() {
            if (--m_all.m_tellings == 0) std::erase(m_all.m_observers, nullptr);
        }
        CTelling(const CTelling&) = delete;
        CTelling& operator=(const CTelling&) = delete;

    private:
        CObservers& m_all;
    };

    std::vector<Observer*> m_observers;  // null for those that went while others were told
    int m_tellings = 0;
};
