#pragma once

#include <memory>
#include <string>

#include "platform/display/Node.h"
#include "platform/display/Text.h"
#include "platform/display/Texture.h"

namespace kv {

/// A text. Without a size of its own it is as large as its text; touches go through it.
///
/// Line feeds begin a new line. All blanks are kept.
class Label : public Node {
public:
    explicit Label(std::string text = "");
    ~Label() override;

    /// Plain text, whatever it holds: names and texts of players belong here.
    void setText(std::string text);
    /// What is shown, without any markup.
    const std::string& text() const { return m_text; }

    const TextStyle& style() const { return m_style; }
    void setStyle(TextStyle style);
    void setFont(std::string family);
    void setFontSize(double size);
    void setBold(bool bold);
    void setColour(Colour colour);
    void setAlign(TextAlign align);
    void setVerticalAlign(VerticalAlign align);
    void setLineGap(double gap);
    void setLetterGap(double gap);
    void setOutline(Colour colour, double width);

    /// Breaks lines at the width that the label is given.
    void setWrapping(bool wrapping);
    /// Cuts what is too long for the label's size, and ends it with "…".
    void setEllipsis(bool ellipsis);
    /// Draws a text that is too large for the label's size smaller.
    void setShrinking(bool shrinking);

protected:
    void paint(Canvas& canvas) override;
    Size measure(std::optional<double> width) override;
    Rect paintedExtent() const override { return {0, 0, width(), height()}; }

private:
    struct Layout;

    template <class T>
    void change(T& value, T next);
    void textChanged();

    std::string m_text;
    TextStyle m_style;
    bool m_wrapping = false, m_ellipsis = false, m_shrinking = false;

    std::unique_ptr<Layout> m_layout;
    std::shared_ptr<Texture> m_texture;
    double m_textureScale = 0;
};

}  // namespace kv
