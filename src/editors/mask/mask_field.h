// The text field of the editors that heed a mask. Without one it is a plain field.
#pragma once

#include "editors/text/text_field.h"
#include "model/editor/mask/guided_text.h"
#include "platform/tooltip/tooltip.h"

class CMaskField : public CTextField {
public:
    explicit CMaskField(IEditorHost& host);

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    bool IsReadOnly() const override { return Options().isReadOnly || Host().IsLocked(); }
    CVariant GetValue() const override;
    bool HoldsNumber() const override { return Options().isNumber; }
    void SetValue(const VARIANT& value) override;
    bool DropsTyped() const override;
    bool MayStore() override;
    void Insert(std::wstring_view text) override;

protected:
    CMaskField(IEditorHost& host, MaskedText mask);

    const CWindowClass& Kind() const override;
    DWORD Style() const override;
    bool HoldsSentences() const override { return !HasMask() && CTextField::HoldsSentences(); }
    bool IsMultiLine() const override { return Options().isMultiLine; }
    std::wstring ShownText(const VARIANT& value) override;
    std::wstring GetText() const override;
    void Write(const std::wstring& text) override;
    void SelectAtFirst() override;
    Selection Reach() const override;
    bool IsOverwriting() const override { return m_overwrites.value_or(CTextField::IsOverwriting()); }
    bool ToggleOverwriting() override;
    bool OnKeyDown(WPARAM key) override;
    bool OnChar(wchar_t character) override;
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    bool HasMask() const { return m_mask.text != nullptr; }
    IGuidedText& Text() const { return *m_mask.text; }
    const MaskOptions& Options() const { return m_mask.options; }
    virtual bool TakesDate() const { return Options().mustBeDate; }
    std::optional<DATE> ReadMasked() const;  // the date that was typed
    CVariant m_first;                        // as the editor opened
    DATE m_before = 0;                       // the date that the field was given: what the mask has no room for stays

private:
    // The rich field counts the end of a line as one character.
    bool IsRich() const { return Options().isRich && HasMask() && !IsMultiLine(); }
    bool IsValid() const;

    TextSpan Selected() const;
    void Select(TextSpan selection);
    void Show(TextSpan selection);
    void ShowChanged(TextSpan selection);                  // by anything but typing
    bool TypeOne(TextSpan& selection, wchar_t character);  // false when it is refused
    Typing TypeInDate(TextSpan& selection, wchar_t character);
    void WarnOfTyped();
    bool TakeDate(DATE date);  // false when the mask can't show it
    void Type(std::wstring_view characters);
    std::optional<DATE> FindPastedDate(const std::wstring& text) const;
    void Paste(const std::wstring& text);
    void DropRestOfNumber(size_t caret, TextSpan& selection);
    bool PadsNumbers() const { return Options().padsNumbers || TakesDate(); }
    bool OnCommand(wchar_t character);
    void Cut();
    bool IsSecret() const { return GetWindowLongPtrW(GetWindow(), GWL_STYLE) & ES_PASSWORD; }
    size_t CopyValue(wchar_t* text, size_t size) const;
    void ShowTip(std::wstring text, POINT place);  // of the field

    MaskedText m_mask;
    bool m_wasEmpty = false;           // the cell
    std::optional<bool> m_overwrites;  // as the mask wants it, or then the user
    std::optional<size_t> m_typedTo;   // where the caret stands when a character was typed last
    std::wstring m_withoutPlace;       // of a date that was typed: what the mask refused, until something is erased
    bool m_hidesPlaces = false;
    std::wstring m_shown;  // by the window
    bool m_isWriting = false;
    CWindow_Comment m_tip;
};
