#include "exchange/dragging/drag_out.h"

#include "platform/com/error.h"
#include "platform/com/host_call.h"
#include "platform/com/object.h"
#include "platform/com/ole_scope.h"

namespace {

class CDropSource final : public CComObject<IDropSource> {
public:
    explicit CDropSource(IDragProgress& progress) : m_progress(progress) {}

    STDMETHODIMP QueryContinueDrag(BOOL isEscape, DWORD keys) override {
        if (isEscape || !m_progress.MayGoOn()) return DRAGDROP_S_CANCEL;
        return keys & (MK_LBUTTON | MK_RBUTTON) ? S_OK : DRAGDROP_S_DROP;
    }
    STDMETHODIMP GiveFeedback(DWORD effect) override {
        return m_progress.ShowsCursorFor(effect) ? S_OK : DRAGDROP_S_USEDEFAULTCURSORS;
    }

private:
    IDragProgress& m_progress;
};

}  // namespace

DWORD DragOut(IDataObject& data, DWORD effects, IDragProgress& progress) {
    const COleScope ole;
    Check(ole.Result());
    ReleaseCapture();
    DWORD effect = DROPEFFECT_NONE;
    // Where the other side fails, nothing was dropped.
    HRESULT result = E_FAIL;
    CallLoop([&] { result = DoDragDrop(&data, MakeObject<CDropSource>(progress).Get(), effects, &effect); });
    return result == DRAGDROP_S_DROP ? effect : DROPEFFECT_NONE;
}
