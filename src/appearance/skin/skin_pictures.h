// The pictures that a skin carries with it. Its objects name them by identifier and show parts of them.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/drawing/gdi.h"

namespace APPEARANCE {

// No skin and no picture of one is read from a larger file.
constexpr size_t LargestFile = size_t{64} << 20;

class COvSkinPictureObject {
public:
    // `file` is the picture as a file of its own; it may be empty or damaged: then there is nothing to show.
    COvSkinPictureObject(std::wstring name, DWORD identifier, std::vector<BYTE> file)
        : m_name(std::move(name)), m_identifier(identifier), m_file(std::move(file)) {}

    const std::wstring& Name() const { return m_name; }
    DWORD Identifier() const { return m_identifier; }
    const std::vector<BYTE>& File() const { return m_file; }
    const CMemoryContext* Pixels() const;  // null when there is nothing to show

private:
    std::wstring m_name;
    DWORD m_identifier;
    std::vector<BYTE> m_file;
    mutable std::optional<std::shared_ptr<const CMemoryContext>> m_pixels;  // read when first shown
};

class COvSkinPicturesObject {
public:
    // Each gives the new picture's identifier, or nothing when there was no picture to take.
    std::optional<DWORD> AddPicture(IPicture* picture);
    std::optional<DWORD> AddFile(const std::wstring& path);
    void Add(COvSkinPictureObject picture) { m_pictures.push_back(std::move(picture)); }
    bool Remove(DWORD identifier);

    const COvSkinPictureObject* Find(DWORD identifier) const;  // of two with one identifier, the one added later
    const std::vector<COvSkinPictureObject>& All() const { return m_pictures; }

    DWORD LastIdentifier() const { return m_lastIdentifier; }
    void SetLastIdentifier(DWORD identifier) { m_lastIdentifier = identifier; }

private:
    DWORD TakeIdentifier();

    std::vector<COvSkinPictureObject> m_pictures;
    DWORD m_lastIdentifier = 0;
};

}  // namespace APPEARANCE
