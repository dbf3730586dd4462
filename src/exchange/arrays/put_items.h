// Fills the list from an array of the host: each row of it is an item, and an array within it holds the children of the
// item before it.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include "model/handle_table.h"

struct IListView;

// A parent that isn't there stands for the root. Throws, with the text for the host, before anything is added.
void PutItems(IListView& list, const VARIANT& array, HITEM parent);
