#pragma once

#include "platform/display/List.h"

namespace kv {

/// A list whose rows are whole pages, with a dot for each page: beneath a list that pages sideways, at the
/// right edge of one that pages downwards. LIST_PAGE_CHANGE tells the page each time the player has scrolled.
class PagedListSkin : public Node {
public:
    /// `density` of the screen, in dots per inch: 160, 240 or 320. The dots grow with it.
    explicit PagedListSkin(Scroller::Direction direction, int density = 320);

    const std::shared_ptr<List>& list() const { return m_list; }
    /// Of the page that fills most of the view. The first one is 0.
    i32 page() const;
    void setSelectionColour(Colour colour);

protected:
    void arrange() override;

private:
    void showDots();

    bool m_isHorizontal;
    double m_indicatorSize;
    Colour m_selectionColour{0x69e4ff};
    std::shared_ptr<List> m_list;
    std::shared_ptr<Node> m_pageIndicator = std::make_shared<Node>();
};

}  // namespace kv
