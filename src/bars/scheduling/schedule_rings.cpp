/*
 * Two depth-first searches that keep their own stacks instead of recursing, so the depth of a plan
 * doesn't burden the call stack. One numbers the nodes of a plain index graph by the ring they lie
 * in; the other walks the groups of a net along their followers and stops at the first ring it
 * meets. Neither keeps anything between calls.
 */
#include "bars/scheduling/schedule_rings.h"

#include <algorithm>
#include <utility>

#include "bars/scheduling/schedule_net.h"

// A node that is in no ring gets a number of its own. With 0 to 1, 1 to 2 and 2 to 1, nodes 1 and
// 2 close first and get 0, then node 0 gets 1.
std::vector<int> NumberRings(const std::vector<std::vector<int>>& next) {
    const size_t count = next.size();
    std::vector<int> numbers(count, -1), found(count), earliest(count), open, path;
    std::vector<size_t> done(count);
    int steps = 0, rings = 0;
    for (size_t first = 0; first < count; first++) {
        if (!found[first]) path.push_back(static_cast<int>(first));
        while (!path.empty()) {
            const int at = path.back();
            if (!found[at]) {
                found[at] = earliest[at] = ++steps;
                open.push_back(at);
            }
            if (done[at] < next[at].size()) {
                const int to = next[at][done[at]++];
                if (!found[to]) {
                    path.push_back(to);
                } else if (numbers[to] == -1) {
                    // A node that has its number is in a closed ring and can't lead back here, so
                    // it must not count.
                    earliest[at] = std::min(earliest[at], found[to]);
                }
                continue;
            }
            path.pop_back();
            if (!path.empty()) earliest[path.back()] = std::min(earliest[path.back()], earliest[at]);
            // It reaches an earlier node, so it waits in open until that one's ring is closed.
            if (earliest[at] != found[at]) continue;
            for (int member = -1; member != at; numbers[member] = rings) {
                member = open.back();
                open.pop_back();
            }
            rings++;
        }
    }
    return numbers;
}

std::vector<int> FindRing(const ScheduleNet& net, int from) {
    enum : char { New, Open, Done };
    std::vector<char> state(net.groups.size(), New);
    struct Step {
        int group;
        std::vector<std::pair<int, int>> next;  // a bar of the group, and the group that follows it
    };
    std::vector<Step> path;
    const auto enter = [&](int group) {
        state[group] = Open;
        Step step{group, {}};
        for (int member : net.groups[group]) {
            for (const ScheduleRelation& follower : net.bars[member].followers) {
                step.next.push_back({member, net.bars[follower.bar].group});
            }
        }
        path.push_back(std::move(step));
    };
    enter(net.bars[from].group);
    while (!path.empty()) {
        if (path.back().next.empty()) {
            state[path.back().group] = Done;
            path.pop_back();
            continue;
        }
        const int next = path.back().next.back().second;
        // A follower in the same group is met here too, and gives a ring of one bar.
        if (state[next] == Open) {
            std::vector<int> ring;
            for (auto at = path.rbegin();; ++at) {
                // The last entry of a step is the one being followed. With A to B to C to B, the
                // walk back stops at B and leaves out A.
                ring.push_back(at->next.back().first);
                if (at->group == next) break;
            }
            std::reverse(ring.begin(), ring.end());
            return ring;
        }
        if (state[next] == New) {
            // The entry stays while its group is searched, since a ring is read from it; the next
            // look finds the group done and drops it.
            enter(next);
        } else {
            path.back().next.pop_back();
        }
    }
    return {};
}
