#include "bars/automation/items_links.h"

#include "bars/links/links_bars.h"
#include "bars/selection/chart_selection.h"
#include "bars/undo/undo_manager.h"
#include "model/automation/host_array.h"
#include "platform/com/variant_text.h"

namespace COM {

namespace {

std::wstring KeyOf(const VARIANT& key) { return VariantToKey(CHostValue(key)); }
std::wstring NameOfEnd(HITEM item, const VARIANT& key) {
    return item ? std::to_wstring(item) + L", " + KeyOf(key) : KeyOf(key);
}
CVariant KeyValueOf(const CLinkBars* link) { return link ? link->GetKeyValue() : CVariant(); }

}  // namespace

CItemBar* CItemsLinks::FindEnd(HITEM item, const VARIANT& key) const {
    return item ? FindBar(item, key) : Bars().Index().Find(KeyOf(key), 0);
}

HRESULT CItemsLinks::AddLink(VARIANT key, HITEM startItem, VARIANT startBar, HITEM endItem, VARIANT endBar) {
    return ChangePlan({startItem, endItem}, startBar, [&] {
        CItemBar* start = FindEnd(startItem, startBar);
        if (!start) return FailAsMissing(E_FAIL, NameOfEnd(startItem, startBar));
        CItemBar* end = FindEnd(endItem, endBar);
        if (!end) return FailAsMissing(E_FAIL, NameOfEnd(endItem, endBar));
        return Chart().links.AddLink(CHostValue(key), *start, *end) ? S_OK : E_FAIL;
    });
}

HRESULT CItemsLinks::RemoveLink(VARIANT key) {
    return ChangePlan({0}, key, [&] {
        const CChange selected(Chart().selection.Changes());
        if (CLinkBars* link = Chart().links.FindLink(KeyOf(key))) Chart().links.RemoveLink(*link);
    });
}

HRESULT CItemsLinks::RemoveLinksOf(HITEM item, VARIANT barKey) {
    return ChangePlan({item}, barKey, [&] {
        const CChange selected(Chart().selection.Changes());
        const CRefreshScope refresh(List().RefreshLock());
        if (const CItemBar* bar = FindBar(item, barKey)) Chart().links.RemoveLinksOf(*bar);
    });
}

HRESULT CItemsLinks::ClearLinks() {
    return ChangePlan({0}, CVariant(), [&] {
        const CChange selected(Chart().selection.Changes());
        Chart().links.Clear();
    });
}

HRESULT CItemsLinks::get_Link(VARIANT key, LinkPropertyEnum property, VARIANT* value) {
    if (!value) return E_POINTER;
    return Call([&] {
        CLinksBars& links = Chart().links;
        const std::wstring name = KeyOf(key);
        CLinkBars* link = links.FindLink(name);
        if (property == ovLinksCount) {
            const auto count = name.empty() ? links.GetCount() : links.CollectLinks(name).size();
            Answer(value, CVariant(static_cast<long>(count)));
        } else if (link) {
            Answer(value, links.GetProperty(*link, property));
        } else if (property == ovLinkKey) {
            Answer(value, CVariant(L""));
        } else {
            return E_POINTER;
        }
        return S_OK;
    });
}

HRESULT CItemsLinks::put_Link(VARIANT key, LinkPropertyEnum property, VARIANT value) {
    return Call([&] {
        CLinksBars& links = Chart().links;
        const CRefreshScope refresh(List().RefreshLock());
        const CChange step(Bars().Steps());
        bool isChanged = false;
        for (CLinkBars* link : links.CollectLinks(KeyOf(key))) {
            if (!link->IsRemoved() && links.SetProperty(*link, property, value)) isChanged = true;
        }
        return isChanged ? S_OK : E_POINTER;
    });
}

HRESULT CItemsLinks::get_FirstLink(VARIANT* key) {
    return Read(key, [&] { return KeyValueOf(Chart().links.GetFirst()); });
}

HRESULT CItemsLinks::get_NextLink(VARIANT key, VARIANT* next) {
    return Read(next, [&] { return KeyValueOf(Chart().links.GetNext(KeyOf(key))); });
}

HRESULT CItemsLinks::get_StartUpdateLink(VARIANT key, long* update) {
    if (!update) return E_POINTER;
    return Call([&] {
        if (CLinkBars* link = Chart().links.FindLink(KeyOf(key))) *update = Chart().undoRedo.StartUpdate(*link);
    });
}

HRESULT CItemsLinks::EndUpdateLink(long update) {
    return Call([&] { Chart().undoRedo.EndUpdate(update); });
}

HRESULT CItemsLinks::get_SelectedObjects(SelectObjectsEnum objects, VARIANT* answer) {
    return Read(answer, [&] {
        if (!objects) return CVariant();
        const std::vector<std::wstring> names = Chart().selection.GetNames(objects);
        if (objects & ovSelectSingleObject) return CVariant(names.empty() ? std::wstring_view() : names.front());
        return MakeArray(std::vector<CVariant>(names.begin(), names.end()));
    });
}

}  // namespace COM
