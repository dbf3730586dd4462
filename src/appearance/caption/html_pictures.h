// The pictures that captions show by name, as in "<img>logo</img>". Letter case in names doesn't matter.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <map>
#include <string>

#include "platform/bytes/text_origin.h"
#include "platform/com/com_ptr.h"
#include "platform/com/variant.h"
#include "platform/text_case.h"

class CHTMLPictures {
public:
    // A value without a picture takes the name off the table, an empty name everything.
    void PutPicture(const std::wstring& key, const VARIANT& value, TextOrigin origin);
    IPictureDisp* FindPicture(const std::wstring& key) const;  // null for an unknown name

    // An array of two rows, names above pictures, in the order of the names.
    CVariant GetPictures() const;
    void PutPictures(const VARIANT& pictures, TextOrigin origin);  // anything else empties the table

    unsigned GetVersion() const { return m_version; }  // another one after each change

private:
    std::map<std::wstring, ComPtr<IPictureDisp>, LessIgnoringCase> m_pictures;
    unsigned m_version = 0;
};
