// The view as a metafile: its texts and lines, which stay sharp at every size.
#pragma once

#include <windows.h>

#include <utility>
#include <vector>

class IViewPicture;

class CMetafile {
public:
    // Records the whole picture. Throws when it can't be painted.
    explicit CMetafile(IViewPicture& picture);
    ~CMetafile() { DeleteEnhMetaFile(m_metafile); }
    CMetafile(const CMetafile&) = delete;
    CMetafile& operator=(const CMetafile&) = delete;

    void Play(HDC dc, const RECT& rect) const;  // scaled into it
    std::vector<BYTE> Bytes() const;            // of its file
    HENHMETAFILE Detach() { return std::exchange(m_metafile, nullptr); }
    // Whatever was there before is gone then. False when another program holds the clipboard.
    bool MoveToClipboard(HWND owner);

private:
    HENHMETAFILE m_metafile = nullptr;
};
