// Parts of a picture as the packed pixels that PDF files hold.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>
#include <vector>

class CMemoryContext;
class IViewPicture;

namespace PDF {

// Keeps what it paints on from one part to the next.
class CImagePacker {
public:
    explicit CImagePacker(IViewPicture& picture);
    ~CImagePacker();

    // Red, green and blue of each pixel, from the top left corner on, packed as zlib does. Nothing when the part can't
    // be painted or is larger than readers take.
    std::optional<std::vector<BYTE>> Pack(const RECT& part);

private:
    bool Paint(const RECT& part);

    IViewPicture& m_picture;
    std::unique_ptr<CMemoryContext> m_canvas;
};

}  // namespace PDF
