#pragma once

#include "platform/display/Scroller.h"
#include "platform/display/TextField.h"

namespace kv {

/// A text of many lines, which wraps and scrolls. Without a height of its own it is as high as its text.
///
/// It begins as something to read, which a drag scrolls. In one that is editable a drag selects, and the
/// wheel and the caret scroll.
class TextArea : public TextField {
public:
    explicit TextArea(std::string text = "");
    void setEditable(bool editable) override;
    const std::shared_ptr<Scroller>& scroller() const { return m_scroller; }

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;
    bool takesLineFeeds() const override { return true; }
    void revealCaret() override { m_scroller->reveal(m_text->caretPlace()); }

private:
    std::shared_ptr<Scroller> m_scroller = std::make_shared<Scroller>();
};

}  // namespace kv
