// Pictures that hosts set: loaded from files, bytes, texts and objects, drawn, measured and saved.
#pragma once

#include <windows.h>
#include <ocidl.h>
#include <olectl.h>

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/bytes/text_origin.h"
#include "platform/com/com_ptr.h"
#include "platform/drawing/gdi.h"

// Null when the bytes are no picture, whatever they come from.
ComPtr<IPictureDisp> LoadPictureFromBytes(std::span<const BYTE> bytes);
ComPtr<IPictureDisp> LoadPictureFromFile(const std::wstring& path);
// The bytes as text: Base64, compressed or not.
ComPtr<IPictureDisp> LoadPictureFromText(std::wstring_view text);

// From the stream of a form, behind the class; null when the file in it is damaged. Throws where no picture stands.
ComPtr<IPictureDisp> ReadStoredPicture(IStream& stream);

// From a text, a byte array or an object that is a picture.
ComPtr<IPictureDisp> PictureFromValue(const VARIANT& value, TextOrigin origin);

ComPtr<IPictureDisp> PictureFromBitmap(CGdiBitmap bitmap);
ComPtr<IPictureDisp> PictureFromMetafile(HENHMETAFILE metafile);  // which is copied

SIZE PictureSize(IUnknown* picture);  // in pixels; empty without a picture
// The whole picture, stretched into the rectangle.
void RenderPicture(HDC dc, const RECT& rect, IPicture* picture);

// What a host does to its picture later doesn't change the copy. One that can't be saved is shared.
ComPtr<IPictureDisp> CopyPicture(IPictureDisp* picture);

// The picture as the bytes of a file. Nothing when it can't be saved.
std::optional<std::vector<BYTE>> SavePicture(IUnknown* picture);
