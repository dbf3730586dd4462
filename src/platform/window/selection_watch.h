// Tells a text editor when to report its selection, as messages go through it.
#pragma once

#include <windows.h>

struct TextSelection {
    int start = 0;
    int end = 0;

    bool operator==(const TextSelection&) const = default;
};

class CSelectionWatch {
public:
    void Begin(const TextSelection& selection) { m_selection = selection; }  // before the editor handles a message
    // After it: true when the selection changed, and for clicks and keys that move the caret even if it stayed.
    bool End(const MSG& message, const TextSelection& selection);

private:
    TextSelection m_selection;
};
