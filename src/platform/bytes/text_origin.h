// Whether a text may name a file. A host's own text may. A design may have come from elsewhere: it names files of this
// machine alone, since a server that is asked for one is told who the user is. What comes with a document, a recordset
// or dropped data must not reach the disk.
#pragma once

#include <string>

enum class TextOrigin { Host, Design, Data };

bool MayOpen(const std::wstring& path, TextOrigin origin);
