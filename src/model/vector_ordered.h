// Objects in two orders: the one they came in, which only removing changes, and the one shown, which sorting changes.
#pragma once

#include <unordered_map>
#include <vector>

#include "model/ordered_list.h"

// It doesn't own the objects, holds none twice, and stays fast however many there are.
template <class T>
class vectorOrdered {
public:
    bool Add(T* object) {
        if (!object || Contains(object)) return false;
        Entry& entry = m_entries.emplace(object, Entry{object}).first->second;
        m_storage.Append(entry);
        m_order.Append(entry);
        return true;
    }
    bool Remove(T* object) {
        const auto found = m_entries.find(object);
        if (found == m_entries.end()) return false;
        m_storage.Remove(found->second);
        m_order.Remove(found->second);
        m_entries.erase(found);
        return true;
    }
    void RemoveAll() {
        m_storage.Clear();
        m_order.Clear();
        m_entries.clear();
    }

    long GetCount() const { return m_order.Count(); }
    bool Contains(const T* object) const { return Find(object) != nullptr; }

    // By storage index, from 0 in the order of adding. -1 and null when there is none.
    long IndexOf(const T* object) const { return Place(m_storage, object); }
    T* At(long index) const { return Object(m_storage.At(index)); }

    // By position, from 0 in the order shown.
    long PositionOf(const T* object) const { return Place(m_order, object); }
    T* First() const { return Object(m_order.First()); }
    T* Last() const { return Object(m_order.Last()); }
    T* Next(const T* object) const { return Neighbour(object, &COrderedList<Entry>::Next); }
    T* Prev(const T* object) const { return Neighbour(object, &COrderedList<Entry>::Prev); }

    // A position out of range means the last.
    void Move(T* object, long position) {
        if (Entry* entry = Find(object)) m_order.Move(*entry, position);
    }
    // The objects in the order shown, and such an order taken over. It must hold the same objects.
    std::vector<T*> GetOrder() const {
        std::vector<T*> objects;
        for (const Entry* entry : m_order) objects.push_back(entry->object);
        return objects;
    }
    void SetOrder(const std::vector<T*>& objects) {
        std::vector<Entry*> entries;
        for (const T* object : objects) entries.push_back(Find(object));
        m_order.Assign(entries);
    }

private:
    struct Entry {
        T* object;
        uint32_t storagePlace = 0;
        uint32_t orderPlace = 0;
    };

    Entry* Find(const T* object) const {
        const auto found = m_entries.find(const_cast<T*>(object));
        return found == m_entries.end() ? nullptr : const_cast<Entry*>(&found->second);
    }
    static T* Object(const Entry* entry) { return entry ? entry->object : nullptr; }
    long Place(const COrderedList<Entry>& list, const T* object) const {
        const Entry* entry = Find(object);
        return entry ? list.IndexOf(*entry) : -1;
    }
    T* Neighbour(const T* object, Entry* (COrderedList<Entry>::*step)(const Entry&) const) const {
        const Entry* entry = Find(object);
        return entry ? Object((m_order.*step)(*entry)) : nullptr;
    }

    std::unordered_map<T*, Entry> m_entries;
    COrderedList<Entry> m_storage{&Entry::storagePlace};
    COrderedList<Entry> m_order{&Entry::orderPlace};
};
