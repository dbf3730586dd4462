// The text field of the editors that heed a mask. Without one it is a plain field.
#pragma once

#include "appearance/caption/caption_maker.h"
#include "editors/text/text_field.h"
#include "model/editor/mask/guided_text.h"
#include "platform/tooltip/tooltip.h"

class CMaskField : public CTextField {
public:
    explicit CMaskField(IEditorHost& host);

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    CVariant GetValue() const override;
    void SetValue(const VARIANT& value) override;
    bool MayStore() override;
    void Insert(std::wstring_view text) override;

protected:
    CMaskField(IEditorHost& host, MaskedText mask);

    DWORD Style() const override;
    std::wstring ShownText(const VARIANT& value) override;
    std::wstring GetText() const override { return HasMask() ? Text().GetShown() : CTextField::GetText(); }
    void SelectAtFirst() override;
    Selection Reach() const override;
    bool MayToggleOverwriting() const override;
    bool OnKeyDown(WPARAM key) override;
    bool OnChar(wchar_t character) override;
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    bool HasMask() const { return m_mask.text != nullptr; }
    bool IsEmpty() const { return HasMask() ? Text().IsEmpty() : GetText().empty(); }  // nothing is typed in
    const MaskOptions& Options() const { return m_mask.options; }

private:
    IGuidedText& Text() const { return *m_mask.text; }
    bool IsReadOnly() const { return Options().isReadOnly || Host().IsLocked(); }
    bool IsValid() const;

    TextSpan Selected() const;
    void Select(TextSpan selection);
    void Show(TextSpan selection);
    void Type(std::wstring_view characters);
    void Cut();
    size_t CopyValue(wchar_t* text, size_t size) const;
    void ShowTip(std::wstring text, long left);  // under the field

    MaskedText m_mask;
    std::wstring m_shown;  // by the window
    CCaptionMaker m_captions;
    CWindow_Comment m_tip;
};
