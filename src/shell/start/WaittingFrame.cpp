/*
 * Stops the touches meant for whatever lies beneath and, after a delay, shows a veil with an
 * animation and an optional text. What can be seen hangs on m_sign, whose alpha appear() and
 * vanish() change, while the frame itself goes on stopping events. Both methods share m_coming,
 * the running wait and fade, so that vanish() can call off an appear() that hasn't shown yet.
 */
#include "shell/start/WaittingFrame.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "net/Waiting.h"
#include "platform/motion/Motion.h"
#include "theme/Pictures.h"

namespace kv {

WaittingFrame::WaittingFrame() : Layout(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT) {
    // The wheel ends 30 below the middle (140 / 2 - 40), which leaves 14 to the band at 44.
    constexpr f64 DARKNESS = 0.2, WHEEL = 140;
    const auto veil = part<Box>(Colour(0x000000, DARKNESS)).sized(width(), height());
    const auto sign = part<Node>()
                          .as(m_sign, "")
                          .sized(width(), height())
                          .with({
                              veil,
                              part<C2DAnimClip>()
                                  .as(NAMED(busy))
                                  .sized(WHEEL, WHEEL)
                                  .at((width() - WHEEL) / 2, (height() - WHEEL) / 2 - 40),
                              part<C2DImage>(ui("public/band.png"))
                                  .as(NAMED(imgText))
                                  .anchored({.left = 480, .right = 480, .top = height() / 2 + 44})
                                  .high(74)
                                  .set(&Node::setVisible, false),
                              part<TextLabel>()
                                  .as(NAMED(lblText))
                                  .anchored({.left = 500, .right = 500, .top = height() / 2 + 56})
                                  .set(&Label::setAlign, TextAlign::CENTRE)
                                  .set(&Label::setShrinking, true),
                          });
    build({sign});
    vanish();
    setName("WaittingFrame");
    busy->loadAndPlay(ui("anim/waiting.anim"), 0);
    GUITools::bgScale(*veil.node());
    GUITools::windowScale(*this);
    setCursor(Cursor::ARROW);
    for (const EventType type : {EventType::PRESS, EventType::RELEASE, EventType::TAP, EventType::DOUBLE_TAP})
        keep(on(type, [](Event& event) { event.stop(); }));
    keep(on(EventType::KEY_DOWN, [](Event& event) {
        if (event.key == Key::ENTER) event.stop();
    }));
}

void WaittingFrame::appear() {
    // Dividing by 1000.0 rather than 1000 keeps fractions: 500 would become 0.5, not 0.
    m_coming = play(inOrder({wait(Waiting::UNNOTICED / 1000.0), fadeTo(m_sign, 1, 0.15)}));
}

void WaittingFrame::vanish() {
    // Ended first, or a pending fade would bring the sign back after its alpha is set to 0.
    m_coming.end();
    m_sign->setAlpha(0);
}

void WaittingFrame::setWaittingContent(const std::string& text) {
    lblText->setText(text);
    // The band is only the ground for the text; with an empty text it would be a bare stripe.
    imgText->setVisible(!text.empty());
}

}  // namespace kv
