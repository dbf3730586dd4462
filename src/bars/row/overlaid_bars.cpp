/*
 * Turns the dates and types of an item's bars into vertical offsets, transparencies, crossing
 * pairs and a row height. MakeGroups gives a bar to at most one group; Arrange then loads a group
 * into m_group and m_dates, filters both and runs the step for its mode. The steps know a bar by
 * its place in these two vectors, which must stay parallel, and turn it into the item's index when
 * they write m_result. Groups share that result, so the height is the largest that one asked for.
 */
#include "bars/row/overlaid_bars.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>

#include "bars/types/view_bar.h"
#include "platform/com/variant_text.h"

namespace {

// Bars that are arranged together. Each is known by its place among them.
struct Group {
    const CViewBar* type;
    std::vector<size_t> bars;  // among those of the item

    int Option() const {  // pixels
        constexpr long Most = 10000;
        // Clamped because the variant may hold a huge number that would spoil later sums. Negative
        // values pass: Stack takes them as 0, Cascade lets rows overlap by them.
        return std::clamp(VariantToLong(type->overlaying.OptionOf(type->overlaying.mode)), -Most, Most);
    }
    bool Has(long flag) const { return type->overlaying.flags & flag; }
};

// Bars of a stack that lie side by side.
struct StackLevel {
    int height = 0;
    std::vector<size_t> bars;
};

// Bars, or groups of bars, that cover each other directly or through others. They come in the order of their starts.
template <class T, class DatesOf>
std::vector<std::span<T>> CutIntoRuns(std::vector<T>& sorted, DatesOf datesOf) {
    // The spans point into the vector passed in, so it must outlive them and keep its size.
    std::vector<std::span<T>> runs;
    for (auto first = sorted.begin(), next = first; first != sorted.end(); first = next) {
        BarDates covered = datesOf(*first);
        // Compared with all that is covered so far, since a long early bar may outlast the next
        // one: days 1 to 10, 2 to 3 and 5 to 6 make one run.
        for (++next; next != sorted.end() && DoOverlap(datesOf(*next), covered); ++next) {
            covered = covered.Including(datesOf(*next));
        }
        runs.emplace_back(first, next);
    }
    return runs;
}

class CArrangement {
public:
    CArrangement(std::span<const OverlaidBar> bars, const OverlaidRow& row) : m_bars(bars), m_row(row) {
        m_result.places.resize(bars.size());
    }

    OverlaidPlaces Arrange() {
        for (Group& group : MakeGroups()) {
            if (group.bars.size() > 1) Arrange(group);
        }
        return std::move(m_result);
    }

private:
    std::vector<Group> MakeGroups();
    void Arrange(const Group& group);
    void DropUnseen();
    void DropStrangers();

    void Offset();
    void Intersect();
    void Stack();
    void Cascade();

    std::vector<std::vector<StackLevel>> GroupByOverlap() const;
    std::vector<std::vector<StackLevel>> PackLevels() const;
    int PlaceLevels(const std::vector<StackLevel>& levels, int gap);

    const OverlaidBar& BarAt(size_t place) const { return m_bars[m_group.bars[place]]; }
    int HeightAt(size_t place) const { return std::max(0, HeightOf(BarAt(place).type->look)); }
    std::vector<size_t> PlacesByDates() const;
    auto DatesOfPlace() const {
        return [this](size_t place) { return m_dates[place]; };
    }
    void SetOffset(size_t place, long offset) { m_result.places[m_group.bars[place]]->offset = offset; }
    void LetShowThrough(size_t place, size_t depth);
    // Even a call with 0 asks for the standard height. Modes that don't call this leave the height
    // as it was.
    void NeedHeight(int height) { m_result.height = std::max({m_result.height, m_row.standardHeight, height}); }

    std::span<const OverlaidBar> m_bars;
    const OverlaidRow& m_row;
    OverlaidPlaces m_result;

