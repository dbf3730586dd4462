/*
 * Draws the whole view as on paper and gives it away as a file, as bytes or on the clipboard. Both
 * members go through Export, which makes the view for the length of one call and hands it to the
 * function that it gets.
 */
#include "control/members/pictures.h"

#include "exchange/pictures/metafile.h"
#include "exchange/pictures/save_view.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/view_on_paper.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/window/wait_cursor.h"

// What can't be exported is no error: the answer stays False, and the clipboard keeps what it had.
template <class Exporting>
HRESULT CTrovelPictures::Export(Exporting exporting) {
    return Run([&] {
        const CWaitCursor wait;
        try {
            exporting(*ViewOnPaper(View()));
        } catch (const std::exception&) {
        }
        return S_OK;
    });
}

HRESULT CTrovelPictures::Copy() {
    return Export([&](IPaperView& view) { CMetafile(view).MoveToClipboard(List().GetWindow()); });
}

HRESULT CTrovelPictures::CopyTo(BSTR file, VARIANT* result) {
    const std::wstring_view target = ViewOf(file);
    // Empty texts and those that begin with `|` name no file and ask for the bytes, which a
    // restricted control may give.
    const bool isFile = !target.empty() && !target.starts_with(L'|');
    if (IsRestricted() && isFile) return E_ACCESSDENIED;
    CVariant exported(false);
    // No text at all, unlike an empty one, means the clipboard; the result is then False even when
    // the copy succeeds.
    const HRESULT done = !file ? Copy() : Export([&](IPaperView& view) {
        exported = isFile ? CVariant(SaveView(view, target)) : ArrayOfBytes(CMetafile(view).Bytes());
    });
    if (result) *result = exported.Detach();
    return done;
}
