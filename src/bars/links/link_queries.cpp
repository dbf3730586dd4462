/*
 * Walks breadth first from a bar over the links that CLinksBars files under each bar, keeps those
 * that run in the wanted direction, and takes from them the bars at their far ends.
 */
#include "bars/links/link_queries.h"

#include <unordered_set>

std::vector<CLinkBars*> CollectLinksOf(const CLinksBars& links, const CItemBar& bar, LinkDirection direction,
                                       LinkDepth depth) {
    std::vector<CLinkBars*> found;
    std::vector<const CItemBar*> bars{&bar};
    std::unordered_set<const CItemBar*> seen{&bar};
    for (size_t at = 0; at < bars.size(); at++) {
        for (CLinkBars* link : links.LinksOf(*bars[at])) {
            const bool isOutgoing = link->GetStartBar() == bars[at];
            if (!link->HasBars() || isOutgoing != (direction == LinkDirection::Outgoing)) continue;
            found.push_back(link);
            const CItemBar* other = link->GetOther(*bars[at]);
            // The start is in the set already and each bar enters it once, so a ring from A to B
            // and back to A ends.
            if (depth == LinkDepth::All && seen.insert(other).second) bars.push_back(other);
        }
    }
    return found;
}

std::vector<CItemBar*> CollectLinkedBars(const CLinksBars& links, const CItemBar& bar, LinkDirection direction,
                                         LinkDepth depth) {
    std::vector<CItemBar*> found;
    // The start isn't in here, so a ring finds it as well.
    std::unordered_set<const CItemBar*> seen;
    for (const CLinkBars* link : CollectLinksOf(links, bar, direction, depth)) {
        CItemBar* other = direction == LinkDirection::Outgoing ? link->GetEndBar() : link->GetStartBar();
        if (seen.insert(other).second) found.push_back(other);
    }
    return found;
}
