#include "exchange/dragging/data_blocks.h"

#include <shlobj.h>

#include <algorithm>
#include <cstring>
#include <new>

#include "platform/bytes/narrow_text.h"
#include "platform/com/error.h"
#include "platform/drawing/picture.h"

namespace {

FORMATETC InMemory(CLIPFORMAT format) { return {format, nullptr, DVASPECT_CONTENT, -1, TYMED_HGLOBAL}; }

// None for a format that is always a block.
std::optional<FORMATETC> AsPicture(CLIPFORMAT format) {
    if (format != CF_BITMAP && format != CF_ENHMETAFILE) return std::nullopt;
    const DWORD medium = format == CF_BITMAP ? TYMED_GDI : TYMED_ENHMF;
    return FORMATETC{format, nullptr, DVASPECT_CONTENT, -1, medium};
}

// The characters that fit into the bytes.
template <class Character>
std::basic_string<Character> CharactersIn(std::string_view bytes) {
    std::basic_string<Character> text(bytes.size() / sizeof(Character), Character());
    std::memcpy(text.data(), bytes.data(), text.size() * sizeof(Character));
    return text;
}

template <class Character>
std::basic_string<Character> UpToEnd(std::basic_string<Character> text) {
    text.resize(std::min(text.find(Character()), text.size()));
    return text;
}

std::string_view BytesOf(std::wstring_view text) {
    return {reinterpret_cast<const char*>(text.data()), text.size() * sizeof(wchar_t)};
}

// Each name ends with a zero; an empty one ends them all.
template <class Character>
std::vector<std::basic_string<Character>> SplitNames(const std::basic_string<Character>& names) {
    std::vector<std::basic_string<Character>> found;
    for (size_t start = 0; start < names.size() && names[start]; start += found.back().size() + 1) {
        found.push_back(names.substr(start, names.find(Character(), start) - start));
    }
    return found;
}

}  // namespace

bool HasBlock(IDataObject& data, CLIPFORMAT format) {
    FORMATETC wanted = InMemory(format);
    return data.QueryGetData(&wanted) == S_OK;
}

std::optional<std::string> ReadBlock(IDataObject& data, CLIPFORMAT format) {
    FORMATETC wanted = InMemory(format);
    STGMEDIUM medium = {};
    if (FAILED(data.GetData(&wanted, &medium))) return std::nullopt;
    std::optional<std::string> bytes;
    if (const void* memory = medium.tymed == TYMED_HGLOBAL ? GlobalLock(medium.hGlobal) : nullptr) {
        bytes.emplace(static_cast<const char*>(memory), GlobalSize(medium.hGlobal));
        GlobalUnlock(medium.hGlobal);
    }
    ReleaseStgMedium(&medium);
    return bytes;
}

void WriteBlock(IDataObject& data, CLIPFORMAT format, std::string_view bytes) {
    STGMEDIUM medium = {};
    medium.tymed = TYMED_HGLOBAL;
    medium.hGlobal = GlobalAlloc(GHND, bytes.size());
    void* memory = medium.hGlobal ? GlobalLock(medium.hGlobal) : nullptr;
    if (!memory) throw std::bad_alloc();
    std::memcpy(memory, bytes.data(), bytes.size());
    GlobalUnlock(medium.hGlobal);
    WriteMedium(data, format, medium);
}

void WriteMedium(IDataObject& data, CLIPFORMAT format, STGMEDIUM medium) {
    FORMATETC given = {format, nullptr, DVASPECT_CONTENT, -1, medium.tymed};
    const HRESULT result = data.SetData(&given, &medium, FALSE);
    ReleaseStgMedium(&medium);
    Check(result);
}

bool HasPicture(IDataObject& data, CLIPFORMAT format) {
    auto wanted = AsPicture(format);
    return wanted && data.QueryGetData(&*wanted) == S_OK;
}

ComPtr<IPictureDisp> ReadPicture(IDataObject& data, CLIPFORMAT format) {
    auto wanted = AsPicture(format);
    STGMEDIUM medium = {};
    if (!wanted || FAILED(data.GetData(&*wanted, &medium))) return {};
    ComPtr<IPictureDisp> picture;
    if (medium.tymed == TYMED_GDI) {
        picture = PictureFromBitmap(CGdiBitmap(static_cast<HBITMAP>(OleDuplicateData(medium.hBitmap, CF_BITMAP, 0))));
    } else if (medium.tymed == TYMED_ENHMF) {
        picture = PictureFromMetafile(medium.hEnhMetaFile);
    }
    ReleaseStgMedium(&medium);
    return picture;
}

std::optional<std::wstring> ReadText(IDataObject& data) {
    if (const auto wide = ReadBlock(data, CF_UNICODETEXT)) return UpToEnd(CharactersIn<wchar_t>(*wide));
    if (const auto narrow = ReadBlock(data, CF_TEXT)) return FromNarrow(UpToEnd(*narrow));
    return std::nullopt;
}

void WriteText(IDataObject& data, std::wstring_view text) {
    const std::wstring ended = UpToEnd(std::wstring(text)) + L'\0';
    WriteBlock(data, CF_TEXT, ToNarrow(ended));
    WriteBlock(data, CF_UNICODETEXT, BytesOf(ended));
}

std::vector<std::wstring> ReadFiles(IDataObject& data) {
    const auto block = ReadBlock(data, CF_HDROP);
    DROPFILES header;
    if (!block || block->size() < sizeof(header)) return {};
    std::memcpy(&header, block->data(), sizeof(header));
    if (header.pFiles > block->size()) return {};
    const std::string_view names = std::string_view(*block).substr(header.pFiles);
    if (header.fWide) return SplitNames(CharactersIn<wchar_t>(names));
    std::vector<std::wstring> files;
    for (const std::string& name : SplitNames(std::string(names))) files.push_back(FromNarrow(name));
    return files;
}

void WriteFiles(IDataObject& data, const std::vector<std::wstring>& names) {
    std::wstring joined;
    for (const std::wstring& name : names) joined += name + L'\0';
    joined += L'\0';
    // Older programs only read the code page, which doesn't hold every name.
    const std::string narrow = ToNarrow(joined);
    const bool isWide = FromNarrow(narrow) != joined;
    DROPFILES header = {};
    header.pFiles = sizeof(header);
    header.fWide = isWide;
    std::string block(reinterpret_cast<const char*>(&header), sizeof(header));
    WriteBlock(data, CF_HDROP, block.append(isWide ? BytesOf(joined) : std::string_view(narrow)));
}
