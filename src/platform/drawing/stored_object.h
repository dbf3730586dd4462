// Pictures and documents that databases keep in binary fields: named, and brought back to life.
#pragma once

#include <windows.h>
#include <ocidl.h>
#include <oleidl.h>

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/bytes/text_origin.h"
#include "platform/com/com_ptr.h"

// What such a field holds before the object itself.
struct OLEObjectHeader {
    std::wstring name;       // "Bitmap Image"
    std::wstring className;  // "Paint.Picture"
    short objectType = 0;
    size_t size = 0;  // in bytes; the object follows. Set by Read.

    // Nothing for data that isn't a stored object or whose parts reach beyond it.
    static std::optional<OLEObjectHeader> Read(std::span<const BYTE> data);
    std::vector<BYTE> Write() const;
};

// A bitmap that was stored as an object of a drawing program, or the picture that another program left of its object:
// neither needs its program to be seen. Null for others.
ComPtr<IPictureDisp> LoadStoredPicture(const VARIANT& value);

// Null when the value holds no object, or one whose class isn't installed for use in other documents. Only a host's own
// data names a class.
ComPtr<IOleObject> CreateStoredObject(const VARIANT& value, TextOrigin origin);

// "Bitmap Image", "Icon" and so on for a picture or stored object; empty for anything else.
std::wstring PictureValueName(const VARIANT& value);
