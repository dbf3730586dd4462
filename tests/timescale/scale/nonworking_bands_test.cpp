/*
 * Checks which stretches of a scale are marked as nonworking, first by feeding units and stretches
 * to CNonworkingBands directly, then through a whole scale. Show() turns the bands into text, so
 * one comparison covers their kind, place, width and order.
 */
#include "timescale/scale/nonworking_bands.h"

#include <gtest/gtest.h>

#include "timescale/calendar/working_time.h"
#include "timescale/scale/scale_host.h"

namespace {

struct Mornings : IOwnWorkingTime {
    std::wstring Key() const override { return L"mornings"; }
    bool IsNonworking(DATE date) const override { return PartsOfDate(date).hour < 12; }
};

const DATE monday = *DateFromParts(2011, 12, 19);

std::string Show(const std::vector<NonworkingBand>& bands) {
    std::string text;
    for (const NonworkingBand& band : bands) {
        text += (band.isHours ? "hours " : "days ") + std::to_string(band.x) + "+" + std::to_string(band.width) + "; ";
    }
    return text;
}

}  // namespace

TEST(NonworkingBands, MarkWholeUnitsAsOneBand) {
    CNonworkingTime nonworking;
    CShownTime shown(nonworking);
    CNonworkingBands bands(shown);
    // Saturday is day 5, at 5 * 18 = 90, and Sunday joins it to make 36 pixels.
    for (int day = 0; day < 14; ++day) bands.AddUnit(monday + day, day * 18, 18, ovDay);
    EXPECT_EQ(Show(bands.Bands()), "days 90+36; days 216+36; ");
}

TEST(NonworkingBands, MarkTheDaysInsideOfLongerUnits) {
    CNonworkingTime nonworking;
    CShownTime shown(nonworking);
    // Days of 10 pixels are marked and days of 1 pixel are not. The 91 days have 10 pixels each as
    // well, so there the length of the stretch decides.
    const struct {
        int days;
        int width;
        const char* bands;
    } cases[] = {
        {28, 280, "days 50+20; days 120+20; days 190+20; days 260+20; "},
        {14, 14, ""},
        {91, 910, ""},
    };
    for (const auto& each : cases) {
        CNonworkingBands bands(shown);
        bands.AddStretch(monday, monday + each.days, 0, each.width, ovMonth);
        EXPECT_EQ(Show(bands.Bands()), each.bands) << each.days;
    }
}

TEST(NonworkingBands, MarkHoursWhereTheDayIsNotMarkedAlready) {
    CNonworkingTime nonworking;
    nonworking.SetHours(0xFF);
    CShownTime shown(nonworking);
    CNonworkingBands bands(shown);
    // An hour is 10 pixels wide, so Friday's eight early hours take 80. Those of the weekend get
    // no band of their own, since their days are marked whole.
    bands.AddStretch(monday + 4, monday + 7, 10, 3 * 240, ovHour);
    EXPECT_EQ(Show(bands.Bands()), "hours 10+80; days 250+480; ");
}

TEST(NonworkingBands, StandWhereTheScaleHasTheirDates) {
    FakeScaleHost host;
    CViewTimeScaleLevels scale(host);
    scale.SetLevelCount(1);
    scale.settings.unitWidth = 40;
    scale.SetSize(280, 18);
    scale.SetFirstVisibleDate(monday + 3);
    EXPECT_EQ(Show(FindNonworkingBands(scale)), "days 80+80; ");
    EXPECT_EQ(Show(FindNonworkingBands(scale, Mornings())).substr(0, 26), "days 0+20; days 40+20; day");

    scale.SetUnitScale(ovMonth);
    EXPECT_EQ(Show(FindNonworkingBands(scale)), "");
}
