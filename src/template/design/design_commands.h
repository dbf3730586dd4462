// Carries out what is chosen in the designer's menus, and asks for the files and colours that it needs.
#pragma once

#include "platform/window/window.h"
#include "template/design/design_menu.h"
#include "template/design/skin_commands.h"

class CDesignCommands {
public:
    // What is asked stands before the window. When that ends meanwhile, nothing is changed any more.
    CDesignCommands(CUnkWindowImpl& window, CVisualDesignerTarget& target)
        : m_window(window), m_target(target), m_skins(target) {}

    // The answer is the skin to select now, 0 for none. Nothing where the design stays as it was.
    std::optional<long> Run(const DesignChoice& choice, long selected);
    std::optional<long> RunOnPart(const DesignChoice& choice, long part, long selected);
    std::optional<long> AddFiles(const std::vector<std::wstring>& files);

    CSkinCommands& Skins() { return m_skins; }

private:
    std::optional<long> Add(const DesignChoice& choice);
    std::vector<std::wstring> AskForSkins(bool several);
    bool Confirm(const wchar_t* question);
    bool ChangeColour(long part);

    CUnkWindowImpl& m_window;
    CVisualDesignerTarget& m_target;
    CSkinCommands m_skins;
};
