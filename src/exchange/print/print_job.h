// One print job: the pages of a view, drawn one after the other as the print component asks for them.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>

#include "exchange/print/page_cutter.h"

class CFittedPages;
class CPrintOptions;
class IPaperView;

class CPrintJob {
public:
    explicit CPrintJob(std::unique_ptr<IPaperView> view);
    ~CPrintJob();

    // Within what the context lets be drawn. False when it was the last page. Throws where it can't be drawn.
    bool PrintPage(HDC dc, const CPrintOptions& options);

private:
    void Begin(const CPrintOptions& options, SIZE page);

    std::unique_ptr<IPaperView> m_view;
    std::unique_ptr<CFittedPages> m_fitted;  // the pages are these,
    std::optional<CPageCutter> m_cutter;     // or what this cuts; neither before the first page
};
