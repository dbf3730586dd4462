// What all captions of one control share: its icons, its named pictures, the look of its links and its direction.
#pragma once

#include "appearance/caption/anchor_formats.h"
#include "appearance/caption/caption_host.h"
#include "appearance/caption/html_pictures.h"

class CIconList;

class CHTMLCaptionHost : public IHTMLCaptionHost {
public:
    // Both must outlive it: they may change.
    CHTMLCaptionHost(const CIconList& icons, const bool& rightToLeft) : m_icons(icons), m_rightToLeft(rightToLeft) {}

    CHTMLPictures& Pictures() { return m_pictures; }
    CAnchorFormats& Anchors() { return m_anchors; }

    // In place of an unknown picture or icon stands a frame with its name or number.
    SIZE GetPictureSize(const std::wstring& key) override;
    void DrawPicture(HDC dc, const RECT& rect, const std::wstring& key, bool enabled) override;
    void DrawIcon(HDC dc, const RECT& rect, int number, bool enabled) override;

    const TextFontInfo* GetAnchorFormat(const std::wstring& id) override { return m_anchors.FormatOf(id); }
    unsigned GetVersion() const override { return m_pictures.GetVersion() + m_anchors.GetVersion(); }
    bool ReadsFromRight() const override { return m_rightToLeft; }

private:
    const CIconList& m_icons;
    const bool& m_rightToLeft;
    CHTMLPictures m_pictures;
    CAnchorFormats m_anchors;
};
