// A chart that does nothing but show a time scale.
#pragma once

#include <functional>

#include "appearance/caption/html_caption_host.h"
#include "appearance/look.h"
#include "platform/drawing/icon_list.h"
#include "timescale/scale/time_scale.h"

struct FakeScaleHost : ITimeScaleHost, ILook {
    CIconList icons;
    CHTMLCaptionHost captions{icons};
    int firstDateChanges = 0;
    std::function<void()> onFirstDate = [] {};

    ILook& Look() override { return *this; }
    void OnScaleChanged() override {}
    void OnFirstDateChanged() override {
        ++firstDateChanges;
        onFirstDate();
    }

    HFONT Font() const override { return static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)); }
    const CIconList& Icons() const override { return icons; }
    IColourElements* Elements() const override { return nullptr; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum) const override { return 0; }
    long VisualThemes() const override { return 0; }
    IHTMLCaptionHost& CaptionHost() override { return captions; }
};
