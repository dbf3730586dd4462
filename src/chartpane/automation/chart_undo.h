// The members of Chart that take changes of bars and links back.
#pragma once

#include "bars/chart_model.h"
#include "bars/undo/undo_manager.h"
#include "chartpane/automation/chart_base.h"

namespace COM {

// Keeps no state: the calls go to the undo manager in the pane's model, questions through Read and
// orders through Call. Of the orders only Undo and Redo, by way of Replay, open a refresh scope
// here.
class CChartUndo : public virtual CChartBase {
public:
    // A VARIANT_BOOL is a number whose true is -1, so the comparison with 0 makes a plain bool of
    // it and takes a host's 1 for true as well.
    PROPERTY(VARIANT_BOOL, AllowUndoRedo, Manager().GetAllowUndoRedo(), Manager().SetAllowUndoRedo(value != 0), Nothing)
    PROPERTY(long, UndoRedoQueueLength, Manager().GetUndoRedoQueueLength(), Manager().SetUndoRedoQueueLength(value),
             Nothing)
    STDMETHODIMP get_CanUndo(VARIANT_BOOL* can) override {
        return Read(can, [&] { return Manager().CanUndo(); });
    }
    STDMETHODIMP get_CanRedo(VARIANT_BOOL* can) override {
        return Read(can, [&] { return Manager().CanRedo(); });
    }
    STDMETHODIMP Undo() override { return Replay(&CChartUndoRedoManager::Undo); }
    STDMETHODIMP Redo() override { return Replay(&CChartUndoRedoManager::Redo); }

    // By the number of a kind; all that was left out means every kind, and no limit.
    STDMETHODIMP get_UndoListAction(VARIANT kind, VARIANT count, BSTR* text) override {
        // With the kind left out and a count of 3 the manager is asked for (-1, 3).
        return Read(text, [&] { return Manager().UndoListAction(OrAll(kind), OrAll(count)); });
    }
    STDMETHODIMP get_RedoListAction(VARIANT kind, VARIANT count, BSTR* text) override {
        return Read(text, [&] { return Manager().RedoListAction(OrAll(kind), OrAll(count)); });
    }
    STDMETHODIMP UndoRemoveAction(VARIANT kind, VARIANT count) override {
        return Call([&] { Manager().UndoRemoveAction(OrAll(kind), OrAll(count)); });
    }
    STDMETHODIMP RedoRemoveAction(VARIANT kind, VARIANT count) override {
        return Call([&] { Manager().RedoRemoveAction(OrAll(kind), OrAll(count)); });
    }

    STDMETHODIMP GroupUndoRedoActions(long count) override {
        return Call([&] { Manager().GroupUndoRedoActions(count); });
    }
    STDMETHODIMP StartBlockUndoRedo() override {
        return Call([&] { Manager().StartBlockUndoRedo(); });
    }
    STDMETHODIMP EndBlockUndoRedo() override {
        return Call([&] { Manager().EndBlockUndoRedo(); });
    }

private:
    CChartUndoRedoManager& Manager() const { return Pane().Model().undoRedo; }
    // -1 is the fallback that the manager gets for what a host left out, for a kind and a count
    // alike.
    static long OrAll(const VARIANT& value) { return VariantToLong(CHostValue(value), -1); }

    // Takes the manager's method as a pointer, so that Undo and Redo cannot differ in how they are
    // guarded and refreshed.
    HRESULT Replay(void (CChartUndoRedoManager::*direction)()) {
        return Call([&] {
            // Has to stand before the replay: the scope then encloses all that the manager changes
            // and closes only when the lambda ends.
            const CRefreshScope refresh(Pane().Host().RefreshLock(), Refresh::Rows);
            (Manager().*direction)();
        });
    }
};

}  // namespace COM
