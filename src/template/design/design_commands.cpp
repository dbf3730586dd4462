#include "template/design/design_commands.h"

#include "appearance/skin/skin_apps.h"
#include "editors/colour/colour_dialog.h"
#include "platform/drawing/colour.h"
#include "platform/window/file_dialog.h"
#include "template/design/design_parts.h"

bool CDesignCommands::Confirm(const wchar_t* question) {
    const CWindowWatch watch(m_window);
    const int answer = MessageBoxW(m_window.GetWindow(), question, L"Kimbaret.VisualAppearance.Designer",
                                   MB_YESNOCANCEL | MB_ICONQUESTION);
    return answer == IDYES && !watch.IsGone();
}

std::vector<std::wstring> CDesignCommands::AskForSkins(bool several) {
    const CWindowWatch watch(m_window);
    auto files =
        AskForFiles(m_window.GetWindow(), {L"Load OBN", L"OBN files (*.obn)\0*.obn\0All Files (*.*)\0*.*\0", several});
    return watch.IsGone() ? std::vector<std::wstring>() : std::move(files);
}

// The last one that is there now.
std::optional<long> CDesignCommands::AddFiles(const std::vector<std::wstring>& files) {
    std::optional<long> added;
    for (const std::wstring& file : files) {
        if (const long identifier = m_skins.Add(file)) added = identifier;
    }
    return added;
}

std::optional<long> CDesignCommands::Add(const DesignChoice& choice) {
    return AddFiles(choice.command == DesignCommand::AddTheme ? std::vector{choice.theme} : AskForSkins(true));
}

std::optional<long> CDesignCommands::Run(const DesignChoice& choice, long selected) {
    switch (choice.command) {
        case DesignCommand::AddFile:
        case DesignCommand::AddTheme:
            return Add(choice);
        case DesignCommand::AddCopy: {
            const long copy = selected ? m_skins.AddCopy(selected) : 0;
            return copy ? std::optional(copy) : std::nullopt;
        }
        case DesignCommand::Replace: {
            const auto files = selected ? AskForSkins(false) : std::vector<std::wstring>();
            if (files.empty() || !m_skins.Replace(selected, files.front())) return {};
            return selected;
        }
        case DesignCommand::Remove:
            if (!selected || !Confirm(L"Do you want to remove the selected OBN object?")) return {};
            m_skins.Remove(selected);
            return 0;
        case DesignCommand::RemoveAll:
            if (m_target.Skins().All().empty() || !Confirm(L"Do you want to remove all OBN objects?")) return {};
            m_skins.RemoveAll();
            return 0;
        case DesignCommand::IncreaseIdentifier:
            return m_skins.Move(selected, 1);
        case DesignCommand::DecreaseIdentifier:
            return m_skins.Move(selected, -1);
        default:
            return {};
    }
}

std::optional<long> CDesignCommands::RunOnPart(const DesignChoice& choice, long part, long selected) {
    switch (choice.command) {
        case DesignCommand::AddFile:
        case DesignCommand::AddTheme: {
            const std::optional<long> added = Add(choice);
            if (added) m_target.SetColour(part, MakeColour(*added, 0));
            return added;
        }
        case DesignCommand::RestoreColours:
            m_target.ResetColour(part);
            if (HasDesignColour(-part)) m_target.ResetColour(-part);
            return selected;
        case DesignCommand::RestoreAllColours:
            m_target.ResetColours();
            return selected;
        case DesignCommand::ChangeGround:
            return ChangeColour(part) ? std::optional(selected) : std::nullopt;
        case DesignCommand::ChangeText:
            return ChangeColour(-part) ? std::optional(selected) : std::nullopt;
        default:
            return {};
    }
}

// A skin keeps on showing, in the new colour.
bool CDesignCommands::ChangeColour(long part) {
    const OLE_COLOR before = m_target.GetColour(part);
    const CWindowWatch watch(m_window);
    const auto colour = AskForColour(m_window.GetWindow(), ColourValue(before));
    if (!colour || watch.IsGone()) return false;
    m_target.SetColour(part, MakeColour(ColourIdentifier(before), *colour));
    return true;
}
