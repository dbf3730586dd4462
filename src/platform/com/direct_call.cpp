/*
 * Calls a member through its place in the vtable. CallDirectly has CPlainArguments match the
 * host's arguments to the parameters, adds a place for the result and makes the call; when they
 * don't match, it gives up before anything has run. When a member fails, its text waits in the
 * thread's error object, which TellWhatIsMissing may fill and ReportFailure then takes out.
 */
#include "platform/com/direct_call.h"

#include <array>

#include "platform/com/com_ptr.h"
#include "platform/com/error.h"
#include "platform/com/variant_text.h"

namespace {

constexpr size_t MostParameters = 8;

// The arguments of one call: Fill, then AddResult if there is a result, then Call. It holds
// pointers into itself, the host's arguments and the member's defaults, so it must not be copied
// or outlive them.
class CPlainArguments {
public:
    ~CPlainArguments() {
        for (size_t i = 0; i < m_ownCount; ++i) VariantClear(&m_own[i]);
    }

    // False when there is no plain way.
    bool Fill(const AutomationMember& member, const DISPPARAMS& given) {
        const std::vector<AutomationMember::Parameter>& parameters = member.parameters;
        // Automation passes the new value of a property as one named argument, at the front of the
        // array.
        const bool isPut = given.cNamedArgs == 1 && given.rgdispidNamedArgs[0] == DISPID_PROPERTYPUT;
        if (given.cArgs > parameters.size() || parameters.size() > MostParameters) return false;
        if (isPut ? parameters.empty() || !given.cArgs : given.cNamedArgs != 0) return false;
        // The other arguments stand in reverse. For `Item(5) = 7` the array is {7, 5}: inOrder is
        // 1, the first parameter takes rgvarg[1], which is 5, and the last takes rgvarg[0], which
        // is 7. Parameters between them count as left out.
        const size_t inOrder = given.cArgs - isPut;
        for (size_t i = 0; i < parameters.size(); ++i) {
            const VARIANT* argument = i < inOrder ? &given.rgvarg[given.cArgs - 1 - i] : nullptr;
            if (isPut && i == parameters.size() - 1) argument = &given.rgvarg[0];
            if (!Add(parameters[i], argument)) return false;
        }
        return true;
    }
    // The member writes its result through a pointer that comes after its parameters; the arrays
    // have one entry more than MostParameters for it.
    void AddResult(VARTYPE type, void* place) {
        VARIANT& pointer = m_values[m_count];
        pointer.vt = type | VT_BYREF;
        pointer.byref = place;
        Append(pointer);
    }

    HRESULT Call(void* object, ULONG_PTR offset) {
        CVariant code;
        // The member returns an HRESULT, asked for as VT_ERROR so that it arrives in scode. The
        // result of DispCallFunc itself is separate.
        const HRESULT called = DispCallFunc(object, offset, CC_STDCALL, VT_ERROR, static_cast<UINT>(m_count),
                                            m_types.data(), m_pointers.data(), code.Out());
        return FAILED(called) ? called : code.Get().scode;
    }

private:
    // How a caller leaves out an argument in the middle; those at the end are simply not there.
    static bool IsMissing(const VARIANT& argument) {
        return argument.vt == VT_ERROR && argument.scode == DISP_E_PARAMNOTFOUND;
    }

    bool Add(const AutomationMember::Parameter& parameter, const VARIANT* argument) {
        if (parameter.type == VT_EMPTY) return false;
        // A VARIANT parameter is given the marker as it is, so the member can see for itself that
        // the argument is missing.
        if (!argument || (parameter.type != VT_VARIANT && IsMissing(*argument))) {
            if (!parameter.isOptional) return false;
            argument = &parameter.whenMissing.Get();
        }
        if (parameter.type == VT_VARIANT) return Append(*argument, VT_VARIANT);

        // Variables come as references to a VARIANT; what they hold decides the way from here.
        if (argument->vt == (VT_BYREF | VT_VARIANT)) argument = argument->pvarVal;
        // Passed without a copy: the host still owns it.
        if (argument->vt == parameter.type) return Append(*argument);
        VARIANT& converted = m_values[m_count];
        if (argument->vt == VT_I2 && parameter.type == VT_I4) {  // a script's small numbers
            converted.vt = VT_I4;
            converted.lVal = argument->iVal;
            return Append(converted);
        }
        VARIANT& own = m_own[m_ownCount];
        own = {};
        if (FAILED(VariantChangeType(&own, const_cast<VARIANT*>(argument), 0, parameter.type))) return false;
        // Counted only after a successful conversion, so the destructor clears just what was made
        // here. A failed one leaves the call to the type library.
        ++m_ownCount;
        return Append(own);
    }

