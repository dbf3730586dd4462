// What a call costs a script: through IDispatch and by name, alone and with a listener for the events, beside the same
// call through the interface.
#include <olectl.h>

#include <cstdio>
#include <string>

#include "control/trovel.h"
#include "rounds.h"

namespace {

constexpr int Calls = 20000, Rounds = 7;

// Accepts every event and does nothing with it, so the third column shows what raising events
// costs and not what a handler does.
class CListener final : public CComObject<IDispatch> {
public:
    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override { return S_OK; }

protected:
    // An event interface of this kind is called through IDispatch alone, so the same pointer can
    // answer for it. Other identifiers go to the base class.
    void* FindInterface(REFIID iid) override {
        return iid == DIID__ITrovelEvents ? static_cast<IDispatch*>(this) : CComObject::FindInterface(iid);
    }
};

struct Control {
    ComPtr<CTrovel> trovel = MakeObject<CTrovel>();
    ComPtr<IItems> items;
    HITEM item = 0;

    explicit Control(bool hasListener) {
        ComPtr<IColumns> columns;
        trovel->get_Columns(&columns);
        trovel->get_Items(&items);
        for (int i = 0; i < 2; i++) columns->Add(CBstr(L"Column").Get(), CVariant().Out());
        // The update begun here stays open during the measured calls.
        trovel->BeginUpdate();
        items->AddItem(CVariant(L"Task"), &item);
        if (!hasListener) return;
        ComPtr<IConnectionPointContainer> points;
        ComPtr<IConnectionPoint> point;
        DWORD cookie = 0;
        Check(trovel.As(&points));
        Check(points->FindConnectionPoint(DIID__ITrovelEvents, &point));
        // The connection point takes its own reference, so the listener outlives the temporary
        // pointer. The cookie isn't kept, as nobody disconnects before the control goes.
        Check(point->Advise(static_cast<IDispatch*>(MakeObject<CListener>().Get()), &cookie));
    }
};

// As an engine does it that knows nothing of the interface. The last argument comes first.
void CallByName(IDispatch& object, const wchar_t* name, WORD flags, std::initializer_list<VARIANT> arguments) {
    // In a property put the new value has to be passed as a named argument with this identifier.
    // It comes first in the array, ahead of the indexes.
    DISPID member = 0, put = DISPID_PROPERTYPUT;
    LPOLESTR asked = const_cast<LPOLESTR>(name);
    Check(object.GetIDsOfNames(IID_NULL, &asked, 1, LOCALE_USER_DEFAULT, &member));
    const bool isPut = flags == DISPATCH_PROPERTYPUT;
    // CellValue(item, 1) = text arrives as text, 1, item, with one named argument; gets and
    // methods have none.
    DISPPARAMS given = {const_cast<VARIANT*>(arguments.begin()), isPut ? &put : nullptr,
                        static_cast<UINT>(arguments.size()), isPut};
    CVariant result;
    // A put returns nothing, so it passes no place for a result.
    Check(object.Invoke(member, IID_NULL, LOCALE_USER_DEFAULT, flags, &given, isPut ? nullptr : result.Out(), nullptr,
                        nullptr));
}

// Made once, to keep the creation of these values out of the measured calls.
const CVariant text(L"Task"), column(1);

// The lambdas capture nothing and so turn into plain function pointers, which lets the table be
// constant. Both calls of an entry must do the same work, or their times can't be compared.
constexpr struct {
    const char* name;
    void (*byInterface)(Control&);
    void (*byName)(Control&);
} Members[] = {
    {"Trovel.Items",
     [](Control& control) {
         ComPtr<IItems> items;
         control.trovel->get_Items(&items);
     },
     [](Control& control) {
         CallByName(*static_cast<ITrovel*>(control.trovel.Get()), L"Items", DISPATCH_PROPERTYGET, {});
     }},
    {"Items.AddItem(text)",
     [](Control& control) {
         HITEM item;
         control.items->AddItem(text, &item);
     },
     [](Control& control) { CallByName(*control.items.Get(), L"AddItem", DISPATCH_METHOD, {text.Get()}); }},
    {"Items.CellValue(item, 1) = text",
     [](Control& control) { control.items->put_CellValue(CVariant(control.item), column, text); },
     [](Control& control) {
         // The list holds bare copies of the VARIANT structures, which own nothing. The temporary
         // for the item lives until the full expression ends, and thus as long as the call.
         CallByName(*control.items.Get(), L"CellValue", DISPATCH_PROPERTYPUT,
                    {text.Get(), column.Get(), CVariant(control.item).Get()});
     }},
    {"Items.CellCaption(item, 1)",
     [](Control& control) {
         CBstr caption;
         control.items->get_CellCaption(CVariant(control.item), column, caption.Out());
     },
     [](Control& control) {
         CallByName(*control.items.Get(), L"CellCaption", DISPATCH_PROPERTYGET,
                    {column.Get(), CVariant(control.item).Get()});
     }},
};

// A fresh control for each round matters for AddItem: its 20,000 calls leave their items behind,
// and a shared control would grow from round to round.
Runner Repeating(void (*call)(Control&), bool hasListener) {
    return {[=]() -> Step {
        return [=, control = std::make_shared<Control>(hasListener)](int) {
            for (int i = 0; i < Calls; i++) call(*control);
        };
    }};
}

}  // namespace

int main() {
    OleInitialize(nullptr);
    std::vector<Runner> runners;
    // Three runners for each member, in this order; the table below finds them at 3 * i, 3 * i + 1
    // and 3 * i + 2.
    for (const auto& member : Members) {
        runners.push_back(Repeating(member.byInterface, false));
        runners.push_back(Repeating(member.byName, false));
        runners.push_back(Repeating(member.byName, true));
    }
    const std::vector<double> times = BestTimes(Rounds, runners);
    printf("%-34s %10s %10s %14s\n", "microseconds a call", "interface", "by name", "with listener");
    // From milliseconds for all calls to microseconds for one: 50 ms over 20,000 calls is 2.5.
    const auto each = [&](size_t i) { return times[i] * 1000 / Calls; };
    for (size_t i = 0; i < std::size(Members); i++) {
        printf("%-34s %10.2f %10.2f %14.2f\n", Members[i].name, each(3 * i), each(3 * i + 1), each(3 * i + 2));
    }
}
