// Finds what leads back to itself.
#pragma once

#include <vector>

struct ScheduleNet;

// Those that lead to each other in a ring get the same number; what they lead to has a lower one.
std::vector<int> NumberRings(const std::vector<std::vector<int>>& next);

// Bars that wait for each other, from the given one on; none when there are no such.
std::vector<int> FindRing(const ScheduleNet& net, int from);
