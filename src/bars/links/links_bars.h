// All links of the chart, by their keys.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/links/link_bars.h"
#include "bars/links/links_settings.h"
#include "model/observers.h"

class CChartBars;

// Who keeps references to links, or a record of their changes, is told here.
struct ILinkObserver {
    virtual ~ILinkObserver() = default;

    virtual void LinkAdded(CLinkBars& link) {}
    virtual void LinkRemoving(CLinkBars& link) {}  // by the host: it may want it back
    virtual void LinkRenamed(CLinkBars& link, const CVariant& before) {}
    // What is changed on a link between the two is one change.
    virtual void LinkUpdating(CLinkBars& link) {}
    virtual void LinkUpdated(CLinkBars& link) {}
    // Nobody may hold a pointer to the link after this, however it goes.
    virtual void ForgetLink(CLinkBars& link) {}
};

// A link goes with either of its bars, and follows a bar to another key or item.
class CLinksBars final : private IBarObserver {
public:
    explicit CLinksBars(CChartBars& bars);
    ~CLinksBars() override;

    LinksSettings settings;

    long GetCount() const { return static_cast<long>(m_links.size()); }
    CLinkBars* FindLink(const std::wstring& key) const;
    CLinkBars* GetFirst() const { return m_links.empty() ? nullptr : m_links.begin()->second.get(); }
    CLinkBars* GetNext(const std::wstring& key) const;  // null too when there is no such key
    // By a key, or by a mask as in "<A*>"; "<*>" is all of them.
    std::vector<CLinkBars*> CollectLinks(const std::wstring& keyOrMask) const;
    std::vector<CLinkBars*> LinksOf(const CItemBar& bar) const;  // in the order of their keys
    bool HasLinks(const CItemBar& bar) const { return m_ofBars.contains(&bar); }
    std::wstring NewKey() const;  // "Link1", or the next that is free

    // A link that has the key already joins the new bars and keeps all else. False without a key text.
    bool AddLink(const VARIANT& key, CItemBar& start, CItemBar& end);
    void RemoveLink(CLinkBars& link);  // its bars are no longer tied to each other
    void DropLink(CLinkBars& link);    // the link alone, which nobody may want back
    void RemoveLinksOf(const CItemBar& bar);
    void Clear();  // nobody may want them back, unless they go within a step

    CVariant GetProperty(CLinkBars& link, long property) const;
    // False when another link has the key that this one shall get.
    bool SetProperty(CLinkBars& link, long property, const VARIANT& value);

    void PutValues(CLinkBars& link, CLinkBars::Values values);  // all of them
    bool PutKey(CLinkBars& link, const VARIANT& key);           // false when another link has it
    // One that was removed, as it was. Null when another has its key now.
    CLinkBars* RestoreLink(unsigned number, const VARIANT& key, const CLinkBars::Values& values);

    CObservers<ILinkObserver>& Observers() { return m_observers; }

private:
    using Links = std::map<std::wstring, std::unique_ptr<CLinkBars>>;

    CLinkBars& MakeLink(const VARIANT& key, unsigned number);
    void Delete(CLinkBars& link);
    void Attach(CLinkBars& link);
    void Detach(CLinkBars& link);
    void AttachLoose();
    void NameBars(const CItemBar& bar);
    long GetGroupFlags(const CLinkBars& link) const;
    void GroupBars(CLinkBars& link, const VARIANT& flags);

    void BarAdded(CItemBar& bar) override { AttachLoose(); }
    void BarRemoving(CItemBar& bar) override { RemoveLinksOf(bar); }
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override { Clear(); }
    void KeyChanged(CItemBar& bar, const std::wstring& before) override { NameBars(bar); }
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override { NameBars(bar); }

    CChartBars& m_bars;
    IBarsOwner& m_owner;
    CObservers<ILinkObserver> m_observers;
    Links m_links;
    std::unordered_map<const CItemBar*, std::vector<CLinkBars*>> m_ofBars;
    std::unordered_set<CLinkBars*> m_loose;  // a bar that they name isn't there
};
