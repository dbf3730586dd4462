/*
 * Saves a view as a file whose format follows from the file's name. SaveView splits the target at
 * "|", opens the new file under the first piece, and either lets the PDF writer fill it or writes
 * the bytes from PictureFor, which are an image or, when no mask matches, a metafile. TakePlace
 * comes last, and its result is the result of the save.
 */
#include "exchange/pictures/save_view.h"

#include <wincodec.h>

#include <exception>
#include <string>

#include "exchange/pdf/document.h"
#include "exchange/pictures/encode_picture.h"
#include "exchange/pictures/metafile.h"
#include "exchange/pictures/view_picture.h"
#include "expression/mask_word.h"
#include "platform/bytes/new_file.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

const struct {
    const wchar_t* names;
    const GUID& format;
} PictureFormats[] = {{L"*.bmp *.dib *.rle", GUID_ContainerFormatBmp},
                      {L"*.jpg *.jpe *.jpeg *.jfif", GUID_ContainerFormatJpeg},
                      {L"*.gif", GUID_ContainerFormatGif},
                      {L"*.tif *.tiff", GUID_ContainerFormatTiff},
                      {L"*.png", GUID_ContainerFormatPng}};

std::vector<BYTE> PictureFor(std::wstring_view path, IViewPicture& picture) {
    for (const auto& [names, format] : PictureFormats) {
        if (CMaskWord(names).Match(path)) return EncodePicture(picture, format);
    }
    return CMetafile(picture).Bytes();
}

PDF::CPageLayout PagesFor(const std::vector<std::wstring_view>& settings, SIZE picture) {
    // Index 0 is the path, so the settings begin at 1. One that is missing reads as empty, and
    // "plan.pdf" alone keeps the default paper and margins.
    const auto setting = [&](size_t index) { return index < settings.size() ? settings[index] : std::wstring_view(); };
    PDF::CPDFPaper paper;
    if (!setting(1).empty()) paper.size = PDF::ParseSize(setting(1));
    if (!setting(2).empty()) paper.margins = PDF::ParseMargins(setting(2));
    // Anything but "single", even a missing setting, spreads the view over several pages.
    return {picture, paper, EqualsIgnoringCase(setting(3), L"single") ? PDF::Pages::Fitted : PDF::Pages::Tiled};
}

}  // namespace

bool SaveView(IViewPicture& picture, std::wstring_view target) {
    const std::vector<std::wstring_view> settings = SplitText(target, L"|");
    const std::wstring_view path = TrimBlanks(settings.front());
    try {
        CNewFile file{std::wstring(path)};
        if (!file) return false;
        if (CMaskWord(L"*.pdf").Match(path)) {
            PDF::WriteDocument(file, picture, PagesFor(settings, picture.Size()));
        } else {
            file.Write(PictureFor(path, picture));
        }
        // Reached only when all content is written: an exception from painting, encoding or
        // parsing the settings skips it and ends as false.
        return file.TakePlace();
    } catch (const std::exception&) {
        return false;
    }
}
