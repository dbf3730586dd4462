#include "platform/drawing/stored_object.h"

#include <gtest/gtest.h>

#include "platform/com/variant.h"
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

// An embedded object as databases store it, behind its header.
std::vector<BYTE> Embedded(const std::string& className, const std::vector<BYTE>& data = {1, 2, 3}) {
    std::vector<BYTE> bytes;
    auto number = [&](DWORD value) {
        for (int i = 0; i < 4; ++i) bytes.push_back(static_cast<BYTE>(value >> 8 * i));
    };
    constexpr DWORD Version = 0x501, EmbeddedObject = 2;
    number(Version);
    number(EmbeddedObject);
    number(static_cast<DWORD>(className.size() + 1));
    bytes.insert(bytes.end(), className.c_str(), className.c_str() + className.size() + 1);
    number(0);  // no topic
    number(0);  // no item
    number(static_cast<DWORD>(data.size()));
    bytes.insert(bytes.end(), data.begin(), data.end());
    number(Version);
    number(0);  // no picture of it
    return bytes;
}

// One pixel, as a drawing program left it.
std::vector<BYTE> StoredBitmap(BYTE grey) {
    const std::vector<BYTE> file = {'B',  'M',  58,   0, 0, 0, 0, 0, 0, 0, 54, 0, 0, 0,                      //
                                    40,   0,    0,    0, 1, 0, 0, 0, 1, 0, 0,  0, 1, 0, 24, 0, 0, 0, 0, 0,  //
                                    4,    0,    0,    0, 0, 0, 0, 0, 0, 0, 0,  0, 0, 0, 0,  0, 0, 0, 0, 0,  //
                                    grey, grey, grey, 0};
    std::vector<BYTE> bytes = OLEObjectHeader{L"Bitmap Image", L"Paint.Picture", 2}.Write();
    const std::vector<BYTE> object = Embedded("PBrush", file);
    bytes.insert(bytes.end(), object.begin(), object.end());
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
    const std::vector<BYTE> bytes = StoredBitmap(9);
    EXPECT_TRUE(LoadStoredPicture(ByteArray(bytes)));
    const size_t start = OLEObjectHeader::Read(bytes)->size;
    for (const size_t length : {start + 8, start + 27}) {  // of the name of its class, of the file
        std::vector<BYTE> damaged = bytes;
        damaged[length + 3] = 0xFF;
        EXPECT_FALSE(LoadStoredPicture(ByteArray(damaged))) << length;
    }
}

TEST(StoredObject, IsDrawnAgainAsItWasDrawnBefore) {
    CPictureStamps stamps;
    for (const BYTE grey : {9, 80, 9}) {
        CMemoryContext canvas(8, 8);
        stamps.Draw(canvas, {2, 2, 6, 6}, ByteArray(StoredBitmap(grey)));
        EXPECT_EQ(canvas.PixelAt(3, 5), RGB(grey, grey, grey));
        EXPECT_EQ(canvas.PixelAt(1, 5), 0u);
    }
}

TEST(StoredObject, ComesBackToLifeWhenItsClassIsMadeForDocuments) {
    OleInitialize(nullptr);
    std::vector<BYTE> bytes = OLEObjectHeader{L"Name", L"Trovel.TestDocument", 2}.Write();
    const std::vector<BYTE> object = Embedded("Trovel.TestDocument");
    bytes.insert(bytes.end(), object.begin(), object.end());
    const CVariant value = ByteArray(bytes);
    EXPECT_FALSE(CreateStoredObject(value)) << "not installed";
    for (bool insertable : {false, true}) {
        const CInstalledClass installed(L"Trovel.TestDocument", insertable);
        EXPECT_EQ(CreateStoredObject(value) != nullptr, insertable);
    }
    OleUninitialize();
}
