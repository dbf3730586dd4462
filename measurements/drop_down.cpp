// Dropping down a list of many entries and typing in it, beside filling a list window with the same captions.
#include <cstdio>
#include <string>

#include "editors/edit_session.h"
#include "listwindow/list_window.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "rounds.h"

namespace {

// Also sets what is typed in main, which is the caption of the last entry.
constexpr long Count = 10000;
constexpr int Rounds = 9;
constexpr RECT Place = {0, 0, 600, 400};

std::wstring CaptionOf(long entry) { return L"Entry number " + std::to_wstring(entry); }

// The whole life of a list counts: making it, opening its window, filling it, handling its
// messages and taking it down.
void Fill(HWND parent) {
    IListNotifications nobody;
    CWindowList list(nobody);
    list.Open(parent, Place);
    {
        // The scope ends before HandleMessages, so the messages are handled with all rows in
        // place.
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        list.Model().columns.NewColumn(L"");
        for (long i = 0; i < Count; i++) {
            list.Model().items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(CaptionOf(i)));
        }
    }
    HandleMessages();
}

}  // namespace

int main() {
    OleInitialize(nullptr);
    const HWND parent = CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 600, 400, nullptr, nullptr,
                                        nullptr, nullptr);
    IListNotifications nobody;
    CWindowList list(nobody);
    // Works on the list, so it is declared after it and goes before it.
    CEditSession session(list);
    const auto column = list.Model().columns.NewColumn(L"Entry");
    column->editor = std::make_shared<CEditorSettings>();
    column->editor->editType = DropDownType;
    // The entries have the same captions as the rows of Fill, so both sides carry the same text.
    for (long i = 0; i < Count; i++) column->editor->items.Add(i, CaptionOf(i));
    // A single row is enough: all entries belong to the editor of its column.
    CWindowListItem* item = list.Model().items.InsertItem(nullptr);
    list.Open(parent, Place);
    HandleMessages();

    const auto open = [&] {
        // Ends what an earlier round left open, so each round starts with a new editor.
        session.Discard();
        session.Open(*item->GetCell(0), {});
    };
    const auto dropDown = [&] {
        session.DropDown(*column->editor);
        HandleMessages();
    };
    // All captions begin alike, so typing has to go on to the end: "Entry number 999" already fits
    // entry 999, and only the last 9 leads to entry 9999.
    const std::wstring last = CaptionOf(Count - 1);  // that the search comes to last
    const auto type = [&](std::wstring_view text) {
        // Sent straight to the editor, so each letter is dealt with before the next, without the
        // keyboard or the focus. The 1 is the repeat count.
        for (const wchar_t letter : text) SendMessageW(session.GetEditorWindow(), WM_CHAR, letter, 1);
        HandleMessages();
    };
    const auto repaint = [] {
        // The list has to be dropped down already: without a popup this is null, and RedrawWindow
        // takes null for the desktop.
        const HWND popup = FindWindowW(L"Kimbaret.Trovel.PopupWindow", nullptr);
        // Paints the popup and its children before it returns, so the whole repaint falls within
        // the step.
        RedrawWindow(popup, nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW);
    };
    const std::vector<double> times = BestTimes(
        Rounds, {Repeat([&] { Fill(parent); }),
                 {[&]() -> Step { return open(), [&](int) { dropDown(); }; }},
                 {[&]() -> Step {
                     // Opening, dropping down and all letters but the last belong to the
                     // preparation; the step types just one letter.
                     open(), dropDown();
                     type(last.substr(0, last.size() - 1));
                     return [&](int) { type(last.substr(last.size() - 1)); };
                 }},
                 {[&]() -> Step { return open(), dropDown(), [&](int) { repaint(); }; }}});
    std::printf("%ld entries: filling a list %.1f ms, dropping down %.1f ms, typing a letter %.2f ms, a repaint %.2f ms\n",
                Count, times[0], times[1], times[2], times[3]);
    // The editor is closed while the window that it was opened in still exists.
    session.Discard();
    DestroyWindow(parent);
}
