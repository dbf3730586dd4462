/*
 * Reads the host's option string into the fields of a zone. The pieces between semicolons are the
 * transparency and the pattern, then pairs of text and place, which one loop puts into the current
 * list of captions until an empty text switches to the other list.
 */
#include "chartpane/marked_zones.h"

#include <algorithm>
#include <utility>

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"

namespace {

long NumberIn(std::wstring_view text, long otherwise) { return VariantToLong(CVariant(text), otherwise); }

}  // namespace

void MarkedZone::SetOptions(std::wstring_view text) {
    options = text;
    // The first caption stays, so its text and place survive where the new string leaves them out.
    captions.resize(std::min<size_t>(captions.size(), 1));
    captionsOfHistogram.clear();

    const std::vector<std::wstring_view> pieces = SplitText(text, L";");
    if (!pieces[0].empty()) transparency = NumberIn(pieces[0], 0);
    if (pieces.size() > 1 && !pieces[1].empty()) pattern = static_cast<PatternEnum>(NumberIn(pieces[1], 1));

    std::vector<ZoneCaption>* list = &captions;
    bool isOld = !captions.empty();
    for (size_t i = 2; i < pieces.size(); ++i) {
        const std::wstring_view place = i + 1 < pieces.size() ? pieces[i + 1] : std::wstring_view();
        if (pieces[i].empty()) {
            // A second empty text ends the reading.
            if (list == &captionsOfHistogram) break;
            list = &captionsOfHistogram;
            isOld = false;
            if (place.empty()) ++i;  // some write a place for the empty text too
            continue;
        }
        ZoneCaption& caption = std::exchange(isOld, false) ? list->front() : list->emplace_back();
        caption.text = pieces[i];
        if (!place.empty()) {
            const long alignment = NumberIn(place, 33);
            // The low four bits are horizontal, the next four vertical: 18 gives 2 and 1, right
            // and middle.
            caption.horizontal = std::clamp(alignment & 15, 0L, 2L);
            caption.vertical = std::clamp(alignment >> 4 & 15, 0L, 2L);
        }
        ++i;
    }
}
