// Gives objects the numbers by which hosts name them; a number finds its object, or nothing once that is gone.
#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

typedef long HITEM;
typedef long HCELL;

class CHandleTable {
public:
    // Smaller numbers, and negative ones, mean something else where hosts pass items and cells.
    static constexpr long FirstHandle = 0x01000000;

    CHandleTable();
    ~CHandleTable();

    template <class T>
    long Add(T& object) {
        return AddObject(&object, KindOf<T>());
    }

    // Null for a number that was never given out, names an object of another type, or whose object is gone.
    template <class T>
    T* Find(long handle) const {
        return static_cast<T*>(FindObject(handle, KindOf<T>()));
    }

    void Remove(long handle);

private:
    using Kind = const void*;
    struct Page;

    template <class T>
    static Kind KindOf() {
        static char kind;
        return &kind;
    }

    long AddObject(void* object, Kind kind);
    void* FindObject(long handle, Kind kind) const;

    std::unordered_map<uint32_t, std::unique_ptr<Page>> m_pages;
    std::unordered_map<Kind, Page*> m_filling;  // the page that takes the next object of a kind
};
