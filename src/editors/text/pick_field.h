// A text field that completes what is typed to the caption of an entry: nothing else can stand there.
#pragma once

#include "editors/mask/mask_field.h"

class CPickField final : public CMaskField {
public:
    using CMaskField::CMaskField;
    void OnTyped() override;

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
    void ShortenTyped();
};
