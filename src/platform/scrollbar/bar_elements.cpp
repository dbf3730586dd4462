#include "platform/scrollbar/bar_elements.h"

#include <cstdlib>

#include "platform/scrollbar/layout.h"
#include "platform/scrollbar/scroll_bar.h"

namespace OVSCROLLBAR {
namespace {

// As they follow each other in the usual order.
constexpr unsigned PartsInOrder[] = {ovLeftBPart,     ovLeftB5Part,  ovLeftB4Part,    ovLeftB3Part,
                                     ovLeftB2Part,    ovLeftB1Part,  ovLowerBackPart, ovThumbPart,
                                     ovUpperBackPart, ovRightBPart,  ovRightB1Part,   ovRightB2Part,
                                     ovRightB3Part,   ovRightB4Part, ovRightB5Part,   ovRightB6Part};

std::wstring UsualNameOf(unsigned part, bool isHorizontal) {
    switch (part) {
        case ovLeftBPart:
            return isHorizontal ? L"line left" : L"line up";
        case ovRightBPart:
            return isHorizontal ? L"line right" : L"line down";
        case ovLowerBackPart:
            return isHorizontal ? L"page left" : L"page up";
        case ovUpperBackPart:
            return isHorizontal ? L"page right" : L"page down";
        case ovThumbPart:
            return L"position";
        default:
            return L"command";
    }
}

std::wstring NameOf(const ScrollBarModel& model, unsigned part) {
    const auto own = model.captions.find(part);
    if (own == model.captions.end() || own->second.text.empty()) return UsualNameOf(part, model.IsHorizontal());
    return model.captionMaker ? model.captionMaker->MakeCaption(own->second.text)->GetPlainText() : own->second.text;
}

// The thumb covers the ends of the track's halves.
RECT SeenPlaceOf(const ScrollBarModel& model, unsigned part) {
    const CScrollLayout layout(model);
    RECT place = layout.RectOf(part);
    if (!IsTrack(part)) return place;
    const RECT track = place, thumb = layout.RectOf(ovThumbPart);
    SubtractRect(&place, &track, &thumb);
    return place;
}

class CBarRootElement final : public CRootElement {
public:
    explicit CBarRootElement(CWindowScrollBar& bar) : CRootElement(bar), m_bar(bar) {}

    ElementState State() override {
        ElementState state = CRootElement::State();
        const ScrollBarModel& model = m_bar.Model();
        state.role = model.kind == Kind::SizeBox ? ROLE_SYSTEM_GRIP
                     : model.isFilled            ? ROLE_SYSTEM_PROGRESSBAR
                                                 : ROLE_SYSTEM_SCROLLBAR;
        return state;
    }
    std::wstring Name() override {
        switch (m_bar.Model().kind) {
            case Kind::SizeBox:
                return L"Grip";
            case Kind::Vertical:
                return L"Vertical Scroll Bar";
            default:
                return L"Horizontal Scroll Bar";
        }
    }
    std::wstring Value() override { return std::to_wstring(m_bar.Model().range.Position()); }
    bool SetValue(const std::wstring& value) override {
        if (m_bar.Model().kind == Kind::SizeBox || !m_bar.Model().isEnabled) return false;
        m_bar.AskFor(std::wcstol(value.c_str(), nullptr, 10));
        return true;
    }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        const ScrollBarModel& model = m_bar.Model();
        if (model.kind == Kind::SizeBox) return parts;
        for (const unsigned part : PartsInOrder) {
            const RECT place = SeenPlaceOf(model, part);
            if (!model.IsPartVisible(part) || (IsTrack(part) && IsRectEmpty(&place))) continue;
            parts.push_back(MakeElement(NameOf(model, part), [&bar = m_bar, part] {
                const bool isThumb = part == ovThumbPart, isEnabled = bar.Model().IsPartEnabled(part);
                return ElementState{isThumb ? ROLE_SYSTEM_INDICATOR : ROLE_SYSTEM_PUSHBUTTON,
                                    isEnabled ? 0 : STATE_SYSTEM_UNAVAILABLE, SeenPlaceOf(bar.Model(), part),
                                    isThumb || !isEnabled ? L"" : L"Press"};
            }));
        }
        return parts;
    }

private:
    CWindowScrollBar& m_bar;
};

}  // namespace

std::shared_ptr<CRootElement> MakeBarElement(CWindowScrollBar& bar) { return std::make_shared<CBarRootElement>(bar); }

}  // namespace OVSCROLLBAR
