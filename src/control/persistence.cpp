/*
 * Saves the control to a stream and restores it, directly or through a named stream in a storage.
 * The order is fixed: icons, version, extent, then a variant for each row of the property map. No
 * ids are written and values are matched by position, so new rows belong at the end of the map.
 * Values are read and set through the control's automation interface, as a script would do it.
 * GetSizeMax does a whole save into a stream of its own to measure it.
 */
#include "control/persistence.h"

#include <olectl.h>

#include <optional>

#include "control/property_map.h"
#include "model/automation/host_array.h"
#include "platform/bytes/streams.h"
#include "platform/com/call_failure.h"
#include "platform/com/error.h"
#include "platform/com/variant_stream.h"
#include "platform/com/variant_text.h"
#include "platform/flag_scope.h"
#include "typelib/ovtrovel.h"

namespace {

constexpr DWORD FormatVersion = 0x800;
constexpr wchar_t ContentsStream[] = L"Contents";

// Writes the bytes as they lie in memory, so the type must be plain, and a change of its layout
// changes the format.
template <class Value>
void Write(IStream& stream, const Value& value) {
    Check(stream.Write(&value, sizeof(value), nullptr));
}

// Nothing where the stream ends before it.
template <class Value>
std::optional<Value> Read(IStream& stream) {
    Value value;
    ULONG read = 0;
    Check(stream.Read(&value, sizeof(value), &read));
    if (read == 0) return {};
    // Part of a value is damage, not an early end: for a DWORD, 2 bytes throw where 0 bytes gave
    // nothing.
    if (read != sizeof(value)) throw ComError(STG_E_READFAULT);
    return value;
}

// Empty for a property that this version of the control doesn't have.
CVariant GetProperty(IDispatch& control, DISPID property) {
    CVariant value;
    DISPPARAMS none = {};
    CallFailure failure;
    HRESULT result = control.Invoke(property, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_PROPERTYGET, &none, value.Out(),
                                    &failure, nullptr);
    // Invoke may report a member's error in the exception record, so the code is settled before it
    // is compared.
    result = failure.Code(result);
    if (result == E_NOTIMPL) return CVariant();
    Check(result);
    return value;
}

// Properties that take several numbers take them as a text too, which a stream can hold.
CVariant ForStream(const CVariant& value) {
    const auto numbers = ReadArray(value);
    if (!numbers) return value;
    std::wstring text;
    // The numbers 3, 5 and 8 become the text 3,5,8.
    for (const CVariant& number : *numbers) text += (text.empty() ? L"" : L",") + VariantToText(number);
    return CVariant(text);
}

void PutProperty(IDispatch& control, DISPID property, const VARIANT& value) {
    // Invoke expects the new value of a property as an argument named DISPID_PROPERTYPUT.
    DISPID put = DISPID_PROPERTYPUT;
    DISPPARAMS arguments = {const_cast<VARIANT*>(&value), &put, 1, 1};
    Check(control.Invoke(property, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_PROPERTYPUT, &arguments, nullptr, nullptr,
                         nullptr));
}

ComPtr<ITrovel> AutomationOf(CComIdentity& control) {
    ComPtr<ITrovel> automation;
    Check(control.Controlling()->QueryInterface(IID_PPV_ARGS(automation.GetAddressOf())));
    return automation;
}

}  // namespace

HRESULT CPersistence::GetClassID(CLSID* id) {
    if (!id) return E_POINTER;
    *id = m_id;
    return S_OK;
}

// A new control has the font of its form.
HRESULT CPersistence::InitNew() {
    const CVariant font = m_core.Ambient(DISPID_AMBIENT_FONT);
    // The result is dropped: a font that can't be set doesn't make the new control fail.
    if (font.Type() == VT_DISPATCH) Guarded([&] { PutProperty(*AutomationOf(m_control).Get(), DISPID_FONT, font); });
    // Nothing has been stored of a new control yet, so it counts as changed.
    m_core.SetDirty(true);
    return S_OK;
}

