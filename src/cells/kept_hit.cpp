/*
 * Keeps a hit by handles and a shared column, and looks these up again before the hit is used.
 */
#include "cells/kept_hit.h"

#include "appearance/caption/html_element.h"
#include "model/columns.h"
#include "model/items.h"

CKeptHit::CKeptHit(const HitInfo& hit) : m_hit(hit) {
    if (hit.item) m_item = hit.item->GetHandle();
    if (!hit.cell) return;
    m_cell = hit.cell->GetHandle();
    // A hit with a cell must have its item too, as the columns are reached through it.
    m_column = hit.item->GetItems().GetColumns().Share(hit.column);
    m_isColumnSeen = m_column && m_column->visible;
}

std::optional<HitInfo> CKeptHit::Find(CWindowListItems& items) const {
    HitInfo now = m_hit;
    now.item = m_item ? items.FindItem(m_item) : nullptr;
    now.cell = m_cell ? items.FindCell(m_cell) : nullptr;
    // Fails only if something that was there is gone; what was missing from the start may stay
    // missing.
    if (!now.item != !m_item || !now.cell != !m_cell) return std::nullopt;
    if (now.item && !IsSeen(*now.item)) return std::nullopt;
    if (m_column) {
        if (!m_column->GetColumns() || (m_isColumnSeen && !m_column->visible)) return std::nullopt;
        now.column = m_column->GetIndex();
    }
    return now;
}

bool CKeptHit::Matches(const HitInfo& hit) const {
    if (!hit.cell || hit.cell->GetHandle() != m_cell) return false;
    // Without a link in the kept hit, any place in the same cell matches.
    return !m_hit.link || (hit.link && hit.link->id == m_hit.link->id);
}
