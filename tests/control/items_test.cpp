/*
 * Tests the items, columns and cells of a control as a program without a window uses them. Objects
 * creates a control with one column and keeps separate references to its parts, so a test can drop
 * some of them and see what the others still answer. Several tests change the list at awkward
 * moments: from the destructor of an object that it holds, or from an event handler that lets go
 * of the control. The last one looks at the floating-point state around a computed cell and an
 * event.
 */
#include <gtest/gtest.h>
#include <xmmintrin.h>

#include <functional>
#include <utility>

#include "control/host.h"
#include "platform/com/bstr.h"

namespace {

// A control without a window, and the objects that a program takes from it.
struct Objects {
    ComPtr<ITrovel> control;
    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    ComPtr<IColumn> column;

    // The control must exist first, since the collections come from it; the column is then taken
    // from the variant that Add fills.
    Objects() {
        CreateObject(CLSID_Trovel).As(&control);
        control->get_Columns(&columns);
        control->get_Items(&items);
        CVariant added;
        columns->Add(CBstr(L"Task").Get(), added.Out());
        added.Get().pdispVal->QueryInterface(IID_PPV_ARGS(&column));
    }

    HITEM Add(const wchar_t* caption) {
        // Stays 0 if the row can't be added.
        HITEM item = 0;
        items->AddItem(CVariant(caption).Get(), &item);
        return item;
    }
};

// Says its last words as it ends.
class CDying final : public CComObject<IDispatch> {
public:
    explicit CDying(std::function<void()> lastWords) : m_lastWords(std::move(lastWords)) {}
    // Runs inside the last Release, so the words are spoken in the middle of whatever the list is
    // doing as it lets go of the object.
    ~CDying() override { m_lastWords(); }

    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override {
        return E_NOTIMPL;
    }

private:
    std::function<void()> m_lastWords;
};

}  // namespace

TEST(Items, ObjectsThatTheListHoldsMayChangeItAsTheyEnd) {
    using Step = std::function<void(Objects&, const VARIANT& item, const VARIANT& object)>;
    // A plain copy of a number, with nothing to free, so it stays valid after the temporary
    // CVariant has gone.
    const VARIANT first = CVariant(0).Get();
    // Four ways to hold the object, three to let go of it and four last words make 48 runs, each
    // with a fresh list.
    const Step held[] = {
        [&](Objects& list, const VARIANT& item, const VARIANT& object) {
            list.items->put_CellValue(item, first, object);
        },
        [&](Objects& list, const VARIANT& item, const VARIANT& object) {
            list.items->put_CellData(item, first, object);
        },
        [](Objects& list, const VARIANT& item, const VARIANT& object) { list.items->put_ItemData(item.lVal, object); },
        [](Objects& list, const VARIANT&, const VARIANT& object) { list.column->put_Data(object); },
    };
    const Step released[] = {
        [&](Objects& list, const VARIANT&, const VARIANT&) {
            // The test's own reference has to go first, or it would keep the removed column alive
            // together with its Data.
            list.column.Reset();
            list.columns->Remove(first);
            list.columns->Add(CBstr(L"New").Get(), CVariant().Out());  // the old object of the column goes
        },
        [](Objects& list, const VARIANT& item, const VARIANT&) { list.items->RemoveItem(item.lVal); },
        [](Objects& list, const VARIANT&, const VARIANT&) { list.columns->Clear(); },
    };
    const std::function<void(Objects&)> lastWords[] = {
        [](Objects& list) { list.columns->Add(CBstr(L"Last").Get(), CVariant().Out()); },
        [](Objects& list) { list.items->RemoveAllItems(); },
        [&](Objects& list) { list.columns->Remove(first); },
        [](Objects& list) { list.Add(L"Last"); },
    };
    for (const Step& hold : held) {
        for (const Step& release : released) {
            for (const auto& speak : lastWords) {
                // Declared before the list and so destroyed after it: an object that ends as late
                // as the list itself can still write here.
                bool hasEnded = false;
                Objects list;
                const CVariant item(list.Add(L"Design"));
                list.Add(L"Build");
                // The temporaries end with this statement; from then on the list alone keeps the
                // object alive, and its letting go is what triggers the last words.
                hold(list, item, CVariant(MakeObject<CDying>([&] {
                                              hasEnded = true;
                                              speak(list);
                                          }).Get()));
                release(list, item, {});
                // Some releases leave the object where it is: one held as Data of the column
                // survives RemoveItem, for instance. Giving up the column and clearing the columns
                // ends that hold as well, so that the object must have ended in each run.
                list.column.Reset();
                list.columns->Clear();
                list.columns->Add(CBstr(L"Fresh").Get(), CVariant().Out());  // now the object of an old one goes too
                EXPECT_TRUE(hasEnded);
            }
        }
    }
}

