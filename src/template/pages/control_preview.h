// Another control of this module, in a window on a page: it shows what the page makes of the one that is edited.
#pragma once

#include <memory>

#include "platform/hosting/hosted_control.h"
#include "platform/window/window.h"
#include "typelib/ovtrovel.h"

class CControlPreview : public CUnkWindowImpl {
public:
    ~CControlPreview() override;

    // Hidden at first, and no freer than the edited one: its texts may be a stranger's. Null when there is no control
    // to show.
    ITrovel* Open(HWND parent, const RECT& place, IUnknown* edited, DWORD style = 0);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::unique_ptr<CHostedControl> m_host;
    ComPtr<ITrovel> m_control;
};
