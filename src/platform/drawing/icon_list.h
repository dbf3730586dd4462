// The icons that cells, bars and captions name by number, and their form as a file, a stream or a text.
#pragma once

#include <windows.h>
#include <oaidl.h>
#include <objidl.h>
// After the streams, which its declarations depend on.
#include <commctrl.h>

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "platform/bytes/text_origin.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/icon_stamp.h"

class CIconList {
public:
    CIconList() = default;
    ~CIconList() { DestroyList(); }
    CIconList(const CIconList&) = delete;
    CIconList& operator=(const CIconList&) = delete;

    // Called when the number of icons has changed.
    void SetChangeCallback(std::function<void()> callback) { m_changed = std::move(callback); }

    int Count() const { return ImageList_GetImageCount(m_list); }
    bool IsValidIndex(int index) const { return index >= 0 && index < Count(); }
    CIcon GetIcon(int index) const;
    // A copy of the icon that a host names by its number, from 1, or by the handle that it has from the system.
    CIcon FindIcon(const VARIANT& numberOrHandle) const;
    SIZE GetIconSize() const;
    HIMAGELIST GetHandle() const { return m_list; }
    // Nothing for an index without an icon.
    bool DrawIcon(int index, HDC dc, const RECT& rect, bool enabled = true) const;

    // The list keeps copies. Each answers the icon's index, or -1.
    int AddIcon(HICON icon) { return ReplaceIcon(icon, -1); }
    int ReplaceIcon(HICON icon, int index);      // -1 adds
    bool AddFromFile(const std::wstring& path);  // an icon file, a program's icons, or the icon that the shell shows
    bool LoadIconFile(const std::wstring& path);
    void RemoveIcon(int index);
    void RemoveAll();

    // What a host gives as the control's images: a file or text, a picture, or the handle of an image list.
    void PutImages(const VARIANT& images, TextOrigin origin);
    // One icon by its handle, at an index or added; no icon removes the one at the index, or all without an index.
    long PutIcon(const VARIANT& icon, const VARIANT& index);
    void CopyFromList(HIMAGELIST list);
    void Borrow(HIMAGELIST list);  // uses somebody else's list, who destroys it

    // A failed read keeps the icons as they were.
    bool ReadStream(IStream* stream);
    bool WriteStream(IStream* stream) const;
    std::wstring SaveToText() const;
    bool LoadFromText(std::wstring_view text);

private:
    void CreateList();
    void DestroyList();
    int Put(HICON icon, int index);
    void FireChange();
    const CIconStamp* StampOf(int index) const;

    std::function<void()> m_changed;
    HIMAGELIST m_list = nullptr;
    bool m_borrowed = false;
    mutable std::map<int, CIconStamp> m_stamps;  // by index, made when first drawn
};
