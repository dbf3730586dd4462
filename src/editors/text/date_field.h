// The text field over a cell with a date. It takes what the user's country reads as one; any other text leaves the date
// as it was, and none clears it where the host allows that.
#pragma once

#include "editors/mask/mask_field.h"

class CDateField final : public CMaskField {
public:
    using CMaskField::CMaskField;

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    CVariant GetValue() const override;
    bool ProposesValue() const override { return m_proposes; }
    bool DropsTyped() const override { return IsEmpty() ? !AllowsNone() : !ReadTyped(); }

protected:
    std::wstring ShownText(const VARIANT& value) override;
    bool TakesDate() const override { return true; }

private:
    bool AllowsNone() const;
    bool IsEmpty() const { return HasMask() ? Text().IsEmpty() : GetText().empty(); }
    std::optional<DATE> ReadTyped() const;

    CVariant m_first;         // as the editor opened
    bool m_proposes = false;  // the current date, which the cell hasn't
    DATE m_unseenTime = 0;    // of the day, where the mask has no room for it: it stays
};
