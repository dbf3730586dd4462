#include "exchange/documents/storage.h"

#include <msxml2.h>

#include <string>

#include "exchange/documents/element_writer.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_reference.h"

__CRT_UUID_DECL(IXMLDOMDocument2, 0x2933BF95, 0x7B36, 0x11D2, 0xB2, 0x0E, 0x00, 0xC0, 0x4F, 0x98, 0x3E, 0x60)

namespace documents {

static bool IsText(const VARIANT& source) { return source.vt == VT_BSTR && ViewOf(source.bstrVal).starts_with(L'<'); }

bool IsPlace(const VARIANT& source) {
    return source.vt == VT_BSTR && SysStringLen(source.bstrVal) != 0 && !IsText(source);
}

namespace {

[[noreturn]] void Fail(std::wstring text) { throw ComError(DISP_E_EXCEPTION, std::move(text)); }

// Not every parser understands them: RefuseUnsafe looks at what came through.
void SetLimits(IXMLDOMDocument& parser) {
    ComPtr<IXMLDOMDocument2> settings;
    if (FAILED(parser.QueryInterface(IID_PPV_ARGS(&settings)))) return;
    settings->setProperty(CBstr(L"ProhibitDTD").Get(), CVariant(true).Get());
    settings->setProperty(CBstr(L"MaxElementDepth").Get(), CVariant(long{DeepestElement}).Get());
}

ComPtr<IXMLDOMDocument> MakeParser() {
    ComPtr<IXMLDOMDocument> parser;
    CLSID id;
    if (FAILED(CLSIDFromProgID(L"MSXML.DOMDocument", &id)) ||
        FAILED(CoCreateInstance(id, nullptr, CLSCTX_ALL, IID_IXMLDOMDocument,
                                reinterpret_cast<void**>(parser.GetAddressOf())))) {
        Fail(L"Can't create DOM. The msxml.dll file is missing or not properly installed.");
    }
    parser->put_async(VARIANT_FALSE);
    parser->put_validateOnParse(VARIANT_FALSE);
    parser->put_resolveExternals(VARIANT_FALSE);
    SetLimits(*parser.Get());
    return parser;
}

std::wstring ReasonOf(IXMLDOMDocument& parser) {
    ComPtr<IXMLDOMParseError> error;
    CBstr reason;
    if (SUCCEEDED(parser.get_parseError(&error)) && error) error->get_reason(reason.Out());
    return reason.View().empty() ? L"The document can't be read." : reason.Text();
}

void RefuseUnsafe(IXMLDOMDocument& document) {
    // What it declares would be put in the place of a few characters, again and again.
    ComPtr<IXMLDOMDocumentType> type;
    if (document.get_doctype(&type) == S_OK && type) Fail(L"A document with a document type isn't loaded.");

    std::wstring tooDeep;
    for (int level = 0; level <= DeepestElement; level++) tooDeep += L"/*";
    ComPtr<IXMLDOMNode> element;
    if (document.selectSingleNode(CBstr(tooDeep).Get(), &element) == S_OK && element) {
        Fail(L"The elements of the document are nested too deep.");
    }
}

// Files whole, since some parsers take far longer to fetch a large one themselves. Streams and other documents; nothing
// for an object that isn't there.
CVariant ForParser(const VARIANT& given) {
    if (const auto file = IsPlace(given) ? ReadWholeFile(std::wstring(ViewOf(given.bstrVal))) : std::nullopt) {
        return ArrayOfBytes(*file);
    }
    const bool isObject = given.vt == VT_DISPATCH || given.vt == VT_UNKNOWN;
    if (!isObject) return CVariant(given);
    return given.punkVal ? CVariant(given.punkVal) : CVariant();
}

std::string ToUtf8(std::wstring_view text) {
    const int length = static_cast<int>(text.size());
    std::string bytes(WideCharToMultiByte(CP_UTF8, 0, text.data(), length, nullptr, 0, nullptr, nullptr), '\0');
    WideCharToMultiByte(CP_UTF8, 0, text.data(), length, bytes.data(), static_cast<int>(bytes.size()), nullptr,
                        nullptr);
    return bytes;
}

}  // namespace

ComPtr<IXMLDOMNode> Open(const VARIANT& source) {
    const ComPtr<IXMLDOMDocument> parser = MakeParser();
    VARIANT_BOOL isRead = VARIANT_FALSE;
    if (IsText(source)) {
        parser->loadXML(source.bstrVal, &isRead);
    } else {
        parser->load(ForParser(source), &isRead);
    }
    ComPtr<IXMLDOMElement> root;
    if (!isRead || parser->get_documentElement(&root) != S_OK) {
        const std::wstring reason = ReasonOf(*parser.Get());
        if (!IsPlace(source)) Fail(reason);
        Fail(L"The document can't be read from " + std::wstring(ViewOf(source.bstrVal)) + L". " + reason);
    }
    RefuseUnsafe(*parser.Get());
    return root;
}

void Store(VARIANT& destination, std::wstring_view text) {
    const CHostValue given(destination);
    if (given->vt == VT_EMPTY || (given->vt == VT_BSTR && !IsPlace(given))) {
        CVariant whole(text);
        if (destination.vt & VT_BYREF) return Check(StoreThroughReference(destination, whole));
        VariantClear(&destination);
        destination = whole.Detach();
        return;
    }
    if (given->vt == VT_BSTR) {
        const std::wstring path(ViewOf(given->bstrVal));
        const std::string bytes = ToUtf8(text);
        const auto* data = reinterpret_cast<const BYTE*>(bytes.data());
        if (!WriteWholeFile(path, {data, bytes.size()})) Fail(L"The document can't be written to " + path + L'.');
        return;
    }
    const ComPtr<IXMLDOMDocument> parser = MakeParser();
    VARIANT_BOOL isRead = VARIANT_FALSE;
    parser->loadXML(CBstr(text).Get(), &isRead);
    if (!isRead) Fail(ReasonOf(*parser.Get()));
    if (parser->save(ForParser(given)) != S_OK) Fail(L"The document can't be written there.");
}

}  // namespace documents
