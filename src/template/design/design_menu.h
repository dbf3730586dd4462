// The designer's menus: what can be done with the skins in its list, and with a part of the control.
#pragma once

#include <windows.h>

#include <deque>
#include <optional>
#include <string>

#include "template/design/theme_elements.h"

enum class DesignCommand {
    None = 0,
    AddFile = 1,
    AddCopy,
    RemoveAll,
    Remove,
    Replace,
    IncreaseIdentifier,
    DecreaseIdentifier,
    RestoreColours,
    ChangeGround,
    ChangeText,
    RestoreAllColours,
    AddTheme,
};

struct DesignChoice {
    DesignCommand command = DesignCommand::None;
    std::wstring theme = {};  // the source of the element to add
};

struct SkinMenuState {
    long selected = 0;  // a skin's identifier
    bool isCopy = false;
    bool hasSkins = false;
};

struct PartMenuState {
    bool hasOwnColours = false;
    bool hasText = false;
};

// Its owner passes WM_MEASUREITEM and WM_DRAWITEM of menus on.
class CDesignMenu {
public:
    explicit CDesignMenu(const SkinMenuState& state);
    explicit CDesignMenu(const PartMenuState& state);
    CDesignMenu();  // beside all parts
    ~CDesignMenu() { DestroyMenu(m_menu); }
    CDesignMenu(const CDesignMenu&) = delete;
    CDesignMenu& operator=(const CDesignMenu&) = delete;

    DesignChoice Track(HWND owner, POINT onScreen) const;

    static void Measure(MEASUREITEMSTRUCT& item);
    static void Draw(const DRAWITEMSTRUCT& item);

private:
    struct ThemeItem {
        ThemeElement element;
        bool isOpener;  // of the menu with all states of the part
    };

    void Add(DesignCommand command, const std::wstring& text, bool isEnabled = true);
    void AddLine() { AppendMenuW(m_menu, MF_SEPARATOR, 0, nullptr); }
    void AddThemes();
    HMENU MakeClassMenu(const ThemeClass& kind);
    void AddTheme(HMENU menu, const ThemeElement& element, HMENU states = nullptr);

    HMENU m_menu = CreatePopupMenu();
    std::deque<ThemeItem> m_themes;  // the system keeps their addresses
};
