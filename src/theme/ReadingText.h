#pragma once

#include <string>
#include <vector>

#include "platform/display/Layout.h"
#include "platform/display/Scroller.h"
#include "theme/Labels.h"

namespace kv {

/// A text to read, of any length: letters, rules, what a server has to say. What is too long for its size is
/// written smaller, down to letters that can still be read, and scrolls from there on.
///
///     part<ReadingText>().as(NAMED(txtContent)).at(482, 108).sized(676, 528)
class ReadingText : public Scroller {
public:
    explicit ReadingText(const std::string& text = "");

    /// Plain text, whatever it holds.
    void setText(const std::string& text) { m_text->setText(text); }
    /// Text in several colours, see `readMarkup`.
    void setMarkup(const std::string& markup) { m_text->setMarkup(markup); }
    /// Golden headings, each with what it stands for. They take the place of any other text.
    struct Chapter {
        std::string heading, text;
    };
    void setChapters(const std::vector<Chapter>& chapters);

    // The look.
    void setFontSize(double size);
    void setColour(Colour colour) { m_text->setColour(colour); }
    void setAlign(TextAlign align) { m_text->setAlign(align); }
    /// Where a text stands that doesn't fill the height.
    void setVerticalAlign(VerticalAlign align);
    /// The text itself, for those who write to a label.
    const std::shared_ptr<Label>& label() const { return m_text; }

protected:
    void arrange() override;

private:
    /// What the present size of the letters was found for.
    struct Fitted {
        std::string text;
        Size room;
        double size = 0;
        friend bool operator==(const Fitted&, const Fitted&) = default;
    };
    void fitLetters();

    std::shared_ptr<Node> m_page = std::make_shared<Node>();
    std::shared_ptr<Column> m_column = std::make_shared<Column>(30);
    std::shared_ptr<Label> m_text;
    double m_size = 32;
    Fitted m_fitted;
};

}  // namespace kv
