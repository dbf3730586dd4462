/*
 * Turns a group format into a formula by going from quote to quote: outside quotes the placeholder
 * becomes the word value, inside them the text is split around it and joined with plus signs.
 */
#include "model/group_format.h"

#include "expression/literals.h"

namespace {

std::wstring ReplaceCaption(std::wstring_view text, std::wstring_view by) {
    constexpr std::wstring_view caption = L"<caption>";
    std::wstring result;
    for (size_t at; (at = text.find(caption)) != text.npos; text.remove_prefix(at + caption.size())) {
        result.append(text, 0, at).append(by);
    }
    return result.append(text);
}

// 'Group <caption>' becomes ('Group '+value+'').
std::wstring JoinCaption(std::wstring_view quoted) {
    const std::wstring quote(1, quoted.front());
    const std::wstring joined = ReplaceCaption(quoted, quote + L"+value+" + quote);
    // The brackets keep the sum together beside other operators.
    return joined == quoted ? joined : L"(" + joined + L")";
}

}  // namespace

std::wstring GroupFormat(std::wstring_view format) {
    std::wstring result;
    while (!format.empty()) {
        const size_t quote = std::min(format.find_first_of(L"\"'`"), format.size());
        result += ReplaceCaption(format.substr(0, quote), L"value");
        format.remove_prefix(quote);
        if (format.empty()) break;
        std::wstring_view rest = format;
        if (!EXPR::ReadQuoted(rest)) return result.append(format);  // no formula: the quote doesn't end
        // ReadQuoted has moved rest past the closing quote: from 'a'+b it leaves +b, and 5 - 2 = 3
        // characters are the quoted text.
        result += JoinCaption(format.substr(0, format.size() - rest.size()));
        format = rest;
    }
    return result;
}
