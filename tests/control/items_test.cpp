#include <gtest/gtest.h>

#include "control/host.h"
#include "platform/com/bstr.h"

namespace {

// A control without a window, and the objects that a program takes from it.
struct Objects {
    ComPtr<ITrovel> control;
    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    ComPtr<IColumn> column;

    Objects() {
        CreateObject(CLSID_Trovel).As(&control);
        control->get_Columns(&columns);
        control->get_Items(&items);
        CVariant added;
        columns->Add(CBstr(L"Task").Get(), added.Out());
        added.Get().pdispVal->QueryInterface(IID_PPV_ARGS(&column));
    }

    HITEM Add(const wchar_t* caption) {
        HITEM item = 0;
        items->AddItem(CVariant(caption).Get(), &item);
        return item;
    }
};

}  // namespace

TEST(Items, OutliveTheControl) {
    Objects objects;
    const HITEM item = objects.Add(L"Design");
    objects.control.Reset();

    long count = 0;
    VARIANT_BOOL isBold;
    EXPECT_EQ(objects.items->get_ItemCount(&count), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(objects.items->get_ItemBold(item, &isBold), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(objects.items->put_CellValue(CVariant(item).Get(), {}, {}), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(objects.columns->get_Count(&count), CO_E_OBJNOTCONNECTED);

    CBstr caption;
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
    points.Reset();
    auto sink = MakeObject<CEventSink>();
    sink->handler = [&](DISPID, DISPPARAMS&) { objects.control.Reset(); };
    DWORD cookie;
    ASSERT_EQ(events->Advise(sink.Get(), &cookie), S_OK);
    events.Reset();

    EXPECT_EQ(objects.items->RemoveItem(item), S_OK);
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
    EXPECT_EQ(objects.items->get_CellItem(item, nullptr), E_HANDLE);
    EXPECT_EQ(objects.items->get_SplitCell(named, {}, nullptr), S_OK);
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
    for (CVariant cell; enumerator->Next(1, cell.Out(), nullptr) == S_OK;) {
        CBstr caption;
        objects.items->get_CellCaption({}, cell, caption.Out());
        captions += caption.View();
    }
    EXPECT_EQ(captions, L"DesignBuild");
}
