/*
 * Translates between the values of cells, what they show and the entries of a list. The table
 * Captions pairs types of editors with functions that make the caption; a type without a row shows
 * its value as it is. ShowsValue asks the same table, and by its answer FindEntry and ValueOfEntry
 * deal either in captions or in keys and numbers, so a new row changes what cells store as well as
 * what they show.
 */
#include "model/editor/editor_settings.h"

#include <algorithm>
#include <iterator>

#include "model/editor/mask/color_convertor.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/stored_object.h"

namespace {

using Caption = CVariant (*)(const CEditorSettings& settings, const VARIANT& value);

// The fraction is cut off, not rounded: 45.9 shows as "45%".
CVariant Percentage(const CEditorSettings&, const VARIANT& value) {
    return CVariant(std::to_wstring(static_cast<long>(VariantToNumber(value))) + L"%");
}

// A value without an entry shows as nothing, not as its number.
CVariant EntryCaption(const CEditorSettings& settings, const VARIANT& value) {
    const EditorItem* entry = settings.items.Get(settings.items.ValueOf(value));
    return CVariant(entry ? entry->caption : std::wstring());
}

// The value is a number whose bits stand for entries.
CVariant CheckedCaptions(const CEditorSettings& settings, const VARIANT& value) {
    const long mask = VariantToLong(value);
    std::wstring text;
    for (const long bits : settings.items.Order()) {
        // An entry of several bits needs all of them: 5 shows the entries 1 and 4, but not 6, of
        // which it has one bit. Get is used unchecked below, so each value in Order must have its
        // entry.
        if ((mask & bits) != bits) continue;
        if (!text.empty()) text += L',';
        text += settings.items.Get(bits)->caption;
    }
    return CVariant(text);
}

CVariant ColourText(const CEditorSettings& settings, const VARIANT& value) {
    return CVariant(CColorConvertor(settings.Mask()).ColorToText(VariantToLong(value)));
}

CVariant PictureName(const CEditorSettings&, const VARIANT& value) {
    const std::wstring name = PictureValueName(value);
    return name.empty() ? CVariant(value) : CVariant(name);
}

// As the user's country writes it. What is no date stays as it is.
CVariant DateOf(const CEditorSettings&, const VARIANT& value) {
    const std::optional<DATE> date = VariantToDate(value);
    return date ? CVariant::Date(*date) : CVariant(value);
}

// The types of editors that put values into words; cells with the others show their value.
constexpr struct {
    EditTypeEnum type;
    Caption caption;
} Captions[] = {
    {ProgressBarType, Percentage},
    {ColorType, ColourText},
    {ColorListType, EntryCaption},
    {PictureType, PictureName},
    {DropDownListType, EntryCaption},
    {CheckListType, CheckedCaptions},
    {DateType, DateOf},
};

// Null tells the callers that cells show their value itself.
Caption CaptionOf(EditTypeEnum type) {
    const auto found = std::ranges::find(Captions, type, [](const auto& row) { return row.type; });
    return found == std::end(Captions) ? nullptr : found->caption;
}

// A COLORREF has red in its lowest byte, hence 0x0000FF for red and 0xFF0000 for blue.
constexpr struct {
    COLORREF colour;
    const wchar_t* name;
} StandardColours[] = {
    {0x000000, L"Black"},     {0xFFFFFF, L"White"},     {0x000080, L"Dark Red"},   {0x008000, L"Dark Green"},
    {0x800000, L"Dark Blue"}, {0x808000, L"Dark Cyan"}, {0xC0C0C0, L"Light Grey"}, {0x808080, L"Dark Grey"},
    {0x0000FF, L"Red"},       {0x00FF00, L"Green"},     {0x00FFFF, L"Yellow"},     {0xFF0000, L"Blue"},
    {0xFF00FF, L"Magenta"},   {0xFFFF00, L"Cyan"},
};

}  // namespace

void CEditorSettings::SetType(EditTypeEnum type) {
    editType = type;
    if (type != ColorListType) return;
    // The colour itself is the value of the entry, so cells hold the number. Calling this twice
    // replaces the entries; changing to another type leaves them in the list.
    for (const auto& [colour, name] : StandardColours) items.Add(colour, name);
}

const ParsedMask& CEditorSettings::Mask() const {
    static const ParsedMask empty;
    return m_mask ? *m_mask : empty;
}

void CEditorSettings::SetMask(std::wstring_view text) {
    // Makes a new object instead of changing the old one, which copies of these settings may
    // share.
    m_mask = text.empty() ? nullptr : std::make_shared<const ParsedMask>(ParseMask(text));
}

// Relies on the order of the enumeration: a new type that can be edited must lie between these
// bounds.
bool CEditorSettings::CanEdit() const {
    return editType > ReadOnly && editType <= CalculatorType && editType != ProgressBarType &&
           editType != CheckValueType;
}

CVariant CEditorSettings::GetCaption(const VARIANT& value) const {
    const Caption caption = CaptionOf(editType);
    return caption ? caption(*this, value) : CVariant(value);
}

bool CEditorSettings::ShowsValue(VARTYPE type) const {
    // A real date needs no caption, as DateOf would hand back the same date.
    const bool isDate = editType == DateType && type == VT_DATE;
    return editType != CheckValueType && (isDate || !CaptionOf(editType));
}

std::optional<long> CEditorSettings::FindEntry(const VARIANT& value) const {
    if (ShowsValue()) return items.FindCaption(VariantToText(value));
    // ValueOf gives a number even where the list has no such entry, so it is looked up once more.
    const long entry = items.ValueOf(value);
    return items.Get(entry) ? std::optional(entry) : std::nullopt;
}

CVariant CEditorSettings::ValueOfEntry(long entry) const {
    const EditorItem* found = items.Get(entry);
    if (!found) return {};
    if (ShowsValue()) return CVariant(found->caption);
    // The key goes before the number, and FindEntry gets back from either to the entry through
    // ValueOf.
    return found->key.empty() ? CVariant(entry) : CVariant(found->key);
}
