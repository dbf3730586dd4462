#include "platform/deferred_deletion.h"

#include <unordered_map>
#include <utility>
#include <vector>

namespace {

struct Record {
    int protections = 0;
    bool isDeleting = false;
    std::unordered_map<const void*, ObjectDeleter> deleters;
    std::vector<void*> order;
};

// Only a pointer: a thread's object with a destructor would keep the module loaded as long as the thread lives.
thread_local Record* record = nullptr;

void DeleteRecorded() {
    record->isDeleting = true;
    for (void* object : record->order) {
        // An object that another one deleted meanwhile has left the record.
        auto entry = record->deleters.extract(object);
        if (entry) entry.mapped()(object);
    }
    delete std::exchange(record, nullptr);
}

}  // namespace

PROTECTDELETEDOBJECT::PROTECTDELETEDOBJECT() {
    if (!record) record = new Record;
    ++record->protections;
}

PROTECTDELETEDOBJECT::~PROTECTDELETEDOBJECT() {
    if (--record->protections == 0 && !record->isDeleting) DeleteRecorded();
}

void DeleteLater(void* object, ObjectDeleter deleter) {
    if (record && !record->isDeleting) {
        if (record->deleters.emplace(object, deleter).second) record->order.push_back(object);
        return;
    }
    if (record) record->deleters.erase(object);
    deleter(object);
}

bool IsDeletionPending(const void* object) {
    return record && record->isDeleting && record->deleters.contains(object);
}
