// A text field that completes what is typed to the caption of an entry: nothing else can stand there.
#pragma once

#include "editors/text/text_field.h"

class CPickField final : public CTextField {
public:
    using CTextField::CTextField;
    void OnTyped() override;

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
    void ShortenTyped();
};
