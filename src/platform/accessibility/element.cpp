#include "platform/accessibility/element.h"

#include <algorithm>

#include "platform/window/map_rect.h"
#include "platform/window/post_press.h"
#include "platform/window/window_text.h"

namespace {

class CLeafElement final : public CElement {
public:
    CLeafElement(std::wstring name, std::function<ElementState()> state)
        : m_name(std::move(name)), m_state(std::move(state)) {}

    ElementState State() override { return m_state(); }
    std::wstring Name() override { return m_name; }
    long Count() override { return 0; }

private:
    std::wstring m_name;
    std::function<ElementState()> m_state;
};

class CInnerWindowElement final : public CElement {
public:
    explicit CInnerWindowElement(HWND window) : m_window(window) {}

    ElementState State() override { return {.role = ROLE_SYSTEM_WINDOW, .rect = PlaceInParent(m_window)}; }
    std::wstring Name() override { return TextOfWindow(m_window); }
    HWND OtherWindow() const override { return m_window; }

protected:
    bool IsThere() override { return IsWindow(m_window); }

private:
    HWND m_window;
};

class CSimpleWindowElement final : public CRootElement {
public:
    CSimpleWindowElement(const CUnkWindowImpl& window, std::wstring name, MakeParts makeParts)
        : CRootElement(window), m_name(std::move(name)), m_makeParts(std::move(makeParts)) {}

    std::wstring Name() override { return m_name; }
    long FocusedPart() override {
        const std::vector<Ptr> parts = Parts();
        const auto isFocused = [](const Ptr& part) { return (part->State().state & STATE_SYSTEM_FOCUSED) != 0; };
        const auto at = std::ranges::find_if(parts, isFocused);
        return at == parts.end() ? CRootElement::FocusedPart() : static_cast<long>(at - parts.begin());
    }

protected:
    std::vector<Ptr> Parts() override { return m_makeParts(); }

private:
    std::wstring m_name;
    MakeParts m_makeParts;
};

std::vector<HWND> InnerWindows(HWND window) {
    std::vector<HWND> found;
    for (HWND inner = GetWindow(window, GW_CHILD); inner; inner = GetWindow(inner, GW_HWNDNEXT)) {
        RECT rect;
        const bool isSeen = IsWindowVisible(inner) && GetWindowRect(inner, &rect) && !IsRectEmpty(&rect);
        if (isSeen) found.push_back(inner);
    }
    return found;
}

}  // namespace

CElement::Ptr MakeElement(std::wstring name, std::function<ElementState()> state) {
    return std::make_shared<CLeafElement>(std::move(name), std::move(state));
}

CElement::Ptr MakeButton(std::wstring name, const RECT& rect, long state) {
    return MakeElement(std::move(name), [=] { return ElementState{ROLE_SYSTEM_PUSHBUTTON, state, rect, L"Press"}; });
}

std::shared_ptr<CRootElement> MakeWindowElement(const CUnkWindowImpl& window, std::wstring name, MakeParts makeParts) {
    return std::make_shared<CSimpleWindowElement>(window, std::move(name), std::move(makeParts));
}

std::shared_ptr<CRootElement> MakeFrameElement(const CUnkWindowImpl& window) {
    return MakeWindowElement(window, {}, [] { return std::vector<CElement::Ptr>(); });
}

CElement::Ptr CElement::MakePart(long index) {
    const std::vector<Ptr> parts = OwnParts();
    return index < static_cast<long>(parts.size()) ? parts[index] : nullptr;
}

CElement::Ptr CElement::Part(long index) {
    const Ptr part = index < 0 ? nullptr : MakePart(index);
    if (part) part->m_parent = shared_from_this();
    return part;
}

std::vector<CElement::Ptr> CElement::OwnParts() {
    std::vector<Ptr> parts = Parts();
    for (const Ptr& part : parts) part->m_parent = shared_from_this();
    return parts;
}

