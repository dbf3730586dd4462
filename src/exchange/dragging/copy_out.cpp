#include "exchange/dragging/copy_out.h"

#include <new>
#include <optional>

#include "exchange/dragging/drag_data.h"
#include "exchange/dragging/drag_out.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "platform/track/drag_image.h"

namespace {

class CWhileOpen final : public IDragProgress {
public:
    explicit CWhileOpen(const CWindowList& list) : m_window(list) {}

    bool MayGoOn() override { return !m_window.IsGone(); }
    bool ShowsCursorFor(DWORD) override { return false; }

private:
    const CWindowWatch m_window;
};

}  // namespace

void DragCopy(CWindowList& list, CDragData& data, const HeldPicture& picture) {
    constexpr int Gap = 8;
    const SIZE& size = picture.size;
    std::optional<track::CDragImage> shown;
    if (size.cx > 0 && size.cy > 0) {
        shown.emplace(list.GetWindow(), size, picture.paint,
                      track::DragImagePosition{.offset = {size.cx / 2 - picture.grip, Gap + size.cy / 2}},
                      track::WidgetLook{.alpha = picture.alpha}, list.MouseAndKeys());
    }
    CWhileOpen progress(list);
    DragOut(data, DROPEFFECT_COPY | DROPEFFECT_SCROLL, progress);
}

std::unique_ptr<CMemoryContext> PaintControl(CListWithChart& view) {
    const SIZE size = view.List().Layout().GetClient();
    auto painted = std::make_unique<CMemoryContext>(size.cx, size.cy);
    if (!*painted) throw std::bad_alloc();
    CSheet(view, {.size = size, .showsSelection = true}).Paint(*painted, {0, 0, size.cx, size.cy});
    return painted;
}
