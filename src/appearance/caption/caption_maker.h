// Captions with markup for tooltips and scroll bars, which know nothing of markup.
#pragma once

#include "appearance/caption/caption_host.h"
#include "platform/drawing/caption.h"

class CCaptionMaker : public ICaptionMaker {
public:
    // The host must outlive the captions.
    explicit CCaptionMaker(IHTMLCaptionHost* host = nullptr) : m_host(host) {}

    std::unique_ptr<ICaption> MakeCaption(std::wstring_view text) override;
    bool ReadsFromRight() const override { return m_host && m_host->ReadsFromRight(); }

private:
    IHTMLCaptionHost* m_host;
};
