/*
 * Reads and writes the header that precedes a stored object, and gets from the bytes behind it
 * either a picture or a live object. Both ways start with the value's bytes and a header that
 * passes Read; its size tells where the object begins. A picture is taken from the embedded data
 * if that is a bitmap, otherwise from the presentation behind it. An object goes through a
 * temporary storage, from which its class loads it. Failures along the way give null or an empty
 * result.
 */
#include "platform/drawing/stored_object.h"

#include <ocidl.h>
#include <olectl.h>

#include <algorithm>
#include <cstring>

#include "platform/bytes/narrow_text.h"
#include "platform/bytes/streams.h"
#include "platform/drawing/file_check/file_bytes.h"
#include "platform/drawing/object_presentation.h"
#include "platform/drawing/picture.h"

namespace {

#pragma pack(push, 1)
// Copied to and from the bytes as it stands, so the layout must stay packed at 20 bytes. Offsets
// count from the start of the header.
struct StoredHeader {
    WORD signature;
    WORD headerSize;
    LONG objectType;
    WORD nameLength;  // lengths count the zero at the end; an empty text has none
    WORD classLength;
    WORD nameOffset;
    WORD classOffset;
    WORD reserved[2];
};
#pragma pack(pop)
static_assert(sizeof(StoredHeader) == 20);

constexpr WORD Signature = 0x1C15;

std::optional<std::wstring> TextAt(std::span<const BYTE> data, size_t offset, size_t length) {
    // Offset and length come from two WORD fields, so their sum can't overflow.
    if (offset + length > data.size()) return {};
    const char* text = reinterpret_cast<const char*>(data.data()) + offset;
    // A zero within the length ends the text early; without one the whole length is taken.
    return FromNarrow({text, strnlen(text, length)});
}

// With its terminating zero; an empty text takes no room at all.
std::string StoredText(const std::wstring& text) { return text.empty() ? std::string() : ToNarrow(text) + '\0'; }

void Append(std::vector<BYTE>& bytes, const void* data, size_t size) {
    const BYTE* first = static_cast<const BYTE*>(data);
    bytes.insert(bytes.end(), first, first + size);
}

// What the system's conversion reads the object from.
class CObjectStream : public OLESTREAM {
public:
    // The base points into this very object, so a copy would still refer to the first one's table.
    explicit CObjectStream(std::span<const BYTE> data) : m_left(data) { lpstbl = &m_operations; }

private:
    static DWORD CALLBACK Get(LPOLESTREAM stream, void* buffer, DWORD size) {
        auto& left = static_cast<CObjectStream*>(stream)->m_left;
        // Near the end it hands out less than was asked for; the count tells the caller so.
        const size_t count = std::min<size_t>(size, left.size());
        std::memcpy(buffer, left.data(), count);
        left = left.subspan(count);
        return static_cast<DWORD>(count);
    }
    static DWORD CALLBACK Put(LPOLESTREAM, const void*, DWORD) { return 0; }

    OLESTREAMVTBL m_operations = {Get, Put};
    std::span<const BYTE> m_left;
};

// What the program itself wrote, within an object that it embedded: behind the versions and three texts with lengths.
std::optional<std::span<const BYTE>> FindEmbeddedData(const CFileBytes& object) {
    constexpr DWORD Embedded = 2;
    // Skips the version. With a class name of 7 bytes and two empty texts, the kind stands at 4,
    // the lengths at 8, 19 and 23, the data's size at 27 and the data at 31.
    size_t at = sizeof(DWORD);
    if (object.Long(at) != Embedded) return {};
    at += sizeof(DWORD);
    for (int text = 0; text < 3; ++text) {
        const size_t length = object.Long(at);
        at += sizeof(DWORD);
        if (!object.Has(at, length)) return {};
        at += length;
    }
    const size_t size = object.Long(at);
    at += sizeof(DWORD);
    return object.Has(at, size) ? std::optional(object.Part(at, size)) : std::nullopt;
}

bool HasClassesKey(const std::wstring& path) {
    HKEY key = nullptr;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, path.c_str(), 0, KEY_READ, &key) != ERROR_SUCCESS) return false;
    RegCloseKey(key);
    return true;
}

// Data from outside names the class: only those made to be put into documents are created.
bool IsInsertable(const CLSID& clsid, const std::wstring& className) {
    // A class identifier in braces takes 38 characters and its zero.
    wchar_t text[40];
    StringFromGUID2(clsid, text, ARRAYSIZE(text));
    return HasClassesKey(className + L"\\Insertable") ||
           HasClassesKey(std::wstring(L"CLSID\\") + text + L"\\Insertable");
}

ComPtr<IStorage> ConvertToStorage(std::span<const BYTE> object) {
    ComPtr<IStorage> storage;
    // Without a name the system makes a temporary file, which goes with the last reference to the
    // storage.
    if (FAILED(StgCreateDocfile(nullptr, STGM_DELETEONRELEASE | STGM_CREATE | STGM_SHARE_EXCLUSIVE | STGM_READWRITE, 0,
                                &storage))) {
        return {};
    }
    CObjectStream stream(object);
    return SUCCEEDED(OleConvertOLESTREAMToIStorage(&stream, storage.Get(), nullptr)) ? storage : nullptr;
}

}  // namespace

