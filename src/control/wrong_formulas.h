// A formula that isn't understood counts as 0 in silence. Whoever develops a host hears of them all by turning on
// Debug.
#pragma once

struct ITrovel;
class CWindowList;

// Tells each as an error: where the host has set it, and what is wrong with it.
void TellWrongFormulas(ITrovel& control, CWindowList& list);
