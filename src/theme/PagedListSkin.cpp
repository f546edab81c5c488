/*
 * Joins a paged list and a strip of dots in one node and keeps the dots in step with the list. The
 * current page isn't stored but worked out from the scroll position, both for colouring the dots
 * and for the message sent when a touch scroll ends. Refreshing also adds or removes dots until
 * they match the item count.
 */
#include "theme/PagedListSkin.h"

#include <cmath>

#include "core/Send.h"
#include "theme/Pictures.h"

namespace kv {

// A density of 320 gives each dot a step of 32, 240 gives 24, and any other value 16.
PagedListSkin::PagedListSkin(Scroller::Direction direction, int density)
    : m_isHorizontal(direction == Scroller::Direction::HORIZONTAL),
      m_indicatorSize(density == 320 || density == 240 ? density / 10 : 16),
      m_list(std::make_shared<List>(direction)) {
    m_list->setPaged(true);
    m_list->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    m_pageIndicator->setTouch(Touch::NONE);
    add(m_list);
    add(m_pageIndicator);
    keep(m_list->on(EventType::UPDATE_COMPLETE, [this] { showDots(); }));
    keep(on(EventType::ADDED_TO_STAGE, [this] { showDots(); }));
    keep(m_list->scrolled.listen([this] { showDots(); }));
    keep(m_list->touchScrollEnded.listen([this] { Send::sendMessage(MsgType::LIST_PAGE_CHANGE, page()); }));
}

i32 PagedListSkin::page() const {
    const double position = m_isHorizontal ? m_list->scrollPosition().x : m_list->scrollPosition().y;
    const double extent = m_isHorizontal ? m_list->width() : m_list->height();
    // Rounds to the nearest page: with an extent of 1000, position 400 is page 0 and 700 is page
    // 1. A list without a size yet counts as page 0, which avoids dividing by zero.
    return extent > 0 ? i32(std::floor(position / extent + 0.5)) : 0;
}

void PagedListSkin::setSelectionColour(Colour colour) {
    m_selectionColour = colour;
    showDots();
}

void PagedListSkin::arrange() {
    Node::arrange();
    // Three pages at a step of 32 take 96, so in a width of 1000 the strip begins at 452.
    const double length = m_list->itemCount() * m_indicatorSize;
    if (m_isHorizontal)
        m_pageIndicator->setPosition(std::floor((width() - length) / 2), std::floor(height()));
    else
        m_pageIndicator->setPosition(std::floor(width() - 1.5 * m_indicatorSize),
                                     std::floor((height() - length) / 2));
}

void PagedListSkin::showDots() {
    // Must stay a reference to the live children: both loops end only because its size changes
    // with them.
    const auto& dots = m_pageIndicator->children();
    while (int(dots.size()) > m_list->itemCount())
        m_pageIndicator->remove(dots.back());
    while (int(dots.size()) < m_list->itemCount()) {
        const auto dot = std::make_shared<Picture>(ui("public/page_dot.png"));
        // A dot fills half its step, with a quarter free on either side: at a step of 32 the
        // second one begins at 40 and is 16 long.
        const double offset = double(dots.size()) * m_indicatorSize + m_indicatorSize / 4;
        dot->setSize(m_indicatorSize / 2, m_indicatorSize / 2);
        dot->setPosition(m_isHorizontal ? offset : m_indicatorSize / 4,
                         m_isHorizontal ? m_indicatorSize / 4 : offset);
        m_pageIndicator->add(dot);
    }
    for (std::size_t i = 0; i < dots.size(); ++i) {
        const bool isCurrent = i32(i) == page();
        // The cast relies on this method being the only one that fills the strip, and on its
        // adding nothing but Pictures.
        static_cast<Picture&>(*dots[i]).setTint(isCurrent ? m_selectionColour : Colour{0x000000});
        dots[i]->setAlpha(isCurrent ? 1 : 0.5);
    }
}

}  // namespace kv
