// The editor of a column or of a cell, as hosts set it up. Its members fail once the column or the cell is gone.
#pragma once

#include <algorithm>

#include "model/automation/list_link.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/property.h"

namespace COM {

// A handle that a host can keep for longer than the column or the cell lives, because it doesn't
// own the settings. It holds no values itself: members read and write the shared settings, so two
// handles on the same settings see each other's changes.
class CEditor final : public CAutomationObject<IEditor>, private CMembers {
public:
    CEditor() = default;  // of nothing
    // The settings come as a weak pointer, so a handle that a host forgets to release doesn't keep
    // them alive.
    CEditor(std::weak_ptr<CEditorSettings> settings, std::shared_ptr<CListLink> link)
        : m_settings(std::move(settings)), m_link(std::move(link)) {}

    STDMETHODIMP get_EditType(EditTypeEnum* type) override;
    STDMETHODIMP put_EditType(EditTypeEnum type) override;
    // The arguments are the type, the name, the expression to read, the statement that stores
    // `value`, and how much of the list is refreshed afterwards.
    PROPERTY(InplaceAppearanceEnum, Appearance, Settings().appearance, Settings().appearance = value, Paint)
    PROPERTY(InplaceAppearanceEnum, PopupAppearance, Settings().popupAppearance, Settings().popupAppearance = value,
             Nothing)
    PROPERTY(VARIANT_BOOL, PartialCheck, Settings().partialCheck, Settings().partialCheck = value, Paint)
    STDMETHODIMP get_Locked(VARIANT_BOOL* isLocked) override;
    STDMETHODIMP put_Locked(VARIANT_BOOL isLocked) override;
    PROPERTY(NumericEnum, Numeric, Settings().numeric, Settings().numeric = value, Nothing)
    PROPERTY(BSTR, Mask, Settings().Mask().text, Settings().SetMask(ViewOf(value)), Layout)
    PROPERTY(long, MaskChar, Settings().maskChar, Settings().maskChar = static_cast<char>(value), Paint)

    STDMETHODIMP get_Option(EditorOptionEnum name, VARIANT* value) override;
    STDMETHODIMP put_Option(EditorOptionEnum name, VARIANT value) override;

    STDMETHODIMP AddItem(long value, BSTR caption, VARIANT image) override;
    STDMETHODIMP InsertItem(long value, BSTR caption, VARIANT image, VARIANT parent) override;
    STDMETHODIMP RemoveItem(long value) override;
    STDMETHODIMP ClearItems() override;
    STDMETHODIMP SortItems(VARIANT ascending, VARIANT reserved) override;
    STDMETHODIMP get_FindItem(VARIANT name, VARIANT* found) override;
    STDMETHODIMP get_ExpandItem(VARIANT name, VARIANT_BOOL* isExpanded) override;
    STDMETHODIMP put_ExpandItem(VARIANT name, VARIANT_BOOL expand) override;
    STDMETHODIMP ExpandAll() override;
    STDMETHODIMP get_ItemToolTip(VARIANT name, BSTR* text) override;
    STDMETHODIMP put_ItemToolTip(VARIANT name, BSTR text) override;

    STDMETHODIMP AddButton(VARIANT key, VARIANT image, VARIANT align, VARIANT toolTip, VARIANT toolTipTitle,
                           VARIANT shortcutKey) override;
    STDMETHODIMP RemoveButton(VARIANT key) override;
    STDMETHODIMP ClearButtons() override;
    // Negative numbers are stored as 0, so -5 becomes 0. DropDownRows does the same, while
    // DropDownMinWidth takes the number as it comes.
    PROPERTY(long, ButtonWidth, Settings().buttonWidth, Settings().buttonWidth = std::max(value, 0L), Paint)

    PROPERTY(long, DropDownRows, Settings().dropDownRows, Settings().dropDownRows = std::max(value, 0L), Nothing)
    PROPERTY(long, DropDownMinWidth, Settings().dropDownMinWidth, Settings().dropDownMinWidth = value, Nothing)
    PROPERTY(DropDownWidthType, DropDownAutoWidth, Settings().dropDownAutoWidth, Settings().dropDownAutoWidth = value,
             Nothing)
    PROPERTY(AlignmentEnum, DropDownAlignment, Settings().dropDownAlignment, Settings().dropDownAlignment = value,
             Nothing)
    PROPERTY(VARIANT_BOOL, DropDownVisible, Settings().dropDownVisible, Settings().dropDownVisible = value, Paint)
    STDMETHODIMP DropDown() override;

    STDMETHODIMP UserEditor(BSTR controlID, BSTR license) override;
    STDMETHODIMP get_UserEditorObject(IDispatch** object) override;

private:
    // Sets m_used before the body starts, so Settings() mustn't be called outside a body.
    HRESULT Run(const std::function<HRESULT()>& body) override;
    void Changed(::Refresh refresh) override;
    // While a member runs.
    IListView& List() const { return *m_link->List(); }
    CEditorSettings& Settings() const { return *m_used; }
    // Null for an unknown item.
    EditorItem* FindItem(const VARIANT& name) const;

    // Once these have expired, Run answers CO_E_OBJNOTCONNECTED without calling the body.
    std::weak_ptr<CEditorSettings> m_settings;
    // Never null by default, so that even an editor of nothing has a link.
    std::shared_ptr<CListLink> m_link = std::make_shared<CListLink>();
    // Set anew by each successful lock in Run and not cleared afterwards. Between calls it may
    // point to settings that are gone.
    CEditorSettings* m_used = nullptr;
};

}  // namespace COM
