// The visual appearance of a control: the elements that its colours can name, from 1 to 127.
//
//     skins.Add(1, CVariant(L"header.obn"));
//     DrawColour(&skins, MakeColour(1, RGB(0, 0, 255)), dc, rect);  // the skin, tinted blue
#pragma once

#include <windows.h>

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "appearance/skin/rendering_cache.h"
#include "appearance/skin/skin_app.h"
#include "platform/drawing/colour.h"
#include "platform/window/window.h"

namespace APPEARANCE {

class CSkinApps final : public IColourElements, public ISkinMessages {
public:
    using Elements = std::map<long, CSkinApp>;

    // False when the data is no skin; the element that stood there is gone then.
    bool Add(long identifier, const VARIANT& data);
    bool Replace(long identifier, const VARIANT& data);  // false leaves the element that stood there
    void Move(long from, long to);                       // to an identifier that is free
    void Remove(long identifier);
    void Clear();
    const Elements& All() const { return m_elements; }

    // All elements as one value, identifiers and data by turns, and back: each is added to those that are there.
    CVariant GetArray() const;
    void PutArray(const VARIANT& elements);
    void PutDesign(const std::map<long, CVariant>& elements);  // in place of those that are there

    long RenderType() const { return m_renderType; }  // how colours tint skins, see TintOf
    void SetRenderType(long type);

    // Called after every change, for whoever shows the elements.
    void OnChange(std::function<void()> changed) { m_changed = std::move(changed); }
    // Asked for each text whether it may name a file.
    void AskTextOrigin(std::function<TextOrigin()> ask) { m_textOrigin = std::move(ask); }
    // After a change of the system's theme or resolution.
    void ClearCaches() { m_cache.Clear(); }

    bool HasElement(OLE_COLOR colour) const override { return Find(colour) != nullptr; }
    void DrawByColour(OLE_COLOR colour, HDC dc, const RECT& rect) override;
    HRGN RegionOf(OLE_COLOR colour, const RECT& rect) override;
    std::wstring WidthOf(OLE_COLOR colour) const override;
    std::wstring HeightOf(OLE_COLOR colour) const override;
    // Where the content of a framed element goes: themed parts know it, and skins may mark it. Nothing otherwise.
    std::optional<RECT> ClientRectOf(OLE_COLOR colour, const RECT& rect) const override;

    LRESULT HandleMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    const CSkinApp* Find(OLE_COLOR colour) const;
    using Source = std::pair<long, const VARIANT*>;

    std::optional<CSkinApp> Read(long identifier, const VARIANT& data, TextOrigin origin) const;
    bool Load(long identifier, const VARIANT& data, TextOrigin origin);
    void LoadAll(std::vector<Source> waiting, TextOrigin origin);
    void Changed();
    // As it was drawn before, or drawn now. Null when there was no memory for it.
    const CSkinRendering* Rendering(OLE_COLOR colour, const COvSkinObjectRoot& skin, SIZE size);

    Elements m_elements;
    std::function<TextOrigin()> m_textOrigin = [] { return TextOrigin::Host; };
    long m_renderType = 0;
    CRenderingCache m_cache;
    std::function<void()> m_changed;
};

}  // namespace APPEARANCE
