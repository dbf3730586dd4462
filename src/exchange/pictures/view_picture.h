// The whole view as one large picture that is painted part by part: nobody needs the memory for all of it.
#pragma once

#include <windows.h>

class IViewPicture {
public:
    virtual ~IViewPicture() = default;

    virtual SIZE Size() const = 0;  // in pixels of the screen; empty where there is nothing to show
    // The part's top left corner comes to the context's origin. False when the part isn't whole.
    virtual bool Paint(HDC dc, const RECT& part) = 0;
};
