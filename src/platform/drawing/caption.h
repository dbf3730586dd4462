// A caption that may hold markup, for windows that only know that they show a text.
#pragma once

#include <windows.h>

#include <memory>
#include <string>
#include <string_view>

struct ICaption {
    virtual ~ICaption() = default;

    // The size in the context's font; lines wrap at the width, 0 wraps nowhere.
    virtual SIZE Measure(HDC dc, int width) = 0;
    // Draws with the context's font and text colour; the alignment is that of DrawText (DT_CENTER, DT_VCENTER, …).
    virtual void Draw(HDC dc, const RECT& rect, UINT alignment) = 0;
    // The identifier of the link under a point of the rectangle last drawn in; empty where there is none.
    virtual std::wstring AnchorAt(POINT point) const = 0;
    virtual std::wstring GetPlainText() const = 0;  // as a person reads it
};

struct ICaptionMaker {
    virtual ~ICaptionMaker() = default;
    virtual std::unique_ptr<ICaption> MakeCaption(std::wstring_view text) = 0;
    virtual bool ReadsFromRight() const = 0;
};
