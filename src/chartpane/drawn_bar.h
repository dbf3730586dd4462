// The bar that the host is drawing right now, in the events that let it.
#pragma once

#include "bars/draw_part.h"
#include "bars/item/item_bar.h"

class CDrawnBar final : public IDrawPartProvider {
public:
    HITEM Item() const { return m_item; }  // 0 while no bar is drawn so
    const CVariant& Key() const { return m_key; }

    // The events that follow are about it, until it is drawn.
    IDrawPartProvider& Begin(const CItemBar& bar, IDrawPartProvider& host) {
        m_item = bar.GetItem().GetHandle();
        m_key = CVariant(bar.GetKey());
        m_host = &host;
        return *this;
    }

private:
    bool BeforeDrawPart(DrawPartEnum part, HDC dc, RECT& rect) override {
        return m_host->BeforeDrawPart(part, dc, rect);
    }
    void AfterDrawPart(DrawPartEnum part, HDC dc, const RECT& rect) override {
        m_host->AfterDrawPart(part, dc, rect);
        m_item = 0;
        m_key = {};
    }

    HITEM m_item = 0;
    CVariant m_key;
    IDrawPartProvider* m_host = nullptr;
};
