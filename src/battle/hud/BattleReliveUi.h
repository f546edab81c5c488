#pragma once

#include "battle/hud/HudParts.h"

namespace kv {

struct NotifyBuyLifeInfo;
struct NotifyEndOnHand;

/// How many lives the own tank has left.
class BattleLifeUi : public HudPart {
public:
    BattleLifeUi();
    void placeOn(const HudSizes& stage) override;
    void makeWayFor(const Rect& place, f64 seconds) override {
        makeWay(*this, covers(*this, place), seconds);
    }

private:
    void refresh();

    std::shared_ptr<Label> m_lifeText;
};

/// While the own tank is lost: when it comes back, and what it costs to have it back at once. Hidden
/// otherwise. Its origin is the middle of its upper edge.
class BattleReliveUi : public HudPart {
public:
    BattleReliveUi();
    void placeOn(const HudSizes& stage) override;

    /// What a tap on the button does. Nothing while there is none that can be pressed.
    void buyLife();

private:
    /// `text` says for what the seconds are.
    void wait(i64 seconds, const std::string& text, bool withButton);
    void show(bool withButton);
    void hide();

    void offer(const NotifyBuyLifeInfo& offer);
    void setOffer(const std::string& tip, bool canBuy);
    void setTip(const std::string& tip);
    void onEndOfOffer(const NotifyEndOnHand& notice);

    std::shared_ptr<Label> m_txtCountDown, m_txtTip;
    std::shared_ptr<Picture> m_tipPlate;  ///< hangs from the button, as wide as what stands on it
    std::shared_ptr<HudButton> m_btnBuyLife;
    i32 m_buyLifeCoinType = 0;  ///< COIN_TYPE
    bool m_canBuy = false;
    Subscription m_countDown, m_pulse, m_growth;
};

}  // namespace kv
