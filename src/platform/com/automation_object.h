// The base of every automation object: it needs its interface and the members, the type library serves the rest.
//
//     class CNote final : public CAutomationObject<INote> { … };
#pragma once

#include "platform/com/default_member.h"
#include "platform/com/direct_call.h"
#include "platform/com/error.h"
#include "platform/com/object.h"
#include "platform/com/script_value.h"
#include "platform/com/type_library.h"
#include "platform/com/typed_references.h"

// IDispatch of a dual interface.
template <class Dual>
class CDispatch : public Dual {
public:
    using Interface = Dual;

    // There is one description, so GetTypeInfo takes index 0 alone.
    STDMETHODIMP GetTypeInfoCount(UINT* count) override {
        if (!count) return E_POINTER;
        *count = 1;
        return S_OK;
    }

    STDMETHODIMP GetTypeInfo(UINT index, LCID, ITypeInfo** information) override {
        if (!information) return E_POINTER;
        *information = nullptr;
        if (index != 0) return DISP_E_BADINDEX;
        // The caller owns the reference that Detach hands over. The pointer was set to null
        // before, so it stays null when there is no description.
        return Guarded([&] {
            *information = Description().Detach();
            return *information ? S_OK : TYPE_E_ELEMENTNOTFOUND;
        });
    }

    // A single name is looked up in the member table first. What the table doesn't know goes to
    // the type library, and so do calls with a count above 1, which name parameters after the
    // member.
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR* names, UINT count, LCID, DISPID* ids) override {
        if (!names || !ids) return E_POINTER;
        return Guarded([&] {
            if (count == 1 && names[0]) {
                ids[0] = Members().IdOf(names[0]);
                if (ids[0] != DISPID_UNKNOWN) return S_OK;
            }
            auto description = Description();
            return description ? description->GetIDsOfNames(names, count, ids) : TYPE_E_ELEMENTNOTFOUND;
        });
    }

    // Settles the flags, finds the member and calls it. Arguments for a property get that has no
    // parameters are held back: the property is read first, then its answer is invoked with them.
    // For `Columns(0)` that is CallMember with no arguments, then InvokeDefaultMember with 0.
    STDMETHODIMP Invoke(DISPID id, REFIID, LCID, WORD flags, DISPPARAMS* arguments, VARIANT* result,
                        EXCEPINFO* exception, UINT* wrongArgument) override {
        if (!arguments) return E_POINTER;
        return Guarded([&] {
            flags = Members().AcceptedFlags(id, flags);
            // The flags belong to the search, because the get and the put of a property share one
            // id.
            const AutomationMember* member = Members().Find(id, flags);
            const bool passesArgumentsOn =
                arguments->cArgs && member && member->kind == INVOKE_PROPERTYGET && member->parameters.empty();
            if (!passesArgumentsOn) return CallMember(id, member, flags, *arguments, result, exception, wrongArgument);
            // Keeps the object that was read alive until the second call has returned.
            CVariant value;
            DISPPARAMS none = {};
            const HRESULT read = CallMember(id, member, flags, none, value.Out(), exception, wrongArgument);
            return FAILED(read) ? read
                                : InvokeDefaultMember(value, flags, *arguments, result, exception, wrongArgument);
        });
    }

private:
    static ComPtr<ITypeInfo> Description() { return TypeInfoOf(__uuidof(Dual)); }
    // Built on first use, once for each interface, and shared by the objects that implement it.
    static const CMemberTable& Members() {
        static const CMemberTable members(Description().Get());
        return members;
    }

    // Tries the direct way, then the type library where CallDirectly gave nothing. Nothing has run
    // in that case, so no member runs twice. A VT_UI4 result keeps its bits when it is relabelled:
    // &H80000005 turns from 2147483653 into -2147483643.
    HRESULT CallMember(DISPID id, const AutomationMember* member, WORD flags, DISPPARAMS& arguments, VARIANT* result,
                       EXCEPINFO* exception, UINT* wrongArgument) {
        // A text that an earlier failure left behind would be taken for this one's.
        SetErrorInfo(0, nullptr);
        // The member's offset counts from the vtable of Dual, so this cast must come before the
        // pointer is passed on as void*.
        auto* object = static_cast<Dual*>(this);
        const std::optional<HRESULT> direct = member ? CallDirectly(*member, object, arguments, result) : std::nullopt;
        const HRESULT outcome = !direct ? CallByLibrary(id, flags, arguments, result, exception, wrongArgument)
                                : FAILED(*direct) ? ReportFailure(*direct, exception)
                                                  : S_OK;
        if (FAILED(outcome) || !result) return outcome;
        // A script writes a system colour as &H80000005, which is a negative number.
        if (member && member->result == VT_UI4) result->vt = VT_I4;
        // Comes after the relabelling, so that it meets the final type.
        MakeReadable(*result);
        return outcome;
    }

    // Lets the type library fit the arguments to the member. Only a type mismatch leads to a
    // second attempt, with the arguments that CTypedReferences prepared; any other outcome is
    // final.
    HRESULT CallByLibrary(DISPID id, WORD flags, DISPPARAMS& arguments, VARIANT* result, EXCEPINFO* exception,
                          UINT* wrongArgument) {
        auto description = Description();
        if (!description) return TYPE_E_ELEMENTNOTFOUND;
        const auto invoke = [&](DISPPARAMS* given) {
            return description->Invoke(static_cast<Dual*>(this), id, flags, given, result, exception, wrongArgument);
        };
        const HRESULT outcome = invoke(&arguments);
        if (outcome != DISP_E_TYPEMISMATCH) return outcome;
        // The arguments didn't fit, so the member hasn't run yet.
        CTypedReferences references(*description.Get(), id, flags, arguments);
        if (!references.HasAny()) return outcome;
        const HRESULT second = invoke(references.Arguments());
        // Runs whether or not the second call succeeded, which is why its outcome was kept first.
        references.StoreInVariables();
        return second;
    }
};

template <class Dual>
class CAutomationObject : public CComObject<CDispatch<Dual>, ISupportErrorInfo> {
public:
    // S_FALSE is a success code as well, so a caller has to compare with S_OK to learn whether
    // error texts belong to this interface.
    STDMETHODIMP InterfaceSupportsErrorInfo(REFIID iid) override { return iid == __uuidof(Dual) ? S_OK : S_FALSE; }
};
