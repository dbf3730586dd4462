#include "platform/com/variant.h"

#include <gtest/gtest.h>

#include "platform/com/bstr.h"

TEST(Variant, CopyOfAReferenceHoldsItsOwnValue) {
    CVariant script(L"first");
    VARIANT reference;
    reference.vt = VT_BYREF | VT_VARIANT;
    reference.pvarVal = const_cast<VARIANT*>(&script.Get());

    CVariant copy(reference);
    script = CVariant(L"second");

    ASSERT_EQ(copy.Type(), VT_BSTR);
    EXPECT_EQ(ViewOf(copy.Get().bstrVal), L"first");
}
