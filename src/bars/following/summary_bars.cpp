/*
 * Keeps the relation between a summary and the bars under it, as sets on both sides with the
 * children's dates beside them. Define and Undefine go through Join and Separate, tell the
 * observers and have the summary computed again. Join refuses a child that is the summary itself
 * or above it, so the relation never forms a ring.
 */
#include "bars/following/summary_bars.h"

#include "bars/chart_bars.h"

namespace {

// The chain may be as long as it likes.
bool IsAbove(CItemBar& bar, CItemBar& other) {
    if (!bar.IsSummary()) return &bar == &other;
    BarSet seen{&other};
    std::vector<CItemBar*> above{&other};
    // By index, as the vector grows during the walk; `seen` keeps a parent that is reached over
    // two ways from being walked twice.
    for (size_t next = 0; next < above.size(); next++) {
        if (above[next] == &bar) return true;
        for (CItemBar* parent : above[next]->SummaryParents()) {
            if (seen.insert(parent).second) above.push_back(parent);
        }
    }
    return false;
}

// Behind the child stands the colour of its summaries.
void RelationChanged(CItemBar& summary, CItemBar& child) {
    summary.LookAgain();
    child.LookAgain();
    child.GetChart().RefreshItem(child.GetItem());
}

}  // namespace

bool CSummaryBars::Join(CItemBar& summary, CItemBar& child) {
    if (child.SummaryParents().contains(&summary) || IsAbove(child, summary)) return false;
    // What needs memory comes first: neither may know the other alone.
    BarSet children{&child}, parents{&summary};
    BarSet& known = child.Need().parents;
    summary.Need().childDates.Add(child.GetDates());
    // Merging moves the nodes that are made already and allocates nothing, so from here on the
    // join can't stop halfway.
    summary.Need().children.merge(children);
    known.merge(parents);
    RelationChanged(summary, child);
    return true;
}

bool CSummaryBars::Define(CItemBar& summary, CItemBar& child) {
    const BarDates before = summary.GetDates();
    if (!Join(summary, child)) return false;
    const CChange step(m_chart.Steps());
    m_chart.Observers().Tell(&IBarObserver::SummaryDefined, summary, child, before);
    m_chart.Changes().UpdateSummaries({&summary});
    return true;
}

bool CSummaryBars::Undefine(CItemBar& summary, CItemBar& child) {
    if (!child.SummaryParents().contains(&summary)) return false;
    // Told while the child still belongs to the summary.
    m_chart.Observers().Tell(&IBarObserver::SummaryUndefining, summary, child);
    Separate(summary, child);
    m_chart.Changes().UpdateSummaries({&summary});
    return true;
}

void CSummaryBars::Separate(CItemBar& summary, CItemBar& child) {
    summary.Need().children.erase(&child);
    // Takes out the child's present dates, so childDates has to have followed each move of the
    // child.
    summary.Need().childDates.Remove(child.GetDates());
    child.Need().parents.erase(&summary);
    RelationChanged(summary, child);
}

std::vector<CItemBar*> CSummaryBars::ForgetBar(CItemBar& bar) {
    // Over a copy, because Separate erases from the set that is walked.
    for (CItemBar* child : BarSet(bar.SummaryChildren())) Separate(bar, *child);
    const std::vector<CItemBar*> parents(bar.SummaryParents().begin(), bar.SummaryParents().end());
    for (CItemBar* parent : parents) Separate(*parent, bar);
    return parents;
}

std::vector<CItemBar*> CSummaryBars::CollectMembers(const CItemBar& summary) {
    std::vector<CItemBar*> members(summary.SummaryChildren().begin(), summary.SummaryChildren().end());
    BarSet seen(members.begin(), members.end());
    for (size_t next = 0; next < members.size(); next++) {
        for (CItemBar* child : members[next]->SummaryChildren()) {
            // Two summaries under this one that share a child give three members, not four.
            if (seen.insert(child).second) members.push_back(child);
        }
    }
    return members;
}
