/*
 * Reads, writes and edits the text that lists people and their shares of a bar. Each entry between
 * commas is split into a name and a usage, where 1 is the full share, and a map sorts them and
 * merges duplicates. EditResources works on such parsed lists and writes them back as text. Its
 * lookups are binary searches, so they rely on the order that ParseResources gives.
 */
#include "bars/resources/bar_resources.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <map>

#include <windows.h>

#include "expression/resource_format.h"
#include "platform/com/variant_text.h"

namespace {

constexpr std::wstring_view Digits = L"0123456789";

// Letters of every script, with the marks above and below them.
bool IsNameCharacter(wchar_t character) {
    if (character < 128) return character == L'_' || IsCharAlphaNumericW(character);
    WORD kind = 0;
    GetStringTypeW(CT_CTYPE1, &character, 1, &kind);
    // Excludes instead of listing letters, so that combining marks and letters without case pass
    // too.
    return !(kind & (C1_SPACE | C1_BLANK | C1_PUNCT | C1_CNTRL));
}

// "50%" and the like, which stand behind the name.
bool BeginsWithUsage(std::wstring_view text) {
    const size_t end = text.find_first_not_of(L"0123456789.");
    // Needs at least one digit or point directly before the sign: "50%" passes, "50 %" and "2nd"
    // don't.
    return end != 0 && end != text.npos && text[end] == L'%';
}

// Of one or several words: "Jean-Luc Dubois", "Dr. J. Smith".
size_t LengthOfName(std::wstring_view text) {
    constexpr std::wstring_view Blanks = L" \t", Joining = L"-'\x2019.&/@";
    size_t end = 0;
    // `end` is the end of the last word accepted, `next` the start of a possible further one. In
    // "Dr. J. Smith" the words end at 2, 5 and 12, each point being skipped as a joint. A joint
    // with no word after it stays outside the name, and "Anna 50%" ends at 4 because a usage
    // follows.
    for (size_t next = 0; next < text.size() && IsNameCharacter(text[next]);) {
        if (next && BeginsWithUsage(text.substr(next))) break;
        end = std::ranges::find_if_not(text.substr(next), IsNameCharacter) - text.begin();
        const bool isJoined = end < text.size() && Joining.find(text[end]) != Joining.npos;
        next = text.find_first_not_of(Blanks, end + isJoined);
    }
    return end;
}

// A plain decimal number; whatever follows it is left alone.
double ReadDecimal(std::wstring_view text) {
    std::string plain;
    for (wchar_t character : text) {
        if (character != L'.' && Digits.find(character) == Digits.npos) break;
        plain += static_cast<char>(character);
    }
    double number = 0;
    // Reads as far as it can: "12.5.3" gives 12.5, and a text without a number leaves 0.
    std::from_chars(plain.data(), plain.data() + plain.size(), number, std::chars_format::fixed);
    return number;
}

// The share stands in the last brackets; what stands before these is a remark: "Bob (floor 2)[50%]".
BarResource ParseResource(std::wstring_view text) {
    text = TrimBlanks(text);
    BarResource resource{std::wstring(text.substr(0, LengthOfName(text)))};
    const size_t bracket = text.rfind(L'[');
    // Without a bracket only the name is cut off, so its own digits aren't taken for the share:
    // "Room 2 50%" gives "Room 2" and 0.5. With no percent sign after a digit, the usage stays 1.
    text.remove_prefix(bracket == text.npos ? resource.name.size() : bracket);
    const size_t digit = text.find_first_of(Digits);
    const size_t percent = digit == text.npos ? text.npos : text.find(L'%', digit);
    if (percent != text.npos) resource.usage = ReadDecimal(text.substr(digit, percent - digit)) / 100;
    return resource;
}

// To a hundredth, cut and not rounded; what a number of single precision can't hold exactly doesn't cost one.
std::wstring PercentText(double usage) {
    constexpr double Lost = 1e-7;
    // 0.29 in single precision is about 0.28999999, which would be cut to 2899; the small surplus
    // lifts it to 2900. The upper bound keeps huge shares within the integer's range.
    const auto hundredths = static_cast<long long>(std::min(usage * (1 + Lost) * 10000, 1e15));
    std::wstring text = std::to_wstring(hundredths / 100);
    const int decimals = static_cast<int>(hundredths % 100);
    // Either both decimals are written or none: 0.125 gives "12.50", 0.5 gives "50".
    if (decimals)
        text += {L'.', static_cast<wchar_t>(L'0' + decimals / 10), static_cast<wchar_t>(L'0' + decimals % 10)};
    return text;
}

std::wstring WriteResource(const BarResource& resource, std::wstring_view format) {
    if (!format.empty()) return FormatResource(format, resource.name, resource.usage);
    // A full share is left out, as reading a bare name gives 1 again.
    return resource.usage == 1 ? resource.name : resource.name + L'[' + PercentText(resource.usage) + L"%]";
}

bool HasName(const std::vector<BarResource>& resources, const std::wstring& name) {
    // `resources` must be sorted by name.
    return std::ranges::binary_search(resources, name, {}, &BarResource::name);
}

}  // namespace

std::wstring NameOfResource(std::wstring_view text) { return ParseResource(text).name; }

std::vector<BarResource> ParseResources(std::wstring_view text) {
    std::map<std::wstring, double> usages;
    while (!text.empty()) {
        const size_t end = std::min(text.find(L','), text.size());
        BarResource resource = ParseResource(text.substr(0, end));
        // A later entry overwrites an earlier one, share included: "Anna[50%],Ben,Anna" leaves
        // Anna with 1.
        if (!resource.name.empty()) usages[std::move(resource.name)] = resource.usage;
        // The last entry has no comma behind it, so the cut is limited to what is left, which ends
        // the loop.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    std::vector<BarResource> resources;
    for (const auto& [name, usage] : usages) resources.push_back({name, usage});
    return resources;
}

std::wstring WriteResources(const std::vector<BarResource>& resources, std::wstring_view format) {
    std::wstring list;
    for (const BarResource& resource : resources) {
        const std::wstring text = WriteResource(resource, format);
        // A format may make an empty text of somebody, who then gets no comma either.
        if (!list.empty() && !text.empty()) list += L',';
        list += text;
    }
    return list;
}

std::wstring EditResources(std::wstring_view current, std::wstring_view text) {
    const wchar_t sign = text.empty() ? L'\0' : text.front();
    // An empty text counts as a replacement and so clears the list.
    if (sign != L'+' && sign != L'-') return WriteResources(ParseResources(text));
    std::vector<BarResource> resources = ParseResources(current);
    const std::vector<BarResource> given = ParseResources(text.substr(1));
    if (sign == L'-') {
        // Only names are compared: "-Anna[50%]" removes Anna whatever her share is.
        std::erase_if(resources, [&](const BarResource& resource) { return HasName(given, resource.name); });
        return WriteResources(resources);
    }
    std::vector<BarResource> added;
    std::ranges::copy_if(given, std::back_inserter(added),
                         [&](const BarResource& resource) { return !HasName(resources, resource.name); });
    // Appended only after all lookups, since this breaks the sorting. Those already there keep
    // their share: "Ben[50%]" with "+Anna,Ben" becomes "Ben[50%],Anna".
    resources.insert(resources.end(), added.begin(), added.end());
    return WriteResources(resources);
}
