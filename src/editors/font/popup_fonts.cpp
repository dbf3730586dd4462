/*
 * Fills a drop-down list with the font families of the screen, sorted without regard to case, and
 * then with the host's entries that aren't among them. It works on a copy of the editor's
 * settings, whose items are replaced, while the editor's own still supply the host's entries.
 */
#include "editors/font/popup_fonts.h"

#include <set>

#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/text_case.h"

namespace {

using Names = std::set<std::wstring, LessIgnoringCase>;

int CALLBACK AddFamily(const LOGFONTW* font, const TEXTMETRICW*, DWORD, LPARAM names) {
    const BYTE charset = font->lfCharSet;
    const bool isVertical = font->lfFaceName[0] == L'@';
    // Names with @ are the variants for vertical text of other families, so they would only double
    // the list.
    if (!isVertical && (charset == ANSI_CHARSET || charset == SYMBOL_CHARSET || charset == OEM_CHARSET)) {
        reinterpret_cast<Names*>(names)->insert(font->lfFaceName);
    }
    // Zero would end the enumeration at this family.
    return TRUE;
}

// The host's own entries come after the fonts.
std::shared_ptr<const CEditorSettings> ListOfFonts(const CEditorSettings& editor) {
    Names names;
    const CScreenContext dc;
    EnumFontFamiliesW(dc, nullptr, &AddFamily, reinterpret_cast<LPARAM>(&names));
    auto settings = std::make_shared<CEditorSettings>(editor);
    settings->items.Clear();
    settings->dropDownAutoWidth = ovDropDownAutoEditorWidth;  // many names differ only at their ends
    long number = 0;
    for (const std::wstring& name : names) settings->items.Add(number++, name);
    for (const long value : editor.items.Order()) {
        const std::wstring& caption = editor.items.Get(value)->caption;
        // The numbers go on where the fonts ended: after 120 fonts, the host's first new entry
        // gets 120. An entry named like a font is skipped, whatever its capitals.
        if (!names.contains(caption)) settings->items.Add(number++, caption);
    }
    return settings;
}

}  // namespace

CPopupFontFamilyListBox::CPopupFontFamilyListBox(IDropDownHost& host)
    : CPopupWindowList(host, ListOfFonts(host.Editor().Settings())) {}

void CPopupFontFamilyListBox::Show(const VARIANT& value) {
    constexpr std::wstring_view WithAnyCapitals = L">";
    ShowEntry(Settings().items.Find(CVariant(std::wstring(WithAnyCapitals) + VariantToText(value))));
}
