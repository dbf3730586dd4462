/*
 * Keeps each picture as the bytes of its file and turns them into pixels when they are first asked
 * for. AddPicture and AddFile both end in Add, with an identifier from TakeIdentifier.
 */
#include "appearance/skin/skin_pictures.h"

#include <algorithm>

#include "platform/bytes/streams.h"
#include "platform/drawing/picture.h"

namespace APPEARANCE {
namespace {

constexpr long long MostPixels = 64 << 20;

std::shared_ptr<const CMemoryContext> ReadPixels(const std::vector<BYTE>& file) {
    const ComPtr<IPictureDisp> loaded = LoadPictureFromBytes(file);
    ComPtr<IPicture> picture;
    if (!loaded || FAILED(loaded.As(&picture))) return {};
    const SIZE size = PictureSize(picture.Get());
    // Multiplied in 64 bits, as 46341 by 46341 would already overflow a LONG; 8192 by 8192 is
    // exactly the limit and passes.
    if (size.cx <= 0 || size.cy <= 0 || static_cast<long long>(size.cx) * size.cy > MostPixels) return {};
    auto pixels = std::make_shared<CMemoryContext>(size.cx, size.cy);
    if (!*pixels) return {};
    RenderPicture(*pixels, {0, 0, size.cx, size.cy}, picture.Get());
    return pixels;
}

}  // namespace

const CMemoryContext* COvSkinPictureObject::Pixels() const {
    // An empty optional means not tried yet, a null pointer in it means tried and failed, so a
    // damaged file is decoded only once.
    if (!m_pixels) m_pixels = ReadPixels(m_file);
    return m_pixels->get();
}

std::optional<DWORD> COvSkinPicturesObject::AddPicture(IPicture* picture) {
    auto file = SavePicture(picture);
    if (!file) return {};
    const DWORD identifier = TakeIdentifier();
    Add({L"Picture" + std::to_wstring(identifier), identifier, std::move(*file)});
    return identifier;
}

std::optional<DWORD> COvSkinPicturesObject::AddFile(const std::wstring& path) {
    auto file = ReadWholeFile(path, LargestFile);
    if (!file || !LoadPictureFromBytes(*file)) return {};
    const DWORD identifier = TakeIdentifier();
    // Without a separator find_last_of gives npos, and adding 1 wraps to 0: the whole path is the
    // name.
    Add({path.substr(path.find_last_of(L"\\/:") + 1), identifier, std::move(*file)});
    return identifier;
}

bool COvSkinPicturesObject::Remove(DWORD identifier) {
    const COvSkinPictureObject* found = Find(identifier);
    if (!found) return false;
    m_pictures.erase(m_pictures.begin() + (found - m_pictures.data()));
    // May fall below an identifier still in use: of 1, 2 and 3, removing 1 leaves 2 here.
    // TakeIdentifier then raises it to 3 before it gives 4.
    if (m_lastIdentifier) --m_lastIdentifier;
    return true;
}

const COvSkinPictureObject* COvSkinPicturesObject::Find(DWORD identifier) const {
    const auto found = std::find_if(m_pictures.rbegin(), m_pictures.rend(),
                                    [&](const auto& picture) { return picture.Identifier() == identifier; });
    return found == m_pictures.rend() ? nullptr : &*found;
}

DWORD COvSkinPicturesObject::TakeIdentifier() {
    for (const auto& picture : m_pictures) m_lastIdentifier = std::max(m_lastIdentifier, picture.Identifier());
    return ++m_lastIdentifier;
}

}  // namespace APPEARANCE
