/*
 * Prints the view page by page: StartPrint builds a job from the options and the chart's settings,
 * and PrintPage draws one page with it and keeps it for the next. Both run through the list link,
 * inside Guarded. StartPrint has to come first, as PrintPage without a job gives E_UNEXPECTED.
 */
#include "control/ole/print_pages.h"

#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/print_job.h"
#include "exchange/print/print_options.h"
#include "exchange/print/view_on_paper.h"
#include "listwindow/list_with_chart.h"

HRESULT CPrintPages::StartPrint(VARIANT options, long* pageCount) {
    if (!pageCount) return E_POINTER;
    *pageCount = -1;
    return m_link.Call([&](IListView&) {
        return Guarded([&] {
            // The old job goes first, so that none is left to continue if reading the options
            // throws.
            m_job.reset();
            const CPrintOptions asked(options);
            const ChartSettings& chart = m_view.Chart().settings;
            // Each end falls back by itself: with only DateStart given, the last date comes from
            // the chart's settings.
            const auto first = asked.DateIn(L"DateStart"), last = asked.DateIn(L"DateEnd");
            m_job = std::make_shared<CPrintJob>(ViewOnPaper(m_view, {.isSelectionOnly = asked.PrintsSelection(),
                                                                     .beginsAsScrolled = asked.BeginsAsScrolled(),
                                                                     .firstDate = first ? first : chart.startPrintDate,
                                                                     .lastDate = last ? last : chart.endPrintDate}));
        });
    });
}

HRESULT CPrintPages::PrintPage(VARIANT options, long dc, long, VARIANT_BOOL* more) {
    if (!more) return E_POINTER;
    *more = VARIANT_FALSE;
    // Taken for the while: a handler of an event may start another job.
    const std::shared_ptr<CPrintJob> job = std::move(m_job);
    if (!job) return E_UNEXPECTED;
    return m_link.Call([&](IListView&) {
        return Guarded([&] {
            // On false or an exception the job isn't put back, so it ends here.
            if (!job->PrintPage(static_cast<HDC>(LongToHandle(dc)), CPrintOptions(options))) return;
            *more = VARIANT_TRUE;
            // A job that a handler started meanwhile takes precedence over this one.
            if (!m_job) m_job = job;
        });
    });
}
