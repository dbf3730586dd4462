/*
 * Chooses a list's rows anew by its filters, or without them, and notifies the host just before
 * and just after.
 */
#include "listwindow/filter/filtering.h"

#include "listwindow/filter/filter_bar.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"

static void ChooseItems(CWindowList& list) {
    list.Notifications().OnFilterChanging();
    list.Model().filter.ChooseItems();
    list.Notifications().OnFilterChange();
}

void ApplyFilter(CWindowList& list) {
    list.FilterBar().Prompt().ForgetChange();
    list.Model().filter.TakeFilters();
    ChooseItems(list);
}

void ClearFilter(CWindowList& list) {
    CListFilter& filter = list.Model().filter;
    // Read before ClearFilters, so that rows are chosen again, and the host told, only if a filter
    // was shown.
    const bool wasShown = filter.IsShown();
    if (filter.isPromptShown) list.FilterBar().Prompt().SetText({});
    list.FilterBar().Prompt().ForgetChange();
    filter.ClearFilters();
    if (wasShown) ChooseItems(list);
}
