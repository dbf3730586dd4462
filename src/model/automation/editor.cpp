/*
 * Carries out a host's calls on the settings of one editor. Run locks the weakly held settings,
 * enters the list through the link and notes the settings in m_used, from where the bodies and
 * FindItem reach them. A change names how much of the list to refresh, and Changed passes that on
 * to the list's owner. Where the control itself is exchanged, the open editor is closed first and
 * the new control is loaded last.
 */
#include "model/automation/editor.h"

#include "model/list_owner.h"
#include "platform/com/variant_text.h"

namespace COM {

HRESULT CEditor::Run(const std::function<HRESULT()>& body) {
    // This local pointer keeps the settings alive until the body has ended, even if their column
    // or cell goes meanwhile. An editor of nothing has none to lock and ends here as well.
    const std::shared_ptr<CEditorSettings> settings = m_settings.lock();
    if (!settings) return CO_E_OBJNOTCONNECTED;
    return m_link->Call([&](IListView&) {
        m_used = settings.get();
        return Guarded(body);
    });
}

void CEditor::Changed(::Refresh refresh) {
    if (refresh == Nothing) return;
    List().Model().items.GetOwner().RefreshAll(refresh);
}

HRESULT CEditor::get_EditType(EditTypeEnum* type) {
    return Read(type, [&] { return Settings().editType; });
}

HRESULT CEditor::put_EditType(EditTypeEnum type) {
    return Call([&] {
        CEditorSettings& settings = Settings();
        // The editor is closed while the settings still have the type it was opened with, and the
        // control is loaded only once they have the new one.
        List().Editing().CloseEditorOf(settings);
        settings.SetType(type);
        List().Editing().LoadControl(settings);
        Changed(Layout);
    });
}

HRESULT CEditor::get_Locked(VARIANT_BOOL* isLocked) {
    if (!isLocked) return E_POINTER;
    // The editor's own lock answers VARIANT_TRUE, which is -1. When only the list locks its
    // editors the answer is 1, so the two cases differ for a host that looks at the number.
    return Call([&] { *isLocked = Settings().locked ? VARIANT_TRUE : List().AreEditorsLocked() ? 1 : VARIANT_FALSE; });
}

HRESULT CEditor::put_Locked(VARIANT_BOOL isLocked) {
    return Change(Paint, [&] { Settings().locked = isLocked != 0; });
}

HRESULT CEditor::get_Option(EditorOptionEnum name, VARIANT* value) {
    if (!value) return E_POINTER;
    return Call([&] {
        // An option that isn't found leaves the caller's value as it came.
        if (const CVariant* option = Settings().options.Find(name)) Answer(value, *option);
    });
}

HRESULT CEditor::put_Option(EditorOptionEnum name, VARIANT value) {
    return Change(Layout, [&] { Settings().options.Set(name, CVariant(value)); });
}

HRESULT CEditor::AddItem(long value, BSTR caption, VARIANT image) {
    return Change(Layout, [&] { Settings().items.Add(value, ViewOf(caption), VariantToLong(CHostValue(image))); });
}

HRESULT CEditor::InsertItem(long value, BSTR caption, VARIANT image, VARIANT parent) {
    const CHostValue above(parent);
    // Without a parent this is a plain AddItem. A parent that was given is read as the value of
    // another item, not as its caption.
    if (above.IsMissing()) return AddItem(value, caption, image);
    return Change(Layout, [&] {
        Settings().items.Add(value, ViewOf(caption), VariantToLong(CHostValue(image)), VariantToLong(above));
    });
}

HRESULT CEditor::RemoveItem(long value) {
    return Change(Layout, [&] { Settings().items.Remove(value); });
}

HRESULT CEditor::ClearItems() {
    return Change(Layout, [&] { Settings().items.Clear(); });
}

HRESULT CEditor::SortItems(VARIANT ascending, VARIANT) {
    const CHostValue given(ascending);
    // A missing argument sorts ascending. The second argument has no effect.
    return Change(Nothing, [&] { Settings().items.Sort(given.IsMissing() || VariantToBool(given)); });
}

// Works in two steps: the name is resolved to an item's value, and the value to the item. It gives
// null when no item has that name, and it needs m_used, so it may be called only from within a
// body.
EditorItem* CEditor::FindItem(const VARIANT& name) const {
    const std::optional<long> value = Settings().items.Find(CHostValue(name));
    return value ? Settings().items.Get(*value) : nullptr;
}

HRESULT CEditor::get_FindItem(VARIANT name, VARIANT* found) {
    return Read(found, [&] { return Settings().items.FindText(CHostValue(name)); });
}

HRESULT CEditor::get_ExpandItem(VARIANT name, VARIANT_BOOL* isExpanded) {
    if (!isExpanded) return E_POINTER;
    return Call([&] {
        const EditorItem* item = FindItem(name);
        // Reading fails for an unknown item, whereas put_ExpandItem passes over it.
        if (!item) return E_POINTER;
        Answer(isExpanded, item->isExpanded);
        return S_OK;
    });
}

HRESULT CEditor::put_ExpandItem(VARIANT name, VARIANT_BOOL expand) {
    return Change(Nothing, [&] {
        if (EditorItem* item = FindItem(name)) item->isExpanded = expand != 0;
    });
}

HRESULT CEditor::ExpandAll() {
    return Change(Nothing, [&] { Settings().items.ExpandAll(); });
}

HRESULT CEditor::get_ItemToolTip(VARIANT name, BSTR* text) {
    if (!text) return E_POINTER;
    return Call([&] {
        if (const EditorItem* item = FindItem(name)) Answer(text, item->toolTip);
    });
}

HRESULT CEditor::put_ItemToolTip(VARIANT name, BSTR text) {
    return Change(Nothing, [&] {
        if (EditorItem* item = FindItem(name)) item->toolTip = ViewOf(text);
    });
}

HRESULT CEditor::AddButton(VARIANT key, VARIANT image, VARIANT align, VARIANT toolTip, VARIANT toolTipTitle,
                           VARIANT shortcutKey) {
    return Change(Paint, [&] {
        // The argument may be a picture or the number of an image, so it is kept both as it came
        // and as a number. For the alignment 0 means left, and any other number, such as 1 or 2,
        // means right.
        const CHostValue picture(image);
        Settings().buttons.Add({.key = VariantToText(CHostValue(key)),
                                .picture = CVariant(picture.Get()),
                                .image = VariantToLong(picture),
                                .isAtRight = VariantToLong(CHostValue(align)) != 0,
                                .toolTip = VariantToText(CHostValue(toolTip)),
                                .toolTipTitle = VariantToText(CHostValue(toolTipTitle)),
                                .shortcutKey = VariantToLong(CHostValue(shortcutKey))});
    });
}

HRESULT CEditor::RemoveButton(VARIANT key) {
    // The key becomes text as in AddButton, so the number 1 removes the button added as "1".
    return Change(Paint, [&] { Settings().buttons.Remove(VariantToText(CHostValue(key))); });
}

HRESULT CEditor::ClearButtons() {
    return Change(Paint, [&] { Settings().buttons.Clear(); });
}

HRESULT CEditor::DropDown() {
    return Call([&] { List().Editing().DropDown(Settings()); });
}

HRESULT CEditor::UserEditor(BSTR controlID, BSTR license) {
    return Call([&] {
        // While the list's texts come from data, no text may choose a control to load.
        if (List().OriginOfTexts() == TextOrigin::Data) return E_ACCESSDENIED;
        // The open editor belongs to the former control, so it goes before the ID and the license
        // are replaced; LoadControl then reads both from the settings.
        List().Editing().CloseEditorOf(Settings());
        Settings().controlID = ViewOf(controlID);
        Settings().license = ViewOf(license);
        List().Editing().LoadControl(Settings());
        return S_OK;
    });
}

HRESULT CEditor::get_UserEditorObject(IDispatch** object) {
    if (!object) return E_POINTER;
    *object = nullptr;
    return Call([&] {
        // Detach passes the reference on to the caller, who has to release it. Without a control
        // the answer stays null.
        if (Settings().control) *object = Settings().control->GetControl().Detach();
    });
}

}  // namespace COM
