// Items, bars and links may go while code further up still walks over them: then they are deleted when it is done.
//
//     PROTECTDELETEDOBJECT protect;  // until it ends, DeleteLater only records the object
//     …
//     DeleteLater(&item);
#pragma once

// While one exists on this thread, objects are recorded; the outermost deletes them at its end, in their order.
class PROTECTDELETEDOBJECT {
public:
    PROTECTDELETEDOBJECT();
    ~PROTECTDELETEDOBJECT();
    PROTECTDELETEDOBJECT(const PROTECTDELETEDOBJECT&) = delete;
    PROTECTDELETEDOBJECT& operator=(const PROTECTDELETEDOBJECT&) = delete;

private:
    struct DeletionState& m_state;  // of this thread; finding it takes longer than all the rest
};

using ObjectDeleter = void (*)(void* object);

// Deletes at once where nothing is protected, and when a recorded object deletes others as it goes.
void DeleteLater(void* object, ObjectDeleter deleter);

template <class Object>
void DeleteLater(Object* object) {
    if (object) DeleteLater(object, [](void* recorded) { delete static_cast<Object*>(recorded); });
}
