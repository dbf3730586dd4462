// The members of Chart for its notes.
#pragma once

#include "bars/automation/notes.h"
#include "bars/chart_model.h"
#include "chartpane/automation/chart_base.h"
#include "chartpane/notes/shown_notes.h"

namespace COM {

// The collection and the notes found by point come from one CNotes object, which is made when
// first needed and then kept.
class CChartNotes : public virtual CChartBase {
public:
    STDMETHODIMP get_Notes(INotes** notes) override {
        return Read(notes, [&] { return ComPtr<INotes>(Objects()); });
    }
    STDMETHODIMP get_NoteFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, INote** note) override {
        return Read(note, [&] {
            const auto hit = Pane().Notes().PartAt(PointInChart(x, y));
            // The hit names a note as it is shown, so the note itself is looked up in the model by
            // its key. Without a hit, null is passed on.
            return Objects()->ObjectOf(hit ? Notes().FindNote(hit->note->key) : nullptr);
        });
    }
    PROPERTY(VARIANT_BOOL, ShowNotes, Notes().areShown, Accept(Notes().areShown, value), Paint)

private:
    ::CNotes& Notes() const { return Pane().Model().notes; }
    // Both getters go through here, so neither depends on the other having been called first.
    ComPtr<CNotes> Objects() {
        if (!m_objects) m_objects = MakeObject<CNotes>(Link(), Notes());
        return m_objects;
    }

    ComPtr<CNotes> m_objects;
};

}  // namespace COM
