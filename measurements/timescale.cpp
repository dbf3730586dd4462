// The chart's time scale: what stays as quick for a century as for a week.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "appearance/caption/html_caption_host.h"
#include "appearance/look.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon_list.h"
#include "rounds.h"
#include "timescale/calendar/working_time.h"
#include "timescale/scale/scale_painter.h"
#include "timescale/scale/time_scale.h"

namespace {

constexpr int Rounds = 20;

void PrintRow(const char* what, double few, double many, double most) {
    printf("%-58s %10.3f %10.3f %8.2f   at most %.1f\n", what, few, many, many / few, most);
}

// Weekends and fifty more days off.
void FillCalendar(CNonworkingTime& calendar) {
    // The days lie 97 apart, from 40000 to 44753.
    for (int day = 0; day < 50; ++day) calendar.Add(CVariant::Date(40000 + day * 97));
}

// Dates as a plan has them: every question has been asked before, as bars ask each time they are painted.
void MeasureWorkingTime() {
    constexpr int Bars = 1000;
    CNonworkingTime calendar;
    FillCalendar(calendar);
    CWorkingTime time(calendar);
    // Collects all the answers and is looked at in the end, so the compiler can't leave the
    // calculations out.
    DATE sum = 0;
    const auto add = [&](double days) {
        return Repeat([&, days] {
            // 1,000 bars share 365 start dates, so dates recur within a round, and from the second
            // round on each has been asked before.
            for (int bar = 0; bar < Bars; ++bar) sum += time.Add(40000 + bar % 365, days).value_or(0);
        });
    };
    // The second runner covers a thousand times as many days, yet may take only 20 times as long.
    const std::vector<double> times = BestTimes(Rounds, {add(10), add(10000)});
    PrintRow("1,000 bars of 10 and of 10,000 working days", times[0], times[1], 20);

    const auto addFirst = [&](double days) {
        return Repeat([&, days] {
            // Setting the days to what they already are leaves the answers the same, so only the
            // forgetting changes the time.
            calendar.SetDays(calendar.GetDays());  // what was known is forgotten
            sum += time.Add(40000, days).value_or(0);
        });
    };
    const std::vector<double> first = BestTimes(Rounds, {addFirst(10), addFirst(10000)});
    PrintRow("the first question after a change of the calendar", first[0], first[1], 20);
    if (sum == 0) printf("nothing was added\n");
}

// A chart that shows nothing but its time scale.
struct Chart : ITimeScaleHost, ILook {
    CIconList icons;
    bool rightToLeft = false;
    CHTMLCaptionHost captions{icons, rightToLeft};
    const ComPtr<IFont> font = CreateFontObject(L"Arial", 8);
    CViewTimeScaleLevels scale{*this};

    explicit Chart(int width) {
        // Three levels of 18 pixels make up the 54 that MeasureHeader paints.
        scale.SetLevelCount(3);
        scale.SetUnitScale(ovDay);
        scale.SetSize(width, 18);
    }
    ILook& Look() override { return *this; }
    void OnScaleChanged() override {}
    void OnFirstDateChanged() override {}
    HFONT Font() const override { return FontHandle(font.Get()); }
    const CIconList& Icons() const override { return icons; }
    IColourElements* Elements() const override { return nullptr; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum) const override { return 0; }
    long VisualThemes() const override { return 0; }
    IHTMLCaptionHost& CaptionHost() override { return captions; }
};

// Lays the header out and paints it at dates of a range that gets longer.
void MeasureHeader() {
    constexpr int Width = 1280, Paints = 20;
    constexpr DATE Start = -657434 + 73000;  // the year 300
    const CMemoryContext dc(Width, 54);
    Chart chart(Width);
    const auto scrollOver = [&](double days) {
        return Repeat([&, days] {
            for (int paint = 0; paint < Paints; ++paint) {
                // Rounded down to whole days. Over 2 days the first ten paints share one date and
                // the other ten the next; over 2,000 years each paint moves on by 36,525 days.
                chart.scale.SetFirstVisibleDate(std::floor(Start + paint * days / Paints));
                // Called at every paint, even if the date is the same as before, so that both
                // ranges go through the same steps.
                chart.scale.Changed();
                PaintHeader(dc, {0, 0, Width, 54}, {0, 0, Width, 54}, chart.scale);
            }
        });
    };
    const std::vector<double> times = BestTimes(Rounds, {scrollOver(2), scrollOver(2000 * 365.25)});
    PrintRow("20 headers within 2 days and within 2,000 years", times[0], times[1], 1.2);
}

void MeasureDateToX() {
    constexpr int Units = 1000, Dates = 1'000'000;
    Chart chart(Units * 18);
    const ScaleLayout& layout = chart.scale.Layout();
    std::vector<double> starts, dates;
    // The starts must ascend for the binary search below to work.
    for (const ScaleUnit& unit : layout.Base()->units) starts.push_back(unit.start);
    // Scatters the dates over 1,000 days in steps of 0.01, so that neighbouring questions lie far
    // apart: 0, 79.19, 158.38 and so on. 7919 shares no factor with 100,000, so each value turns
    // up exactly ten times. The product reaches 7.9 billion and needs the 64-bit factor.
    for (int i = 0; i < Dates; ++i) dates.push_back(starts[0] + i * 7919LL % (Units * 100) / 100.0);

    long long sum = 0;
    const std::vector<double> times = BestTimes(
        Rounds, {Repeat([&] {
                     // Counts the units that start at or before the date, the least that finding
                     // its unit by search would take.
                     for (double date : dates) sum += std::ranges::upper_bound(starts, date) - starts.begin();
                 }),
                 Repeat([&] {
                     for (double date : dates) sum += layout.DateToX(date).x;
                 })});
    PrintRow("1,000,000 binary searches and as many DateToX", times[0], times[1], 3);
    if (sum == 0) printf("nothing was found\n");
}

}  // namespace

int main() {
    printf("%-58s %10s %10s %8s\n", "milliseconds", "little", "much", "ratio");
    // Each of these builds its own chart or calendar, so their order doesn't matter.
    MeasureHeader();
    MeasureDateToX();
    MeasureWorkingTime();
}
