// How everything looks where no host has set anything: no skins, no colours, no visual style.
#pragma once

#include "appearance/caption/html_caption_host.h"
#include "appearance/look.h"
#include "platform/drawing/icon_list.h"

struct PlainLook : ILook {
    CIconList icons;
    bool rightToLeft = false;
    CHTMLCaptionHost captions{icons, rightToLeft};

    HFONT Font() const override { return static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)); }
    const CIconList& Icons() const override { return icons; }
    IColourElements* Elements() const override { return nullptr; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum) const override { return 0; }
    long VisualThemes() const override { return 0; }
    IHTMLCaptionHost& CaptionHost() override { return captions; }
};
