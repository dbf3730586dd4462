/*
 * Passes a change of bar types on as a Scale refresh and finds their icons in the host's look.
 */
#include "chartpane/bar_types_of_pane.h"

#include "appearance/look.h"
#include "chartpane/chart_host.h"
#include "platform/drawing/icon_list.h"
#include "platform/refresh.h"

void CBarTypesOfPane::BarTypesChanged() { const CRefreshScope painted(m_host.RefreshLock(), Refresh::Scale); }
CIcon CBarTypesOfPane::IconOf(const VARIANT& icon) { return m_host.Look().Icons().FindIcon(icon); }