    Group m_group = {};             // that is being arranged
    std::vector<BarDates> m_dates;  // that each of its bars covers
};

// A filled place also marks a bar as taken, so the first overlaying type in item order has first
// claim on bars of its member types.
std::vector<Group> CArrangement::MakeGroups() {
    std::vector<Group> groups;
    const auto add = [&](Group& group, size_t bar) {
        OverlaidPlace place;
        // An explicit 0 overrides the bar's own transparency, so that LetShowThrough alone decides
        // which bars are seen through.
        if (m_bars[bar].type->overlaying.transparency) place.transparency = 0;
        m_result.places[bar] = place;
        group.bars.push_back(bar);
    };
    for (size_t i = 0; i < m_bars.size(); i++) {
        const CViewBar* const type = m_bars[i].type;
        if (m_result.places[i] || !type) continue;
        auto group = std::ranges::find(groups, type, &Group::type);
        if (group != groups.end()) {
            add(*group, i);
            continue;
        }
        if (!type->IsOverlaying()) continue;
        group = groups.insert(group, {type, {}});
        add(*group, i);
        // The bars of other types join the first one of the group's own.
        const std::vector<const CViewBar*> members = type->GetOverlaidGroupTypes();
        // Searches from the start again, because bars before i may have been passed over as not
        // overlaying by themselves.
        for (size_t j = 0; j < m_bars.size() && !members.empty(); j++) {
            const bool isMember = std::ranges::find(members, m_bars[j].type) != members.end();
            if (isMember && !m_result.places[j]) add(*group, j);
        }
    }
    return groups;
}

void CArrangement::Arrange(const Group& group) {
    const long mode = group.type->overlaying.mode;
    m_group = group;
    m_dates.clear();
    for (const size_t bar : group.bars) {
        const BarDates shown = {m_bars[bar].dates.start, m_bars[bar].dates.end + m_row.emptyBarSpan};
        const bool withCaption =
            group.Has(ovOverlaidBarsIncludeCaption) && mode != ovOverlaidBarsIntersect && m_row.withCaption;
        m_dates.push_back(withCaption ? m_row.withCaption(bar, shown) : shown);
    }
    // Comes before the strict filter, so a stranger whose only partner of the group's type is out
    // of sight is dropped too. Dropped bars keep the default place in the middle.
    DropUnseen();
    if (group.Has(ovOverlaidBarsStrict)) DropStrangers();

    switch (mode) {
        case ovOverlaidBarsOffset:
            return Offset();
        case ovOverlaidBarsIntersect:
            return Intersect();
        case ovOverlaidBarsStack:
            return Stack();
        case ovOverlaidBarsCascade:
            return Cascade();
    }
}

// Closes the gaps in both vectors and keeps their order. As kept can't pass i, entry i is still
// intact when the predicate reads it, but earlier entries may be overwritten.
template <class Keeps>
void KeepOnly(std::vector<size_t>& bars, std::vector<BarDates>& dates, Keeps keeps) {
    size_t kept = 0;
    for (size_t i = 0; i < bars.size(); i++) {
        if (!keeps(i)) continue;
        bars[kept] = bars[i];
        dates[kept++] = dates[i];
    }
    bars.resize(kept);
    dates.resize(kept);
}

void CArrangement::DropUnseen() {
    if (!m_row.visible) return;
    KeepOnly(m_group.bars, m_dates, [&](size_t i) { return DoOverlap(m_dates[i], *m_row.visible); });
}

// Bars of other types stay only where they cover one of the group's own type.
void CArrangement::DropStrangers() {
    // Copied first, because KeepOnly overwrites m_dates while the predicate compares with these.
    std::vector<BarDates> own;
    for (size_t i = 0; i < m_dates.size(); i++) {
        if (BarAt(i).type == m_group.type) own.push_back(m_dates[i]);
    }
    KeepOnly(m_group.bars, m_dates, [&](size_t i) {
        return m_bars[m_group.bars[i]].type == m_group.type ||
               std::any_of(own.begin(), own.end(), [&](const BarDates& dates) { return DoOverlap(dates, m_dates[i]); });
    });
}

std::vector<size_t> CArrangement::PlacesByDates() const {
    std::vector<size_t> places(m_dates.size());
    std::iota(places.begin(), places.end(), 0);
    std::stable_sort(places.begin(), places.end(), [&](size_t a, size_t b) {
        return std::pair(m_dates[a].start, m_dates[a].end) < std::pair(m_dates[b].start, m_dates[b].end);
    });
    return places;
}

// While a bar is dragged, those that stay behind are transparent; otherwise those that lie upon others.
void CArrangement::LetShowThrough(size_t place, size_t depth) {
    const long percent = m_group.type->overlaying.transparency;
    // During a drag neither depth nor the flag counts: a bar left behind gets the percentage even
    // at depth 0.
    const bool applies =
        m_row.isDragging ? !BarAt(place).isDragged : depth > 0 && m_group.Has(ovOverlaidBarsTransparent);
    if (percent && applies) m_result.places[m_group.bars[place]]->transparency = percent;
}

// Bars step up and down in turns.
void CArrangement::Offset() {
    std::vector<size_t> order(m_dates.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return m_dates[a].start < m_dates[b].start; });
    const long step = m_group.Option();
    for (const std::span<size_t> run : CutIntoRuns(order, DatesOfPlace())) {
        if (run.size() < 2) continue;
        // The sign follows the keys of the first two bars, so both keep their sides when a move
        // swaps their starts. With a step of 6, A before B gives A 6 and B -6; with B first, first
        // is -6, and B still gets -6 and A 6.
        const long first = BarAt(run[0]).key > BarAt(run[1]).key ? -step : step;
        SetOffset(run[0], first);
        LetShowThrough(run[0], 0);
        BarDates withFirst = m_dates[run[0]], opposite = m_dates[run[1]];
        for (size_t i = 1; i < run.size(); i++) {
            const size_t bar = run[i];
            LetShowThrough(bar, i);
            if (i == 1 || DoOverlap(m_dates[bar], opposite)) {
                SetOffset(bar, -first);
                opposite = opposite.Including(m_dates[bar]);
            } else if (DoOverlap(m_dates[bar], withFirst)) {
                SetOffset(bar, first);
                withFirst = withFirst.Including(m_dates[bar]);
            }
        }
    }
}

