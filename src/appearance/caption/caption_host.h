// What a caption asks of its owner: icons, named pictures, the look of links, and in which direction people read there.
#pragma once

#include <windows.h>

#include <optional>
#include <string>
#include <string_view>

struct TextFontInfo;

struct IHTMLCaptionHost {
    virtual ~IHTMLCaptionHost() = default;

    virtual SIZE GetPictureSize(const std::wstring& key) = 0;
    virtual void DrawPicture(HDC dc, const RECT& rect, const std::wstring& key, bool enabled) = 0;
    virtual void DrawIcon(HDC dc, const RECT& rect, int number, bool enabled) = 0;  // the first is 1

    // Null leaves the link as the text around it.
    virtual const TextFontInfo* GetAnchorFormat(const std::wstring& id) = 0;

    // Another number after each change of what is above; captions are then laid out anew.
    virtual unsigned GetVersion() const = 0;

    virtual bool ReadsFromRight() const = 0;  // as in Hebrew and Arabic
};

// Texts that are known only when a caption is shown: "<%name%>" shows the text of that name.
struct ICaptionFields {
    virtual ~ICaptionFields() = default;
    virtual std::optional<std::wstring> TextOf(std::wstring_view name) = 0;  // none shows the name itself
};
