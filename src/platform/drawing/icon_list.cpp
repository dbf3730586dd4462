/*
 * Keeps the icons in a system image list, which is made when an icon is first put in, or borrowed
 * from somebody else. Icons from files, handles, pictures, streams and text all pass through Put,
 * which adds a copy and leaves the notice to its callers, so that a batch is told once. Display
 * contexts are served from stamps, pixels cached by index: whatever moves or replaces icons has to
 * clear them. Streams and text are read into a separate list first, and copied over only when that
 * worked.
 */
#include "platform/drawing/icon_list.h"

#include <ocidl.h>
#include <olectl.h>
#include <shellapi.h>

#include <optional>
#include <vector>

#include "platform/bytes/base64.h"
#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/file_check/image_list_file.h"
#include "platform/drawing/file_check/picture_check.h"

namespace {

// Hosts give handles as numbers, null when the value is none.
void* HandleOf(const VARIANT& value) {
    // The conversion goes to 64 bits, wide enough for a pointer. A value that can't be converted
    // counts as no handle.
    CVariant number;
    if (FAILED(VariantChangeType(number.Out(), const_cast<VARIANT*>(&value), 0, VT_I8))) return nullptr;
    return reinterpret_cast<void*>(static_cast<LONG_PTR>(number.Get().llVal));
}

// The number may be no image list at all, and the system would look into any memory that it is given.
HIMAGELIST ImageListOf(const VARIANT& value) {
    void* handle = HandleOf(value);
    MEMORY_BASIC_INFORMATION memory = {};
    const bool readable = handle && VirtualQuery(handle, &memory, sizeof(memory)) && memory.State == MEM_COMMIT &&
                          !(memory.Protect & (PAGE_NOACCESS | PAGE_GUARD));
    return readable ? static_cast<HIMAGELIST>(handle) : nullptr;
}

}  // namespace

void CIconList::CreateList() {
    const SIZE size = DefaultIconSize();
    if (!m_list) m_list = ImageList_Create(size.cx, size.cy, ILC_COLOR32 | ILC_MASK, 0, 0);
}

// A borrowed list is only let go, since its owner destroys it. The stamps go as well: their
// indexes meant icons of the old list.
void CIconList::DestroyList() {
    if (m_list && !m_borrowed) ImageList_Destroy(m_list);
    m_list = nullptr;
    m_borrowed = false;
    m_stamps.clear();
}

void CIconList::FireChange() {
    if (m_changed) m_changed();
}

CIcon CIconList::GetIcon(int index) const {
    return CIcon(IsValidIndex(index) ? ImageList_GetIcon(m_list, index, ILD_NORMAL) : nullptr);
}

CIcon CIconList::FindIcon(const VARIANT& numberOrHandle) const {
    void* const handle = HandleOf(numberOrHandle);
    const auto number = reinterpret_cast<LONG_PTR>(handle);
    // Small numbers win over handles: with three icons, 3 means index 2, while 4 is taken for a
    // handle. That one is copied, because CIcon destroys what it holds and the host keeps its own.
    if (number >= 1 && number <= Count()) return GetIcon(static_cast<int>(number) - 1);
    return CIcon(handle ? CopyIcon(static_cast<HICON>(handle)) : nullptr);
}

SIZE CIconList::GetIconSize() const {
    int width = 0, height = 0;
    return m_list && ImageList_GetIconSize(m_list, &width, &height) ? SIZE{width, height} : DefaultIconSize();
}

const CIconStamp* CIconList::StampOf(int index) const {
    constexpr size_t MaxStamps = 500;                        // the system has only so many bitmaps
    if (m_borrowed || !IsValidIndex(index)) return nullptr;  // its owner may change a borrowed list at any time
    const SIZE size = DefaultIconSize();
    // All stamps share one size. When the scale of the screen has changed, the first that doesn't
    // fit clears them all; a full cache is emptied too, and fills again as icons are drawn. The
    // pointer returned holds only until the next clearing.
    const auto found = m_stamps.find(index);
    if (found != m_stamps.end() && found->second.Size().cx == size.cx) return &found->second;
    if (found != m_stamps.end() || m_stamps.size() >= MaxStamps) m_stamps.clear();
    return &m_stamps.try_emplace(index, GetIcon(index), size).first->second;
}

