// Shows the records of a database in the list: a column for each field, an item for each record. What changes there is
// followed here, and what is edited reaches its record, whatever programs do as they hear of it.
//
// - What a record holds goes to its cells, and from there to their bars. Other records that follow it, as a phase
//   follows its tasks, are written as soon as the recordset may leave it.
// - What is edited together goes to its records together, once all of it is known: it is stored whole, or all goes back
//   and the host hears of one error. The recordset stands where it stood.
// - Whenever programs can look, the recordset stands on the record of the selected row: who has chosen last, leads.
//   Only where loops begin and end it rests: on the first one until the list is laid out, behind the last one until
//   somebody moves it.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "bars/undo/undo_manager.h"
#include "exchange/recordsets/record_rows.h"
#include "exchange/recordsets/record_writer.h"
#include "exchange/recordsets/recordset.h"
#include "exchange/recordsets/recordset_events.h"
#include "exchange/recordsets/users_place.h"
#include "listwindow/list_notifications.h"
#include "model/observers.h"

class CRecordsetBinding final : private IItemObserver, private IColumnObserver, private IBarObserver {
public:
    explicit CRecordsetBinding(CListWithChart& view);
    ~CRecordsetBinding();

    // Records that others add or delete come and go in the list too.
    bool detectAddNew = false;
    bool detectDelete = false;

    // Fills the list anew; without a recordset it is empty then. One that is refused changes nothing.
    void Bind(IUnknown* recordset);
    ComPtr<IDispatch> GetSource() const { return m_recordset ? m_recordset->Object() : nullptr; }

    std::shared_ptr<IEditedPlace> PlaceOf(CellName cell);
    // Wherever programs lead the recordset as they hear of a value, whoever typed it stays.
    [[nodiscard]] CFlagScope BeginTelling() { return m_user.BeginTelling(); }
    // `tell` lets the host hear of the value, and change it: the record gets what it leaves.
    void Edit(CellName cell, VARIANT& value, const std::function<void()>& tell);
    // `tell` lets the host hear of it, once the recordset is there.
    void SelectionChanged(const std::function<void()>& tell);
    void FocusChanged(const std::function<void()>& tell);
    void LeadBack();                                       // to the selected row, which somebody means again
    void EditorClosed(const std::function<void()>& tell);  // programs may read through the records as they hear of it
    void LaidOut();

private:
    class CPlace;
    // What the recordset tells meanwhile is our own doing, or that of others.
    enum class Doing { Nothing, Following, Moving, Loading };

    void ForgetItem(CWindowListItem&) override {}
    void ForgetAllItems() override {}
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void AfterColumnRemoved() override;  // the link ends with the last one
    void EditsEnded() override;
    void CellsAreTold(const std::vector<BarPlace>& before) override;

    void Disconnect();
    CUsersPlace::Left LeaveRows();
    void LookAgain();
    void ShowAll(std::optional<CRecordset> recordset);
    void Load(CRecordset& recordset);
    bool Return(const CUsersPlace::Left& left);
    void Settle(const CUsersPlace::Left& left, bool wasTyping);
    HITEM CurrentRow();  // of the record on which the recordset stands; 0 for none
    void Connect();

    std::optional<RecordField> FieldOf(CellName cell);
    void Put(const RecordField& field, const VARIANT& value);
    void AwaitEnd();
    void Write(EditedAct& act);
    void ShowWritten(EditedRecord& record, bool isRefused);

    void OnChange(RecordsetChange change);
    void Show(RecordsetChange change, CRecordset& recordset);
    bool FollowSelection();  // false where it rests until later
    bool MayGo();            // nothing is under way, and no record is being changed
    bool IsLedOn();          // by a program, since it was bound and came to rest
    bool IsSelected(const CWindowListItem* row) const;
    void HearNews();
    void WriteFollowers();
    void ShowAdded(CRecordset& recordset);
    void ShowChanged(CRecordset& recordset);
    void RemoveDeleted();
    void FollowMove(CRecordset& recordset);
    void LoadAgain(CRecordset& recordset);
    void Close();

    CWindowList& m_list;
    CChartBars& m_bars;
    std::optional<CRecordset> m_recordset;
    ComPtr<CRecordsetSink> m_sink;
    CRecordRows m_rows;
    std::vector<std::weak_ptr<CPlace>> m_places;  // that somebody still holds
    CRecordWriter m_writer;
    CUsersPlace m_user;
    Doing m_doing = Doing::Nothing;
    bool m_isWriting = false;
    bool m_isClosed = false;
    std::set<HITEM> m_written;  // whose records are being written
    // Where a loop begins or ends, while the selection stays with the user: hosts hear of it once the recordset is back
    // there.
    bool m_isResting = false;
    bool m_isReadInEvent = false;      // to the end, by a program that heard of the selection
    HITEM m_restingOn = 0;             // on whose record it stood when it was bound
    bool m_isTelling = false;          // of the selection
    bool m_isTellingFocus = false;     // of the row with the focus
    bool m_isReturning = false;        // to the user's row, once the records are read anew
    bool m_isOnNone = false;           // on a record without a row: none stays selected once the list is laid out
    HITEM m_leaving = 0;               // whose record is being deleted
    HITEM m_added = 0;                 // the row of one that isn't complete yet
    std::optional<CUndoBlock> m_step;  // all that is edited until it is written, or others change in a record
};
