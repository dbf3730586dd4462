#include "platform/deferred_deletion.h"

#include <cstddef>
#include <unordered_map>
#include <utility>
#include <vector>

struct DeletionState {
    struct Record {
        std::unordered_map<const void*, ObjectDeleter> deleters;
        std::vector<void*> order;
    };

    int protections;
    bool isDeleting;
    Record* record;  // made for the first object that has to wait: most scopes protect nothing
};

// Nothing with a destructor: that would keep the module loaded as long as the thread lives.
static thread_local DeletionState threadState;

static void DeleteRecorded(DeletionState& state) {
    state.isDeleting = true;
    // It grows: an object may call the host as it ends, and whatever that removes is recorded too.
    for (std::size_t i = 0; i < state.record->order.size(); i++) {
        void* object = state.record->order[i];
        // An object that another one deleted meanwhile has left the record.
        auto entry = state.record->deleters.extract(object);
        if (entry) entry.mapped()(object);
    }
    delete std::exchange(state.record, nullptr);
    state.isDeleting = false;
}

PROTECTDELETEDOBJECT::PROTECTDELETEDOBJECT() : m_state(threadState) { ++m_state.protections; }

PROTECTDELETEDOBJECT::~PROTECTDELETEDOBJECT() {
    if (--m_state.protections == 0 && m_state.record && !m_state.isDeleting) DeleteRecorded(m_state);
}

void DeleteLater(void* object, ObjectDeleter deleter) {
    DeletionState& state = threadState;
    if (state.protections > 0) {
        if (!state.record) state.record = new DeletionState::Record;
        if (state.record->deleters.emplace(object, deleter).second) state.record->order.push_back(object);
        return;
    }
    if (state.isDeleting) state.record->deleters.erase(object);
    deleter(object);
}
