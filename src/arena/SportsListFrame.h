#pragma once

#include "platform/display/List.h"
#include "theme/C2DButton.h"

namespace kv {

/// A window of the arena that is one long list, with rows of `ROW`.
class SportsListFrame : public Layout {
public:
    static constexpr Size ROW{1120, 112};

    SportsListFrame(const std::string& title, const char* listName, const std::string& textWithoutRows);
    std::shared_ptr<List> list;
    std::shared_ptr<C2DButton> btnClose;
};

}  // namespace kv
