// What programs drag to each other, as blocks of bytes: each format has one. Blocks of others are read to their own
// size, whatever they tell about themselves.
#pragma once

#include <windows.h>
#include <objidl.h>
#include <ocidl.h>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/com/com_ptr.h"

bool HasBlock(IDataObject& data, CLIPFORMAT format);
std::optional<std::string> ReadBlock(IDataObject& data, CLIPFORMAT format);
void WriteBlock(IDataObject& data, CLIPFORMAT format, std::string_view bytes);  // throws when the object refuses it

// Of bitmaps and metafiles: the object takes a copy, and the medium ends.
void WriteMedium(IDataObject& data, CLIPFORMAT format, STGMEDIUM medium);
bool HasPicture(IDataObject& data, CLIPFORMAT format);
ComPtr<IPictureDisp> ReadPicture(IDataObject& data, CLIPFORMAT format);  // null where there is none

// As UTF-16 and in the system's code page, since many programs only ask for one of them.
std::optional<std::wstring> ReadText(IDataObject& data);
void WriteText(IDataObject& data, std::wstring_view text);

// Files, as the system's shell drags them: one block with all names. Of a damaged one, the names that are there.
std::vector<std::wstring> ReadFiles(IDataObject& data);
void WriteFiles(IDataObject& data, const std::vector<std::wstring>& names);
