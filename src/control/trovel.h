// The control: what a host creates as "Kimbaret.Trovel", shows in its window and drives through automation.
#pragma once

#include "appearance/automation/appearance.h"
#include "bars/automation/items.h"
#include "chartpane/automation/chart.h"
#include "control/chart_events.h"
#include "control/list_events.h"
#include "control/members/arrangement.h"
#include "control/members/data_source.h"
#include "control/members/documents.h"
#include "control/members/dragging.h"
#include "control/members/editing.h"
#include "control/members/filter.h"
#include "control/members/header.h"
#include "control/members/look.h"
#include "control/members/pictures.h"
#include "control/members/points.h"
#include "control/members/resources.h"
#include "control/members/scrolling.h"
#include "control/members/settings.h"
#include "control/members/tooltips.h"
#include "control/members/tree.h"
#include "control/ole/object_safety.h"
#include "control/ole/ole_object.h"
#include "control/ole/print_pages.h"
#include "control/ole/property_pages.h"
#include "control/ole/view_object.h"
#include "control/persistence.h"
#include "control/template_runner.h"
#include "listwindow/input/list_input.h"
#include "listwindow/window_look.h"
#include "model/automation/columns.h"
#include "model/automation/conditional_formats.h"
#include "platform/drawing/icon_list_dialog.h"
#include "template/design/designer_target.h"

