/*
 * Takes the caption's own markup from an HTML cell without a password character, and turns the
 * seen text of others into markup.
 */
#include "cells/caption_markup.h"

#include "appearance/caption/as_markup.h"
#include "model/cell.h"
#include "model/cell_caption.h"
#include "model/editor/password.h"
#include "platform/com/variant_text.h"

std::wstring CaptionAsMarkup(CWindowListCell& cell) {
    const bool hasMarkup = cell.GetValueFormat() == ovHTML && !PasswordCharOf(cell);
    return hasMarkup ? VariantToText(GetCaption(cell, true)) : AsMarkup(GetSeenText(cell));
}
