// The text field over a cell with a date. It takes what the user's country reads as one, or as a time of the same day;
// any other text leaves the date as it was, and none clears it where the host allows that.
#pragma once

#include "editors/mask/mask_field.h"
#include "platform/com/variant_text.h"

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

    bool m_proposes = false;  // the current date, which the cell hasn't
};
