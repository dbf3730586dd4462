/*
 * Checks how documents are read and written, from single texts up to a whole plan. Country
 * describes how a country writes dates and numbers, and CFormats built from it must read such
 * texts, write them back, and refuse what doesn't fit. The Documents fixture then loads and saves
 * XML through a list with a chart that has no window, to see that damaged or too deeply nested
 * input ends in a ComError.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "chartpane/chart_notifications.h"
#include "exchange/documents/document.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/formats.h"
#include "exchange/documents/storage.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_with_chart.h"
#include "platform/com/date.h"
#include "platform/com/error.h"
#include "platform/com/variant_text.h"

namespace {

// The markers for the halves of the day are the same for all, so just patterns and separators
// vary.
documents::FormatTexts Country(const wchar_t* date, const wchar_t* dateSeparator, const wchar_t* time,
                               const wchar_t* timeSeparator, const wchar_t* decimal) {
    return {.dateSeparator = dateSeparator,
            .shortDate = date,
            .timeSeparator = timeSeparator,
            .time = time,
            .am = L"AM",
            .pm = L"PM",
            .decimal = decimal};
}
const auto American = Country(L"M/d/yyyy", L"/", L"h:mm:ss tt", L":", L".");
const auto German = Country(L"dd.MM.yyyy", L".", L"HH:mm:ss", L":", L",");
// Dots part both dates and times here, so the separator alone can't tell which of the two a text
// is.
const auto Finnish = Country(L"d.M.yyyy", L".", L"H.mm.ss", L".", L",");
// The quoted part is literal text that a reader must step over before the time.
const auto Bulgarian = Country(L"d.M.yyyy 'г.'", L".", L"H:mm:ss", L":", L",");
// The separator includes a blank, and the half of the day stands before the hour.
const auto Korean = Country(L"yyyy. M. d.", L". ", L"tt h:mm:ss", L":", L".");
const auto Indian = Country(L"dd-MMM-yy", L"-", L"HH:mm", L":", L".");
const auto Weekly = Country(L"ddd, d MMMM yyyy", L"/", L"HH:mm", L":", L".");
const auto British = Country(L"dd/MM/yy", L"/", L"HH:mm", L":", L".");

}  // namespace

// 36922 is 31 January 2001, counted in days from 30 December 1899. A time alone falls on day 0, so
// 12:00:00 AM is 0. The Finnish 1.02.03 is read as a time, not as 1 February 2003. Wrong dates are
// refused, neither swapped (31/1 in American order) nor rolled over (31.02. to March).
TEST(DocumentFormats, TakeDatesApartAsTheirWriterPutThemTogether) {
    const DATE evening = *DateFromParts(2001, 1, 31, 18, 5, 9), minute = *DateFromParts(2001, 1, 31, 18, 5);
    const struct {
        const documents::FormatTexts& country;
        const wchar_t* text;
        std::optional<DATE> date;
    } cases[] = {{American, L"1/31/2001", 36922},
                 {American, L"1/31/2001 6:05:09 PM", evening},
                 {American, L"1/31/2001 18:05:09", evening},
                 {American, L"12:00:00 AM", 0},
                 {American, L"31/1/2001", {}},
                 {American, L"1/31/2001 and more", {}},
                 {German, L"31.01.2001 18:05:09", evening},
                 {German, L"31.01.2001 18:05", minute},
                 {German, L"31.01.01", 36922},
                 {German, L"31.02.2001", {}},
                 {Finnish, L"31.1.2001 18.05.09", evening},
                 {Finnish, L"1.02.03", *DateFromParts(1899, 12, 30, 1, 2, 3)},
                 {Bulgarian, L"31.1.2001 г. 18:05:09", evening},
                 {Korean, L"2001. 1. 31. PM 6:05:09", evening},
                 {British, L"31/01/01 18:05", minute},
                 {Indian, L"31-Jan-01 18:05", minute},
                 {Indian, L"31-JAN-2001", 36922},
                 {Indian, L"31-Jen-01", {}},
                 {Weekly, L"Wed, 31 January 2001", 36922},
                 {British, L"", {}}};
    for (const auto& [country, text, date] : cases) {
        EXPECT_EQ(documents::CFormats(country).ReadDate(text), date) << CBstr(text).Text().c_str();
    }
}

TEST(DocumentFormats, WriteWhatTheyRead) {
    // The other countries' time patterns have no seconds, so one second past midnight could not
    // come back.
    for (const auto* country : {&American, &German, &Finnish, &Bulgarian, &Korean}) {
        const documents::CFormats formats(*country);
        // In -1.25 the fraction still counts forward from midnight: it is 29 December 1899 at
        // 6:00, not 18:00 of the day before.
        for (const DATE date : {0.0, 0.5, 0.75, 1.0, 36922.0, 36922.25, *DateFromParts(2001, 1, 31, 0, 0, 1), -1.25}) {
            EXPECT_EQ(formats.ReadDate(formats.WriteDate(date)), date) << formats.WriteDate(date).c_str();
        }
    }
}

TEST(DocumentFormats, ReadNumbersWithTheirOwnPoint) {
    const documents::CFormats german(German), american(American);
    EXPECT_EQ(german.ReadNumber(L" -1,5 "), -1.5);
    EXPECT_EQ(german.ReadNumber(L"1E+20"), 1e20);
    EXPECT_EQ(american.ReadNumber(L"1.5"), 1.5);
    EXPECT_EQ(german.ReadNumber(L"1.5"), 1.5) << "as some parsers write it everywhere";
    // Two kinds of separators, a repeated one, or a rest after the number make it no number. The
    // word nan is refused although C's own parsers take it.
    for (const wchar_t* text : {L"", L"1.500,5", L"1,5,5", L"5 apples", L"-", L"nan"}) {
        EXPECT_EQ(german.ReadNumber(text), std::nullopt) << text;
    }
}

// A text becomes a number just when that number would be written the same way. Otherwise 007 or +5
// would come back changed from a cell.
TEST(DocumentFormats, LeaveTextsThatNoNumberWouldGive) {
    const documents::CFormats german(German);
    for (const double number : {0.0, -7.0, 0.1 + 0.2, 1234567.0, 123456789012345.0, 1e20, 0.00001, -1.5e-7}) {
        std::wstring text = VariantToText(CVariant(number));
        // VariantToText writes a point, so the comma turns its text into what a German document
        // holds.
        std::ranges::replace(text, L'.', L',');
        const CVariant read = german.ReadNumberOrText(text);
        EXPECT_EQ(read.Type(), VT_R8) << text;
        // The tolerance is absolute: it forgives the last digits of 0.1 + 0.2, but demands
        // equality at 1e20, where neighbouring doubles lie thousands apart.
        EXPECT_NEAR(VariantToNumber(read), number, 1e-15) << text;
    }
    for (const wchar_t* text : {L"007", L"+5", L" 5", L"12E4", L"12345678901234567890", L"1.50", L"5 apples", L""}) {
        const CVariant read = german.ReadNumberOrText(text);
        EXPECT_EQ(read.Type(), VT_BSTR) << text;
        EXPECT_EQ(VariantToText(read), text);
    }
    // As a number this would lose its last zero, so the digits stay and the comma becomes a point.
    // A point before three digits parts thousands and becomes a comma below, while 1.50 above is
    // no such group and stays as it is.
    EXPECT_EQ(VariantToText(german.ReadNumberOrText(L"1,50")), L"1.50") << "as it is written here";
    EXPECT_EQ(VariantToText(german.ReadNumberOrText(L"1.500")), L"1,500") << "one thousand and five hundred";
}

// A plan without any window.
struct Documents : testing::Test {
    Documents() { CoInitialize(nullptr); }
    ~Documents() override { CoUninitialize(); }

    void Load(const std::wstring& text) { documents::Load(plan, documents::Open(CVariant(text))); }

    // Keep this order: the view is built from the two listeners and the plan from the view, and
    // members are constructed from top to bottom and destroyed the other way.
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view{nobody, nothing};
    documents::Plan plan = documents::Plan::Of(view);
};

TEST_F(Documents, StandEveryDamage) {
    // The parts refer to each other by number, as links and groups do to items 0 and 1, so a
    // changed digit can point to an item that isn't there.
    const std::wstring text =
        L"<Content><Chart NonworkingDays=\"65\" FirstWeekDay=\"1\" FirstVisibleDate=\"1/31/2001\"><Bars><Bar "
        L"Name=\"T\" "
        L"Shape=\"2\" Height=\"12\"/></Bars><Levels Day=\"d\" Scale=\"4096\" UW=\"18\"><Level Label=\"d\" Unit=\"16\" "
        L"Count=\"1\"/><Level Label=\"d\" Unit=\"4096\" Count=\"1\"/></Levels><Links><Link Key=\"L\" StartItem=\"0\" "
        L"EndItem=\"1\"/></Links><Groups><Group ItemA=\"0\" ItemB=\"1\" GroupBarsOptions=\"8\" "
        L"Options=\"0;1;2\"/></Groups>"
        L"<SummaryBars><SummaryBar Item=\"0\"><Bar Item=\"1\"/></SummaryBar></SummaryBars></Chart><Columns><Column "
        L"Position=\"0\" Width=\"9\" EditType=\"7\"/></Columns><Items DefaultItemHeight=\"18\"><Item Expanded=\"-1\" "
        L"Height=\"20\"><Cell Value=\"1/2/2001\" State=\"1\"/><Bars><Bar Start=\"1/2/2001\" End=\"1/4/2001\"/></Bars>"
        L"<Items><Item><Cell Value=\"x\" Images=\"1,2\"/><Bars><Bar Name=\"T\" Percent=\"0.5\"/></Bars></Item></Items>"
        L"</Item></Items></Content>";
    int loaded = 0;
    for (size_t at = 0; at < text.size(); at++) {
        // These give large or missing numbers, broken markup and unknown names. Where the
        // character is there already, the text stays whole.
        for (const wchar_t damage : {L'9', L'-', L'<', L'\"', L'x'}) {
            std::wstring damaged = text;
            damaged[at] = damage;
            try {
                Load(damaged);
                // Counted before saving, since Save may throw too. Saving goes through what the
                // damaged text left in the plan, and any exception but a ComError fails the test.
                loaded++;
                documents::Save(plan, L"");
            } catch (const ComError& error) {
                EXPECT_FALSE(error.Text().empty());
            }
        }
    }
    // Refusing every text would satisfy the loop as well.
    EXPECT_GT(loaded, 0);
}

TEST_F(Documents, AreRefusedWhereNoParserWouldReadThem) {
    plan.list.columns.NewColumn(L"");
    CWindowListItem* parent = nullptr;
    // The parent is kept between calls, so a later call goes on below the deepest item.
    const auto deepen = [&](int levels) {
        for (int level = 0; level < levels; level++) parent = plan.list.items.InsertItem(parent);
    };
    // A level takes two elements, Items and Item, and Content around them and a Cell inside add
    // two more. If the limit were 256, 127 levels would make 254 + 2, just as deep as allowed.
    deepen(documents::DeepestElement / 2 - 1);
    const std::wstring text = documents::Save(plan, L"");
    Load(text);
    // The same count as before also shows that loading replaces the items instead of adding to
    // them.
    EXPECT_EQ(plan.list.items.GetItemCount(), documents::DeepestElement / 2 - 1);
    // Loading made new items, so the old pointer can't be used any more. Each item has one child,
    // which makes the last one the deepest.
    parent = plan.list.items.GetItemAt(plan.list.items.GetItemCount() - 1);
    deepen(1);
    // One level more has to fail on saving, not later when the finished document is opened.
    EXPECT_THROW(documents::Save(plan, L""), ComError);
}
