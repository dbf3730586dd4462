// An object of a database's library, asked by the names of its members.
#pragma once

#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/com/com_ptr.h"
#include "platform/com/member_call.h"

// What fails there is thrown in the library's own words.
class CDatabaseObject {
public:
    explicit CDatabaseObject(ComPtr<IDispatch> object) : m_object(std::move(object)) {}
    explicit CDatabaseObject(const VARIANT& object);

    const ComPtr<IDispatch>& Get() const { return m_object; }

    // Reads a property or calls a method. Names are literals: they are kept.
    CVariant Call(std::wstring_view member, std::initializer_list<CVariant> arguments = {});
    void Put(std::wstring_view member, const CVariant& value);

private:
    CMember Find(std::wstring_view name);

    ComPtr<IDispatch> m_object;
    std::vector<std::pair<std::wstring_view, CMember>> m_members;  // the ones asked for so far
};

// By their numbers the libraries' interfaces are known.
constexpr GUID DatabaseInterface(unsigned long number) {
    return {number, 0, 0x10, {0x80, 0x00, 0x00, 0xAA, 0x00, 0x6D, 0x2E, 0xA4}};
}
