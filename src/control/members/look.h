// The members for fonts, pictures and icons, and for the colours that more than the rows show.
#pragma once

#include "bars/chart_model.h"
#include "control/members/members.h"
#include "platform/drawing/gdiplus/session.h"

// Gives the host the look that list, chart and scroll bars share. Simple settings are read and
// written in place; those with copies elsewhere go through the private setters below. The hot
// colours are optional and read as the usual ones while empty. AntiAliasing reads False as long as
// GDI+ isn't loaded, even after it was set to True, but the setting is kept.
class CTrovelLook : public virtual CTrovelMembers {
public:
    // Set through a method, because the scroll bars and the chart need the colour too; writing the
    // setting alone would leave them in the old one.
    PROPERTY(OLE_COLOR, BackColor, Settings().backColor, SetBackColor(value), Paint)
    PROPERTY(OLE_COLOR, ForeColor, Settings().foreColor, SetForeColor(value), Paint)
    PROPERTY(OLE_COLOR, HotBackColor, Settings().hotBackColor.value_or(Settings().backColor),
             SetHot(Settings().hotBackColor, value, Settings().backColor), Paint)
    PROPERTY(OLE_COLOR, HotForeColor, Settings().hotForeColor.value_or(Settings().foreColor),
             SetHot(Settings().hotForeColor, value, Settings().foreColor), Paint)
    PROPERTY(UIVisualThemeEnum, UseVisualTheme, Look().visualThemes, Look().visualThemes = value, Layout)
    PROPERTY(VARIANT_BOOL, AntiAliasing, View().ChartModel().links.settings.areSmooth&& gdiplus::CGDIPlus::IsLoaded(),
             View().ChartModel().links.settings.areSmooth = value, Paint)
    PROPERTY(AppearanceEnum, Appearance, Settings().appearance, List().SetAppearance(value), Layout)
    PROPERTY(long, BorderStyle, Settings().borderStyle, List().SetBorderStyle(value), Layout)
    INDEXED_PROPERTY(BackgroundPartEnum, OLE_COLOR, Background, Look().BackgroundOf(index), SetBackground(index, value),
                     Paint)

    STDMETHODIMP get_Font(IFontDisp** font) override;
    // Takes a copy of the font, whereas putref below shares the caller's object and follows its
    // later changes.
    STDMETHODIMP put_Font(IFontDisp* font) override;
    STDMETHODIMP putref_Font(IFontDisp* font) override;
    // Any index but 0 counts as True, so 1 and -1 name the same format.
    INDEXED_PROPERTY(VARIANT_BOOL, BSTR, FormatAnchor, Look().captions.Anchors().GetFormatAnchor(index != 0),
                     Look().captions.Anchors().SetFormatAnchor(std::wstring(ViewOf(value)), index != 0), Layout)

    PROPERTY(IPictureDisp*, Picture, ComPtr<IPictureDisp>(Look().picture.GetPicture()),
             Look().picture.SetPicture(value), Paint)
    STDMETHODIMP putref_Picture(IPictureDisp* picture) override { return put_Picture(picture); }
    PROPERTY(PictureDisplayEnum, PictureDisplay, Look().picture.GetDisplay(), Look().picture.SetDisplay(value), Paint)
    INDEXED_PROPERTY(BSTR, VARIANT, HTMLPicture, FindPicture(ViewOf(index)), SetPicture(ViewOf(index), value), Layout)
    STDMETHODIMP putref_HTMLPicture(BSTR key, VARIANT picture) override { return put_HTMLPicture(key, picture); }

    // The bar that the host draws in the event; none of these tells of a missing place for the answer.
    STDMETHODIMP get_DrawPartItem(HITEM* item) override;
    STDMETHODIMP get_DrawPartKey(VARIANT* key) override;

    // A restricted control takes only a text here.
    STDMETHODIMP Images(VARIANT images) override;
    STDMETHODIMP ReplaceIcon(VARIANT icon, VARIANT index, long* place) override;
    // Refused in a restricted control, with 0 as the answer.
    STDMETHODIMP get_TemplateImages(long* handle) override;

private:
    void SetBackColor(OLE_COLOR colour);
    void SetForeColor(OLE_COLOR colour);
    // Until it is set, and when it is set to that one, it follows the usual colour.
    static void SetHot(std::optional<OLE_COLOR>& hot, OLE_COLOR colour, OLE_COLOR usual);
    void SetBackground(BackgroundPartEnum part, OLE_COLOR colour);
    CVariant FindPicture(std::wstring_view key);
    // The key is copied into a string of its own, so the view need only last for the call.
    void SetPicture(std::wstring_view key, const VARIANT& picture);

    void OwnFontChanged();

    // Leads to OwnFontChanged and not straight to FontChanged, because the list and the time scale
    // depend on this font.
    CFontWatch m_font{[this] { OwnFontChanged(); }};
};
