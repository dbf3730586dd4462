/*
 * Joins the text of a number with a slider window at the right of the same cell. A press, a drag
 * or a value from a screen reader goes through m_onPick to Pick and on to SetValue of the field,
 * which limits it to the range. The other way, OnTyped passes the number in the text to Show,
 * which redraws the slider and picks nothing, so the two don't chase each other. Closed cells are
 * drawn and hit-tested with the same CSlider, without a window.
 */
#include "editors/steps/slider_field.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"

// Hosts heard of the press already, in the closed cell.
constexpr UINT PressOfClosedCell = WM_APP;

// It can be set by its value, as a slider of the system.
class CSliderWindow::CSliderElement final : public CRootElement {
public:
    explicit CSliderElement(CSliderWindow& slider) : CRootElement(slider), m_slider(slider) {}

    ElementState State() override {
        ElementState state = CRootElement::State();
        state.role = ROLE_SYSTEM_SLIDER;
        if (m_slider.m_host.IsLocked()) state.state |= STATE_SYSTEM_READONLY;
        return state;
    }
    std::wstring Name() override { return L"Slider"; }
    std::wstring Value() override { return NumberToText(m_slider.m_value); }
    bool SetValue(const std::wstring& value) override {
        // NaN stands for text that is no number; it is refused, as is every value while the editor
        // is locked.
        const double number = VariantToNumber(CVariant(value), std::numeric_limits<double>::quiet_NaN());
        if (m_slider.m_host.IsLocked() || std::isnan(number)) return false;
        const ComPtr<IUnknown> holder = m_slider.m_host.Keep();
        m_slider.m_onPick(number);
        return true;
    }

private:
    CSliderWindow& m_slider;
};

bool CSliderWindow::Open(HWND frame) {
    static const CWindowClass slider({.name = L"Kimbaret.Trovel.Slider"});
    return Create(slider, frame, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS);
}

RECT CSliderWindow::Move(const RECT& cell) {
    const CEditorOptions& options = m_host.Settings().options;
    const CSlider slider(options, cell);
    const long left = slider.IsEmpty() ? cell.right : slider.Bar().left;
    // The slider is laid out twice, in the frame's pixels to place the window and then in the
    // window's own. The cell is shifted whole and not cut, because a width in percent is one of
    // the whole cell. A cell from 100 to 300 with its bar at 196 gives an own cell from -96 to
    // 104, with the bar at 0.
    RECT own = cell;
    OffsetRect(&own, -left, -cell.top);
    m_slider.emplace(options, own);
    MoveWindow(GetWindow(), left, cell.top, cell.right - left, Height(cell), TRUE);
    return slider.Rest();
}

void CSliderWindow::Show(double value) {
    if (std::exchange(m_value, value) != value) Announce(GetWindow(), EVENT_OBJECT_VALUECHANGE);
    RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

void CSliderWindow::TakePress() {
    POINT cursor = SystemInput().CursorOfMessage();
    ScreenToClient(GetWindow(), &cursor);
    const RECT grip = m_slider->Grip();
    if (!SystemInput().IsButtonDown(MouseButton::Primary) || !PtInRect(&grip, cursor)) return;
    // Posted and not sent, so that Open can return before the loop of the drag starts.
    PostMessageW(GetWindow(), PressOfClosedCell, 0, MAKELPARAM(cursor.x, cursor.y));
}

std::optional<LRESULT> CSliderWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // A pick calls out and may end the editor, so it is held until the message is done.
    const ComPtr<IUnknown> holder = m_host.Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
        case PressOfClosedCell:
            OnPress(PointFromParam(lParam));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return std::make_shared<CSliderElement>(*this); });
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

void CSliderWindow::Paint(HDC dc, const RECT& client) {
    FillSolid(dc, client, m_host.Look().back);
    m_slider->Draw(m_host.LookOfList(), dc, m_value, !m_host.IsLocked());
}

void CSliderWindow::OnPress(POINT point) {
    const RECT grip = m_slider->Grip();
    if (m_host.IsLocked() || !PtInRect(&grip, point)) return;
    const CWindowWatch window(*this);
    long last = point.x;
    m_onPick(m_slider->ValueAt(last));
    const auto step = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        // Only a move sideways picks again. The result tells the loop whether that pick has
        // destroyed the window.
        if (std::exchange(last, cursor.x) != cursor.x) m_onPick(m_slider->ValueAt(last));
        return window.IsGone();
    };
    if (!window.IsGone()) CaptureMouseLoop({.window = GetWindow(), .step = step});
}

CSliderField::CSliderField(IEditorHost& host)
    : CSpinField(host), m_slider(host, [this](double value) { Pick(CVariant(value)); }) {}

bool CSliderField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    // Set first, since GetValue falls back on it when the text is no number.
    m_last = Limit(VariantToNumber(value));
    if (!m_slider.Open(frame) || !CSpinField::Open(frame, place, value)) return false;
    OnTyped();
    m_slider.TakePress();
    return true;
}

void CSliderField::Move(const RECT& place) {
    RECT cell = place;
    // The place is that of the text, TextMargin inside the cell. The slider is laid out in the
    // whole cell, and what it leaves is narrowed to a place for text again.
    InflateRect(&cell, TextMargin, 0);
    RECT rest = m_slider.Move(cell);
    InflateRect(&rest, -TextMargin, 0);
    CSpinField::Move(rest);
}

// An empty cell will do, as only the range matters here; the constructor puts its ends in order.
double CSliderField::Limit(double value) const { return CSlider(Host().Settings().options, {}).Limit(value); }

// In a range up to 100 a typed 150 gives 100, and "abc" gives m_last, which is the value last set
// and not the last one typed.
CVariant CSliderField::GetValue() const { return CVariant(Limit(VariantToNumber(CSpinField::GetValue(), m_last))); }

void CSliderField::SetValue(const VARIANT& value) {
    m_last = Limit(VariantToNumber(value));
    CSpinField::SetValue(CVariant(m_last));
}

bool CSliderField::DropsTyped() const {
    // Asks the base class, because the GetValue of this class would hide such text behind m_last.
    return std::isnan(VariantToNumber(CSpinField::GetValue(), std::numeric_limits<double>::quiet_NaN()));
}

void CSliderField::OnTyped() { m_slider.Show(VariantToNumber(GetValue())); }

void DrawClosedSlider(const ClosedEditor& cell, HDC dc, RECT& room) {
    const CSlider slider(cell.settings.options, room);
    if (slider.IsEmpty()) return;
    {
        const CIntersectClipRect inside(dc, room);
        slider.Draw(cell.list, dc, VariantToNumber(cell.value), cell.isEnabled);
    }
    room = slider.Rest();
    // What is too narrow to read gets no room at all, instead of a sliver of text.
    if (Width(room) < NarrowestText + 2 * TextMargin) room.right = room.left;
}

bool IsOnClosedSlider(const CEditorSettings& settings, const RECT& room, POINT point) {
    // Without a slider the grip is 0 wide and holds no point.
    const RECT grip = CSlider(settings.options, room).Grip();
    return PtInRect(&grip, point);
}