bool CIconList::DrawIcon(int index, HDC dc, const RECT& rect, bool enabled) const {
    if (const CIconStamp* stamp = CIconStamp::IsFor(dc) ? StampOf(index) : nullptr) {
        stamp->Draw(dc, rect, enabled);
        return true;
    }
    // Printers, metafiles and borrowed lists come here, and the icon is fetched anew for each
    // drawing.
    const CIcon icon = GetIcon(index);
    if (icon) DrawIconIn(dc, rect, icon, enabled);
    return icon != nullptr;
}

// Index -1 appends, another replaces; the answer is the icon's place, or -1 when there is no icon
// or the system refuses it. The image list copies the icon, so the caller still owns its handle.
// Nobody is told of the change from here.
int CIconList::Put(HICON icon, int index) {
    CreateList();
    m_stamps.clear();
    return icon ? ImageList_ReplaceIcon(m_list, index, icon) : -1;
}

int CIconList::ReplaceIcon(HICON icon, int index) {
    // Only a new count is reported: an icon replaced in its place fires nothing.
    const int before = Count();
    const int placed = Put(icon, index);
    if (Count() != before) FireChange();
    return placed;
}

bool CIconList::LoadIconFile(const std::wstring& path) {
    constexpr size_t LargestIconFile = 16 << 20;  // a program's icons are read in another way
    const auto file = ReadWholeFile(path, LargestIconFile);
    if (!file || !IsSoundPicture(*file)) return false;
    // Asked for at the size of the list, so that the system picks the image in the file that fits
    // best. A failed load gives null, which AddIcon answers with -1.
    const SIZE size = GetIconSize();
    HANDLE icon = LoadImageW(nullptr, path.c_str(), IMAGE_ICON, size.cx, size.cy, LR_LOADFROMFILE);
    return AddIcon(CIcon(static_cast<HICON>(icon))) >= 0;
}

bool CIconList::AddFromFile(const std::wstring& path) {
    if (LoadIconFile(path)) return true;

    const int before = Count();
    // With index -1 and no room for handles the call only counts the icons. They are then taken
    // one by one in the small size, through Put and not AddIcon, so that the change is told once
    // at the end.
    const UINT icons = ExtractIconExW(path.c_str(), -1, nullptr, nullptr, 0);
    for (UINT i = 0; i < icons; ++i) {
        HICON small = nullptr;
        ExtractIconExW(path.c_str(), static_cast<int>(i), nullptr, &small, 1);
        Put(CIcon(small), -1);
    }
    // Nothing was added, so the icon that the shell shows for the file stands in.
    if (Count() == before) {
        SHFILEINFOW info = {};
        SHGetFileInfoW(path.c_str(), 0, &info, sizeof(info), SHGFI_ICON | SHGFI_SMALLICON);
        Put(CIcon(info.hIcon), -1);
    }
    if (Count() == before) return false;
    FireChange();
    return true;
}

void CIconList::RemoveIcon(int index) {
    if (!IsValidIndex(index) || !ImageList_Remove(m_list, index)) return;
    // The icons behind the removed one move down by one, so their stamps would show the wrong
    // icon.
    m_stamps.clear();
    FireChange();
}

void CIconList::RemoveAll() {
    if (m_list) ImageList_Remove(m_list, -1);
    m_stamps.clear();
    FireChange();
}

