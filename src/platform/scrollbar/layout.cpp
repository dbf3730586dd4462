#include "platform/scrollbar/layout.h"

#include <algorithm>
#include <bit>

namespace OVSCROLLBAR {
namespace {

constexpr int ShortestTrack = 2;
constexpr double ShortestThumb = 6;

// The thumb lies over the track, so it comes first.
constexpr unsigned HitOrder[] = {ovThumbPart,     ovLeftBPart,     ovLeftB1Part,  ovLeftB2Part,  ovLeftB3Part,
                                 ovLeftB4Part,    ovLeftB5Part,    ovRightBPart,  ovRightB1Part, ovRightB2Part,
                                 ovRightB3Part,   ovRightB4Part,   ovRightB5Part, ovRightB6Part, ovLowerBackPart,
                                 ovUpperBackPart, ovBackgroundPart};

}  // namespace

CScrollLayout::CScrollLayout(const ScrollBarModel& model) : m_model(model) {
    m_bar = {Start(model.area), End(model.area)};
    if (model.kind == Kind::SizeBox) {
        m_track = m_bar;
        return;
    }
    if (model.order.IsUsual()) {
        PlaceUsually();
    } else {
        PlaceInOrder();
    }
    PlaceThumb();
}

RECT CScrollLayout::RectOf(unsigned part) const {
    if (!m_model.IsPartVisible(part)) return {};
    const int middle = m_thumb.start + m_thumb.Length() / 2;
    switch (part) {
        case ovBackgroundPart:
            return Across(m_track);
        case ovLowerBackPart:
            return Across({m_track.start, middle});
        case ovUpperBackPart:
            return Across({middle, m_track.end});
        case ovThumbPart:
            return Across(m_thumb);
    }
    const auto button = static_cast<size_t>(std::countr_zero(part));
    return button < m_buttons.size() ? Across(m_buttons[button]) : RECT{};
}

unsigned CScrollLayout::PartAt(POINT point) const {
    if (m_model.kind == Kind::SizeBox) return ovBackgroundPart;
    for (unsigned part : HitOrder) {
        const RECT rect = RectOf(part);
        if (PtInRect(&rect, point)) return part;
    }
    return ovPartNone;
}

int CScrollLayout::PositionAt(POINT point) const {
    const CScrollRange& range = m_model.range;
    if (m_model.kind == Kind::SizeBox || m_track.Length() <= 0) return range.Minimum();
    const double along = std::max(0, Along(point) - m_track.start) / static_cast<double>(m_track.Length());
    return range.Clamp(range.Minimum() + static_cast<long long>(along * range.Travel()));
}

int CScrollLayout::CountVisible(unsigned parts) const {
    int count = 0;
    for (; parts != 0; parts &= parts - 1) count += m_model.IsPartVisible(parts & (~parts + 1));
    return count;
}

CScrollLayout::Span& CScrollLayout::SpanOf(unsigned part) { return m_buttons[std::countr_zero(part)]; }

// From the leading end: extra buttons, the main button, the track with the thumb, the main button, extra buttons.
// On a short bar the leading extra buttons give way first, then the trailing ones, and the main buttons shrink.
void CScrollLayout::PlaceUsually() {
    int button = m_model.IsHorizontal() ? m_model.ButtonWidth() : m_model.ButtonHeight();
    const int mainButtons = CountVisible(MainButtons);
    if (mainButtons > 0) button = std::min(button, m_bar.Length() / mainButtons);

    const int room = m_bar.Length() - (mainButtons + 1) * button;  // one button's length stays for the thumb
    int leading = CountVisible(LeftExtraButtons);
    int trailing = CountVisible(RightExtraButtons);
    if ((leading + trailing) * button > room) leading = 0;
    if (trailing * button > room) trailing = 0;

    Span rest = m_bar;
    const auto takeLeading = [&](unsigned part) {
        if (!m_model.IsPartVisible(part)) return;
        SpanOf(part) = {rest.start, rest.start + button};
        rest.start += button;
    };
    const auto takeTrailing = [&](unsigned part) {
        if (!m_model.IsPartVisible(part)) return;
        SpanOf(part) = {rest.end - button, rest.end};
        rest.end -= button;
    };
    if (leading > 0) {
        for (unsigned part = ovLeftB1Part; part > ovLeftBPart; part >>= 1) takeLeading(part);
    }
    takeLeading(ovLeftBPart);
    if (trailing > 0) {
        for (unsigned part = ovRightB6Part; part < ovRightBPart; part <<= 1) takeTrailing(part);
    }
    takeTrailing(ovRightBPart);
    if (rest.Length() >= ShortestTrack) m_track = rest;
}

// Buttons named before the thumb stand at the leading end, the others at the trailing one.
void CScrollLayout::PlaceInOrder() {
    const std::vector<unsigned>& parts = m_model.order.Parts();
    const auto isVisible = [this](unsigned part) { return m_model.IsPartVisible(part); };
    const int count = static_cast<int>(std::count_if(parts.begin(), parts.end(), isVisible));
    if (count == 0) return;
    const int button = std::min(m_model.ButtonWidth(), m_bar.Length() / count);

    m_track = m_bar;
    const auto thumb = std::find(parts.begin(), parts.end(), static_cast<unsigned>(ovThumbPart));
    for (auto part = parts.begin(); part != thumb; ++part) {
        if (!isVisible(*part)) continue;
        SpanOf(*part) = {m_track.start, m_track.start + button};
        m_track.start += button;
    }
    for (auto part = parts.end(); --part != thumb;) {
        if (!isVisible(*part)) continue;
        SpanOf(*part) = {m_track.end - button, m_track.end};
        m_track.end -= button;
    }
}

void CScrollLayout::PlaceThumb() {
    const CScrollRange& range = m_model.range;
    const int length = m_track.Length();
    m_thumb = m_track;
    if (range.Travel() == 0) return;

    const double share = (static_cast<double>(range.Position()) - range.Minimum()) / range.Travel();
    if (m_model.isFilled) {
        const int filled = m_model.press.thumbOffset.value_or(static_cast<int>(length * share));
        m_thumb.end = std::min(m_track.end, m_track.start + filled);
        return;
    }
    double size = m_model.ThumbSize();
    if (size < 0) {
        const double all = static_cast<double>(range.Maximum()) - range.Minimum() + 1;
        size = std::max(ShortestThumb, length * std::max(range.Page(), 1) / all);
    }
    const int thumb = std::min(length, static_cast<int>(size));
    m_thumb.start += m_model.press.thumbOffset.value_or(static_cast<int>((length - thumb) * share));
    m_thumb.end = m_thumb.start + thumb;
}

RECT CScrollLayout::Across(Span span) const {
    if (span.Length() <= 0) return {};
    const RECT& area = m_model.area;
    return m_model.IsHorizontal() ? RECT{span.start, area.top, span.end, area.bottom}
                                  : RECT{area.left, span.start, area.right, span.end};
}

}  // namespace OVSCROLLBAR
