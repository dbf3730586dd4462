/*
 * Checks what listeners hear from the control and what they may do meanwhile. Window messages are
 * sent, not posted, so the handlers have run by the time SendMessageW returns. An event is told
 * twice, first as event::Any, with its name and arguments to be read through EventParam, and then
 * under its own number. The last two tests go further and drop the control from inside a handler,
 * while its own code is still running.
 */
#include <gtest/gtest.h>

#include "control/events/event_table.h"
#include "control/host.h"
#include "platform/com/bstr.h"

namespace {

std::wstring TextOfEvent(ITrovel& control) {
    CVariant text;
    // Index -2 stands for the text of the event under way. Without one there is no string, hence
    // "(none)".
    control.get_EventParam(-2, text.Out());
    return text.Type() == VT_BSTR ? std::wstring(ViewOf(text.Get().bstrVal)) : L"(none)";
}

}  // namespace

TEST(Events, AreAnnouncedToEachSinkWithTheirArguments) {
    CHost host;
    host.Activate();
    std::wstring heard;
    // Makes a handler that notes the listener, the number and, for event::Any, the text. The name
    // is captured by value, because the handler lives on after this call.
    auto note = [&](const wchar_t* who) {
        return [&heard, who, &host](DISPID event, DISPPARAMS& arguments) {
            heard += who + std::to_wstring(event);
            if (event == event::Any) heard += L":" + TextOfEvent(*host.control.Get());
            heard += L" ";
        };
    };
    auto first = host.Listen(note(L"a")), second = host.Listen(note(L"b"));

    SendMessageW(host.ControlWindow(), WM_LBUTTONDBLCLK, 0, MAKELPARAM(3, -4));

    // One sink hears both calls before the next sink hears the first: 36863 is event::Any, -601
    // the double click itself.
    EXPECT_EQ(heard, L"a36863:DblClick/-601( 0 , 3 , -4 ) a-601 b36863:DblClick/-601( 0 , 3 , -4 ) b-601 ");
}

TEST(Events, TheHostChangesWhatIsPassedByReference) {
    CHost host;
    host.Activate();
    short later = 0;
    auto first = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != event::Any) return;
        CVariant count;
        // Index -1 gives the number of arguments, here the key and the shift state.
        host.control->get_EventParam(-1, count.Out());
        EXPECT_EQ(count.Get().lVal, 2);
        // The text is converted to the type of the argument, so "66" becomes the code of B. "a
        // key" can't be converted and leaves the 66 in place.
        EXPECT_EQ(host.control->put_EventParam(0, CVariant(L"66").Get()), S_OK);
        EXPECT_EQ(host.control->put_EventParam(0, CVariant(L"a key").Get()), DISP_E_TYPEMISMATCH);
        EXPECT_EQ(host.control->put_EventParam(1, CVariant(1).Get()), E_POINTER) << "passed by value";
    });
    auto second = host.Listen([&](DISPID event, DISPPARAMS& arguments) {
        // Arguments stand in reverse order in rgvarg: the key, first of two, is at 1.
        if (event == event::KeyDown.id) later = *arguments.rgvarg[1].piVal;
    });

    SendMessageW(host.ControlWindow(), WM_KEYDOWN, 'A', 0);

    EXPECT_EQ(later, 'B');
    CVariant outside;
    // The parameters exist only while an event is being told.
    EXPECT_EQ(host.control->get_EventParam(0, outside.Out()), E_POINTER);
}

TEST(Events, AnEventInsideAnotherGivesItsParametersBack) {
    CHost host;
    host.Activate();
    std::wstring before, inside, after;
    auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == event::KeyDown.id) {
            before = TextOfEvent(*host.control.Get());
            // Raises KeyUp while KeyDown is still being told. The parameters of the inner event
            // take the place of the outer ones and must give way to them again afterwards.
            SendMessageW(host.ControlWindow(), WM_KEYUP, 'B', 0);
            after = TextOfEvent(*host.control.Get());
        } else if (event == event::KeyUp.id) {
            inside = TextOfEvent(*host.control.Get());
        }
    });

    SendMessageW(host.ControlWindow(), WM_KEYDOWN, 'A', 0);

    // The = marks the argument that is passed by reference, the key. The shift state is passed by
    // value and has none.
    EXPECT_EQ(before, L"KeyDown/-602( =65 , 0 )");
    EXPECT_EQ(inside, L"KeyUp/-604( =66 , 0 )");
    EXPECT_EQ(after, before);
}

TEST(Events, AHostMayLetTheControlGoInsideOne) {
    for (DISPID last : {event::MouseDown.id, event::FocusChanged.id, event::SelectionChanged.id}) {
        HWND window = nullptr;
        {
            CHost host;
            host.Activate();
            ComPtr<IColumns> columns;
            ComPtr<IItems> items;
            host.control->get_Columns(&columns);
            host.control->get_Items(&items);
            CVariant column;
            columns->Add(CBstr(L"Name").Get(), column.Out());
            for (long item : {1, 2, 3, 4, 5}) items->AddItem(CVariant(item).Get(), &item);
            // These refer to parts of the control. They are let go here so that the host holds the
            // test's last reference and the handler really gives the control up.
            column = {};
            columns.Reset();
            items.Reset();

            window = host.ControlWindow();
            auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
                if (event != last) return;
                // What a container does to remove a control, but from within the control's own
                // call. SendMessageW below then has to return through an object that nobody else
                // holds.
                host.As<IOleObject>()->Close(OLECLOSE_NOSAVE);
                host.As<IOleObject>()->SetClientSite(nullptr);
                host.control.Reset();
            });
            SendMessageW(window, WM_LBUTTONDOWN, 0, MAKELPARAM(40, 45));
            // Still set if the event never came, so this also proves that the handler ran.
            EXPECT_EQ(host.control.Get(), nullptr) << "event " << last;
        }
        EXPECT_FALSE(IsWindow(window));
        EXPECT_TRUE(CanUnload());
    }
}

// Whoever loads a plan by its people reads the names of its tasks: its host hears of that.
TEST(Events, AHostMayLetAnotherControlGoThatIsBeingRead) {
    CHost plan, people;
    long handle = 0;
    {
        // The block ends the references to columns and items, which leaves plan.control as the
        // only one of the test.
        ComPtr<IColumns> columns;
        ComPtr<IItems> items;
        plan.control->get_Columns(&columns);
        plan.control->get_Items(&items);
        columns->Add(CBstr(L"Task").Get(), CVariant().Out());
        for (const wchar_t* task : {L"Design", L"Build"}) {
            HITEM item = 0;
            items->AddItem(CVariant(task), &item);
            const CVariant key(task);
            items->AddBar(item, CVariant(L"Task"), CVariant::Date(46000), CVariant::Date(46003), key, CVariant());
            items->put_ItemBar(item, key, ovBarResources, CVariant(L"Ann,Bob"));
        }
        ComPtr<IColumn> names;
        columns->get_Item(CVariant(0), &names);
        // Makes the control ask its host, by FormatColumn, whenever a name of this column is read.
        names->put_FireFormatColumn(VARIANT_TRUE);
        plan.control->get_ResHandle(&handle);
    }
    int asked = 0;
    auto sink = plan.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != event::FormatColumn.id) return;
        asked++;
        // The first question already drops the control. The name of the second task is asked for
        // all the same, which makes two, and resetting the empty pointer again does nothing.
        plan.control.Reset();
    });
    EXPECT_EQ(people.control->PutRes(handle, ovPutResLoad), S_OK);
    EXPECT_EQ(asked, 2) << "it stays until all of it is read";
}
