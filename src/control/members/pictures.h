// The members that hand out the whole view, not only what is scrolled into it: as a file, as bytes, on the clipboard.
#pragma once

#include "control/members/members.h"

class CTrovelPictures : public virtual CTrovelMembers {
public:
    STDMETHODIMP Copy() override;
    // True once the file is written; without a file's name the bytes of a metafile.
    STDMETHODIMP CopyTo(BSTR file, VARIANT* result) override;

private:
    template <class Exporting>
    HRESULT Export(Exporting exporting);
};
