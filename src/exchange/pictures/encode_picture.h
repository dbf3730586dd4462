// The view as the bytes of a picture file: bitmap, JPEG, GIF, TIFF or PNG.
#pragma once

#include <windows.h>

#include <vector>

class IViewPicture;

// For GUID_ContainerFormatPng and its like. Throws when the picture can't be painted or is too large for the format.
std::vector<BYTE> EncodePicture(IViewPicture& picture, const GUID& format);
