/*
 * Turns the flags and the number text of a tie into its fields and back, and turns a tie round.
 * Parse cuts up the text and leaves the rest to Make; GetFlags and GetNumbers go the other way. A
 * tie is stored as one bar sees it, and Reversed gives the partner's view of it.
 */
#include "bars/following/group_bar.h"

#include <algorithm>
#include <utility>

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "typelib/ovtrovel.h"

SGroupBarOption SGroupBarOption::Make(long flags, double interval, double oneLimit, double otherLimit) {
    return {.ignoreOriginalInterval = (flags & ovIgnoreOriginalInterval) != 0,
            .limitMin = (flags & (ovLimitIntervalMin | ovFlexibleInterval)) != 0,
            .limitMax = (flags & ovLimitIntervalMax) && !(flags & ovFlexibleInterval),
            .treatAsWorking = (flags & ovLimitIntervalTreatAsWorking) != 0,
            .interval = interval,
            .limitLow = std::min(oneLimit, otherLimit),
            .limitHigh = std::max(oneLimit, otherLimit)};
}

SGroupBarOption SGroupBarOption::Parse(long flags, const VARIANT& numbers) {
    const std::wstring text = VariantToText(numbers);
    double read[3] = {};
    size_t from = 0;
    // Numbers that the text lacks stay 0: "2" gives an interval of 2 and both limits 0.
    for (double& number : read) {
        if (from > text.size()) break;
        const size_t end = std::min(text.find(L';', from), text.size());
        number = VariantToNumber(CVariant(std::wstring_view(text).substr(from, end - from)));
        from = end + 1;
    }
    return Make(flags, read[0], read[1], read[2]);
}

long SGroupBarOption::GetFlags() const {
    long flags = 0;
    if (ignoreOriginalInterval) flags |= ovIgnoreOriginalInterval;
    // A lower limit alone goes out as ovFlexibleInterval, even if it came in as
    // ovLimitIntervalMin; Make reads both into the same fields.
    if (limitMin) flags |= limitMax ? ovLimitIntervalMin : ovFlexibleInterval;
    if (limitMax) flags |= ovLimitIntervalMax;
    if (treatAsWorking) flags |= ovLimitIntervalTreatAsWorking;
    return flags;
}

std::wstring SGroupBarOption::GetNumbers() const {
    return NumberToText(interval) + L';' + NumberToText(limitLow) + L';' + NumberToText(limitHigh);
}

SGroupBar::SGroupBar(bool startA, bool startB, double distance, const SGroupBarOption& options)
    : SGroupBarOption(options), startA(startA), startB(startB), distance(ignoreOriginalInterval ? 0 : distance) {}

SGroupBar SGroupBar::Reversed() const {
    SGroupBar reversed = *this;
    std::swap(reversed.startA, reversed.startB);
    std::swap(reversed.limitMin, reversed.limitMax);
    reversed.distance = -distance;
    reversed.interval = -interval;
    // Negating turns the order round, so the limits change places as well: 1 to 5 becomes -5 to
    // -1, with the low one still first.
    reversed.limitLow = -limitHigh;
    reversed.limitHigh = -limitLow;
    return reversed;
}
