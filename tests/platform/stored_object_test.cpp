#include "platform/drawing/stored_object.h"

#include <gtest/gtest.h>

#include "platform/com/variant.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/picture_stamps.h"

namespace {

CVariant ByteArray(const std::vector<BYTE>& bytes) {
    VARIANT value;
    value.vt = VT_ARRAY | VT_UI1;
    value.parray = SafeArrayCreateVector(VT_UI1, 0, static_cast<ULONG>(bytes.size()));
    void* data = nullptr;
    SafeArrayAccessData(value.parray, &data);
    std::copy(bytes.begin(), bytes.end(), static_cast<BYTE*>(data));
    SafeArrayUnaccessData(value.parray);
    CVariant copy(value);
    VariantClear(&value);
    return copy;
}

using Bytes = std::vector<BYTE>;

void Append(Bytes& bytes, const Bytes& more) { bytes.insert(bytes.end(), more.begin(), more.end()); }
void Append(Bytes& bytes, DWORD number) {
    for (int i = 0; i < 4; ++i) bytes.push_back(static_cast<BYTE>(number >> 8 * i));
}
void Append(Bytes& bytes, const std::string& text) {
    Append(bytes, static_cast<DWORD>(text.size() + 1));
    bytes.insert(bytes.end(), text.c_str(), text.c_str() + text.size() + 1);
}

// As databases store it, behind a header. Other programs see the picture that it may have left, in some format.
Bytes Embedded(const std::string& className, const Bytes& data, const std::string& format = {}, const Bytes& picture = {}) {
    constexpr DWORD Version = 0x501, EmbeddedObject = 2, Presentation = 5, None = 0;
    Bytes bytes = OLEObjectHeader{L"Drawing", {className.begin(), className.end()}, 2}.Write();
    for (const DWORD number : {Version, EmbeddedObject}) Append(bytes, number);
    Append(bytes, className);
    for (const DWORD number : {None, None, static_cast<DWORD>(data.size())}) Append(bytes, number);
    Append(bytes, data);
    Append(bytes, Version);
    Append(bytes, format.empty() ? None : Presentation);
    if (format.empty()) return bytes;
    Append(bytes, format);
    for (const DWORD number : {None, None, static_cast<DWORD>(picture.size())}) Append(bytes, number);
    Append(bytes, picture);
    return bytes;
}

// One pixel.
Bytes BitmapFile(BYTE grey) {
    return {'B', 'M', 58, 0, 0, 0, 0, 0, 0, 0, 54, 0, 0, 0,                     //
            40,  0,   0,  0, 1, 0, 0, 0, 1, 0, 0,  0, 1, 0, 24, 0, 0, 0, 0, 0,  //
            4,   0,   0,  0, 0, 0, 0, 0, 0, 0, 0,  0, 0, 0, 0,  0, 0, 0, 0, 0,  //
            grey, grey, grey, 0};
}

// A black page, behind its place.
Bytes Metafile() {
    const HDC dc = CreateMetaFileW(nullptr);
    SetMapMode(dc, MM_ANISOTROPIC);
    SetWindowExtEx(dc, 10, 10, nullptr);
    PatBlt(dc, 0, 0, 10, 10, BLACKNESS);
    const HMETAFILE file = CloseMetaFile(dc);
    Bytes bytes = {MM_ANISOTROPIC, 0, 100, 0, 100, 0, 0, 0};
    const size_t start = bytes.size();
    bytes.resize(start + GetMetaFileBitsEx(file, 0, nullptr));
    GetMetaFileBitsEx(file, static_cast<UINT>(bytes.size() - start), bytes.data() + start);
    DeleteMetaFile(file);
    return bytes;
}

// A class that the system's own handler serves, installed as long as this lives.
class CInstalledClass {
public:
    CInstalledClass(const std::wstring& name, bool insertable) : m_name(name) {
        Set(m_name + L"\\CLSID", Id);
        Set(std::wstring(L"CLSID\\") + Id + L"\\ProgID", m_name);
        Set(std::wstring(L"CLSID\\") + Id + L"\\InprocHandler32", L"ole32.dll");
        if (insertable) Set(m_name + L"\\Insertable", L"");
    }
    ~CInstalledClass() {
        RegDeleteTreeW(HKEY_CLASSES_ROOT, m_name.c_str());
        RegDeleteTreeW(HKEY_CLASSES_ROOT, (std::wstring(L"CLSID\\") + Id).c_str());
    }

private:
    static constexpr const wchar_t* Id = L"{6E1C2B7A-54D0-4A57-9C54-0B7F7B0D1E11}";

