/*
 * Splits the text of the options into names and values once, in the constructor, and answers all
 * questions from that map. The other methods look names up through operator[], whose views point
 * into the map and are valid only as long as this object.
 */
#include "exchange/print/print_options.h"

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"

CPrintOptions::CPrintOptions(const VARIANT& options) {
    const std::wstring text = VariantToText(options);
    for (const std::wstring_view line : SplitText(text, L"\r\n")) {
        for (const std::wstring_view option : SplitText(line, L";")) {
            const size_t equals = option.find(L'=');
            // A piece without "=" is skipped, such as the empty one after a last ";".
            if (equals == option.npos) continue;
            const std::wstring_view name = TrimBlanks(option.substr(0, equals));
            // Only the first "=" divides, so a value may contain more of them. When a name comes
            // twice, emplace keeps the first value.
            m_values.emplace(name, TrimBlanks(option.substr(equals + 1)));
        }
    }
}

std::wstring_view CPrintOptions::operator[](std::wstring_view name) const {
    const auto found = m_values.find(name);
    return found == m_values.end() ? std::wstring_view() : found->second;
}

bool CPrintOptions::PrintsSelection() const { return EqualsIgnoringCase((*this)[L"Print"], L"selection"); }

bool CPrintOptions::BeginsAsScrolled() const {
    return (*this)[L"FitToPage"].empty() && VariantToNumber(CVariant((*this)[L"ColumnsOnEveryPage"])) >= 0;
}

std::optional<DATE> CPrintOptions::DateIn(std::wstring_view name) const {
    const std::wstring_view text = (*this)[name];
    if (text.empty()) return {};
    return VariantToDateOrNow(CVariant(text));
}