void CArrangement::Intersect() {
    for (size_t i = 0; i < m_dates.size(); i++) {
        // Starting after i reports a pair once; three bars that all meet give three pairs. Offsets
        // stay as they are.
        for (size_t j = i + 1; j < m_dates.size(); j++) {
            if (!DoOverlap(m_dates[i], m_dates[j])) continue;
            m_result.intersections.push_back({m_group.type, m_group.bars[i], m_group.bars[j]});
        }
    }
}

// Each bar of a run on a level of its own.
std::vector<std::vector<StackLevel>> CArrangement::GroupByOverlap() const {
    std::vector<std::vector<StackLevel>> stacks;
    std::vector<size_t> places = PlacesByDates();
    for (const std::span<size_t> run : CutIntoRuns(places, DatesOfPlace())) {
        // Dates only served to find the run. Back in group order, bars don't trade levels when one
        // of them moves in time.
        std::sort(run.begin(), run.end());
        auto& levels = stacks.emplace_back();
        for (const size_t place : run) levels.push_back({HeightAt(place), {place}});
    }
    return stacks;
}

// As few levels as the bars allow.
std::vector<std::vector<StackLevel>> CArrangement::PackLevels() const {
    std::vector<std::vector<StackLevel>> stacks;
    std::vector<size_t> places = PlacesByDates();
    for (const std::span<size_t> run : CutIntoRuns(places, DatesOfPlace())) {
        std::vector<StackLevel>& levels = stacks.emplace_back();
        for (const size_t place : run) {
            // The last bar of a level is enough to test: bars come by start and don't overlap
            // within a level, so it ends last. Days 1 to 5 and 3 to 8 open two levels, and 6 to 9
            // fits on the first again.
            auto free = std::find_if(levels.begin(), levels.end(), [&](const StackLevel& level) {
                return !DoOverlap(m_dates[level.bars.back()], m_dates[place]);
            });
            if (free == levels.end()) free = levels.insert(free, StackLevel());
            free->height = std::max(free->height, HeightAt(place));
            free->bars.push_back(place);
        }
        // Must follow the packing, which relies on the order of dates. From here the key of a
        // level's first bar decides what lies higher.
        std::stable_sort(levels.begin(), levels.end(), [&](const StackLevel& a, const StackLevel& b) {
            return BarAt(a.bars.front()).key < BarAt(b.bars.front()).key;
        });
    }
    return stacks;
}

// Around the middle of the row. Answers the height of the levels.
int CArrangement::PlaceLevels(const std::vector<StackLevel>& levels, int gap) {
    const int limit = m_row.maxHeight - 2 * gap;  // used only where there is a highest row
    int total = gap * (static_cast<int>(levels.size()) - 1);
    for (const StackLevel& level : levels) total += level.height;
    if (m_row.maxHeight > 0) total = std::min(total, limit);

    // y is the centre of a level. Heights 20 and 10 with a gap of 2 total 32: the first centre is
    // -(32 - 20) / 2 = -6, the second -6 + 22 - 5 = 11, so the levels span -16 to 4 and 6 to 16.
    int y = -((total - levels.front().height) / 2);
    for (size_t i = 0; i < levels.size(); i++) {
        for (const size_t place : levels[i].bars) {
            const int height = HeightAt(place), half = height / 2;
            // Levels that don't fit pile up at the lower edge. With a highest row of 40 and a gap
            // of 2 the limit is 36, and a bar 12 high that would pass 18 is put at 18 - 6 = 12.
            if (m_row.maxHeight > 0 && y + height - half > limit - limit / 2) y = limit / 2 - half;
            SetOffset(place, y);
            LetShowThrough(place, i);
        }
        y += levels[i].height + gap;
        if (i + 1 < levels.size()) y -= (levels[i].height - levels[i + 1].height) / 2;
    }
    return total;
}