    bool Append(const VARIANT& value) { return Append(value, value.vt); }
    bool Append(const VARIANT& value, VARTYPE type) {
        m_types[m_count] = type;
        m_pointers[m_count++] = const_cast<VARIANT*>(&value);
        return true;
    }

    size_t m_count = 0, m_ownCount = 0;
    // Entries from m_count on are not initialised.
    std::array<VARTYPE, MostParameters + 1> m_types;
    std::array<VARIANTARG*, MostParameters + 1> m_pointers;
    std::array<VARIANT, MostParameters + 1> m_values;  // that nobody has to clear
    std::array<VARIANT, MostParameters> m_own;
};

// What the host asked for says more than the code. A text that the member left stays.
void TellWhatIsMissing(HRESULT code, const DISPPARAMS& given) {
    ComPtr<IErrorInfo> own;
    // GetErrorInfo takes the error object away from the thread, so a text that was found has to be
    // put back.
    if (GetErrorInfo(0, &own) == S_OK) {
        SetErrorInfo(0, own.Get());
        return;
    }
    constexpr UINT MostNames = 2;  // an item, and its column or bar
    std::wstring names;
    // The value of a property comes after them, as a named argument.
    for (UINT i = given.cArgs; i > given.cNamedArgs && given.cArgs - i < MostNames; i--) {
        // Going down from cArgs gives the order in which the host wrote them: {3, "a"} is told as
        // "a, 3".
        const VARIANT& argument = given.rgvarg[i - 1];
        const VARIANT& name = argument.vt == (VT_BYREF | VT_VARIANT) ? *argument.pvarVal : argument;
        // Names end at the first argument that is neither a text nor a small whole number; those
        // found before it are kept.
        if (name.vt != VT_BSTR && name.vt != VT_I2 && name.vt != VT_I4) break;
        names += (names.empty() ? L"" : L", ") + VariantToText(name);
    }
    if (!names.empty()) FailAsMissing(code, names);
}

}  // namespace

std::optional<HRESULT> CallDirectly(const AutomationMember& member, void* object, const DISPPARAMS& given,
                                    VARIANT* result) {
    CPlainArguments arguments;
    if (member.result == VT_ILLEGAL || !arguments.Fill(member, given)) return {};
    CVariant answer;
    VARIANT* place = answer.Out();
    if (member.result != VT_EMPTY) {
        const bool isVariant = member.result == VT_VARIANT;
        // The members of the VARIANT's union share one address, so llVal is the place for a result
        // of any simple type. A VARIANT result is written over the whole.
        arguments.AddResult(member.result, isVariant ? static_cast<void*>(place) : &place->llVal);
    }
    const HRESULT code = arguments.Call(object, member.offset);
    if (FAILED(code)) {
        if (code == E_HANDLE || code == E_POINTER) TellWhatIsMissing(code, given);
        if (member.result != VT_VARIANT) *place = {};  // whatever the member left there isn't valid
        return code;
    }
    // The type is set only now: until the call succeeds, the place counts as empty and nothing in
    // it is freed.
    if (member.result != VT_VARIANT) place->vt = member.result;
    // When the host wants no result, the answer is freed at the end of the scope.
    if (result) *result = answer.Detach();
    return code;
}

// Overwrites `exception` without freeing what it held. The texts put there belong to the caller,
// who learns the member's own code from scode, as the return value is DISP_E_EXCEPTION either way.
HRESULT ReportFailure(HRESULT code, EXCEPINFO* exception) {
    if (!exception) return DISP_E_EXCEPTION;
    *exception = {};
    exception->scode = code;
    ComPtr<IErrorInfo> information;
    if (GetErrorInfo(0, &information) == S_OK) {
        information->GetDescription(&exception->bstrDescription);
        information->GetSource(&exception->bstrSource);
        information->GetHelpFile(&exception->bstrHelpFile);
        information->GetHelpContext(&exception->dwHelpContext);
    }
    return DISP_E_EXCEPTION;
}
