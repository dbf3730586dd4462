// An element while it is written: it stands in the text when it begins, and is closed with its scope.
//
//     CElementWriter column(text, L"Column");
//     column.Put(L"Width", CVariant(64));
#pragma once

#include <exception>
#include <optional>
#include <string>
#include <string_view>

#include "exchange/documents/formats.h"
#include "platform/com/variant.h"

namespace documents {

// Elements can't stand deeper: what is written can be read again, by parsers that have a limit of their own.
constexpr int DeepestElement = 250;

struct DocumentText {
    const CFormats& formats;
    std::wstring text = {};
    int depth = 0;           // of the element that is open
    bool isTagOpen = false;  // its attributes may still come
};

class CElementWriter {
public:
    CElementWriter(DocumentText& document, std::wstring_view name);  // throws where it would stand too deep
    ~CElementWriter() noexcept(false);  // ends the element, for which the memory may not be enough
    CElementWriter(const CElementWriter&) = delete;
    CElementWriter& operator=(const CElementWriter&) = delete;

    // Before the first element within. A value without a text isn't written.
    void Put(std::wstring_view name, const VARIANT& value);
    void PutText(std::wstring_view name, std::wstring_view text);
    void PutUnlessEmpty(std::wstring_view name, std::wstring_view text) {
        if (!text.empty()) PutText(name, text);
    }
    void PutUnlessSame(std::wstring_view name, const VARIANT& value, const VARIANT& usual);  // by their texts

private:
    DocumentText& m_document;
    std::wstring_view m_name;
    const int m_exceptionsBefore = std::uncaught_exceptions();
};

// Flags are -1 and 0. Of a colour with a name the highest bit is set: some attributes have it as a sign, others don't.
inline CVariant FlagValue(bool flag) { return CVariant(flag ? -1L : 0L); }
inline CVariant UnsignedColour(OLE_COLOR colour) { return CVariant(static_cast<double>(colour)); }
inline CVariant UnsignedColour(const std::optional<OLE_COLOR>& colour) {
    return colour ? UnsignedColour(*colour) : CVariant();
}
inline CVariant SignedColour(OLE_COLOR colour) { return CVariant(static_cast<long>(colour)); }

}  // namespace documents
