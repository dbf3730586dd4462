/*
 * Picks a cell editor for a database field from its type number and attributes, with one table for
 * ADO and one for DAO, since they number types differently. ChooseEditor first asks IsWritable,
 * which in turn rules out the fields that CountsByItself reports.
 */
#include "exchange/recordsets/field_editor.h"

#include <algorithm>
#include <span>

#include "model/editor/editor_settings.h"
#include "platform/com/error.h"
#include "platform/com/variant_text.h"

namespace {

struct FieldKind {
    long type;
    EditTypeEnum editor;
};

constexpr FieldKind AdoKinds[] = {
    {3, SpinType},                             // integer
    {7, DateType},                             // date
    {11, CheckValueType},                      // boolean
    {201, MemoType},                           // long text, narrow and wide
    {203, MemoType},      {204, PictureType},  // bytes, short and long
    {205, PictureType},
};

constexpr FieldKind DaoKinds[] = {
    {1, CheckValueType},  // boolean
    {3, SpinType},        // integer
    {8, DateType},        // date
    {11, PictureType},    // bytes, long and short
    {17, PictureType},   {12, MemoType},
};

// Types that the table doesn't name get the plain EditType.
EditTypeEnum EditorOf(std::span<const FieldKind> kinds, long type) {
    const auto found = std::ranges::find(kinds, type, &FieldKind::type);
    return found == kinds.end() ? EditType : found->editor;
}

EditTypeEnum EditorOfDao(CDatabaseObject& field, long type) {
    constexpr long Hyperlink = 0x8000;
    // Being a link is a flag and not a type, so it is tested first: a field of type 12 with this
    // bit gets LinkEditType and not MemoType.
    const bool isLink = VariantToLong(field.Call(L"Attributes")) & Hyperlink;
    return isLink ? LinkEditType : EditorOf(DaoKinds, type);
}

}  // namespace

// Not every provider has the property.
bool CountsByItself(CDatabaseObject& field, bool isAdo) {
    constexpr long DaoCounts = 0x10;
    if (!isAdo) return VariantToLong(field.Call(L"Attributes")) & DaoCounts;
    bool counts = false;
    // Where the property is missing the call throws, Guarded ends it there and counts stays false.
    Guarded([&] {
        CDatabaseObject properties(field.Call(L"Properties"));
        CDatabaseObject property(properties.Call(L"Item", {CVariant(L"ISAUTOINCREMENT")}));
        counts = VariantToBool(property.Call(L"Value"));
    });
    return counts;
}

bool IsWritable(CDatabaseObject& field, bool isAdo) {
    constexpr long Updatable = 0x4, MayBeUpdatable = 0x8, DaoUpdatable = 0x20;
    // Either ADO bit is enough, so attributes of 0x8 alone pass the mask 0xC.
    const long writable = isAdo ? Updatable | MayBeUpdatable : DaoUpdatable;
    // A counter is refused even if its attributes call it updatable.
    return (VariantToLong(field.Call(L"Attributes")) & writable) && !CountsByItself(field, isAdo);
}

void ChooseEditor(CEditorSettings& editor, CDatabaseObject field, bool isAdo) {
    if (!IsWritable(field, isAdo)) return;
    const long type = VariantToLong(field.Call(L"Type"));
    const EditTypeEnum chosen = isAdo ? EditorOf(AdoKinds, type) : EditorOfDao(field, type);
    editor.SetType(chosen);
    if (chosen == MemoType) editor.appearance = isAdo ? InsetApp : RaisedApp;
    if (chosen == CheckValueType) editor.options.Set(ovCheckValue2, CVariant(1));
}
