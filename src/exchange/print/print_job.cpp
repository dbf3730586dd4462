/*
 * Prints a view one page per call. The first PrintPage measures the page and lets Begin choose the
 * way for the whole job: a grid of scaled pages if "FitToPage" yields one, else a cutter. The
 * chosen object remembers how far the job has come, and later calls don't read the options again.
 * Cut parts are joined by CComposedPage, which passes as a picture of its own and can therefore be
 * recorded like a whole view.
 */
#include "exchange/print/print_job.h"

#include "exchange/pictures/metafile.h"
#include "exchange/print/fitted_pages.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/print_options.h"
#include "platform/com/error.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// The parts of a view as they stand together on a page.
class CComposedPage : public IViewPicture {
public:
    CComposedPage(IViewPicture& view, SIZE size, std::vector<PagePart> parts)
        : m_view(view), m_size(size), m_parts(std::move(parts)) {}

    SIZE Size() const override { return m_size; }
    bool Paint(HDC dc, const RECT&) override {
        bool isWhole = true;
        for (const auto& [part, place] : m_parts) {
            const CSavedContext saved(dc);
            // A part at (300, 40) is painted as if its corner were at the origin, and the shifted
            // window puts it in place. The shift precedes the clipping, whose rectangle is in the
            // same shifted coordinates.
            OffsetWindowOrgEx(dc, -place.x, -place.y, nullptr);
            IntersectClipRect(dc, 0, 0, Width(part), Height(part));
            // Paint stands before "&&", so that the other parts are still painted after one has
            // failed.
            isWhole = m_view.Paint(dc, part) && isWhole;
        }
        return isWhole;
    }

private:
    IViewPicture& m_view;
    SIZE m_size;
    std::vector<PagePart> m_parts;
};

// A page that is measured in the printer's dots gets the pixels of the screen, so that texts keep their size.
void MeasureInPixels(HDC dc) {
    // A context with another mapping mode already has its own units and is left alone.
    if (GetMapMode(dc) != MM_TEXT) return;
    SetMapMode(dc, MM_ANISOTROPIC);
    // At 96 DPI on the screen and 600 on the printer, 96 units cover 600 dots, which is one inch
    // on both.
    SetWindowExtEx(dc, ProcessDPI().CurrentX(), ProcessDPI().CurrentY(), nullptr);
    SetViewportExtEx(dc, GetDeviceCaps(dc, LOGPIXELSX), GetDeviceCaps(dc, LOGPIXELSY), nullptr);
}

}  // namespace

CPrintJob::CPrintJob(std::unique_ptr<IPaperView> view) : m_view(std::move(view)) {}

CPrintJob::~CPrintJob() = default;

void CPrintJob::Begin(const CPrintOptions& options, SIZE page) {
    if (const auto grid = FitToPages(options[L"FitToPage"], m_view->Size(), page)) {
        m_fitted = std::make_unique<CFittedPages>(*m_view, *grid);
    } else {
        m_cutter.emplace(*m_view, VariantToNumber(CVariant(options[L"ColumnsOnEveryPage"])));
    }
}

bool CPrintJob::PrintPage(HDC dc, const CPrintOptions& options) {
    const CSavedContext saved(dc);
    MeasureInPixels(dc);
    RECT page;
    // GetClipBox answers in logical units, so the mapping has to be set before: 4,800 dots at 600
    // DPI are then 768 pixels at 96.
    if (GetClipBox(dc, &page) == ERROR || IsRectEmpty(&page)) throw ComError(E_INVALIDARG);
    const SIZE size = {Width(page), Height(page)};
    if (!m_fitted && !m_cutter) Begin(options, size);
    if (m_fitted) return m_fitted->DrawNext(dc, page);

    CComposedPage composed(*m_view, size, m_cutter->CutPage(size));
    // The page is recorded before it is played. If a part isn't whole, the constructor throws and
    // nothing of this page has reached the printer's context.
    CMetafile(composed).Play(dc, page);
    return !m_cutter->IsDone();
}
