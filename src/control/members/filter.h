// The members that filter the rows, and those for the filter bar below them.
#pragma once

#include "control/members/members.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/filtering.h"
#include "model/list_model.h"

class CTrovelFilter : public virtual CTrovelMembers {
public:
    STDMETHODIMP ApplyFilter() override;
    STDMETHODIMP ClearFilter() override;
    // They hold from the next `ApplyFilter` on. Wrong ones are kept, and hide nothing themselves.
    STDMETHODIMP get_FilterCriteria(BSTR* criteria) override;
    STDMETHODIMP put_FilterCriteria(BSTR criteria) override;

    INDEXED_PROPERTY(DescriptionTypeEnum, BSTR, Description, Filter().captions[index],
                     Filter().captions.Set(index, ViewOf(value)), Layout)

    PROPERTY(BSTR, FilterBarCaption, Bar().caption, Bar().caption = ViewOf(value), Rows)
    PROPERTY(long, FilterBarHeight, Bar().height, Bar().height = value, Rows)
    PROPERTY(double, FilterBarDropDownHeight, Bar().dropDownHeight, Bar().dropDownHeight = value, Nothing)
    PROPERTY(OLE_COLOR, FilterBarForeColor, Bar().foreColor, Bar().foreColor = value, Paint)
    PROPERTY(OLE_COLOR, FilterBarBackColor, Bar().backColor, Bar().backColor = value, Paint)
    STDMETHODIMP get_FilterBarFont(IFontDisp** font) override;
    STDMETHODIMP put_FilterBarFont(IFontDisp* font) override;
    STDMETHODIMP putref_FilterBarFont(IFontDisp* font) override;

    // The list is filtered half a second after the last of these changes, or by `ApplyFilter`.
    PROPERTY(VARIANT_BOOL, FilterBarPromptVisible, Filter().isPromptShown, Prompt().Show(value != 0), Rows)
    PROPERTY(BSTR, FilterBarPromptPattern, Filter().prompt.GetText(), Prompt().SetText(ViewOf(value)), Rows)
    PROPERTY(FilterPromptEnum, FilterBarPromptType, Filter().prompt.GetType(),
             if (Filter().prompt.SetType(value)) Prompt().FilterLater(), Rows)
    PROPERTY(VARIANT, FilterBarPromptColumns, Filter().prompt.GetColumns(),
             if (Filter().prompt.SetColumns(CHostValue(value))) Prompt().FilterLater(), Rows)
    PROPERTY(BSTR, FilterBarPrompt, Bar().promptCaption, Bar().promptCaption = ViewOf(value), Rows)

private:
    CListFilter& Filter() { return List().Model().filter; }
    FilterBarSettings& Bar() { return List().FilterBar().settings; }
    CFilterPrompt& Prompt() { return List().FilterBar().Prompt(); }

    static constexpr DISPID FontId = 51;
    CFontWatch m_font{[this] { FontChanged(FontId, Layout); }};
};
