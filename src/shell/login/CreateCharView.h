#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"
#include "theme/Labels.h"

namespace kv {

/// Two commanders to choose from. Of each there are two looks of the figure and two of the button.
class CreateCharFrame : public Layout {
public:
    CreateCharFrame();
    /// The chosen figure steps forward, the other one back.
    void choose(bool isBoy);

    std::shared_ptr<C2DBitmapImage> imgBg;
    std::shared_ptr<C2DImage> imgBoy, imgBoySelect, imgGirl, imgGirlSelect;
    std::shared_ptr<C2DImage> imgBtnBoyUnSelect, imgBtnBoySelect, imgBtnGirlUnSelect, imgBtnGirlSelect;
    std::shared_ptr<InputField> txtCharName;
    std::shared_ptr<TextLabel> txtInfomation;
    std::shared_ptr<C2DButton> btnCreateChar;

private:
    std::shared_ptr<Node> m_boy, m_girl;
    Subscription m_boyStep, m_girlStep;
};

/// A new account creates its commander: a name and a sex. The gate server judges the name, and what it says
/// is shown beneath it.
class CreateCharView : public Node {
public:
    static std::vector<std::string> largePictures();

    CreateCharView();
    void release() override;

private:
    void chooseSex(i32 sex);
    void create();
    void onRefused(u32 reason);

    std::shared_ptr<CreateCharFrame> m_frame;
    i32 m_sex = 0;
};

}  // namespace kv
