/*
 * Exercises the COM base classes with small stub objects: finding interfaces, living inside an
 * outer object, telling sinks of a change and enumerating a snapshot. Lifetime is the common
 * thread, so tests let go of their references in a set order and then ask IsModuleInUse whether
 * anything is still alive.
 */
#include "platform/com/object.h"

#include <gtest/gtest.h>

#include <functional>

#include "platform/com/bstr.h"
#include "platform/com/class_factory.h"
#include "platform/com/connection_point.h"
#include "platform/com/enumerator.h"
#include "platform/module.h"

namespace {

class CMarker : public CComObject<IPersistStream> {
public:
    STDMETHODIMP GetClassID(CLSID* id) override { return E_NOTIMPL; }
    STDMETHODIMP IsDirty() override { return S_FALSE; }
    STDMETHODIMP Load(IStream*) override { return E_NOTIMPL; }
    STDMETHODIMP Save(IStream*, BOOL) override { return E_NOTIMPL; }
    STDMETHODIMP GetSizeMax(ULARGE_INTEGER*) override { return E_NOTIMPL; }
};

class CSource : public CComObject<IConnectionPointContainer> {
public:
    CConnectionPoint changes{*this, IID_IPropertyNotifySink};

    STDMETHODIMP EnumConnectionPoints(IEnumConnectionPoints**) override { return E_NOTIMPL; }
    STDMETHODIMP FindConnectionPoint(REFIID, IConnectionPoint**) override { return E_NOTIMPL; }

    void RaiseChanged() {
        changes.ForEach<IPropertyNotifySink>([](IPropertyNotifySink& sink) { sink.OnChanged(1); });
    }
};

class CSink : public CComObject<IPropertyNotifySink> {
public:
    int heard = 0;
    // Lets a test act in the middle of a notice. It starts as an empty function because calling a
    // std::function without a target throws.
    std::function<void()> then = [] {};

    STDMETHODIMP OnChanged(DISPID) override {
        ++heard;
        then();
        return S_OK;
    }
    STDMETHODIMP OnRequestEdit(DISPID) override { return S_OK; }
};

CClassFactory markers(CreateInstanceOf<CMarker>);

}  // namespace

TEST(ComObject, AnswersToTheInterfacesThatItsOwnExtends) {
    auto marker = MakeObject<CMarker>();
    ComPtr<IPersist> persist;
    ComPtr<IDispatch> dispatch;
    // IPersistStream extends IPersist, so the object has to answer for the base interface without
    // naming it itself.
    EXPECT_EQ(marker.As(&persist), S_OK);
    EXPECT_EQ(marker.As(&dispatch), E_NOINTERFACE);
}

TEST(ComObject, InsideAnotherObjectItHasTheOuterIdentityAndDiesWithItsOwnReference) {
    auto outer = MakeObject<CSource>();
    ComPtr<IUnknown> inner;
    // COM allows an object made inside another to be asked only for IUnknown at first, because
    // that pointer alone controls the inner object's life.
    ASSERT_EQ(markers.CreateInstance(outer->Own(), IID_IPersist, &inner), CLASS_E_NOAGGREGATION);
    ASSERT_EQ(markers.CreateInstance(outer->Own(), IID_IUnknown, &inner), S_OK);

    ComPtr<IPersistStream> stream;
    ASSERT_EQ(inner.As(&stream), S_OK);
    ComPtr<IConnectionPointContainer> whole;
    EXPECT_EQ(stream.As(&whole), S_OK) << "an inner interface leads to those of the whole";
    // Interfaces of the inner object count on the outer one, so both pointers go before the inner
    // object is released.
    whole.Reset();
    stream.Reset();
    // Zero means that this was the inner object's last own reference, while the outer one still
    // lives.
    EXPECT_EQ(inner.Reset(), 0u);
    outer.Reset();
    EXPECT_FALSE(IsModuleInUse());
}

TEST(ConnectionPoint, GoesOnWhenASinkDisconnectsItselfAndDropsTheSource) {
    auto source = MakeObject<CSource>();
    // A plain pointer, since the handler below gives up the last reference held here while
    // RaiseChanged is still running. The source has to stay alive until that call is done.
    CSource* raising = source.Get();
    auto first = MakeObject<CSink>(), second = MakeObject<CSink>(), late = MakeObject<CSink>();
    DWORD cookie = 0, other = 0, latest = 0;
    source->changes.Advise(first->Own(), &cookie);
    source->changes.Advise(second->Own(), &other);
    first->then = [&] {
        // Frees the first slot in the middle of the round, and the Advise below then gets the same
        // cookie.
        EXPECT_EQ(source->changes.Unadvise(cookie), S_OK);
        first.Reset();
        source->changes.Advise(late->Own(), &latest);
        source.Reset();
    };

    raising->RaiseChanged();

    // The second sink is still reached after the first one left, but the sink that joined during
    // the round has to wait for the next.
    EXPECT_EQ(second->heard, 1);
    EXPECT_EQ(late->heard, 0);
    EXPECT_EQ(latest, cookie) << "a free slot is used again";
    second.Reset();
    late.Reset();
    EXPECT_FALSE(IsModuleInUse()) << "the source went with its last reference, and let its sinks go";
}

TEST(Enumerator, GivesItsOwnSnapshotInPieces) {
    std::vector<CVariant> values{CVariant(1), CVariant(L"two"), CVariant(3)};
    ComPtr<IUnknown> made = EnumerateVariants(values);
    // The enumerator has copied the values, so emptying the vector takes nothing from it.
    values.clear();
    ComPtr<IEnumVARIANT> all, rest;
    ASSERT_EQ(made.As(&all), S_OK);

    ASSERT_EQ(all->Skip(1), S_OK);
    // The clone starts where the original stands, behind the first value.
    ASSERT_EQ(all->Clone(&rest), S_OK);
    CVariant pair[3];
    ULONG fetched = 0;
    // Three are asked for but two are left, so both are delivered and S_FALSE reports the
    // shortfall. The cast needs CVariant to have the same layout as VARIANT.
    EXPECT_EQ(rest->Next(3, reinterpret_cast<VARIANT*>(pair), &fetched), S_FALSE);
    EXPECT_EQ(fetched, 2u);
    EXPECT_EQ(ViewOf(pair[0].Get().bstrVal), L"two");
    // The original is still behind the first value, so skipping two reaches the end exactly, and
    // one more fails.
    EXPECT_EQ(all->Skip(2), S_OK) << "a clone moves on its own";
    EXPECT_EQ(all->Skip(1), S_FALSE);
}
