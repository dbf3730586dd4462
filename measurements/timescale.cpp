// The chart's time scale: what stays as quick for a century as for a week.
#include <cstdio>

#include "rounds.h"
#include "timescale/calendar/working_time.h"

namespace {

constexpr int Rounds = 20;

void PrintRow(const char* what, double few, double many, double most) {
    printf("%-58s %10.3f %10.3f %8.2f   at most %.1f\n", what, few, many, many / few, most);
}

// Weekends and fifty more days off.
void FillCalendar(CNonworkingTime& calendar) {
    for (int day = 0; day < 50; ++day) calendar.Add(CVariant::Date(40000 + day * 97));
}

// Dates as a plan has them: every question has been asked before, as bars ask each time they are painted.
void MeasureWorkingTime() {
    constexpr int Bars = 1000;
    CNonworkingTime calendar;
    FillCalendar(calendar);
    CWorkingTime time(calendar);
    DATE sum = 0;
    const auto add = [&](double days) {
        return Repeat([&, days] {
            for (int bar = 0; bar < Bars; ++bar) sum += time.Add(40000 + bar % 365, days).value_or(0);
        });
    };
    const std::vector<double> times = BestTimes(Rounds, {add(10), add(10000)});
    PrintRow("1,000 bars of 10 and of 10,000 working days", times[0], times[1], 20);

    const auto addFirst = [&](double days) {
        return Repeat([&, days] {
            calendar.SetDays(calendar.GetDays());  // what was known is forgotten
            sum += time.Add(40000, days).value_or(0);
        });
    };
    const std::vector<double> first = BestTimes(Rounds, {addFirst(10), addFirst(10000)});
    PrintRow("the first question after a change of the calendar", first[0], first[1], 20);
    if (sum == 0) printf("nothing was added\n");
}

}  // namespace

int main() {
    printf("%-58s %10s %10s %8s\n", "milliseconds", "little", "much", "ratio");
    MeasureWorkingTime();
}
