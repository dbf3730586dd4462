#include "appearance/caption/plain_text.h"

#include "appearance/caption/caption_parser.h"
#include "platform/one_line.h"

std::wstring SpokenTextOf(std::wstring_view markup) {
    std::wstring text;
    for (const HTMLLine& line : ParseCaption(markup)) {
        const CHTMLElement* before = nullptr;
        for (const CHTMLElement& run : line) {
            if (!before || before->align != run.align) text += L' ';
            text += run.text;
            before = &run;
        }
    }
    return InOneLine(text);
}
