// Elements in an order of their own: adding, removing and moving them and finding an index stay fast in long lists.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <numeric>
#include <span>
#include <utility>
#include <vector>

// The list doesn't own its elements. Each of them remembers its place in a field that the list is told of.
template <class T>
class COrderedList {
public:
    using Place = uint32_t T::*;
    explicit COrderedList(Place place) : m_place(place) {}

    long Count() const { return static_cast<long>(m_count); }
    bool IsEmpty() const { return m_count == 0; }
    bool Contains(const T& element) const {
        const uint32_t number = element.*m_place / BlockSize, offset = element.*m_place % BlockSize;
        if (number >= m_blocks.size()) return false;
        const std::vector<T*>& elements = m_blocks[number].elements;
        return offset < elements.size() && elements[offset] == &element;
    }

    T* At(long index) const {
        if (index < 0 || index >= Count()) return nullptr;
        const Block& block = BlockAt(FindBlock(index));
        return block.elements[index - block.first];
    }
    long IndexOf(const T& element) const {
        if (!Contains(element)) return -1;
        const Block& block = BlockOf(element);
        CountTo(block.position);
        return static_cast<long>(block.first + element.*m_place % BlockSize);
    }
    T* First() const { return IsEmpty() ? nullptr : BlockAt(0).elements.front(); }
    T* Last() const { return IsEmpty() ? nullptr : BlockAt(BlockCount() - 1).elements.back(); }
    T* Next(const T& element) const {
        if (!Contains(element)) return nullptr;
        const Block& block = BlockOf(element);
        const uint32_t offset = element.*m_place % BlockSize + 1;
        if (offset < block.elements.size()) return block.elements[offset];
        return block.position + 1 < BlockCount() ? BlockAt(block.position + 1).elements.front() : nullptr;
    }
    T* Prev(const T& element) const {
        if (!Contains(element)) return nullptr;
        const Block& block = BlockOf(element);
        if (const uint32_t offset = element.*m_place % BlockSize) return block.elements[offset - 1];
        return block.position ? BlockAt(block.position - 1).elements.back() : nullptr;
    }
    // Both must be in the list.
    bool IsBefore(const T& first, const T& second) const {
        const uint32_t a = BlockOf(first).position, b = BlockOf(second).position;
        return a != b ? a < b : first.*m_place < second.*m_place;
    }

    void Append(T& element) {
        if (IsEmpty() || BlockAt(BlockCount() - 1).elements.size() == BlockSize) {
            std::vector<T*> room;                     // taken first: without memory for it there must be no new block
            room.reserve(IsEmpty() ? 1 : BlockSize);  // a long list: more will follow
            AddBlocks(BlockCount(), 1);
            BlockAt(BlockCount() - 1).elements = std::move(room);
        }
        const uint32_t number = NumberAt(BlockCount() - 1);
        std::vector<T*>& elements = m_blocks[number].elements;
        element.*m_place = number * BlockSize + static_cast<uint32_t>(elements.size());
        elements.push_back(&element);
        m_count++;
    }
    // In front of the element that has the index now; beyond the end they come last.
    void Insert(long index, std::span<T* const> added) {
        if (index >= Count()) {
            for (T* element : added) Append(*element);
            return;
        }
        const size_t position = FindBlock(index);
        Block& block = BlockAt(position);
        const uint32_t offset = index - block.first;
        block.elements.insert(block.elements.begin() + offset, added.begin(), added.end());
        m_count += static_cast<uint32_t>(added.size());
        Changed(position);
        block.elements.size() <= BlockSize ? RememberPlaces(position, offset) : Split(position);
    }

    void Remove(T& element) {
        if (Contains(element)) Erase(BlockOf(element).position, element.*m_place % BlockSize, 1);
    }
    void Remove(long index, long count) {
        count = std::min(count, Count() - index);
        if (index < 0 || count <= 0) return;
        const size_t position = FindBlock(index);
        Erase(position, index - BlockAt(position).first, count);
    }

    // An index below 0 or beyond the end means the last place.
    void Move(T& element, long index) {
        if (!Contains(element)) return;
        Remove(element);
        T* const moved = &element;
        Insert(index < 0 ? Count() : index, {&moved, 1});
    }

    // Takes over a new order of elements, the same ones or others.
    void Assign(const std::vector<T*>& elements) {
        Clear();
        for (T* element : elements) Append(*element);
    }
    void Clear() { *this = COrderedList(m_place); }
    std::vector<T*> Elements() const {
        std::vector<T*> elements;
        elements.reserve(m_count);
        for (size_t i = 0; i < BlockCount(); i++) {
            elements.insert(elements.end(), BlockAt(i).elements.begin(), BlockAt(i).elements.end());
        }
        return elements;
    }

    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T*;
        using difference_type = std::ptrdiff_t;
        using pointer = T* const*;
        using reference = T* const&;

        Iterator() = default;
        explicit Iterator(const COrderedList& list) : m_list(&list) { EnterBlock(); }
        reference operator*() const { return *m_at; }
        Iterator& operator++() {
            if (++m_at == m_end) EnterBlock();
            return *this;
        }
        Iterator operator++(int) {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return m_at == other.m_at; }

    private:
        void EnterBlock() {
            m_at = m_end = nullptr;
            if (m_next >= m_list->BlockCount()) return;
            const std::vector<T*>& elements = m_list->BlockAt(m_next++).elements;
            m_at = elements.data();
            m_end = m_at + elements.size();
        }
        const COrderedList* m_list = nullptr;
        size_t m_next = 0;  // the position of the next block
        pointer m_at = nullptr;
        pointer m_end = nullptr;
    };
    // The list must not change while it is walked so.
    Iterator begin() const { return Iterator(*this); }
    Iterator end() const { return {}; }

