#pragma once

#include "platform/display/TextField.h"

namespace kv {

/// One line that the player writes. The Enter key sends ENTER. A text that is too long scrolls.
class TextInput : public TextField {
public:
    TextInput();
    /// Shows dots, and copies nothing.
    void setPassword(bool password) { m_text->setSecret(password); }

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;
    bool takesLineFeeds() const override { return false; }
    void revealCaret() override;

private:
    double m_scrolled = 0;
};

}  // namespace kv
