/*
 * Builds XML by appending to one text. A start tag stays open until the first child begins or the
 * element ends, which is what lets attributes follow the constructor; isTagOpen in the shared
 * DocumentText carries this state from one writer to the next. Writers on the same document
 * therefore have to end in the reverse order of their beginning.
 */
#include "exchange/documents/element_writer.h"

#include "platform/com/bstr.h"
#include "platform/com/error.h"

namespace documents {

namespace {

// In UTF-16 a high one followed by a low one makes a single character above FFFF.
bool IsHighSurrogate(wchar_t character) { return character >= 0xD800 && character < 0xDC00; }
bool IsLowSurrogate(wchar_t character) { return character >= 0xDC00 && character < 0xE000; }

// Line breaks and tabs would come back as blanks.
std::wstring_view EscapeOf(wchar_t character) {
    switch (character) {
        case L'&':
            return L"&amp;";
        case L'<':
            return L"&lt;";
        case L'"':
            return L"&quot;";
        case L'\t':
            return L"&#9;";
        case L'\n':
            return L"&#10;";
        case L'\r':
            return L"&#13;";
        default:
            return {};
    }
}

// Characters that no document may have are left out.
void AppendEscaped(std::wstring& out, std::wstring_view text) {
    // All before this index is dealt with, so runs without escapes are copied at once: of R&D the
    // loop copies R and adds the escape, and the last line copies D.
    size_t kept = 0;
    for (size_t at = 0; at < text.size(); at++) {
        const wchar_t character = text[at];
        const std::wstring_view escape = EscapeOf(character);
        if (escape.empty() && character >= L' ' && character < 0xD800) continue;
        if (IsHighSurrogate(character) && at + 1 < text.size() && IsLowSurrogate(text[at + 1])) {
            at++;
        } else if (!escape.empty() || character < 0xE000 || character >= 0xFFFE) {
            // Where the escape is empty this drops the character: a control character, half of a
            // pair that stands alone, or FFFE and FFFF.
            out.append(text, kept, at - kept);
            out += escape;
            kept = at + 1;
        }
    }
    out.append(text, kept);
}

}  // namespace

// The name is kept as a view and needed again for the end tag, so its characters must outlive the
// writer.
CElementWriter::CElementWriter(DocumentText& document, std::wstring_view name) : m_document(document), m_name(name) {
    // Comes before any change: no destructor runs after a constructor that throws, so a depth
    // already raised would never go down again.
    if (document.depth == DeepestElement) {
        throw ComError(DISP_E_EXCEPTION, L"The items are nested too deep for a document.");
    }
    document.depth++;
    if (document.isTagOpen) document.text += L'>';
    document.text += L'<';
    document.text += name;
    document.isTagOpen = true;
}

CElementWriter::~CElementWriter() noexcept(false) {
    m_document.depth--;
    // A higher count means that an exception is leaving this scope. Appending might throw a second
    // one, which would end the program.
    if (std::uncaught_exceptions() > m_exceptionsBefore) return;  // nobody gets the document
    if (m_document.isTagOpen) {
        m_document.text += L"/>";
    } else {
        m_document.text += L"</";
        m_document.text += m_name;
        m_document.text += L'>';
    }
    // The parent's tag was closed when this element began, so the next sibling must not close it
    // again.
    m_document.isTagOpen = false;
}

void CElementWriter::PutText(std::wstring_view name, std::wstring_view text) {
    m_document.text += L' ';
    m_document.text += name;
    m_document.text += L"=\"";
    AppendEscaped(m_document.text, text);
    m_document.text += L'"';
}

void CElementWriter::Put(std::wstring_view name, const VARIANT& value) {
    if (value.vt == VT_BSTR) return PutText(name, ViewOf(value.bstrVal));
    if (const auto text = m_document.formats.Write(value)) PutText(name, *text);
}

void CElementWriter::PutUnlessSame(std::wstring_view name, const VARIANT& value, const VARIANT& usual) {
    // A usual value that has no text counts as an empty one.
    const auto text = m_document.formats.Write(value);
    if (text && *text != m_document.formats.Write(usual).value_or(std::wstring())) PutText(name, *text);
}

}  // namespace documents