private:
    // The elements stand in blocks, none of them empty, so that a change renumbers only those of its own block. An
    // element remembers the number of its block, which stays, and where in the block it stands.
    static constexpr uint32_t BlockSize = 256;
    struct Block {
        std::vector<T*> elements;
        uint32_t position = 0;       // among the blocks
        mutable uint32_t first = 0;  // the index of the first element, once it is counted
    };

    size_t BlockCount() const { return m_order.empty() ? m_blocks.size() : m_order.size(); }
    uint32_t NumberAt(size_t position) const {
        return m_order.empty() ? static_cast<uint32_t>(position) : m_order[position];
    }
    const Block& BlockAt(size_t position) const { return m_blocks[NumberAt(position)]; }
    Block& BlockAt(size_t position) { return m_blocks[NumberAt(position)]; }
    const Block& BlockOf(const T& element) const { return m_blocks[element.*m_place / BlockSize]; }

    void Changed(size_t position) { m_counted = std::min(m_counted, static_cast<uint32_t>(position + 1)); }
    void CountTo(size_t position) const {
        for (; m_counted <= position; m_counted++) {
            const Block* before = m_counted ? &BlockAt(m_counted - 1) : nullptr;
            BlockAt(m_counted).first = before ? before->first + static_cast<uint32_t>(before->elements.size()) : 0;
        }
    }
    size_t FindBlock(uint32_t index) const {
        size_t low = index / BlockSize, high = BlockCount() - 1;  // the first is right where all blocks are full
        CountTo(low);
        if (index - BlockAt(low).first < BlockAt(low).elements.size()) return low;
        CountTo(high);
        while (low < high) {
            const size_t middle = (low + high + 1) / 2;
            if (BlockAt(middle).first <= index) {
                low = middle;
            } else {
                high = middle - 1;
            }
        }
        return low;
    }

    void RememberPlaces(size_t position, size_t offset) {
        const uint32_t start = NumberAt(position) * BlockSize;
        const std::vector<T*>& elements = BlockAt(position).elements;
        for (size_t i = offset; i < elements.size(); i++) elements[i]->*m_place = start + static_cast<uint32_t>(i);
    }

    // Leaves room in each of the blocks that the elements are spread over.
    void Split(size_t position) {
        const std::vector<T*> all = std::exchange(BlockAt(position).elements, {});
        const size_t blocks = all.size() / (BlockSize / 2);
        AddBlocks(position + 1, blocks - 1);
        for (size_t i = 0; i < blocks; i++) {
            const auto startOf = [&](size_t block) { return all.begin() + all.size() * block / blocks; };
            BlockAt(position + i).elements.assign(startOf(i), startOf(i + 1));
            RememberPlaces(position + i, 0);
        }
    }

    void Erase(size_t position, size_t offset, size_t count) {
        m_count -= static_cast<uint32_t>(count);
        if (IsEmpty()) return Clear();
        Changed(position);
        size_t emptied = 0, firstEmptied = 0;
        for (; count; position++, offset = 0) {
            std::vector<T*>& elements = BlockAt(position).elements;
            const size_t erased = std::min(count, elements.size() - offset);
            elements.erase(elements.begin() + offset, elements.begin() + offset + erased);
            count -= erased;
            if (!elements.empty()) {
                RememberPlaces(position, offset);
            } else if (!emptied++) {
                firstEmptied = position;
            }
        }
        if (emptied) RemoveBlocks(firstEmptied, emptied);
    }

    void AddBlocks(size_t position, size_t count) {
        if (m_order.empty() && position == m_blocks.size()) {
            m_blocks.resize(m_blocks.size() + count);
            return NumberBlocks(position);
        }
        NeedOrder();
        std::vector<uint32_t> numbers;
        while (numbers.size() < count && !m_unused.empty()) {
            numbers.push_back(m_unused.back());
            m_unused.pop_back();
        }
        while (numbers.size() < count) {
            numbers.push_back(static_cast<uint32_t>(m_blocks.size()));
            m_blocks.emplace_back();
        }
        m_order.insert(m_order.begin() + position, numbers.begin(), numbers.end());
        NumberBlocks(position);
    }
    void RemoveBlocks(size_t position, size_t count) {
        NeedOrder();
        const auto first = m_order.begin() + position;
        m_unused.insert(m_unused.end(), first, first + count);
        m_order.erase(first, first + count);
        NumberBlocks(position);
    }
    void NeedOrder() {
        if (!m_order.empty()) return;
        m_order.resize(m_blocks.size());
        std::iota(m_order.begin(), m_order.end(), 0);
    }
    void NumberBlocks(size_t position) {
        m_counted = std::min(m_counted, static_cast<uint32_t>(position));
        for (; position < BlockCount(); position++) BlockAt(position).position = static_cast<uint32_t>(position);
    }

    Place m_place;
    std::vector<Block> m_blocks;     // by number
    std::vector<uint32_t> m_order;   // the numbers of the blocks as they follow; empty while they do so by number
    std::vector<uint32_t> m_unused;  // numbers of blocks that were emptied
    uint32_t m_count = 0;
    mutable uint32_t m_counted = 0;  // how many blocks, from the first, know the index of their first element
};
