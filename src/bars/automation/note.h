// A note of the chart as hosts know it: `Chart.Notes(id)`.
#pragma once

#include <memory>
#include <string>

#include "bars/notes/notes.h"
#include "model/automation/list_link.h"
#include "model/item.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/member_value.h"
#include "platform/com/property.h"

namespace COM {

#define NOTE_SETTING(type, name, field) PROPERTY(type, name, Settings().field, Accept(Settings().field, value), Show)
#define PART_SETTING(type, name, field) \
    INDEXED_PROPERTY(NotePartEnum, type, name, Part(index).field, Accept(Part(index).field, value), Show)
// One that a part may lack; hosts read 0 then.
#define PART_OPTION(type, name, field) \
    INDEXED_PROPERTY(NotePartEnum, type, name, Part(index).field.value_or(0), Part(index).field = value, Show)

// It finds its note by the key. Once that is gone, it reads as empty and changes nothing.
class CNote final : public CAutomationObject<INote> {
public:
    CNote() = default;  // a host makes it by itself: it belongs to no chart
    CNote(std::shared_ptr<CListLink> link, ::CNotes& notes, std::wstring key)
        : m_link(std::move(link)), m_notes(&notes), m_key(std::move(key)) {}

    STDMETHODIMP get_ID(VARIANT* id) override {
        return Read(id, [&] { return Note().GetID(); });
    }
    STDMETHODIMP get_Item(VARIANT* item) override {
        return Read(item, [&] { return CVariant(Note().GetItem().GetHandle()); });
    }
    STDMETHODIMP get_Key(VARIANT* key) override {
        return Read(key, [&] { return Note().GetTiedTo(); });
    }
    NOTE_SETTING(VARIANT_BOOL, Visible, isVisible)
    NOTE_SETTING(NoteLinkTypeEnum, ShowLink, link)
    NOTE_SETTING(LinkStyleEnum, LinkStyle, linkStyle)
    NOTE_SETTING(OLE_COLOR, LinkColor, linkColour)
    NOTE_SETTING(long, LinkWidth, linkWidth)
    NOTE_SETTING(VARIANT, Data, data)
    NOTE_SETTING(VARIANT, RelativePosition, position)

    PART_SETTING(VARIANT_BOOL, PartVisible, isVisible)
    PART_SETTING(VARIANT_BOOL, PartShadow, hasShadow)
    PART_SETTING(VARIANT_BOOL, PartCanMove, canMove)
    INDEXED_PROPERTY(NotePartEnum, BSTR, PartText, Part(index).text, Part(index).SetText(ViewOf(value)), Show)
    PROPERTY(BSTR, Text, SeenPart().text, SeenPart().SetText(ViewOf(value)), Show)  // of the first part that is seen
    PART_SETTING(OLE_COLOR, PartForeColor, foreColour)
    PART_OPTION(OLE_COLOR, PartBackColor, backColour)
    STDMETHODIMP ClearPartBackColor(NotePartEnum part) override {
        return Change(Show, [&] { Part(part).backColour.reset(); });
    }
    PART_OPTION(OLE_COLOR, PartBorderColor, borderColour)
    STDMETHODIMP ClearPartBorderColor(NotePartEnum part) override {
        return Change(Show, [&] { Part(part).borderColour.reset(); });
    }
    PART_OPTION(long, PartFixedWidth, width)
    PART_OPTION(long, PartFixedHeight, height)
    PART_SETTING(BSTR, PartToolTip, toolTip)
    PART_SETTING(BSTR, PartToolTipTitle, toolTipTitle)
    PART_SETTING(long, PartBorderSize, borderSize)
    PART_SETTING(long, PartHOffset, offset.x)
    PART_SETTING(long, PartVOffset, offset.y)
    PART_SETTING(long, PartTransparency, transparency)
    PART_SETTING(AlignmentEnum, PartAlignment, alignment)

private:
    enum Refreshing { Show };

    // For the bodies of members, which run only while the note is there.
    ::CNote& Note() const { return *m_notes->FindNote(m_key); }
    NoteSettings& Settings() const { return Note().settings; }
    NotePart& Part(long part) const { return Settings().Part(part); }
    NotePart& SeenPart() const { return Settings().Start().isVisible ? Settings().Start() : Settings().End(); }

    template <class Out, class Reading>
    HRESULT Read(Out* out, Reading read) {
        if (!out) return E_POINTER;
        return m_link->Call([&](IListView&) {
            return Guarded([&] { m_notes->FindNote(m_key) ? Answer(out, read()) : AnswerNothing(out); });
        });
    }
    template <class Changing>
    HRESULT Change(Refreshing, Changing change) {
        return m_link->Call([&](IListView&) {
            return Guarded([&] {
                ::CNote* note = m_notes->FindNote(m_key);
                if (!note) return;
                change();  // the host may hear of the end of its data, and remove the note
                note->settings.Limit();
                m_notes->Changed();
            });
        });
    }
    template <class Out>
    static void AnswerNothing(Out* out) {
        if constexpr (std::is_same_v<Out, VARIANT>) {
            Answer(out, CVariant());
        } else {
            *out = {};
        }
    }

    const std::shared_ptr<CListLink> m_link = std::make_shared<CListLink>();
    ::CNotes* const m_notes = nullptr;
    const std::wstring m_key;
};

#undef NOTE_SETTING
#undef PART_SETTING
#undef PART_OPTION

}  // namespace COM
