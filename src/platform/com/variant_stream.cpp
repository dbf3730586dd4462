/*
 * Saves single values to a stream and reads them back. WriteVariant puts the type first, and
 * ReadVariant uses it to choose between ReadText, ReadObject and the bytes of a number. Both sides
 * must stay in step, since nothing marks where a value ends: one byte too many or too few would
 * spoil all values after it. Failures leave as exceptions.
 */
#include "platform/com/variant_stream.h"

#include <olectl.h>

#include <algorithm>
#include <string>

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/com/error.h"
#include "platform/com/variant_types.h"
#include "platform/drawing/picture.h"
#include "platform/drawing/stored_picture.h"

namespace {

constexpr CLSID FontClass = {0x0BE35203, 0x8F91, 0x11CE, {0x9D, 0xE3, 0x00, 0xAA, 0x00, 0x4B, 0xB8, 0x51}};

void Write(IStream& stream, const void* bytes, ULONG size) {
    ULONG written = 0;
    Check(stream.Write(bytes, size, &written));
    // A stream may report success though it took only a part.
    if (written != size) throw ComError(STG_E_MEDIUMFULL);
}

void Read(IStream& stream, void* bytes, ULONG size) {
    ULONG read = 0;
    Check(stream.Read(bytes, size, &read));
    if (read != size) throw ComError(STG_E_READFAULT);
}

void WriteText(IStream& stream, BSTR text) {
    // The end mark counts, and a text that was never set has none.
    const ULONG size = text ? SysStringByteLen(text) + sizeof(wchar_t) : 0;
    // The size counts bytes: "ab" gives 6, for two characters and the end mark.
    Write(stream, &size, sizeof(size));
    if (size) Write(stream, text, size);
}

CVariant ReadText(IStream& stream) {
    ULONG size = 0;
    Read(stream, &size, sizeof(size));
    // In pieces, since a damaged size must not ask for memory that the stream can't fill.
    std::wstring text;
    while (size >= sizeof(wchar_t)) {
        // A piece is counted in characters, at most 0x8000 of them, which are 64 KB.
        const ULONG piece = std::min<ULONG>(size / sizeof(wchar_t), 0x8000), start = static_cast<ULONG>(text.size());
        text.resize(start + piece);
        Read(stream, text.data() + start, piece * sizeof(wchar_t));
        size -= piece * sizeof(wchar_t);
    }
    // Takes off the end mark that WriteText counted. A size of 0 left no text, hence the test.
    if (!text.empty()) text.pop_back();
    return CVariant(std::wstring_view(text));
}

void WriteObject(IStream& stream, IUnknown* object) {
    // CLSID_NULL stands for no object; ReadObject gives a null one for it.
    if (!object) return Check(WriteClassStm(&stream, CLSID_NULL));
    ComPtr<IPersistStream> persistent;
    Check(object->QueryInterface(IID_PPV_ARGS(persistent.GetAddressOf())));
    // This writes the class id ahead of the object's data, which is why ReadObject starts with
    // ReadClassStm.
    Check(OleSaveToStream(persistent.Get(), &stream));
}

// Only fonts and pictures: a stream from elsewhere must not choose which classes run here.
CVariant ReadObject(IStream& stream) {
    CLSID kind;
    Check(ReadClassStm(&stream, &kind));
    ComPtr<IDispatch> object;
    if (kind == FontClass) {
        // The font needs some description to be created with; Load then replaces it by the stored
        // one. Sizes are in units of 1/10000 point, so this is 8 points.
        FONTDESC font = {};
        font.cbSizeofstruct = sizeof(font);
        font.lpstrName = const_cast<LPOLESTR>(L"Tahoma");
        font.cySize.int64 = 8 * 10000;
        Check(OleCreateFontIndirect(&font, IID_IDispatch, reinterpret_cast<void**>(object.GetAddressOf())));
        ComPtr<IPersistStream> persistent;
        Check(object.As(&persistent));
        Check(persistent->Load(&stream));
    } else if (kind == PictureClass) {
        object = ReadStoredPicture(stream);
    } else if (kind != CLSID_NULL) {
        throw ComError(E_ACCESSDENIED);
    }
    // The CVariant adds its own reference, as the ComPtr gives up its one here. A stored
    // VT_UNKNOWN thus comes back as VT_DISPATCH.
    return CVariant(object.Get());
}

}  // namespace

void WriteVariant(IStream& stream, const VARIANT& value) {
    // The copy follows references, so the type written is that of the value itself.
    const CVariant held(value);
    const VARTYPE type = held.Type();
    const ULONG size = NumberSize(type);
    const bool isObject = type == VT_DISPATCH || type == VT_UNKNOWN;
    // Refused before the first byte is written, so the stream stays as it was.
    if (size == 0 && !isObject && type != VT_BSTR && type != VT_EMPTY && type != VT_NULL)
        throw ComError(DISP_E_BADVARTYPE);
    Write(stream, &type, sizeof(type));
    if (size) Write(stream, &held.Get().llVal, size);
    if (isObject) WriteObject(stream, held.Get().punkVal);
    if (type == VT_BSTR) WriteText(stream, held.Get().bstrVal);
    if (type == VT_EMPTY || type == VT_NULL) WriteText(stream, CBstr(L"").Get());
}

std::optional<CVariant> ReadVariant(IStream& stream) {
    VARIANT plain = {};
    ULONG read = 0;
    Check(stream.Read(&plain.vt, sizeof(plain.vt), &read));
    // Nothing at all is the regular end; a single byte of the type is a damaged stream.
    if (read == 0) return {};
    if (read != sizeof(plain.vt)) throw ComError(STG_E_READFAULT);
    switch (plain.vt) {
        case VT_EMPTY:
        case VT_NULL:
            // The text is dropped, but it must be read to get to the next value.
            ReadText(stream);  // an empty one
            break;
        case VT_BSTR:
            return ReadText(stream);
        case VT_DISPATCH:
        case VT_UNKNOWN:
            return ReadObject(stream);
        default:
            if (!NumberSize(plain.vt)) throw ComError(DISP_E_BADVARTYPE);
            Read(stream, &plain.llVal, NumberSize(plain.vt));
    }
    // Only numbers and empty values get here, so the local VARIANT owns nothing that would need
    // clearing.
    return CVariant(plain);
}