std::optional<OLEObjectHeader> OLEObjectHeader::Read(std::span<const BYTE> data) {
    StoredHeader stored;
    if (data.size() < sizeof(stored)) return {};
    std::memcpy(&stored, data.data(), sizeof(stored));
    const auto name = TextAt(data, stored.nameOffset, stored.nameLength);
    const auto className = TextAt(data, stored.classOffset, stored.classLength);
    // The header's size must lie within the data because callers cut the object off there.
    if (stored.signature != Signature || stored.headerSize < sizeof(stored) || stored.headerSize > data.size() ||
        !name || !className) {
        return {};
    }
    return OLEObjectHeader{*name, *className, static_cast<short>(stored.objectType), stored.headerSize};
}

std::vector<BYTE> OLEObjectHeader::Write() const {
    const std::string storedName = StoredText(name), storedClass = StoredText(className);
    StoredHeader stored = {};
    stored.signature = Signature;
    stored.objectType = objectType;
    stored.nameLength = static_cast<WORD>(storedName.size());
    stored.classLength = static_cast<WORD>(storedClass.size());
    stored.nameOffset = sizeof(stored);
    // The texts follow the header without a gap: "Bitmap Image" takes 13 bytes with its zero, so
    // the class begins at 33; "Paint.Picture" takes 14 and makes the header 47 bytes long.
    stored.classOffset = static_cast<WORD>(sizeof(stored) + storedName.size());
    stored.headerSize = static_cast<WORD>(stored.classOffset + storedClass.size());
    stored.reserved[0] = stored.reserved[1] = 0xFFFF;

    std::vector<BYTE> bytes;
    Append(bytes, &stored, sizeof(stored));
    Append(bytes, storedName.data(), storedName.size());
    Append(bytes, storedClass.data(), storedClass.size());
    return bytes;
}

ComPtr<IPictureDisp> LoadStoredPicture(const VARIANT& value) {
    const auto bytes = BytesOf(value);
    const auto header = bytes ? OLEObjectHeader::Read(*bytes) : std::nullopt;
    const auto file = header ? FindEmbeddedData(CFileBytes(*bytes).From(header->size)) : std::nullopt;
    if (!file) return {};
    if (file->size() > 2 && (*file)[0] == 'B' && (*file)[1] == 'M') return LoadPictureFromBytes(*file);
    // The embedded part is a view into these same bytes, so the distance from their start to its
    // end is where the presentation begins.
    return LoadPresentation(CFileBytes(*bytes).From(file->data() + file->size() - bytes->data()));
}

ComPtr<IOleObject> CreateStoredObject(const VARIANT& value, TextOrigin origin) {
    if (origin != TextOrigin::Host) return {};
    const auto bytes = BytesOf(value);
    const auto header = bytes ? OLEObjectHeader::Read(*bytes) : std::nullopt;
    CLSID clsid;
    // The class must be known and insertable before anything is converted or created.
    if (!header || FAILED(CLSIDFromProgID(header->className.c_str(), &clsid)) ||
        !IsInsertable(clsid, header->className)) {
        return {};
    }
    // The conversion wants the object from its version on, thus all that follows the header.
    ComPtr<IStorage> storage = ConvertToStorage(std::span(*bytes).subspan(header->size));
    ComPtr<IOleObject> object;
    ComPtr<IPersistStorage> loader;
    constexpr DWORD Servers = CLSCTX_INPROC_SERVER | CLSCTX_INPROC_HANDLER | CLSCTX_LOCAL_SERVER;
    if (!storage || FAILED(CoCreateInstance(clsid, nullptr, Servers, IID_PPV_ARGS(&object))) ||
        FAILED(object.As(&loader)) || FAILED(loader->Load(storage.Get()))) {
        return {};
    }
    return object;
}

std::wstring PictureValueName(const VARIANT& value) {
    if (value.vt == VT_DISPATCH && value.pdispVal) {
        ComPtr<IPicture> picture;
        SHORT type = 0;
        if (FAILED(value.pdispVal->QueryInterface(IID_PPV_ARGS(&picture)))) return {};
        // If the type can't be read it stays 0, which is PICTYPE_NONE, and the name is "None".
        picture->get_Type(&type);
        switch (type) {
            case PICTYPE_UNINITIALIZED:
                return L"Uninitialized";
            case PICTYPE_NONE:
                return L"None";
            case PICTYPE_BITMAP:
                return L"Bitmap Image";
            case PICTYPE_METAFILE:
                return L"Metafile Image";
            case PICTYPE_ICON:
                return L"Icon";
            case PICTYPE_ENHMETAFILE:
                return L"EnhMetafile Image";
        }
        return L"Picture";
    }
    const auto bytes = BytesOf(value);
    const auto header = bytes ? OLEObjectHeader::Read(*bytes) : std::nullopt;
    return header ? header->name : std::wstring();
}