void CIconList::PutImages(const VARIANT& images, TextOrigin origin) {
    if (images.vt == VT_BSTR) {
        const std::wstring text(ViewOf(images.bstrVal));
        // Only text straight from the host is tried as a path, and then adds to the icons. Other
        // text, or a path that gave no icon, is read as a saved list, which replaces them.
        if (origin != TextOrigin::Host || !LoadIconFile(text)) LoadFromText(text);
    } else if (images.vt == VT_DISPATCH) {
        ComPtr<IPicture> picture;
        SHORT type = PICTYPE_NONE;
        OLE_HANDLE icon = 0;
        if (images.pdispVal && SUCCEEDED(images.pdispVal->QueryInterface(IID_PPV_ARGS(&picture))) &&
            SUCCEEDED(picture->get_Type(&type)) && type == PICTYPE_ICON && SUCCEEDED(picture->get_Handle(&icon))) {
            // The picture keeps its icon; the list takes a copy.
            AddIcon(static_cast<HICON>(LongToHandle(icon)));
        }
    } else {
        // Any other value is taken for the handle of an image list. One that is null or can't be
        // read empties this list.
        CopyFromList(ImageListOf(images));
    }
}

long CIconList::PutIcon(const VARIANT& icon, const VARIANT& index) {
    const long place = VariantToLong(index, -1);
    if (const auto handle = static_cast<HICON>(HandleOf(icon))) return ReplaceIcon(handle, place);
    if (icon.vt == VT_DISPATCH && icon.pdispVal) return -1;  // a picture that is no icon takes none away
    // A missing index reads as -1, which here means all icons. Removing answers -1 in both cases.
    if (place < 0) {
        RemoveAll();
    } else {
        RemoveIcon(place);
    }
    return -1;
}

void CIconList::CopyFromList(HIMAGELIST list) {
    // Copying the list onto itself changes nothing and isn't reported.
    if (list && list == m_list) return;
    // A null list counts no icons, so copying it just empties this one. The icons are all fetched
    // before the old ones go, and their owners destroy them at the end.
    std::vector<CIcon> icons(ImageList_GetImageCount(list));
    for (size_t i = 0; i < icons.size(); ++i) {
        icons[i] = CIcon(ImageList_GetIcon(list, static_cast<int>(i), ILD_NORMAL));
    }
    if (m_list) ImageList_Remove(m_list, -1);
    m_stamps.clear();
    for (const CIcon& icon : icons) Put(icon, -1);
    FireChange();
}

void CIconList::Borrow(HIMAGELIST list) {
    // The first borrowed list stays until this object goes; later calls change nothing.
    if (m_borrowed) return;
    DestroyList();
    m_list = list;
    m_borrowed = true;
    FireChange();
}

bool CIconList::ReadStream(IStream* stream) {
    HIMAGELIST read = stream ? ReadImageList(*stream) : nullptr;
    if (!read) return false;
    CopyFromList(read);
    // The icons have been copied by now, so the list that was read isn't needed any more.
    ImageList_Destroy(read);
    return true;
}

bool CIconList::WriteStream(IStream* stream) const {
    if (!stream) return false;
    if (m_list) return ImageList_Write(m_list, stream);
    // No icon was ever put in, so there is no list to write. An empty one is written in its place,
    // for the stream to hold a list that can be read back.
    CIconList empty;
    empty.CreateList();
    return empty.m_list && ImageList_Write(empty.m_list, stream);
}

std::wstring CIconList::SaveToText() const {
    ComPtr<IStream> stream = StreamOf();
    if (!WriteStream(stream.Get())) return {};
    // Writing left the position at the end; reading has to start at the beginning.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    // The global function, which the member of the same name would otherwise hide.
    const auto bytes = ::ReadStream(stream.Get());
    return bytes ? EncodeBase64(*bytes) : std::wstring();
}

bool CIconList::LoadFromText(std::wstring_view text) {
    const auto bytes = DecodeText(text);
    return bytes && ReadStream(StreamOf(*bytes).Get());
}
