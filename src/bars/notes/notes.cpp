/*
 * Owns the notes in a map by key and keeps a second index from each item to its notes. The index
 * holds pointers into the map, which stay valid because map nodes don't move. A note must
 * therefore leave the index before its item changes or its node goes, and enter it again once it
 * has a new item. The observer calls from bars and items use the same steps, so that notes follow
 * or go with what they are tied to.
 */
#include "bars/notes/notes.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "bars/chart_bars.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

CNotes::CNotes(CChartBars& bars) : m_bars(bars), m_owner(bars.GetOwner()) {
    m_bars.Observers().Add(*this);
    m_bars.Items().Observers().Add(*this);
}

CNotes::~CNotes() {
    m_bars.Items().Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

CNote* CNotes::FindNote(const std::wstring& key) {
    const auto found = m_notes.find(key);
    return found == m_notes.end() ? nullptr : &found->second;
}

CNote* CNotes::FindNoteOrPlace(const VARIANT& idOrPlace) {
    // Anything but a whole number becomes -1 and is looked up as a key. With three notes, 2 is the
    // third in key order and 7 is the key "7". Keys sort as text, so "10" stands before "2".
    const long place = IsWholeNumber(idOrPlace) ? VariantToLong(idOrPlace, -1) : -1;
    if (place >= 0 && place < GetCount()) return &std::next(m_notes.begin(), place)->second;
    return FindNote(VariantToKey(idOrPlace));
}

std::vector<CNote*> CNotes::GetAll() {
    std::vector<CNote*> notes;
    for (auto& [key, note] : m_notes) notes.push_back(&note);
    return notes;
}

std::vector<CNote*> CNotes::NotesOf(const CWindowListItem& item) const {
    const auto found = m_ofItems.find(&item);
    return found == m_ofItems.end() ? std::vector<CNote*>() : found->second;
}

std::vector<CNote*> CNotes::NotesOf(const CItemBar& bar, const CWindowListItem& item) const {
    std::vector<CNote*> notes = NotesOf(item);
    // The item only narrows the search. It is passed separately because ItemChanged must look
    // under the item that the bar has left.
    std::erase_if(notes, [&](const CNote* note) { return note->m_bar != &bar; });
    return notes;
}

std::vector<CNote> CNotes::CopyNotesOf(const CItemBar& bar) const {
    std::vector<CNote> notes;
    for (const CNote* note : NotesOf(bar, bar.GetItem())) notes.push_back(*note);
    return notes;
}

CNote& CNotes::Tie(const VARIANT& id, CWindowListItem& item, CItemBar* bar, CVariant tiedTo) {
    const auto [found, isNew] = m_notes.try_emplace(VariantToKey(id), id);
    CNote& note = found->second;
    // Has to come before m_item is overwritten, since Leave finds the list by it.
    if (!isNew) Leave(note);
    note.m_item = &item;
    note.m_bar = bar;
    note.m_tiedTo = std::move(tiedTo);
    Enter(note);
    Changed();
    return note;
}

CNote& CNotes::TieToBar(const VARIANT& id, CItemBar& bar, const VARIANT& barKey) {
    return Tie(id, bar.GetItem(), &bar, CVariant(barKey));
}

CNote& CNotes::TieToDate(const VARIANT& id, CWindowListItem& item, DATE date) {
    return Tie(id, item, nullptr, CVariant::Date(date));
}

void CNotes::MoveToDate(CNote& note, DATE date) {
    // The item stays the same, so the index needs no update.
    note.m_tiedTo = CVariant::Date(date);
    Changed();
}

void CNotes::Restore(const std::vector<CNote>& notes, CItemBar& bar) {
    for (const CNote& note : notes) {
        // Takes only ID, tie and settings from the copy; its pointers to bar and item may be out
        // of date.
        if (!FindNote(note.GetKey())) TieToBar(note.m_id, bar, note.m_tiedTo).settings = note.settings;
    }
}

void CNotes::Leave(CNote& note) {
    // Expects the note to be filed under its present m_item. Lists that become empty are dropped,
    // so the index names only items with notes.
    const auto ofItem = m_ofItems.find(note.m_item);
    std::erase(ofItem->second, &note);
    if (ofItem->second.empty()) m_ofItems.erase(ofItem);
}

void CNotes::RemoveNote(const std::wstring& key) {
    CNote* note = FindNote(key);
    if (!note) return;
    Leave(*note);
    // The node leaves the map before the note is destroyed, so whatever runs at its end finds map
    // and index already without it.
    DeleteLater(new Notes::node_type(m_notes.extract(key)));  // with data whose end the host may hear of
    Changed();
}

void CNotes::Clear() {
    if (m_notes.empty()) return;
    // Goes first, as its pointers lead into the map that is given away next.
    m_ofItems.clear();
    DeleteLater(new Notes(std::exchange(m_notes, {})));
    Changed();
}

void CNotes::ForgetBar(CItemBar& bar) {
    // NotesOf returns a copy of the list, so RemoveNote may change the index during the loop.
    for (const CNote* note : NotesOf(bar, bar.GetItem())) RemoveNote(note->GetKey());
}

void CNotes::ForgetAllBars() {
    for (const CNote* note : GetAll()) {
        if (note->m_bar) RemoveNote(note->GetKey());
    }
}

void CNotes::KeyChanged(CItemBar& bar, const std::wstring& before) {
    for (CNote* note : NotesOf(bar, bar.GetItem())) note->m_tiedTo = bar.GetKeyValue();
}

void CNotes::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    // The bar already has its new item here, but its notes are still filed under the former one.
    for (CNote* note : NotesOf(bar, before)) {
        Leave(*note);
        note->m_item = &bar.GetItem();
        Enter(*note);
    }
}

void CNotes::ForgetItem(CWindowListItem& item) {
    for (const CNote* note : NotesOf(item)) RemoveNote(note->GetKey());
}
