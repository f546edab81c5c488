#pragma once

#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// Begins a part of a panel, with a thin line up to its right edge:
///
///     part<SectionTitle>("装备属性").at(60, 240).wide(824)
class SectionTitle : public Node {
public:
    explicit SectionTitle(const std::string& text = "");
    void setText(const std::string& text) { m_text->setText(text); }

protected:
    void arrange() override;

private:
    std::shared_ptr<TextLabel> m_text;
    std::shared_ptr<Box> m_line = std::make_shared<Box>(Colour{0x5b8aa5, 0.6});
};

/// The word of a result, on its ribbon: 900 x 230.
class TitleRibbon : public Node {
public:
    enum class Kind : u8 { WON, LOST };
    TitleRibbon(Kind kind, const std::string& text);
};

}  // namespace kv
