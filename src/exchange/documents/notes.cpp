/*
 * Writes the notes of the chart and ties them again, each to a date in a row or to a bar. Rows are
 * named by their places, so they have to be saved or loaded before the notes. Both directions
 * share two tables: one for the note as a whole and one that is used twice, for its start and its
 * end. Loading first drops the notes that are there, and limits the values of each new one after
 * they are all read.
 */
#include "exchange/documents/notes.h"

#include <cwctype>

#include "exchange/documents/attributes.h"
#include "platform/com/variant_text.h"
#include "platform/text_case.h"

namespace documents {

namespace {

enum { OnDate = 2, OnBar = 3 };  // how many values "Related" tells the note to have

// -1 is none.
template <auto field>
Attribute<NotePart> Option(const wchar_t* name) {
    return {name, Number,
            [](NotePart& part) { return part.*field ? CVariant(static_cast<long>(*(part.*field))) : CVariant(); },
            [](NotePart& part, const CVariant& value) {
                // A -1 leaves the field alone and doesn't clear it. It means none only if the
                // field was empty before, which LoadNotes sees to for the two colours.
                const long number = VariantToLong(value);
                if (number != -1) part.*field = number;
            }};
}
template <LONG POINT::*side>
Attribute<NotePart> Offset(const wchar_t* name) {
    return {name, Number, [](NotePart& part) { return CVariant(part.offset.*side); },
            [](NotePart& part, const CVariant& value) { part.offset.*side = VariantToLong(value); }};
}

// The position isn't in this table, because it can be a text or a number and has its own way of
// reading.
const Attribute<NoteSettings> OfNote[] = {
    NumberField<&NoteSettings::link>(L"ShowLink"),
    {L"LinkColor", Number, [](NoteSettings& note) { return UnsignedColour(note.linkColour); },
     [](NoteSettings& note, const CVariant& value) { note.linkColour = VariantToLong(value); }},
    NumberField<&NoteSettings::linkWidth>(L"LinkWidth"),
    NumberField<&NoteSettings::linkStyle>(L"LinkStyle"),
    FlagField<&NoteSettings::isVisible>(L"Visible"),
    {L"UserData", Text, [](NoteSettings& note) { return note.data; },
     [](NoteSettings& note, const CVariant& value) { note.data = value; }},
};

// Each stands there for the start, with an S before its name, and with an E for the end.
const Attribute<NotePart> OfPart[] = {
    FlagField<&NotePart::isVisible>(L"Visible"),
    FlagField<&NotePart::hasShadow>(L"Shadow"),
    FlagField<&NotePart::canMove>(L"CanMove"),
    TextField<&NotePart::text>(L"Text"),
    NumberField<&NotePart::foreColour>(L"ForeColor"),
    Option<&NotePart::borderColour>(L"BorderColor"),
    Option<&NotePart::backColour>(L"BackColor"),
    Option<&NotePart::width>(L"FixedWidth"),
    Option<&NotePart::height>(L"FixedHeight"),
    TextField<&NotePart::toolTipTitle>(L"ToolTipTitle"),
    TextField<&NotePart::toolTip>(L"ToolTipText"),
    NumberField<&NotePart::borderSize>(L"BorderSize"),
    Offset<&POINT::x>(L"HOffset"),
    Offset<&POINT::y>(L"VOffset"),
    NumberField<&NotePart::transparency>(L"Transparency"),
    NumberField<&NotePart::alignment>(L"Alignment"),
};

// Indexed by ovNoteStart and ovNoteEnd, which also index the parts, so the order must match
// theirs. The text of the start is "SText", that of the end "EText".
constexpr const wchar_t* PartNames[] = {L"S", L"E"};

// "E-1" as it stands, and all else as a number.
CVariant ReadPosition(const CElementReader& element) {
    const std::wstring text = VariantToText(element.Text(L"Position"));
    // The first character decides: "E-1" begins with a letter and stays a text, while "12" or "-3"
    // is read as a number. An empty or missing position takes the way of numbers too.
    if (!text.empty() && std::iswalpha(text.front())) return CVariant(text);
    return CVariant(VariantToNumber(element.Value(L"Position", Number)));
}

CNote* TieNote(const CElementReader& element, CNotes& notes, const CLoadedRows& rows) {
    const std::optional<long> place = element.Integer(L"Item");
    const CVariant id = element.Text(L"ID"), key = element.Text(L"Key");
    // A missing or unknown "Related" ties the note to nothing, and the caller then skips it.
    switch (element.Integer(L"Related").value_or(0)) {
        case OnDate:
            if (CWindowListItem* item = rows.Find(place)) {
                // "Key" has two meanings: here it is the date, below it is the key of the bar.
                return &notes.TieToDate(id, *item, VariantToDateOrNow(element.Value(L"Key", Date)));
            }
            return nullptr;
        case OnBar:
            if (CItemBar* bar = rows.FindBar(place, key)) return &notes.TieToBar(id, *bar, key);
            return nullptr;
        default:
            return nullptr;
    }
}

}  // namespace

void SaveNotes(DocumentText& document, CNotes& notes, const SavedRows& rows) {
    // Without notes, "ShowNotes" isn't stored either.
    if (!notes.GetCount()) return;
    CElementWriter all(document, L"Notes");
    all.Put(L"ShowNotes", FlagValue(notes.areShown));
    for (CNote* note : notes.GetAll()) {
        const auto place = rows.PlaceOf(note->GetItem());
        // A note whose row isn't in the document would have nothing to be tied to.
        if (!place) continue;
        const CItemBar* bar = note->GetBar();
        CElementWriter element(document, L"Note");
        element.Put(L"ID", note->GetID());
        element.Put(L"Item", CVariant(*place));
        element.Put(L"Key", bar ? CVariant(bar->GetKey()) : note->GetTiedTo());
        element.Put(L"Related", CVariant(bar ? OnBar : OnDate));
        SaveAttributes(element, note->settings, OfNote);
        element.Put(L"Position", NotePosition::Read(note->settings.position).Write());
        for (size_t part : {ovNoteStart, ovNoteEnd}) {
            for (const auto& row : OfPart) {
                // Values equal to the usual ones are left out. On loading, such a value is
                // whatever LoadNotes gave to the fresh part.
                element.PutUnlessSame(std::wstring(PartNames[part]) + row.name, row.get(note->settings.parts[part]),
                                      row.usual);
            }
        }
    }
}

void LoadNotes(const CElementReader& element, CNotes& notes, const CLoadedRows& rows) {
    notes.Clear();
    // Notes are shown unless the document says otherwise.
    notes.areShown = !element.Has(L"ShowNotes") || VariantToBool(element.Value(L"ShowNotes", Number));
    element.ForEach([&](const CElementReader& of) {
        CNote* note = EqualsIgnoringCase(of.Name(), L"Note") ? TieNote(of, notes, rows) : nullptr;
        if (!note) return;
        // Tying may have filled in settings; the document starts from plain ones.
        note->settings = {};
        LoadAttributes(of, note->settings, OfNote);
        note->settings.position = ReadPosition(of);
        for (size_t index : {ovNoteStart, ovNoteEnd}) {
            NotePart& part = note->settings.parts[index];
            // Both colours are set to none by name, whatever a new part would have, so that a
            // missing attribute and a -1 come to the same.
            part = {.borderColour = std::nullopt, .backColour = std::nullopt};
            for (const auto& row : OfPart) {
                const CVariant value = of.Value(std::wstring(PartNames[index]) + row.name, row.kind);
                if (!value.IsEmpty()) row.put(part, value);
            }
        }
        // Has to be last, as it works on the note with its position and both parts filled in.
        note->settings.Limit();
    });
}

}  // namespace documents
