// The captions of a bar beside its own, each with a place of its own. Hosts set them as parallel lists.
#pragma once

#include <string>
#include <vector>

#include "platform/com/variant.h"

struct ExtraCaption {
    std::wstring text;
    long hAlign = 1;
    long vAlign = 1;
    long hOffset = 0;  // pixels from the place that the alignment gives
    long vOffset = 0;
};

class CExtraCaptions {
public:
    const std::vector<ExtraCaption>& All() const { return m_captions; }

    // By property, ovBarExtraCaption and those that follow it: one value for a single caption, else an array.
    CVariant Get(long property) const;
    // Texts make and remove captions; numbers only place those that are there.
    void Set(long property, const VARIANT& values);

private:
    void SetTexts(const VARIANT& texts);

    std::vector<ExtraCaption> m_captions;
};
