// Where documents come from and go to, as hosts name it: a text, a file, an address, a stream or another object.
#pragma once

#include <msxml.h>
#include <oaidl.h>

#include <string_view>

#include "platform/com/com_ptr.h"

namespace documents {

// A text that begins with "<" is the document itself. Throws, with the parser's words, what can't be read.
ComPtr<IXMLDOMNode> Open(const VARIANT& source);
bool IsPlace(const VARIANT& source);  // the name of a file or an address

// A variable that is empty or holds a document takes the text. Throws where it can't be written; a file that was there
// is then as before.
void Store(VARIANT& destination, std::wstring_view text);

}  // namespace documents