HRESULT CPersistence::Load(IStream* stream) {
    if (!stream) return E_POINTER;
    ComPtr<IPersistStreamInit> alive(this);
    return Guarded([&] {
        auto control = AutomationOf(m_control);
        // EndUpdate has to follow in any case, so an inner Guarded catches what reading throws and
        // the result is returned afterwards.
        control->BeginUpdate();
        // What was read before a damaged place stays.
        const HRESULT result = Guarded([&] {
            const CFlagScope loading(m_isLoading);
            ReadProperties(*stream);
            // Comes last, as setting properties may mark the control as changed; it is skipped
            // when reading throws.
            m_core.SetDirty(false);
        });
        control->EndUpdate();
        return result;
    });
}

// An older form may end before any of the entries.
void CPersistence::ReadProperties(IStream& stream) {
    if (!m_icons.ReadStream(&stream)) throw ComError(STG_E_READFAULT);
    const auto version = Read<DWORD>(stream);
    // A stream of a later format is left here without an error: the icons are read, and extent and
    // properties stay as they were.
    if (!version || *version > FormatVersion) return;
    const auto extent = Read<SIZEL>(stream);
    if (!extent) return;
    m_core.SetExtent(*extent);

    auto control = AutomationOf(m_control);
    for (const PropertyRow& row : PropertyMap()) {
        const auto value = ReadVariant(stream);
        // The rows that the stream no longer reaches keep their present values.
        if (!value) return;
        if (!value->IsEmpty()) PutProperty(*control.Get(), row.id, *value);
    }
}

HRESULT CPersistence::Save(IStream* stream, BOOL clearDirty) {
    if (!stream) return E_POINTER;
    return Guarded([&] {
        WriteProperties(*stream);
        // Skipped when writing throws, so a failed save leaves the control marked as changed.
        if (clearDirty) m_core.SetDirty(false);
    });
}

void CPersistence::WriteProperties(IStream& stream) {
    if (!m_icons.WriteStream(&stream)) throw ComError(STG_E_WRITEFAULT);

    Write(stream, FormatVersion);
    Write(stream, m_core.Extent());
    auto control = AutomationOf(m_control);
    for (const PropertyRow& row : PropertyMap()) {
        // A property without a value is written as an empty variant, since leaving it out would
        // shift those after it to wrong rows.
        WriteVariant(stream, ForStream(GetProperty(*control.Get(), row.id)));
    }
}

HRESULT CPersistence::GetSizeMax(ULARGE_INTEGER* size) {
    if (!size) return E_POINTER;
    return Guarded([&] {
        const ComPtr<IStream> measure = StreamOf();
        if (!measure) throw std::bad_alloc();
        WriteProperties(*measure.Get());
        // A move by 0 from the current place returns that place, which is the number of bytes
        // written.
        Check(measure->Seek({}, STREAM_SEEK_CUR, size));
    });
}

HRESULT CPersistence::Load(IStorage* storage) {
    if (!storage) return E_INVALIDARG;
    ComPtr<IStream> stream;
    // STGM_READ is 0, so this opens for reading only; streams in a storage have to be opened
    // exclusively.
    HRESULT result = storage->OpenStream(ContentsStream, nullptr, STGM_DIRECT | STGM_SHARE_EXCLUSIVE, 0, &stream);
    return FAILED(result) ? result : Load(stream.Get());
}

HRESULT CPersistence::Save(IStorage* storage, BOOL sameAsLoad) {
    if (!storage) return E_INVALIDARG;
    ComPtr<IStream> stream;
    // STGM_CREATE replaces an earlier stream of that name, so no old bytes remain after shorter
    // contents.
    HRESULT result =
        storage->CreateStream(ContentsStream, STGM_READWRITE | STGM_SHARE_EXCLUSIVE | STGM_CREATE, 0, 0, &stream);
    // Only a save to the storage it was loaded from clears the dirty state; after a copy elsewhere
    // the control still counts as changed.
    return FAILED(result) ? result : Save(stream.Get(), sameAsLoad);
}