// Its members stand in members/, a class for each topic.
class CTrovel final : public CTrovelArrangement,
                      public CTrovelDataSource,
                      public CTrovelDocuments,
                      public CTrovelDragging,
                      public CTrovelEditing,
                      public CTrovelFilter,
                      public CTrovelHeader,
                      public CTrovelLook,
                      public CTrovelPictures,
                      public CTrovelPoints,
                      public CTrovelResources,
                      public CTrovelScrolling,
                      public CTrovelSettings,
                      public CTrovelToolTips,
                      public CTrovelTree,
                      private IControlWindow,
                      private CListEvents {
public:
    CTrovel();
    ~CTrovel() override;

    // These getters return the same object each time, made together with the control, and add a
    // reference for the caller.
    STDMETHODIMP get_Columns(IColumns** columns) override;
    STDMETHODIMP get_Items(IItems** items) override;
    STDMETHODIMP get_Chart(IChart** chart) override;
    STDMETHODIMP get_ConditionalFormats(IConditionalFormats** formats) override;
    STDMETHODIMP get_VisualAppearance(IAppearance** appearance) override;

    // Filling the list.
    STDMETHODIMP PutItems(VARIANT* items, VARIANT parent) override;
    // Leaves the caller's variant untouched and succeeds when there is nothing to return.
    STDMETHODIMP GetItems(VARIANT options, VARIANT* result) override;
    // The text last put, whether or not it has run.
    STDMETHODIMP get_Template(BSTR* text) override;
    // Stores the text and marks the form dirty in any case, but runs it at once only in an open
    // window outside a designer. Otherwise a later opening runs it.
    STDMETHODIMP put_Template(BSTR text) override;
    // Gives the control for "me", the value of a variable that has the given name, or else the
    // result of running the text as a template.
    STDMETHODIMP ExecuteTemplate(BSTR text, VARIANT* result) override;
    STDMETHODIMP get_TemplateDef(VARIANT*) override { return E_NOTIMPL; }  // it only takes
    // Fills a variable that waits for a value; with none waiting, it runs the value as template
    // text, provided that there is a window.
    STDMETHODIMP put_TemplateDef(VARIANT value) override;

    // What the designer made of its looks.
    STDMETHODIMP get_VisualDesign(BSTR* text) override;
    STDMETHODIMP put_VisualDesign(BSTR text) override;

    // Filters at once, unless a form is being loaded.
    STDMETHODIMP get_FilterInclude(FilterIncludeEnum* include) override;
    STDMETHODIMP put_FilterInclude(FilterIncludeEnum include) override;

    // General members.
    STDMETHODIMP BeginUpdate() override;
    // Releases one lock; it does nothing when the list isn't locked.
    STDMETHODIMP EndUpdate() override;
    STDMETHODIMP Refresh() override;
    STDMETHODIMP get_Enabled(VARIANT_BOOL* enabled) override;
    STDMETHODIMP put_Enabled(VARIANT_BOOL enabled) override;
    STDMETHODIMP get_UseTabKey(VARIANT_BOOL* uses) override;
    STDMETHODIMP put_UseTabKey(VARIANT_BOOL uses) override;
    STDMETHODIMP get_ShowImageList(VARIANT_BOOL* isShown) override;
    STDMETHODIMP put_ShowImageList(VARIANT_BOOL show) override;  // only in a form designer
    // Zero while there is no window. A long is enough in a 64-bit process too, as window handles
    // use only their lower 32 bits there.
    STDMETHODIMP get_hWnd(long* window) override;
    STDMETHODIMP get_Version(BSTR* version) override;
    // Works only while an event is being told, on the parameters of that event.
    STDMETHODIMP get_EventParam(long parameter, VARIANT* value) override;
    STDMETHODIMP put_EventParam(long parameter, VARIANT value) override;

protected:
    void* FindInterface(REFIID iid) override;

private:
    // What the members work with.
    CListWithChart& View() override { return m_listWithChart; }
    CListLink& Link() override { return *m_link; }
    CControlCore& Core() override { return m_core; }
    CEventSource& Events() override { return m_events; }
    CResourceChart& Resources() override { return m_resources; }
    CEditSession& EditSession() override { return m_editing; }
    CRecordsetBinding& Recordset() override { return m_recordset; }
    bool IsRestricted() const override { return m_safety.IsRestricted(); }

    // The window, for the OLE interfaces.
    HWND Handle() const override { return m_list.GetWindow(); }
    // False if the list's window can't be made; then no template runs. A template that fails does
    // not make it false.
    bool Open(HWND parent, const RECT& place) override;
    void Close() override;
    void Draw(HDC dc, const RECT& bounds) override;
    void OnHitTest() override;
    bool TakeKey(MSG& key) override;
    bool WantsKey(const MSG& key) override;

    // What the list tells beyond its events.
    IUnknown* Holder() override { return Controlling(); }
    // Skins ask for this through a callback set in the constructor. A restricted control has its
    // texts treated as data rather than as the host's own.
    TextOrigin OriginOfTexts() const override { return IsRestricted() ? TextOrigin::Data : TextOrigin::Host; }
    void OnFocus(bool hasFocus) override { m_inPlace.FocusChanged(hasFocus); }
    void OnLaidOut() override;
    void OnPrint(HDC dc, const RECT& client) override { Draw(dc, client); }
    // WantsKey asks this too, so the Tab key is claimed from the host only while the property is
    // on.
    bool UsesTabKey() override { return m_usesTabKey != VARIANT_FALSE; }
    ComPtr<IDispatch> ColumnObject(long column) override;
    void OnValidateValue(CellName cell, const VARIANT& newValue, bool& cancel) override;
    void OnChange(CellName cell, VARIANT& newValue) override;
    void OnPutBack(CellName cell, const VARIANT& value) override;
    std::shared_ptr<IEditedPlace> PlaceOf(CellName cell) override { return m_recordset.PlaceOf(cell); }
    void OnSelectionChanged() override;
    void OnFocusChanged() override;
    void OnSelectedAgain() override { m_recordset.LeadBack(); }
    void OnEditClose() override;

    std::wstring DescribeObjectAt(POINT point) override;
    bool RunsTemplate() const;  // in a window that a user works with
    // Called at the end of Open, since it needs the window.
    void RunTemplateOnOpening();
    template <class Running>
    void RunOwnTemplate(Running run);
    // Set as the callback of the icon list that the look, the dialog and the saving share.
    void IconsChanged();

    // Members are made in the order of their declaration, and the later ones take references to
    // the earlier, so moving a line can hand out something not yet made. The core takes the
    // control twice: as the COM identity and as the window it works with.
    CControlCore m_core{*this, *this};
    CEventSource m_events{*this};
    CInPlaceObject m_inPlace{*this, m_core};
    COleObject m_object{*this, CLSID_Trovel, m_core, m_inPlace};
    CViewObject m_view{*this, m_core};
    CPropertyPages m_pages{*this};
    CObjectSafety m_safety{*this};

    // Kept as the host passed it, so that the getter returns the same value; readers compare with
    // VARIANT_FALSE.
    VARIANT_BOOL m_isEnabled = VARIANT_TRUE;
    VARIANT_BOOL m_usesTabKey = VARIANT_TRUE;

    std::wstring m_template;  // runs for each window, until it has added something
    // Needs the safety object above, which it asks at each run whether the control is restricted.
    CTemplateRunner m_templates{*this, m_safety};

    // An object of its own, since the host may hold it. It has to precede the designer target,
    // which takes its skins while being made.
    ComPtr<COM::CAppearance> m_appearance = MakeObject<COM::CAppearance>();
    CChartEvents m_chartEvents{m_events};
    CListWithChart m_listWithChart{*this, m_chartEvents};
    // Only a name for the list inside the view above, so it must follow that. Many of the members
    // below are bound to it.
    CWindowList& m_list{m_listWithChart.List()};
    CEditSession m_editing{m_list};
    CRecordsetBinding m_recordset{m_listWithChart};
    CResourceChart m_resources{*this, m_list.Model(), m_listWithChart.ChartModel(), m_list.RefreshLock()};
    CVisualDesignerTarget m_design{*this, *this, m_listWithChart, m_appearance->Skins()};
    CIconListDialog m_imageList{m_list.Look().icons};
    // Works on the same icon list as the dialog, so icons changed there are the ones at hand when
    // the form is saved.
    CPersistence m_persistence{*this, CLSID_Trovel, m_core, m_list.Look().icons};

    // Shared with the automation objects below, which a host may hold longer than the control.
    // They reach the list through this link and not through the control itself; the destructor
    // cuts it while the list still exists. The printing object dereferences it at once, so it has
    // to be made before that.
    std::shared_ptr<CListLink> m_link = std::make_shared<CListLink>(m_list, *this);
    CPrintPages m_printing{*this, m_listWithChart, *m_link};
    ComPtr<COM::CColumns> m_columns = MakeObject<COM::CColumns>(m_link);
    ComPtr<COM::CItems> m_items = MakeObject<COM::CItems>(m_link, &m_listWithChart.ChartModel());
    ComPtr<COM::CChart> m_chart = MakeObject<COM::CChart>(m_link, m_listWithChart.Chart());
    ComPtr<COM::CConditionalFormats> m_formats = MakeObject<COM::CConditionalFormats>(m_link);
};
