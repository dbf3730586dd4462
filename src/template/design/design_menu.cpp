/*
 * Builds the designer's popup menus and turns what was picked into a DesignChoice. Plain commands
 * have their enum value as identifier, and theme elements are numbered from FirstTheme on by their
 * index in m_themes, so Track tells the two apart by size. Theme items are drawn by the owner:
 * each carries the address of its ThemeItem, which Draw gets back. The object therefore has to
 * live for as long as its menu is on the screen.
 */
#include "template/design/design_menu.h"

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/theme.h"
#include "template/design/design_frame.h"
#include "template/design/skin_commands.h"

namespace {

// Has to stay above the values of DesignCommand, for Track takes anything smaller as a command.
constexpr UINT FirstTheme = 0x100;
constexpr SIZE ThemeItemSize = {72, 24};  // at 96 DPI
constexpr int ArrowWidth = 12;

}  // namespace

CDesignMenu::CDesignMenu(const SkinMenuState& state) {
    const std::wstring selected = NameOfSkin(state.selected);
    Add(DesignCommand::AddFile, L"Add New OBN ...\tIns");
    AddThemes();
    // What follows acts on skins that are there already, so without one the menu ends after the
    // two ways to add one.
    if (!state.hasSkins) return;
    if (state.selected && !state.isCopy) Add(DesignCommand::AddCopy, L"Add Copy " + selected);
    AddLine();
    if (state.selected) {
        Add(DesignCommand::Replace, L"Replace " + selected + L" ...\t=");
        Add(DesignCommand::Remove, L"Remove " + selected + L"\tDel");
    }
    Add(DesignCommand::RemoveAll, L"Remove All\tShift+Del");
    AddLine();
    Add(DesignCommand::IncreaseIdentifier, L"Increase ID\t+");
    Add(DesignCommand::DecreaseIdentifier, L"Decrease ID\t-");
}

CDesignMenu::CDesignMenu(const PartMenuState& state) {
    Add(DesignCommand::RestoreColours, L"Restore Colors", state.hasOwnColours);
    AddLine();
    Add(DesignCommand::ChangeGround, L"Change Backgroud Color");
    if (state.hasText) Add(DesignCommand::ChangeText, L"Change Foregroud Color");
    AddLine();
    Add(DesignCommand::AddFile, L"Add New OBN ...");
    AddThemes();
}

CDesignMenu::CDesignMenu() { Add(DesignCommand::RestoreAllColours, L"Restore All Colors"); }

void CDesignMenu::Add(DesignCommand command, const std::wstring& text, bool isEnabled) {
    AppendMenuW(m_menu, MF_STRING | (isEnabled ? MF_ENABLED : MF_GRAYED), static_cast<UINT_PTR>(command), text.c_str());
}

void CDesignMenu::AddThemes() {
    const HMENU classes = CreatePopupMenu();
    for (const ThemeClass& kind : ThemeClasses()) {
        // A class without a name stands for a separator.
        if (kind.name) {
            AppendMenuW(classes, MF_POPUP, reinterpret_cast<UINT_PTR>(MakeClassMenu(kind)), kind.name);
        } else {
            AppendMenuW(classes, MF_SEPARATOR, 0, nullptr);
        }
    }
    // DestroyMenu takes attached submenus along, so their handles needn't be kept for the
    // destructor.
    AppendMenuW(m_menu, MF_POPUP, reinterpret_cast<UINT_PTR>(classes), L"Add XP-Theme Element");
}

HMENU CDesignMenu::MakeClassMenu(const ThemeClass& kind) {
    const HMENU parts = CreatePopupMenu();
    int part = 0;
    // The place in partStates gives the part's number, from 1 on, and the value the number of its
    // states. Counts of 2 and 0 make part 1 open a menu with states 1 and 2, and part 2 a plain
    // item that adds state 1.
    for (const BYTE count : kind.partStates) {
        const HMENU states = count ? CreatePopupMenu() : nullptr;
        part++;
        for (int state = 1; state <= count; state++) AddTheme(states, {kind.name, part, state});
        AddTheme(parts, {kind.name, part, 1}, states);
    }
    return parts;
}

void CDesignMenu::AddTheme(HMENU menu, const ThemeElement& element, HMENU states) {
    // An item that opens a menu needs the menu's handle in place of an identifier. Others get
    // their index, taken before the push: with three entries there, the next one is 0x103. Openers
    // take up an index as well, which keeps identifier and index in step.
    const UINT_PTR identifier = states ? reinterpret_cast<UINT_PTR>(states) : FirstTheme + m_themes.size();
    // A deque leaves its elements where they are when it grows at the end; a vector could move
    // them, and the addresses given to earlier items would dangle.
    m_themes.push_back({element, states != nullptr});
    AppendMenuW(menu, MF_OWNERDRAW | (states ? MF_POPUP : 0), identifier,
                reinterpret_cast<const wchar_t*>(&m_themes.back()));
}

DesignChoice CDesignMenu::Track(HWND owner, POINT onScreen) const {
    // TPM_RETURNCMD makes the call return the identifier. It is 0 when nothing was picked, which
    // the next line turns into DesignCommand::None.
    const UINT chosen = TrackPopupMenu(m_menu, TPM_RETURNCMD | TPM_NONOTIFY, onScreen.x, onScreen.y, 0, owner, nullptr);
    if (chosen < FirstTheme) return {static_cast<DesignCommand>(chosen)};
    const size_t theme = chosen - FirstTheme;
    if (theme >= m_themes.size()) return {};  // what opens another menu has no identifier of ours
    return {DesignCommand::AddTheme, m_themes[theme].element.Source()};
}

void CDesignMenu::Measure(MEASUREITEMSTRUCT& item) {
    item.itemWidth = DPIScaleX(ThemeItemSize.cx);
    item.itemHeight = DPIScaleY(ThemeItemSize.cy);
}

void CDesignMenu::Draw(const DRAWITEMSTRUCT& item) {
    const auto& theme = *reinterpret_cast<const ThemeItem*>(item.itemData);
    FillSolid(item.hDC, item.rcItem, GetSysColor(COLOR_MENU));
    RECT frame = item.rcItem;
    // Keeps the picture clear of the arrow that marks a submenu.
    if (theme.isOpener) frame.right -= DPIScaleX(ArrowWidth);
    InflateRect(&frame, -1, -1);
    RECT content = frame;
    InflateRect(&content, -3, -3);
    const ThemeElement& element = theme.element;
    // Where the theme doesn't draw the element, the text of its source takes the place of the
    // picture.
    if (!Themes().DrawThemePart(item.hDC, content, element.className, element.part, element.state)) {
        const CSavedContext saved(item.hDC);
        SetBkMode(item.hDC, TRANSPARENT);
        SetTextColor(item.hDC, GetSysColor(COLOR_MENUTEXT));
        DrawTextW(item.hDC, element.Source().c_str(), -1, &content, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
    if (item.itemState & ODS_SELECTED) DrawDesignFrame(item.hDC, frame, GetSysColor(COLOR_HIGHLIGHT));
}
