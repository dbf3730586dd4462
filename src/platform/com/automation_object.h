// The base of every automation object: it needs its interface and the members, the type library serves the rest.
//
//     class CNote final : public CAutomationObject<INote, NotImplementedINote> { … };
#pragma once

#include "platform/com/default_member.h"
#include "platform/com/error.h"
#include "platform/com/object.h"
#include "platform/com/type_library.h"
#include "platform/com/typed_references.h"

// IDispatch of a dual interface.
template <class Dual>
class CDispatch : public Dual {
public:
    using Interface = Dual;

    STDMETHODIMP GetTypeInfoCount(UINT* count) override {
        if (!count) return E_POINTER;
        *count = 1;
        return S_OK;
    }

    STDMETHODIMP GetTypeInfo(UINT index, LCID, ITypeInfo** information) override {
        if (!information) return E_POINTER;
        *information = nullptr;
        if (index != 0) return DISP_E_BADINDEX;
        return Guarded([&] {
            *information = Description().Detach();
            return *information ? S_OK : TYPE_E_ELEMENTNOTFOUND;
        });
    }

    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR* names, UINT count, LCID, DISPID* ids) override {
        if (!names || !ids) return E_POINTER;
        return Guarded([&] {
            auto description = Description();
            return description ? description->GetIDsOfNames(names, count, ids) : TYPE_E_ELEMENTNOTFOUND;
        });
    }

    STDMETHODIMP Invoke(DISPID member, REFIID, LCID, WORD flags, DISPPARAMS* arguments, VARIANT* result,
                        EXCEPINFO* exception, UINT* wrongArgument) override {
        if (!arguments) return E_POINTER;
        return Guarded([&] {
            auto description = Description();
            if (!description) return TYPE_E_ELEMENTNOTFOUND;
            // A text that an earlier failure left behind would be taken for this one's.
            SetErrorInfo(0, nullptr);
            const auto invokeFor = [&](VARIANT* answer, DISPPARAMS* given) {
                return description->Invoke(static_cast<Dual*>(this), member, flags, given, answer, exception,
                                           wrongArgument);
            };
            if (arguments->cArgs && (flags & DISPATCH_PROPERTYGET) && TakesNoArguments(*description.Get(), member)) {
                CVariant value;
                DISPPARAMS none = {};
                const HRESULT read = invokeFor(value.Out(), &none);
                return FAILED(read) ? read
                                    : InvokeDefaultMember(value, flags, *arguments, result, exception, wrongArgument);
            }
            const auto invoke = [&](DISPPARAMS* given) { return invokeFor(result, given); };
            const HRESULT outcome = invoke(arguments);
            // VBScript refuses unsigned numbers; it writes a system colour as &H80000005, which is a negative one.
            if (SUCCEEDED(outcome) && result && result->vt == VT_UI4) result->vt = VT_I4;
            if (outcome != DISP_E_TYPEMISMATCH) return outcome;
            // The arguments didn't fit, so the member hasn't run yet.
            CTypedReferences references(*description.Get(), member, flags, *arguments);
            if (!references.HasAny()) return outcome;
            const HRESULT second = invoke(references.Arguments());
            references.StoreInVariables();
            return second;
        });
    }

private:
    static ComPtr<ITypeInfo> Description() { return TypeInfoOf(__uuidof(Dual)); }

    // Reading the whole description takes a while: only the first such call pays for it.
    static bool TakesNoArguments(ITypeInfo& description, DISPID property) {
        static const std::set<DISPID> withoutArguments = PropertiesWithoutArguments(description);
        return withoutArguments.contains(property);
    }
};

template <class Base>
using NothingElse = Base;

// `Rest` supplies the members that the class doesn't define itself.
template <class Dual, template <class> class Rest = NothingElse>
class CAutomationObject : public CComObject<Rest<CDispatch<Dual>>, ISupportErrorInfo> {
public:
    STDMETHODIMP InterfaceSupportsErrorInfo(REFIID iid) override { return iid == __uuidof(Dual) ? S_OK : S_FALSE; }
};
