// Where the links of a bar lead.
#pragma once

#include <vector>

#include "bars/links/links_bars.h"

enum class LinkDirection { Outgoing, Incoming };
enum class LinkDepth { Direct, All };  // all follows the links onwards

// Each link and each bar once, in the order in which they are met. Outgoing links start at the bar; one that starts and
// ends there is no incoming one.
std::vector<CLinkBars*> CollectLinksOf(const CLinksBars& links, const CItemBar& bar, LinkDirection direction,
                                       LinkDepth depth);
std::vector<CItemBar*> CollectLinkedBars(const CLinksBars& links, const CItemBar& bar, LinkDirection direction,
                                         LinkDepth depth);
