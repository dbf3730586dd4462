#include "platform/drawing/stored_object.h"

#include <gtest/gtest.h>

#include "platform/com/variant.h"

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

TEST(StoredObject, OnlyInsertableClassesAreCreated) {
    CoInitialize(nullptr);
    // Installed everywhere, but not made to be put into documents.
    for (const wchar_t* className : {L"StdPicture", L"StdFont", L"Nothing.Installed"}) {
        EXPECT_FALSE(CreateStoredObject(ByteArray(OLEObjectHeader{L"Name", className, 2}.Write())));
    }
    CoUninitialize();
}
