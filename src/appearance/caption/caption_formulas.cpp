/*
 * Puts the values of the formulas in a caption in their place, or lists their sources. A formula
 * without a closing sign runs to the end of the text. Values are appended and not searched again,
 * so one that looks like a formula stays text.
 */
#include "appearance/caption/caption_formulas.h"

#include <algorithm>

#include "appearance/caption/caption_parser.h"
#include "expression/general_expression.h"

namespace {

constexpr std::wstring_view Opening = L"<%=", Closing = L"%>";

std::wstring ValueOf(std::wstring_view source, EXPR::IVariables& variables) {
    const EXPR::CGeneralExpression formula{std::wstring(source)};
    // A formula that isn't valid shows its source; one that yields no value shows nothing.
    if (!formula.IsValid()) return std::wstring(source);
    const EXPR::CResult result = formula.Evaluate(&variables);
    return result.state == EXPR::CResult::HasValue ? result.value.AsText() : std::wstring();
}

}  // namespace

std::wstring EvaluateCaption(std::wstring_view text, EXPR::IVariables* variables) {
    std::wstring evaluated;
    text = text.substr(0, LongestCaption);
    for (;;) {
        const size_t start = std::min(text.find(Opening), text.size());
        evaluated += text.substr(0, start);
        if (start == text.size()) return evaluated;

        text.remove_prefix(start + Opening.size());
        const size_t length = std::min(text.find(Closing), text.size());
        // Without variables the formulas vanish from the text.
        if (variables) evaluated += ValueOf(text.substr(0, length), *variables);
        text.remove_prefix(std::min(length + Closing.size(), text.size()));
    }
}

std::vector<std::wstring_view> FindFormulas(std::wstring_view caption) {
    std::vector<std::wstring_view> formulas;
    for (size_t at = caption.find(Opening); at != caption.npos; at = caption.find(Opening, at)) {
        at += Opening.size();
        // Without a closing sign the count is huge, and substr cuts it to the rest. The pieces are
        // views into the caption and valid only as long as its text.
        formulas.push_back(caption.substr(at, caption.find(Closing, at) - at));
    }
    return formulas;
}
