#include "control/members/arrangement.h"

#include "exchange/layout/arrangement.h"
#include "exchange/layout/state_text.h"
#include "platform/flag_scope.h"

HRESULT CTrovelArrangement::get_Layout(BSTR* text) {
    return Read(text, [&] {
        const std::optional<ViewState> state = TakeState(View());
        return state ? WriteState(*state) : std::wstring();
    });
}

// A handler that is told of the change would otherwise start it anew.
HRESULT CTrovelArrangement::put_Layout(BSTR text) {
    return Call([&] {
        const std::optional<ViewState> state = ReadState(ViewOf(text));
        if (!state || m_isRestoring) return;
        const CFlagScope restoring(m_isRestoring);
        RestoreState(View(), *state);
    });
}