void CArrangement::Stack() {
    // Too few bars may be left after the filters; the row then asks for its standard height, not
    // for none.
    if (m_dates.size() < 2) return NeedHeight(0);
    const int gap = std::max(0, m_group.Option());
    int highest = 0;
    for (const auto& levels : m_group.Has(ovOverlaidBarsStackAutoArrange) ? PackLevels() : GroupByOverlap()) {
        if (levels.size() > 1) {
            highest = std::max(highest, PlaceLevels(levels, gap));
        } else {
            for (const size_t place : levels.front().bars) LetShowThrough(place, 0);
        }
    }
    // The gap is also kept above and below the levels: 26 pixels with a gap of 2 need 30.
    NeedHeight(highest + 2 * gap);
}

// Bars with the same key take rows below each other; where keys cover the same dates, one begins below the other.
void CArrangement::Cascade() {
    struct KeyGroup {
        std::vector<size_t> places;
        BarDates dates;
        const KeyGroup* above = nullptr;
        size_t firstRow = 0, rowCount = 0;
    };
    std::map<std::wstring_view, KeyGroup> groups;
    for (size_t i = 0; i < m_dates.size(); i++) {
        KeyGroup& group = groups[BarAt(i).overlaidKey];
        group.dates = group.places.empty() ? m_dates[i] : group.dates.Including(BarAt(i).dates);
        group.places.push_back(i);
    }

    std::vector<std::pair<std::wstring_view, KeyGroup*>> byStart;
    for (auto& [key, group] : groups) byStart.emplace_back(key, &group);
    std::stable_sort(byStart.begin(), byStart.end(),
                     [](const auto& a, const auto& b) { return a.second->dates.start < b.second->dates.start; });
    for (const auto run : CutIntoRuns(byStart, [](const auto& group) { return group.second->dates; })) {
        // Keys are unique, so the pointers never decide. Within a run a key hangs below its
        // predecessor by key, not by start.
        std::sort(run.begin(), run.end());
        for (size_t i = 1; i < run.size(); i++) run[i].second->above = run[i - 1].second;
    }

    std::vector<std::vector<size_t>> rows;
    for (auto& [key, group] : groups) {
        // The map runs in the same key order, so the group above already has its final rowCount.
        // Groups with none above share the rows from 0 on.
        group.firstRow = group.above ? group.above->firstRow + group.above->rowCount : 0;
        for (const size_t place : group.places) {
            size_t row = group.firstRow;
            const auto isTaken = [&](size_t other) { return DoOverlap(m_dates[other], m_dates[place]); };
            // The first bar of a key takes the key's first row untested, the others the next row
            // down where they meet nothing. Days 1 to 5, 3 to 8 and 6 to 9 take rows 0, 1 and 0,
            // so a key below begins at row 2.
            while (place != group.places.front() && row < rows.size() &&
                   std::any_of(rows[row].begin(), rows[row].end(), isTaken)) {
                row++;
            }
            if (row >= rows.size()) rows.resize(row + 1);
            rows[row].push_back(place);
            group.rowCount = std::max(group.rowCount, row - group.firstRow + 1);
        }
    }

    // A negative gap makes rows overlap: bars 12 high with -4 take rows of 8. The margin stays at
    // 0 or more.
    const int gap = m_group.Option(), margin = std::max(0, gap);
    std::vector<int> heights;
    for (const std::vector<size_t>& row : rows) {
        int height = 0;
        for (const size_t place : row) height = std::max(height, HeightAt(place) + gap);
        heights.push_back(height);
    }
    const int total = std::accumulate(heights.begin(), heights.end(), margin);
    NeedHeight(m_row.maxHeight > 0 ? std::min(total, m_row.maxHeight) : total);
    if (rows.size() < 2) return;

    int top = margin;
    for (size_t i = 0; i < rows.size(); i++) {
        const int half = heights[i] / 2;
        // Measured from the middle of the needed height, so NeedHeight must run first. Two rows of
        // bars 12 high with a gap of 2 need 2 + 14 + 14 = 30 and get 6 + 2 - 15 = -7 and 6 + 16 -
        // 15 = 7.
        int offset = (heights[i] - gap) / 2 + top - m_result.height / 2;
        if (m_row.maxHeight > 0 && offset - half + heights[i] > m_row.maxHeight - m_row.maxHeight / 2) {
            // top isn't corrected, so the rows after this one land here too: with a highest row of
            // 40 and rows of 14, at 20 - 7 = 13.
            offset = m_row.maxHeight / 2 - half;
        }
        for (size_t depth = 0; depth < rows[i].size(); depth++) {
            SetOffset(rows[i][depth], offset);
            LetShowThrough(rows[i][depth], depth);
        }
        top += heights[i];
    }
}

}  // namespace

OverlaidPlaces ArrangeBars(std::span<const OverlaidBar> bars, const OverlaidRow& row) {
    return CArrangement(bars, row).Arrange();
}
