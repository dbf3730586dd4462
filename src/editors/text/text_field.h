// The text field over a cell, and the editors that are little more than one.
#pragma once

#include <string>

#include "editors/cell_editor.h"
#include "platform/window/window.h"

class CTextField : public CUnkWindowImpl, public ICellEditor {
public:
    explicit CTextField(IEditorHost& host) : m_host(host) {}

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    long HeightFor(long cellHeight) const override;
    HWND GetWindow() const override { return CUnkWindowImpl::GetWindow(); }
    CVariant GetValue() const override { return CVariant(GetText()); }
    void SetValue(const VARIANT& value) override;
    void Replace(std::wstring_view text) override;
    void Insert(std::wstring_view text) override;
    void Type(wchar_t character);  // that the host has been told of
    virtual void SelectAtFirst();

protected:
    virtual const CWindowClass& Kind() const;
    virtual DWORD Style() const;
    virtual bool HoldsSentences() const;                // and not numbers, which are written alike everywhere
    virtual bool IsMultiLine() const { return false; }  // then it grows with its text, down to the end of the list
    virtual std::wstring ShownText(const VARIANT& value);
    virtual void Write(const std::wstring& text);
    virtual bool IsOverwriting() const;
    virtual bool ToggleOverwriting();    // false when the host doesn't allow it
    virtual bool OnKeyDown(WPARAM key);  // false: the system's field shall have it
    virtual bool OnChar(wchar_t character);
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    virtual std::wstring GetText() const;  // as it is shown
    IEditorHost& Host() const { return m_host; }

    struct Selection {
        DWORD start = 0, end = 0;
    };
    Selection GetSelection() const;
    virtual Selection Reach() const;  // of the caret
    long LineHeight() const;
    void ShowCaret();

private:
    long TextHeight() const;
    bool Leaves(WPARAM key, LPARAM data) const;
    bool Accepts(std::wstring_view typed) const;  // in place of the selection
    bool HasRoomFor(wchar_t character) const;
    void SelectToOverwrite();
    void SelectToErase(bool before);  // the caret

    IEditorHost& m_host;
    bool m_isUntouched = false;  // and selected as it opened
};

class CMemoField final : public CTextField {
public:
    using CTextField::CTextField;

protected:
    bool IsMultiLine() const override { return true; }
};

// An address that a click opens.
class CLinkField final : public CTextField {
public:
    using CTextField::CTextField;

protected:
    void SelectAtFirst() override;
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
};

std::wstring ClipboardText(HWND owner);
// Spreadsheets put blanks and a line break around what is copied.
std::wstring TrimCopied(const std::wstring& text);

// What the address opens: web pages and mail, never a file. Empty for anything else.
std::wstring LinkToOpen(std::wstring_view text);
