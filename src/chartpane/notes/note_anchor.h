// The date in the chart that a note is tied to, and how the user ties it to another one.
#pragma once

#include "bars/notes/notes.h"

struct ScaleLayout;

DATE AnchorDateOf(const CNote& note, const ScaleLayout& scale);

// On the same bar, or in the same row. Bars without a length have only one date.
void TieToAnchor(CNotes& notes, CNote& note, DATE date);