TEST(Items, OutliveTheControl) {
    Objects objects;
    const HITEM item = objects.Add(L"Design");
    // This is the last reference to the control. The objects taken from it stay valid to call but
    // no longer have a list behind them.
    objects.control.Reset();

    long count = 0;
    VARIANT_BOOL isBold;
    EXPECT_EQ(objects.items->get_ItemCount(&count), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(objects.items->get_ItemBold(item, &isBold), CO_E_OBJNOTCONNECTED);
    // The column and the value are empty here, and still the lost connection is what gets
    // reported.
    EXPECT_EQ(objects.items->put_CellValue(CVariant(item).Get(), {}, {}), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(objects.columns->get_Count(&count), CO_E_OBJNOTCONNECTED);

    CBstr caption;
    // Caption and position belong to the column itself, so it goes on answering where the
    // collections can't.
    EXPECT_EQ(objects.column->put_Caption(CBstr(L"Still here").Get()), S_OK);
    EXPECT_EQ(objects.column->get_Caption(caption.Out()), S_OK);
    EXPECT_EQ(caption.View(), L"Still here");
    EXPECT_EQ(objects.column->put_Position(2), S_OK);
}

TEST(Items, FinishTheirWorkWhenAHandlerLetsGoOfTheControl) {
    Objects objects;
    const HITEM item = objects.Add(L"Design");
    ComPtr<IConnectionPointContainer> points;
    ComPtr<IConnectionPoint> events;
    objects.control.As(&points);
    points->FindConnectionPoint(DIID__ITrovelEvents, &events);
    // The container is another reference to the control, as the connection point may be. Both are
    // given up before the removal, so that the Reset in the handler really drops the last one.
    points.Reset();
    auto sink = MakeObject<CEventSink>();
    sink->handler = [&](DISPID, DISPPARAMS&) { objects.control.Reset(); };
    DWORD cookie;
    ASSERT_EQ(events->Advise(sink.Get(), &cookie), S_OK);
    events.Reset();

    // The event comes in the middle of this call: the control loses its last outside reference
    // while RemoveItem is still at work, and the call must nevertheless finish and report success.
    EXPECT_EQ(objects.items->RemoveItem(item), S_OK);
    // Shows that the handler did run.
    EXPECT_FALSE(objects.control);
    long count;
    EXPECT_EQ(objects.items->get_ItemCount(&count), CO_E_OBJNOTCONNECTED);
}

TEST(Items, AnswerNoPlaceForTheResult) {
    Objects objects;
    const HITEM item = objects.Add(L"Design");
    const VARIANT named = CVariant(item).Get();
    EXPECT_EQ(objects.items->get_ItemCount(nullptr), E_POINTER);
    EXPECT_EQ(objects.items->get_ItemParent(item, nullptr), E_POINTER);
    EXPECT_EQ(objects.items->get_CellCaption(named, {}, nullptr), E_POINTER);
    // The handle is looked at before the pointer: that of an item doesn't pass for a cell, and
    // this is the error returned.
    EXPECT_EQ(objects.items->get_CellItem(item, nullptr), E_HANDLE);
    // Here the result is optional, so the cell is split even if the caller doesn't want the new
    // one.
    EXPECT_EQ(objects.items->get_SplitCell(named, {}, nullptr), S_OK);
}

TEST(Items, AreReadFromTheFirstOneWithoutAWindow) {
    Objects list;
    list.Add(L"b");  // has the focus, which is brought into view after sorting
    const HITEM first = list.Add(L"a");
    // Ascending order puts "a" before "b", so the row added second has to come first.
    list.column->put_SortOrder(SortAscending);
    HITEM found = 0;
    list.items->get_FirstVisibleItem(&found);
    EXPECT_EQ(found, first);
}

TEST(Items, ListTheCellsOfAColumn) {
    Objects objects;
    objects.Add(L"Design");
    objects.Add(L"Build");
    ComPtr<IUnknown> cells;
    ComPtr<IEnumVARIANT> enumerator;
    ASSERT_EQ(objects.items->get_Cells(CVariant(L"Task").Get(), &cells), S_OK);
    ASSERT_EQ(cells.As(&enumerator), S_OK);
    std::wstring captions;
    // Next may be given null for the count because one element is asked for at a time; its S_FALSE
    // at the end stops the loop.
    for (CVariant cell; enumerator->Next(1, cell.Out(), nullptr) == S_OK;) {
        CBstr caption;
        // A value from the enumerator names its cell alone, so the item is left empty.
        objects.items->get_CellCaption({}, cell, caption.Out());
        captions += caption.View();
    }
    EXPECT_EQ(captions, L"DesignBuild");
}

// Programs of some languages have them switched on, and rely on them in their handlers.
TEST(Items, AreComputedWithoutTheFloatingPointExceptionsOfTheHost) {
    // A mask bit of MXCSR: while it is set, dividing by zero quietly gives infinity; while it is
    // clear, the division raises an exception.
    constexpr unsigned DivisionByZeroOff = 0x200;
    Objects objects;
    objects.column->put_ComputedField(CBstr(L"1/0").Get());
    const HITEM item = objects.Add(L"");
    CBstr caption;
    CHost host;
    unsigned inHandler = 0;
    const auto sink = host.Listen([&](DISPID, DISPPARAMS&) { inHandler = _mm_getcsr(); });
    ComPtr<IItems> heard;
    host.control->get_Items(&heard);

    const unsigned before = _mm_getcsr();
    // Plays a host with the exception switched on: from the usual 0x1F80 the register goes to
    // 0x1D80. The control has to set the bit for its own calculation and clear it again before it
    // calls a handler or returns.
    _mm_setcsr(before & ~DivisionByZeroOff);
    objects.items->get_CellCaption(CVariant(item).Get(), CVariant(0).Get(), caption.Out());
    HITEM added = 0;
    heard->AddItem({}, &added);
    const unsigned after = _mm_getcsr();
    // Put back before the checks, so that the test framework doesn't run with the exception
    // switched on.
    _mm_setcsr(before);

    EXPECT_EQ(caption.Text(), L"INF");
    // The bit must be clear both inside the handler and after the calls, just as the host had left
    // it.
    EXPECT_EQ((inHandler | after) & DivisionByZeroOff, 0u);
}
