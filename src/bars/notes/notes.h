// All notes of the chart, by their keys.
#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/notes/note.h"
#include "model/observers.h"

class CChartBars;

// A note goes with its bar or its item, and follows a bar to another key or item.
class CNotes final : private IBarObserver, private IItemObserver {
public:
    explicit CNotes(CChartBars& bars);
    ~CNotes() override;

    bool areShown = true;
    long clipTo = ovNotesClipNone;  // NotesClipToEnum

    long GetCount() const { return static_cast<long>(m_notes.size()); }
    CNote* FindNote(const std::wstring& key);
    CNote* FindNoteOrPlace(const VARIANT& idOrPlace);  // a number below the count is a place in the order of the keys
    std::vector<CNote*> GetAll();                      // in that order
    std::vector<CNote*> NotesOf(const CWindowListItem& item) const;  // of its bars and its dates
    std::vector<CNote> CopyNotesOf(const CItemBar& bar) const;       // for Restore

    // One that has the ID already is tied anew and keeps its settings.
    CNote& TieToBar(const VARIANT& id, CItemBar& bar, const VARIANT& barKey);
    CNote& TieToDate(const VARIANT& id, CWindowListItem& item, DATE date);
    void MoveToDate(CNote& note, DATE date);  // one that is on a date
    // Of a bar that comes back. A note that got the ID meanwhile stays.
    void Restore(const std::vector<CNote>& notes, CItemBar& bar);
    void RemoveNote(const std::wstring& key);
    void Clear();

    void Changed() { m_owner.Repaint(); }  // whoever changes settings of a note calls it afterwards

private:
    using Notes = std::map<std::wstring, CNote>;

    CNote& Tie(const VARIANT& id, CWindowListItem& item, CItemBar* bar, CVariant tiedTo);
    std::vector<CNote*> NotesOf(const CItemBar& bar, const CWindowListItem& item) const;
    void Enter(CNote& note) { m_ofItems[note.m_item].push_back(&note); }
    void Leave(CNote& note);

    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;
    void KeyChanged(CItemBar& bar, const std::wstring& before) override;
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override;
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { Clear(); }

    CChartBars& m_bars;
    IBarsOwner& m_owner;
    Notes m_notes;
    std::unordered_map<const CWindowListItem*, std::vector<CNote*>> m_ofItems;
};
