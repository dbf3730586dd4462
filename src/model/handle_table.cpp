/*
 * Numbers come in pages of 512, which tables draw from one pool for the whole process, under its
 * lock. A table fills each page with objects of one kind, so the page alone tells what type a
 * number names. A handle is its page number times 512 plus a slot, and lookup takes it apart
 * again. A slot isn't refilled after its object is removed: an old number can't come to name a
 * newer object while the page lives.
 */
#include "model/handle_table.h"

#include <climits>
#include <mutex>
#include <stdexcept>
#include <unordered_set>

namespace {

constexpr uint32_t PageSize = 512;
constexpr uint32_t FirstPage = CHandleTable::FirstHandle / PageSize;
constexpr uint32_t EndPage = static_cast<uint32_t>(LONG_MAX) / PageSize + 1;

// Two controls of a process must not give out the same number, so they draw their pages of numbers from here.
class CPageNumbers {
public:
    uint32_t Take() {
        std::lock_guard lock(m_mutex);
        if (m_taken.size() >= EndPage - FirstPage) throw std::length_error("no handles left");
        uint32_t page;
        // A free page exists, as checked above, so the search ends. Counting onward puts off the
        // reuse of a page just given back until the counter has gone round.
        do {
            page = m_next++;
            if (m_next == EndPage) m_next = FirstPage;
        } while (!m_taken.insert(page).second);
        return page;
    }

    void GiveBack(uint32_t page) {
        std::lock_guard lock(m_mutex);
        m_taken.erase(page);
    }

private:
    std::mutex m_mutex;
    std::unordered_set<uint32_t> m_taken;
    uint32_t m_next = FirstPage;
};

CPageNumbers& PageNumbers() {
    static CPageNumbers numbers;
    return numbers;
}

}  // namespace

struct CHandleTable::Page {
    explicit Page(Kind kind) : number(PageNumbers().Take()), kind(kind) {}
    ~Page() { PageNumbers().GiveBack(number); }

    uint32_t number;
    Kind kind;
    uint32_t used = 0;  // how many numbers were given out
    uint32_t live = 0;  // how many of them still name an object
    void* objects[PageSize] = {};
};

CHandleTable::CHandleTable() = default;
CHandleTable::~CHandleTable() = default;

long CHandleTable::AddObject(void* object, Kind kind) {
    Page*& page = m_filling[kind];
    if (!page) {
        auto fresh = std::make_unique<Page>(kind);
        page = m_pages.emplace(fresh->number, std::move(fresh)).first->second.get();
    }
    // The fourth object of page 32768 gets 32768 * 512 + 3 = 16777219.
    const long handle = static_cast<long>(page->number * PageSize + page->used);
    page->objects[page->used++] = object;
    page->live++;
    if (page->used == PageSize) page = nullptr;
    return handle;
}

void* CHandleTable::FindObject(long handle, Kind kind) const {
    if (handle < FirstHandle) return nullptr;
    const auto found = m_pages.find(static_cast<uint32_t>(handle) / PageSize);
    if (found == m_pages.end() || found->second->kind != kind) return nullptr;
    return found->second->objects[static_cast<uint32_t>(handle) % PageSize];
}

void CHandleTable::Remove(long handle) {
    if (handle < FirstHandle) return;
    const auto found = m_pages.find(static_cast<uint32_t>(handle) / PageSize);
    if (found == m_pages.end()) return;
    Page& page = *found->second;
    void*& object = page.objects[static_cast<uint32_t>(handle) % PageSize];
    if (!object) return;
    object = nullptr;
    // An empty page that isn't full must stay: m_filling still points to it.
    if (--page.live == 0 && page.used == PageSize) m_pages.erase(found);
}
