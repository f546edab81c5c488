#pragma once

#include "commander/CharInfoRightFrame.h"
#include "commander/MeterialProxy.h"
#include "commander/OneShotClips.h"
#include "player/PackageItemModel.h"

namespace kv {

struct ConsumeLevelTemplate;

/// The bench on which a piece of the commander's equipment gets better: what it is and what it becomes, how
/// its attributes change, and what that costs.
class CharEquipImproveFrame : public Layout {
public:
    std::shared_ptr<BagItemFrame> frmItem, frmResultItem, frmGold;
    std::shared_ptr<MeterialFrame> frmMeterial1, frmMeterial2;
    std::shared_ptr<NumLabel> lblGold;
    std::shared_ptr<TextLabel> lblSelectTip, lblMeterial, lblFull;
    std::shared_ptr<C2DButton> btnImprove, btnRule;
    std::vector<std::shared_ptr<OneChangePropertyFrame>> properties;

protected:
    struct Places {
        f64 meterial1, meterial2, gold;
        Rect selectTip;
    };
    CharEquipImproveFrame(const std::string& action, const std::string& full, const Places& places);
};

/// What advancing and enhancing have in common. A press lets the bench charge; when it has, the request goes
/// out for the piece that lay there at the press. How it went is shown over the whole panel, whatever tab is
/// open.
class CharEquipImproveProxy : public CharInfoTab {
public:
    void release() override;
    std::shared_ptr<Node> frame() const override { return m_frame; }
    void refreshSelectEquip() override;

protected:
    CharEquipImproveProxy(std::shared_ptr<CharEquipImproveFrame> frame, const std::shared_ptr<Node>& panel);

    /// What the next step costs; nothing when there is none.
    virtual const ConsumeLevelTemplate* costOf(const ITEM_INSTANCE& item) const = 0;
    /// Shows both sides of the bench. Without a cost the piece can't get any better.
    virtual void showChange(const ITEM_INSTANCE& item, const ConsumeLevelTemplate* cost) = 0;
    virtual void showNothing() = 0;
    virtual void request(const std::string& itemUuid) = 0;

    void showItems(u32 itemId, i32 level, u32 nextId, i32 nextLevel);
    void playSuccess(ResFile word, ResFile sound);
    void playFailure();

    Subscriptions m_subscriptions;

private:
    static ItemPtr chosenItem();
    void showCost(const ConsumeLevelTemplate* cost);
    void showGold();
    void improve();
    void sendFor(const std::string& itemUuid);

    std::shared_ptr<CharEquipImproveFrame> m_frame;
    BagItemFrameProxy m_proxyItem, m_proxyResult, m_proxyGold;
    MeterialProxy m_proxyMeterial1, m_proxyMeterial2;
    OneShotClips m_clips;
};

class CharEquipUpgradeFrame : public CharEquipImproveFrame {
public:
    CharEquipUpgradeFrame();
};

/// Advances a piece to its next form. That can't fail.
class CharEquipUpgradeProxy : public CharEquipImproveProxy {
public:
    explicit CharEquipUpgradeProxy(const std::shared_ptr<Node>& panel)
        : CharEquipUpgradeProxy(std::make_shared<CharEquipUpgradeFrame>(), panel) {}

private:
    CharEquipUpgradeProxy(const std::shared_ptr<CharEquipUpgradeFrame>& frame,
                          const std::shared_ptr<Node>& panel);
    const ConsumeLevelTemplate* costOf(const ITEM_INSTANCE& item) const override;
    void showChange(const ITEM_INSTANCE& item, const ConsumeLevelTemplate* cost) override;
    void showNothing() override {}
    void request(const std::string& itemUuid) override;

    std::shared_ptr<CharEquipUpgradeFrame> m_frmUpgrade;
};

class CharEquipEnhanceFrame : public CharEquipImproveFrame {
public:
    CharEquipEnhanceFrame();
    std::shared_ptr<TextLabel> lblEnhenceRate, lblBlessValue;
    std::shared_ptr<Node> grpBless;
    std::shared_ptr<C2DImage> imgEnhenceBar;
};

/// Raises the level of a piece. Failures fill its blessing.
class CharEquipEnhanceProxy : public CharEquipImproveProxy {
public:
    explicit CharEquipEnhanceProxy(const std::shared_ptr<Node>& panel)
        : CharEquipEnhanceProxy(std::make_shared<CharEquipEnhanceFrame>(), panel) {}

private:
    CharEquipEnhanceProxy(const std::shared_ptr<CharEquipEnhanceFrame>& frame,
                          const std::shared_ptr<Node>& panel);
    const ConsumeLevelTemplate* costOf(const ITEM_INSTANCE& item) const override;
    void showChange(const ITEM_INSTANCE& item, const ConsumeLevelTemplate* cost) override;
    void showNothing() override;
    void showChance(const ITEM_INSTANCE& item, const ConsumeLevelTemplate& cost);
    void request(const std::string& itemUuid) override;

    std::shared_ptr<CharEquipEnhanceFrame> m_frmEnhance;
};

}  // namespace kv
