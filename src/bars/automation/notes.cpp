#include "bars/automation/notes.h"

#include "bars/chart_bars.h"
#include "model/list_model.h"
#include "platform/com/enumerator.h"
#include "platform/com/variant_text.h"

namespace COM {

template <class Body>
HRESULT CNotes::Call(Body body) {
    return m_link->Call([&](IListView& list) { return Guarded([&] { body(list); }); });
}

template <class Out, class Reading>
HRESULT CNotes::Read(Out* out, Reading read) {
    return out ? Call([&](IListView&) { Answer(out, read()); }) : E_POINTER;
}

ComPtr<INote> CNotes::ObjectOf(const ::CNote* note) const {
    return note ? ComPtr<INote>(MakeObject<CNote>(m_link, *m_notes, note->GetKey())) : nullptr;
}

HRESULT CNotes::get_Item(VARIANT id, INote** note) {
    return Read(note, [&] { return ObjectOf(m_notes->FindNoteOrPlace(CHostValue(id))); });
}

HRESULT CNotes::get_Count(long* count) {
    return Read(count, [&] { return m_notes->GetCount(); });
}

HRESULT CNotes::Add(VARIANT id, VARIANT item, VARIANT key, BSTR text, INote** note) {
    if (!note) return E_POINTER;
    *note = nullptr;
    return Call([&](IListView& list) {
        const CHostValue name(id), tiedTo(key);
        CWindowListItem* row = list.Model().items.FindItem(VariantToLong(CHostValue(item)));
        if (!row) return;
        ::CNote* added = nullptr;
        if (tiedTo->vt != VT_DATE) {
            CItemBar* bar = CChartBars::FindBar(*row, VariantToKey(tiedTo));
            if (!bar) return;
            added = &m_notes->TieToBar(name, *bar, tiedTo);
        } else if (tiedTo->date) {
            added = &m_notes->TieToDate(name, *row, tiedTo->date);
            added->settings.position = CVariant(0.5);
            added->settings.End().offset.y = 0;
        } else {
            return;
        }
        const ComPtr<INote> object = ObjectOf(added);
        Check(object->put_Text(text));
        *note = ComPtr<INote>(object).Detach();
    });
}

HRESULT CNotes::Remove(VARIANT id) {
    return Call([&](IListView&) { m_notes->RemoveNote(VariantToKey(CHostValue(id))); });
}

HRESULT CNotes::Clear() {
    return Call([&](IListView&) { m_notes->Clear(); });
}

HRESULT CNotes::get_ClipTo(NotesClipToEnum* clipTo) {
    return Read(clipTo, [&] { return m_notes->clipTo; });
}

HRESULT CNotes::put_ClipTo(NotesClipToEnum clipTo) {
    return Call([&](IListView&) {
        m_notes->clipTo = clipTo;
        m_notes->Changed();
    });
}

HRESULT CNotes::get__NewEnum(IUnknown** notes) {
    return Read(notes, [&] {
        std::vector<CVariant> objects;
        for (const ::CNote* note : m_notes->GetAll()) objects.emplace_back(ObjectOf(note).Get());
        return EnumerateVariants(std::move(objects));
    });
}

}  // namespace COM
