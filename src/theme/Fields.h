#pragma once

#include "platform/display/ProgressBar.h"
#include "platform/display/TextInput.h"

namespace kv {

/// A line for the player to write in. Its edge lights up while it has the focus.
class InputField : public TextInput {
public:
    explicit InputField(const std::string& prompt = "");
};

/// How far something has got: experience, downloads, hit points.
class StatusBar : public ProgressBar {
public:
    enum class Kind : u8 { GOLD, GREEN, BLUE, VIOLET };
    explicit StatusBar(Kind kind);
    void setValue(double value) override;

private:
    void showPictures();

    Kind m_kind;
};

}  // namespace kv
