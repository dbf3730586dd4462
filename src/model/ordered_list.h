// Elements in an order of their own: adding at the end, removing anywhere and finding an index stay fast in long lists.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <vector>

// The list doesn't own its elements. Each of them remembers its place in a field that the list is told of.
template <class T>
class COrderedList {
public:
    using Place = uint32_t T::*;
    explicit COrderedList(Place place) : m_place(place) {}

    long Count() const { return static_cast<long>(m_slots.size() - m_gaps); }
    bool IsEmpty() const { return Count() == 0; }
    bool Contains(const T& element) const {
        const uint32_t slot = element.*m_place;
        return slot < m_slots.size() && m_slots[slot] == &element;
    }

    T* At(long index) const {
        if (index < 0 || index >= Count()) return nullptr;
        return m_slots[m_gaps ? SlotAt(index) : index];
    }
    long IndexOf(const T& element) const {
        if (!Contains(element)) return -1;
        return m_gaps ? FilledBefore(element.*m_place) : static_cast<long>(element.*m_place);
    }
    T* First() const { return At(0); }
    T* Last() const { return m_slots.empty() ? nullptr : m_slots.back(); }
    T* Next(const T& element) const { return Neighbour(element, +1); }
    T* Prev(const T& element) const { return Neighbour(element, -1); }

    void Append(T& element) {
        element.*m_place = static_cast<uint32_t>(m_slots.size());
        m_slots.push_back(&element);
        if (m_gaps) AppendSum();
    }

    void Remove(T& element) {
        if (!Contains(element)) return;
        const size_t slot = element.*m_place;
        if (!m_gaps && m_slots.size() - slot <= FewElements) {
            m_slots.erase(m_slots.begin() + slot);
            Renumber(slot);
            return;
        }
        if (!m_gaps) CountAll();
        m_slots[slot] = nullptr;
        m_gaps++;
        for (size_t i = slot + 1; i <= m_sums.size(); i += i & (~i + 1)) m_sums[i - 1]--;
        while (!m_slots.empty() && !m_slots.back()) {
            m_slots.pop_back();
            m_sums.pop_back();
            m_gaps--;
        }
        if (!m_gaps || m_gaps > m_slots.size() / 2) CloseGaps();
    }

    // An index below 0 or beyond the end means the last place.
    void Move(T& element, long index) {
        if (!Contains(element)) return;
        CloseGaps();
        const long from = IndexOf(element), last = Count() - 1;
        const long to = index < 0 || index > last ? last : index;
        const auto at = [&](long i) { return m_slots.begin() + i; };
        if (from < to) std::rotate(at(from), at(from + 1), at(to + 1));
        if (to < from) std::rotate(at(to), at(from), at(from + 1));
        Renumber(std::min(from, to));
    }

    // Takes over a new order of elements, the same ones or others.
    void Assign(std::vector<T*> elements) {
        m_slots = std::move(elements);
        m_gaps = 0;
        m_sums.clear();
        Renumber(0);
    }
    void Clear() { Assign({}); }
    std::vector<T*> Elements() const { return {begin(), end()}; }

    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T*;
        using difference_type = std::ptrdiff_t;
        using pointer = T* const*;
        using reference = T* const&;

        Iterator() = default;
        Iterator(pointer at, pointer end) : m_at(at), m_end(end) { SkipGaps(); }
        reference operator*() const { return *m_at; }
        Iterator& operator++() {
            ++m_at;
            SkipGaps();
            return *this;
        }
        Iterator operator++(int) {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return m_at == other.m_at; }

    private:
        void SkipGaps() {
            while (m_at != m_end && !*m_at) ++m_at;
        }
        pointer m_at = nullptr;
        pointer m_end = nullptr;
    };
    // The list must not change while it is walked so.
    Iterator begin() const { return {m_slots.data(), m_slots.data() + m_slots.size()}; }
    Iterator end() const { return {m_slots.data() + m_slots.size(), m_slots.data() + m_slots.size()}; }

private:
    static constexpr size_t FewElements = 64;  // moving so many pointers costs less than keeping sums

    T* Neighbour(const T& element, int step) const {
        if (!Contains(element)) return nullptr;
        const size_t slot = element.*m_place + static_cast<size_t>(step);  // wraps below 0, which is beyond the end
        if (slot >= m_slots.size()) return nullptr;
        return m_slots[slot] ? m_slots[slot] : At(IndexOf(element) + step);
    }

    void Renumber(size_t first) {
        for (size_t i = first; i < m_slots.size(); i++) m_slots[i]->*m_place = static_cast<uint32_t>(i);
    }

    void CloseGaps() {
        m_sums = {};
        if (!m_gaps) return;
        std::erase(m_slots, nullptr);
        m_gaps = 0;
        Renumber(0);
    }

    // A Fenwick tree over the slots: entry i - 1 counts the filled slots among the (i & -i) ones that end at slot i
    // - 1.
    void CountAll() {
        m_sums.clear();
        m_sums.reserve(m_slots.size());
        for (size_t i = 0; i < m_slots.size(); i++) AppendSum();
    }
    void AppendSum() {
        const size_t i = m_sums.size() + 1;
        uint32_t sum = 1;
        for (size_t step = 1; step < (i & (~i + 1)); step <<= 1) sum += m_sums[i - step - 1];
        m_sums.push_back(sum);
    }
    long FilledBefore(size_t slot) const {
        uint32_t count = 0;
        for (size_t i = slot; i > 0; i &= i - 1) count += m_sums[i - 1];
        return static_cast<long>(count);
    }
    size_t SlotAt(long index) const {
        size_t slot = 0, step = 1;
        while (step * 2 <= m_sums.size()) step *= 2;
        for (auto left = static_cast<uint32_t>(index); step; step /= 2) {
            if (slot + step <= m_sums.size() && m_sums[slot + step - 1] <= left) {
                slot += step;
                left -= m_sums[slot - 1];
            }
        }
        return slot;
    }

    Place m_place;
    std::vector<T*> m_slots;       // null where an element was removed
    std::vector<uint32_t> m_sums;  // empty while there are no gaps
    size_t m_gaps = 0;
};
