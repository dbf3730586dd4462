// Values as tests write them: 3, 'text', true, null, empty, #2.5 (a date).
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "expression/general_expression.h"

inline std::string Narrow(std::wstring_view text) {
    std::string result;
    for (wchar_t character : text) {
        if (character < 0x80) {
            result += static_cast<char>(character);
        } else {
            // Backslash, u, four digits and the final zero take 7 bytes, as wchar_t has 16 bits on
            // Windows.
            char code[8];
            std::snprintf(code, sizeof code, "\\u%04X", character);
            result += code;
        }
    }
    return result;
}

inline std::string Show(const EXPR::CComVariantExpression& value) {
    switch (value.Type()) {
        case VT_EMPTY: return "empty";
        case VT_NULL: return "null";
        case VT_BOOL: return value.AsBool() ? "true" : "false";
        case VT_BSTR: return "'" + Narrow(value.AsText()) + "'";
        // Wrapping the plain number in a new value drops the date type, so AsText writes 2.5 and
        // no calendar date.
        case VT_DATE: return "#" + Narrow(EXPR::CComVariantExpression(value.AsDouble()).AsText());
    }
    return Narrow(value.AsText());
}

inline std::string Show(const EXPR::CResult& result) {
    // The value counts in this state alone; the other two are told by name, so a failure can't
    // pass for a 0.
    if (result.state == EXPR::CResult::HasValue) return Show(result.value);
    return result.state == EXPR::CResult::Failed ? "failed" : "undefined";
}
