#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

// What a small window says, above its buttons: the text, and the panel beneath it.
Part<C2DImage> boxPanel();
Part<ReadingText> boxText(const std::string& text = "");

/// A text to confirm. It may also be closed with the cross at the corner.
class MessageBoxFrame : public Layout {
public:
    MessageBoxFrame();
    std::shared_ptr<ReadingText> txtContent;
    std::shared_ptr<C2DButton> btnConfirm, btnClose;
};

/// A question with two answers.
class AskBoxFrame : public Layout {
public:
    AskBoxFrame();
    std::shared_ptr<ReadingText> txtContent;
    std::shared_ptr<C2DButton> btnConfirm, btnCancel;
};

/// Gives the common boxes these layouts. Called once, at the start.
void dressMessageBoxes();

}  // namespace kv
