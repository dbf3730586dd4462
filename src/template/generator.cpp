/*
 * Turns the state of an object into template text. A list of member names, nested by tabs, is read
 * into a tree, and Write walks the tree and the object together, reading properties through
 * IDispatch. A property is written only where its text differs from the usual value given in the
 * list; objects become blocks in braces, and collections one block for each element.
 * GenerateTemplate ties the steps together and joins the lines.
 */
#include "template/generator.h"

#include <charconv>
#include <vector>

#include "platform/bytes/base64.h"
#include "platform/bytes/streams.h"
#include "platform/characters.h"
#include "platform/com/com_ptr.h"
#include "platform/com/date.h"
#include "platform/com/member_call.h"
#include "platform/com/variant_text.h"
#include "platform/replace_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"
#include "template/literal.h"
#include "template/template_text.h"

namespace {

using Lines = std::vector<std::wstring>;

// The name is a view into the text that GenerateTemplate holds, so the tree must not outlive that
// text.
struct MemberLine {
    std::wstring_view name;
    std::wstring usual;  // the value that needs no statement, or the statement for each element
    std::vector<MemberLine> members;
};

// All levels of the recursion share the position. A line with fewer tabs than depth is left unread
// for the caller: in "A", "\tB", "C", the call for A's members takes B and stops at C, which
// becomes A's neighbour.
std::vector<MemberLine> ReadMembers(const std::vector<std::wstring_view>& lines, size_t& at, size_t depth) {
    std::vector<MemberLine> members;
    while (at < lines.size()) {
        const std::wstring_view text = TrimBlanks(lines[at]);
        // A line of nothing but tabs has no other character to find, so the search result is
        // limited to its length.
        const size_t tabs = std::min(lines[at].find_first_not_of(L'\t'), lines[at].size());
        if (!text.empty() && tabs < depth) break;
        at++;
        if (text.empty()) continue;
        const auto [name, usual] = SplitAssignment(text);
        members.push_back({name, ReadQuotedText(usual).value_or(std::wstring(usual)), {}});
        // Counts from the tabs the line really has, not from depth, so a line indented too far
        // still gets only what is deeper than itself.
        members.back().members = ReadMembers(lines, at, tabs + 1);
    }
    return members;
}

// Texts.

std::wstring OnOneLine(std::wstring text) {
    // Pairs go before single carriage returns, or each pair would count as two line breaks. Every
    // kind of break ends up as the same escape sequence.
    for (const wchar_t* end : {L"\r\n", L"\r"}) text = ReplaceAll(text, end, L"\n");
    return ReplaceAll(ReplaceAll(text, L"\n", L"\\r\\n"), L"\t", L"\\t");
}

// As the language reads it, without regard to the user's locale.
std::wstring TextOf(const CVariant& value) {
    if (value.Type() == VT_BOOL) return VariantToBool(value) ? L"True" : L"False";
    if (value.Type() == VT_R4 || value.Type() == VT_R8) {
        // Fixed notation can be long: the largest double has 309 digits before the point, and the
        // smallest need more than 320 behind it.
        char digits[400];
        const auto written = std::to_chars(digits, std::end(digits), VariantToNumber(value), std::chars_format::fixed);
        return std::wstring(digits, written.ptr);
    }
    if (const auto date = value.Type() == VT_DATE ? DateToParts(value.Get().date) : std::nullopt) {
        wchar_t text[80];
        // Month first, as in #3/9/2024 14:05:00#. A date that cannot be split into parts falls
        // through to the general conversion below.
        swprintf(text, std::size(text), L"#%d/%d/%d %02d:%02d:%02d#", date->month, date->day, date->year, date->hour,
                 date->minute, date->second);
        return text;
    }
    if (const auto bytes = BytesOf(value)) return L'[' + EncodeBase64(*bytes) + L']';
    return OnOneLine(VariantToText(value));
}

std::wstring LiteralOf(const CVariant& value) {
    const std::wstring text = TextOf(value);
    if (value.Type() != VT_BSTR) return text;
    // Double quotes unless the text contains one, then backticks. A backtick inside is doubled
    // then, so a"b`c is written as `a"b``c`.
    const std::wstring quote = text.find(L'"') == text.npos ? L"\"" : L"`";
    return quote + ReplaceAll(text, quote, quote + quote) + quote;
}

// "PaneWidth(True)" has its arguments with it.
CVariant Read(IDispatch* object, std::wstring_view name) {
    const CallParts call = SplitCall(name);
    std::vector<CVariant> arguments;
    // An argument that cannot be read as a literal is passed as 0.
    for (const std::wstring_view text : call.arguments) arguments.push_back(ReadLiteral(text).value_or(CVariant(0L)));
    CVariant value;
    const auto member = CMember::Find(object, call.name);
    // An unknown member and a failed call both give an empty value, which the callers treat as
    // nothing to write.
    return member && SUCCEEDED(member->Call(arguments, value)) ? value : CVariant();
}

bool IsOfName(wchar_t character) {
    const wchar_t lower = LowerCase(character);
    return IsDigit(character) || (lower >= L'a' && lower <= L'z');
}

// A name behind "%" becomes the element's value; within quotes its own quotes are doubled.
std::wstring Filled(std::wstring_view pattern, IDispatch* element) {
    std::wstring text;
    // The quote that is open at this point of the pattern, or 0 outside of quotes.
    wchar_t quote = 0;
    while (!pattern.empty()) {
        const wchar_t character = pattern.front();
        size_t end = 1;
        while (character == L'%' && end < pattern.size() && IsOfName(pattern[end])) end++;
        // For the pattern Add("%Caption",%Width), a Caption of a"b and a Width of 40 give
        // Add("a""b",40).
        const CVariant value = end > 1 ? Read(element, pattern.substr(1, end - 1)) : CVariant();
        if (value.IsEmpty()) {
            // A lone "%" and a name the element does not have stay as they stand. Quotes are
            // tracked only in the pattern, so those inside a value cannot open or close anything.
            text.append(pattern.substr(0, end));
            if (character == quote) {
                quote = 0;
            } else if (!quote && (character == L'"' || character == L'`')) {
                quote = character;
            }
        } else {
            const std::wstring open(1, quote);
            text += quote ? ReplaceAll(TextOf(value), open, open + open) : TextOf(value);
        }
        pattern.remove_prefix(end);
    }
    return text;
}

// Statements.

Lines Write(IDispatch* object, const std::vector<MemberLine>& members);

void AddBlock(Lines& lines, std::wstring statement, const Lines& block) {
    if (!statement.empty()) lines.push_back(std::move(statement));
    // A statement with an empty block stands alone, without braces.
    if (block.empty()) return;
    lines.push_back(L"{");
    // Each level adds one tab to lines that already have those of the levels below, so the nesting
    // adds up.
    for (const std::wstring& line : block) lines.push_back(L'\t' + line);
    lines.push_back(L"}");
}

void WriteElements(Lines& lines, IDispatch* collection, const MemberLine& member) {
    const CVariant elements = Read(collection, member.name);
    ComPtr<IEnumVARIANT> enumerator;
    // Only an enumerator handed over as VT_UNKNOWN is accepted; otherwise the collection
    // contributes nothing.
    if (elements.Type() != VT_UNKNOWN || !elements.Get().punkVal ||
        FAILED(elements.Get().punkVal->QueryInterface(IID_PPV_ARGS(&enumerator)))) {
        return;
    }
    for (CVariant element; enumerator->Next(1, element.Out(), nullptr) == S_OK;) {
        if (element.Type() != VT_DISPATCH || !element.Get().pdispVal) continue;
        IDispatch* const object = element.Get().pdispVal;
        // For this member, usual holds the pattern of the statement that creates an element, not a
        // value to compare with.
        AddBlock(lines, Filled(member.usual, object), Write(object, member.members));
    }
}

Lines Write(IDispatch* object, const std::vector<MemberLine>& members) {
    Lines lines;
    for (const MemberLine& member : members) {
        if (EqualsIgnoringCase(member.name, L"_NewEnum")) {
            WriteElements(lines, object, member);
            continue;
        }
        const CVariant value = Read(object, member.name);
        if (value.Type() == VT_DISPATCH) {
            const Lines block = value.Get().pdispVal ? Write(value.Get().pdispVal, member.members) : Lines();
            // An object whose members all have their usual values is not mentioned at all.
            if (!block.empty()) AddBlock(lines, std::wstring(member.name), block);
        } else if (!value.IsEmpty() && TextOf(value) != member.usual) {
            // The comparison above uses the bare text and the statement the literal: with a usual
            // value of 0, a 0 is skipped and a 5 gives "Name = 5".
            lines.push_back(std::wstring(member.name) + L" = " + LiteralOf(value));
        }
        if (value.Type() != VT_DISPATCH) {  // what is deeper belongs to the same object
            // Added without braces or a further tab. This happens even if the value was empty or
            // usual, so such a line can also serve to group others.
            for (std::wstring& line : Write(object, member.members)) lines.push_back(std::move(line));
        }
    }
    return lines;
}

}  // namespace

std::wstring GenerateTemplate(IDispatch* object, std::wstring_view members) {
    if (!object) return {};
    // Without carriage returns the lines can be split at line feeds alone. The copy has to stay
    // alive while Write runs, because the names in the tree point into it.
    const std::wstring text = ReplaceAll(members, L"\r", L"");
    size_t first = 0;
    std::wstring written;
    for (const std::wstring& line : Write(object, ReadMembers(SplitText(text, L"\n"), first, 0))) {
        // Line breaks go between the lines, with none after the last.
        written += (written.empty() ? L"" : L"\r\n") + line;
    }
    return written;
}
