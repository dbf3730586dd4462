/*
 * Loads and saves the plan that the view shows. Both methods first answer False where the caller
 * gave a place for the answer, refuse places to a restricted control, and answer True after their
 * last step, so a failure on the way leaves False.
 */
#include "control/members/documents.h"

#include "control/version.h"
#include "exchange/documents/document.h"
#include "exchange/documents/storage.h"
#include "listwindow/input/list_input.h"
#include "model/cell_caption.h"
#include "platform/flag_scope.h"

// An empty text loads nothing and answers nothing.
HRESULT CTrovelDocuments::LoadXML(VARIANT given, VARIANT_BOOL* isLoaded) {
    const CHostValue source(given);
    if (source->vt == VT_BSTR && SysStringLen(source->bstrVal) == 0) return S_OK;
    if (isLoaded) *isLoaded = VARIANT_FALSE;
    return Change(Layout, [&] {
        // Thrown before the flag below is taken, so a refused inner load doesn't clear the flag of
        // the outer one.
        if (m_isLoading) throw ComError(DISP_E_EXCEPTION, L"Another document is being loaded.");
        if (IsRestricted() && documents::IsPlace(source)) throw ComError(E_ACCESSDENIED);
        const CFlagScope loading(m_isLoading);
        const auto root = documents::Open(source);
        // Comes after opening: a source that can't be opened throws first, and the cell being
        // edited keeps its editor.
        List().Input().Editor().Editing().Discard();
        documents::Load(documents::Plan::Of(View()), root);
        if (isLoaded) *isLoaded = VARIANT_TRUE;
    });
}

HRESULT CTrovelDocuments::SaveXML(VARIANT* destination, VARIANT_BOOL* isSaved) {
    if (!destination) return E_POINTER;
    if (isSaved) *isSaved = VARIANT_FALSE;
    return Call([&] {
        if (IsRestricted() && documents::IsPlace(CHostValue(*destination))) throw ComError(E_ACCESSDENIED);
        const CTypedReading typed(List().Model().items.captions, List().Editing());
        // The empty wide literal joins the version's literal and makes the whole text wide.
        documents::Store(*destination, documents::Save(documents::Plan::Of(View()), L"" TROVEL_VERSION_TEXT));
        if (isSaved) *isSaved = VARIANT_TRUE;
    });
}