    void Set(const std::wstring& key, const std::wstring& value) {
        RegSetKeyValueW(HKEY_CLASSES_ROOT, key.c_str(), nullptr, REG_SZ, value.c_str(),
                        static_cast<DWORD>((value.size() + 1) * sizeof(wchar_t)));
    }
    std::wstring m_name;
};

}  // namespace

TEST(StoredObject, IsNamedByItsHeader) {
    const OLEObjectHeader header = {L"Bitmap Image", L"Paint.Picture", 2};
    std::vector<BYTE> bytes = header.Write();
    EXPECT_EQ(bytes.size(), 20u + 13 + 14);
    bytes.push_back(1);
    EXPECT_EQ(PictureValueName(ByteArray(bytes)), L"Bitmap Image");
    const auto read = OLEObjectHeader::Read(bytes);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->className, L"Paint.Picture");
    EXPECT_EQ(read->objectType, 2);
    EXPECT_EQ(read->size, bytes.size() - 1);
}

TEST(StoredObject, RefusesWhatReachesBeyondTheData) {
    const std::vector<BYTE> sound = OLEObjectHeader{L"Name", L"Class", 2}.Write();
    ASSERT_TRUE(OLEObjectHeader::Read(sound));
    constexpr size_t Signature = 0, HeaderSize = 3, NameLength = 9, ClassOffset = 15;
    for (size_t field : {Signature, HeaderSize, NameLength, ClassOffset}) {
        std::vector<BYTE> damaged = sound;
        damaged[field] = 0x7F;
        EXPECT_FALSE(OLEObjectHeader::Read(damaged)) << field;
    }
    EXPECT_FALSE(OLEObjectHeader::Read(std::span(sound).first(19)));
}

TEST(StoredObject, ShowsItsBitmapWithoutTheProgramThatDrewIt) {
    const Bytes bytes = Embedded("PBrush", BitmapFile(9));
    EXPECT_TRUE(LoadStoredPicture(ByteArray(bytes)));
    const size_t start = OLEObjectHeader::Read(bytes)->size;
    for (const size_t length : {start + 8, start + 27}) {  // of the name of its class, of the file
        Bytes damaged = bytes;
        damaged[length + 3] = 0xFF;
        EXPECT_FALSE(LoadStoredPicture(ByteArray(damaged))) << length;
    }
}

TEST(StoredObject, ShowsThePictureThatItsProgramLeft) {
    const Bytes file = BitmapFile(0), bitmap(file.begin() + sizeof(BITMAPFILEHEADER), file.end());
    for (const auto& [format, picture] : {std::pair("DIB", bitmap), std::pair("METAFILEPICT", Metafile())}) {
        const Bytes bytes = Embedded("NoSuch.Program", {1, 2, 3}, format, picture);
        CMemoryContext canvas(8, 8);
        FillSolid(canvas, {0, 0, 8, 8}, RGB(255, 255, 255));
        CPictureStamps().Draw(canvas, {0, 0, 8, 8}, ByteArray(bytes), TextOrigin::Data);
        EXPECT_EQ(canvas.PixelAt(4, 4), 0u) << format;
        for (const size_t missing : {size_t{1}, picture.size(), picture.size() + 12}) {
            const Bytes cut(bytes.begin(), bytes.end() - missing);
            EXPECT_FALSE(LoadStoredPicture(ByteArray(cut))) << format << " " << missing;
        }
    }
}

TEST(StoredObject, IsDrawnAgainAsItWasDrawnBefore) {
    CPictureStamps stamps;
    for (const BYTE grey : {9, 80, 9}) {
        CMemoryContext canvas(8, 8);
        stamps.Draw(canvas, {2, 2, 6, 6}, ByteArray(Embedded("PBrush", BitmapFile(grey))), TextOrigin::Data);
        EXPECT_EQ(canvas.PixelAt(3, 5), RGB(grey, grey, grey));
        EXPECT_EQ(canvas.PixelAt(1, 5), 0u);
    }
}

TEST(StoredObject, ComesBackToLifeWhenItsClassIsMadeForDocuments) {
    OleInitialize(nullptr);
    const CVariant value = ByteArray(Embedded("Trovel.TestDocument", {1, 2, 3}));
    EXPECT_FALSE(CreateStoredObject(value, TextOrigin::Host)) << "not installed";
    for (bool insertable : {false, true}) {
        const CInstalledClass installed(L"Trovel.TestDocument", insertable);
        EXPECT_EQ(CreateStoredObject(value, TextOrigin::Host) != nullptr, insertable);
        EXPECT_FALSE(CreateStoredObject(value, TextOrigin::Data)) << "a stranger's";
    }
    OleUninitialize();
}