long CElement::PartAt(POINT point) {
    const std::vector<Ptr> parts = OwnParts();
    for (size_t index = 0; index < parts.size(); index++) {
        const ElementState state = parts[index]->State();
        if (!(state.state & STATE_SYSTEM_INVISIBLE) && PtInRect(&state.rect, point)) return static_cast<long>(index);
    }
    return -1;
}

std::vector<long> CElement::SelectedParts() {
    const std::vector<Ptr> parts = OwnParts();
    std::vector<long> selected;
    for (size_t index = 0; index < parts.size(); index++) {
        if (parts[index]->State().state & STATE_SYSTEM_SELECTED) selected.push_back(static_cast<long>(index));
    }
    return selected;
}

bool CElement::Press() {
    const auto canBePressed = [](const ElementState& now) {
        return !now.action.empty() && !(now.state & STATE_SYSTEM_UNAVAILABLE);
    };
    if (!canBePressed(State())) return false;
    ComeIntoView();
    if (IsGone()) return false;
    const ElementState now = State();
    if (!canBePressed(now) || IsRectEmpty(&now.rect)) return false;
    Root().ClickSoon({(now.rect.left + now.rect.right) / 2, (now.rect.top + now.rect.bottom) / 2});
    return true;
}

CRootElement& CElement::Root() {
    CElement* root = this;
    while (root->m_parent) root = root->m_parent.get();
    return static_cast<CRootElement&>(*root);
}

bool CElement::IsGone() { return (m_parent && m_parent->IsGone()) || !IsThere(); }

ElementState CRootElement::State() {
    ElementState state;
    GetClientRect(m_window, &state.rect);
    if (!(GetWindowLongPtrW(m_window, GWL_STYLE) & WS_VISIBLE)) state.state |= STATE_SYSTEM_INVISIBLE;
    if (!IsWindowEnabled(m_window)) state.state |= STATE_SYSTEM_UNAVAILABLE;
    return state;
}

void CRootElement::ClickSoon(POINT point) { PostPress(m_window, point); }

std::wstring CRootElement::Name() { return TextOfWindow(m_window); }

long CRootElement::Count() { return CElement::Count() + static_cast<long>(InnerWindows(m_window).size()); }

long CRootElement::PartAt(POINT point) {
    const std::vector<HWND> windows = InnerWindows(m_window);
    for (size_t index = 0; index < windows.size(); index++) {
        const RECT rect = CInnerWindowElement(windows[index]).State().rect;
        if (PtInRect(&rect, point)) return PlaceOfWindows() + static_cast<long>(index);
    }
    const long own = CElement::PartAt(point);
    return own >= 0 && BeginsWithWindows() ? own + static_cast<long>(windows.size()) : own;
}

// Of its own parts: windows tell of theirs themselves.
long CRootElement::FindPart(const std::function<bool(CElement& part)>& isIt) {
    const std::vector<Ptr> parts = Parts();
    const auto at = std::ranges::find_if(parts, [&](const Ptr& part) { return isIt(*part); });
    if (at == parts.end()) return -1;
    const long before = BeginsWithWindows() ? static_cast<long>(InnerWindows(m_window).size()) : 0;
    return before + static_cast<long>(at - parts.begin());
}

long CRootElement::FocusedPart() {
    return FindPart([](CElement& part) { return part.FocusedPart() >= 0; });
}

long CRootElement::PlaceOf(long handle) {
    return FindPart([handle](CElement& part) { return part.PlaceOf(handle) >= 0; });
}

CElement::Ptr CRootElement::MakePart(long index) {
    const std::vector<HWND> windows = InnerWindows(m_window);
    const long count = static_cast<long>(windows.size()), inner = index - PlaceOfWindows();
    if (inner >= 0 && inner < count) return std::make_shared<CInnerWindowElement>(windows[inner]);
    return CElement::MakePart(BeginsWithWindows() ? index - count : index);
}
