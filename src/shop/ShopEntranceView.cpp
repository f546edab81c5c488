/*
 * Shows a street of four shops and opens the one that is tapped. Two of them, the diamond mall and
 * the public store, have fixed handlers; the other two are merchants, whose rules stand in the
 * MERCHANTS table. showMerchants applies the rules to the look of the cards, at the start and
 * again when VIP points, flags or the server time change. visit asks them afresh on a tap and
 * opens the store, offers to unlock it or gives a hint.
 */
#include "shop/ShopEntranceView.h"

#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"
#include "shell/ShellNeeds.h"
#include "shop/StreetLights.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"

namespace kv {

namespace {

void openStore(i32 storeType) {
    CWindowManager::getInstance().openWindow(WindowId::UI_SHOP, storeType);
}

/// Whoever hasn't got through the second chapter has nothing to buy there yet.
void visitPublicStore() {
    // A stage that isn't in the tables counts as passed, so a gap in the data doesn't lock players
    // out.
    const auto* stage = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 2, 5);
    if (!stage || shellNeeds().isMapPassed(stage->nMapId))
        openStore(STORE_TYPE::STORE_PUBLIC);
    else
        tellPlayer(GameText::UI_TEXT_74);
}

// The type serves directly as an index into SHOP_CARD_IMG and isn't checked, so a new store type
// needs a picture at its own place there.
std::string storePicture(i32 storeType) {
    return ResPath::IMG_SHOP_STATE_SOURCT_PATCH + ResPath::SHOP_CARD_IMG[std::size_t(storeType)];
}

}  // namespace

// ---- the layouts

ShopEntranceRender::ShopEntranceRender(const Shop& shop) : Layout(363, 567) {
    // Builds the file name from picture and colour: awning with violet gives
    // shop/awning_violet.png. A new colour therefore needs two files, one for stall_light and one
    // for awning.
    const auto coloured = [&](const char* picture) {
        return part<C2DImage>(ui(fmt::format("shop/{}_{}.png", picture, shop.awning)));
    };
    build({
        coloured("stall_light").at(-43, 523).sized(450, 124).touch(Touch::NONE),
        part<C2DImage>(shop.picture).at(7, 7).sized(349, 553),
        part<DialogBackground>(dialog7).filling(),
        coloured("awning").as(NAMED(imgAwning)).at(-24, -64),
        part<TextLabel>(shop.title)
            .at(20, 364)
            .sized(323, 60)
            .set(&Label::setFontSize, 46)
            .set(&Label::setColour, 0xfffaf0)
            .set(&Label::setOutline, 0x0a1220, 3)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<ReadingText>(shop.desc)
            .at(32, 428)
            .sized(299, 118)
            .touch(Touch::NONE)
            .set(&ReadingText::setFontSize, 26)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&ReadingText::setAlign, TextAlign::CENTRE),
    });
}

// Drains most of the colour from a closed card; an empty set of filters brings it back. Taps are
// left alone, as visit has an answer for closed merchants too.
void ShopEntranceRender::setClosed(bool isClosed) {
    setFilters(isClosed ? Filters{GpuStageTool::getSaturationMatrix(-0.9)} : Filters{});
}

ShopEntranceFrame::ShopEntranceFrame() : Layout(1920, 1080) {
    constexpr f64 TOP = 342;
    using namespace STORE_TYPE;
    // Takes the x of the middle and steps back 130 to the left edge, so 504 is placed at 374. The
    // middles lie in the gaps between the cards: the first card ends at 94 + 363 = 457 and the
    // second begins at 551, halfway between which is 504.
    const auto wares = [](const char* file, f64 middle) {
        return part<C2DImage>(ui(file)).at(middle - 130, 860).touch(Touch::NONE);
    };
    const auto shop = [](f64 x, const ShopEntranceRender::Shop& its) {
        return part<ShopEntranceRender>(its).at(x, TOP);
    };
    // Lanterns, wares and cards share grpStreet so that the window can shift them together, while
    // the background and the bar at the edge stay where they are.
    build({
        shopStreet(),
        part<Node>()
            .as(NAMED(grpStreet))
            .with({
                streetLantern({46, 440}, 2.6),
                streetLantern({504, 500}, 2.2),
                streetLantern({961, 560}, 2.9),
                streetLantern({1418, 500}, 2.4),
                streetLantern({1874, 440}, 2.7),
                wares("shop/wares_crate.png", 504),
                wares("shop/wares_coins.png", 962),
                wares("shop/wares_gems.png", 1420),
                shop(94, {GameText::DIAMOND_SHOP_TITLE, GameText::DIAMOND_SHOP_DESC,
                          ResPath::DIAMOND_SHOP_CARD_IMG, "violet"})
                    .as(NAMED(csvDiamondShop)),
                shop(551, {GameText::SHOP_TITLE1, GameText::SHOP_DESC1, storePicture(STORE_PUBLIC), "teal"})
                    .as(NAMED(csvPublicShop)),
                shop(1007,
                     {GameText::SHOP_TITLE2, GameText::SHOP_DESC2, storePicture(STORE_GOLDENVIP), "red"})
                    .as(NAMED(csvRoveShop)),
                shop(1464,
                     {GameText::SHOP_TITLE3, GameText::SHOP_DESC3, storePicture(STORE_EXPEDITION), "gold"})
                    .as(NAMED(csvTreasureShop)),
            }),
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
}

// ---- the window

/// The rules by which a merchant opens, and what is said while he is away.
struct ShopEntranceView::Merchant {
    // A pointer to member, not to a card: the table is static, whereas the cards belong to the
    // frame of one window.
    std::shared_ptr<ShopEntranceRender> ShopEntranceFrame::*card;
    i32 storeType;
    // Asked through functions at the moment of use, because the answers can change while the
    // window is open.
    bool (*isOpen)();
    bool (*isShown)();
    bool (*canUnlock)();
    // References, so whatever they are bound to must last as long as the table.
    const std::string &unlockQuestion, &hint;
};
// The diamond shop's card isn't listed, although the VipTool names speak of diamonds: those rules
// belong to the csvRoveShop and csvTreasureShop cards. A further row gets its look and its tap
// handler from the loops below, without other changes there.
const ShopEntranceView::Merchant ShopEntranceView::MERCHANTS[] = {
    {&ShopEntranceFrame::csvRoveShop, STORE_TYPE::STORE_GOLDENVIP, &VipTool::isDiamondShopOpen,
     &VipTool::isDiamondShopShow, &VipTool::isDiamondForeverOpen, GameText::SHOP_TIP5, GameText::SHOP_TIP7},
    {&ShopEntranceFrame::csvTreasureShop, STORE_TYPE::STORE_EXPEDITION, &VipTool::isVIPDiamondShopOpen,
     &VipTool::isVIPDiamondShopShow, &VipTool::isVIPDiamondForeverOpen, GameText::SHOP_TIP6,
     GameText::SHOP_TIP8},
};

ShopEntranceView::ShopEntranceView() : CModalWindow(false) {
    constexpr f64 ROOM_OF_ONE = 250;
    showInMiddle(m_frmEntrance);
    showMerchants();
    // Must come after showMerchants, which decides whether the last card is visible. Without it
    // the three others span 94 to 1370; moved by 250 they span 344 to 1620, nearer the middle of
    // the 1920 wide frame.
    if (!m_frmEntrance->csvTreasureShop->isVisible()) m_frmEntrance->grpStreet->setX(ROOM_OF_ONE);
    const std::initializer_list<std::shared_ptr<ShopEntranceRender>> SHOPS{
        m_frmEntrance->csvDiamondShop, m_frmEntrance->csvPublicShop, m_frmEntrance->csvRoveShop,
        m_frmEntrance->csvTreasureShop};
    comeIn({SHOPS.begin(), SHOPS.end()});
    for (const auto& shop : SHOPS)
        unroll(shop->imgAwning);
    glitter(*m_frmEntrance->csvDiamondShop, {{120, 190}, {232, 176}, {176, 236}}, 1.6);

    keep(m_frmEntrance->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmEntrance->csvDiamondShop->on(
        EventType::TAP, [] { CWindowManager::getInstance().openWindow(WindowId::UI_DIAMOND_MALL); }));
    keep(m_frmEntrance->csvPublicShop->on(EventType::TAP, visitPublicStore));
    // The captured reference points into the static table, so it stays valid for as long as the
    // handler may run.
    for (const Merchant& merchant : MERCHANTS)
        keep(((*m_frmEntrance).*merchant.card)->on(EventType::TAP, [this, &merchant] { visit(merchant); }));

    // These three messages may change what the rules say, so the cards are judged again after
    // them.
    keep(CharModel::getInstance().getMessage(CharEvent::VIP_POINT_CHANGE, [this] { showMerchants(); }));
    keep(CharModel::getInstance().getMessage(CharEvent::OP_FLAG_CHANGE, [this] { showMerchants(); }));
    keep(ServerTimeManager::getInstance().getMessage(ServerTimeEvent::SERVER_TIME_UPDATE,
                                                     [this] { showMerchants(); }));
}

void ShopEntranceView::release() {
    m_proxyTopMenu.release();
    CModalWindow::release();
}

void ShopEntranceView::showMerchants() {
    for (const Merchant& merchant : MERCHANTS) {
        ShopEntranceRender& card = *((*m_frmEntrance).*merchant.card);
        const bool isOpen = merchant.isOpen();
        card.setClosed(!isOpen);
        // A merchant who is closed but to be shown appears in grey; one who is neither open nor to
        // be shown is hidden. isBlockFunc hides both merchants, even open ones.
        card.setVisible((isOpen || merchant.isShown()) && !GlobalData::isBlockFunc());
    }
}

void ShopEntranceView::visit(const Merchant& merchant) const {
    // The order matters: an open store needs no question, and the question is put just to those
    // who can unlock. The others get the hint.
    if (merchant.isOpen()) return openStore(merchant.storeType);
    if (!merchant.canUnlock()) return tellPlayer(merchant.hint);
    // The type is copied into the callback, which runs after visit has returned, when the player
    // answers the box.
    Send::sendMessage(MsgType::SHOW_ASK_BOX, {merchant.unlockQuestion, [type = merchant.storeType] {
                                                  // Either message ends the wait: the changed flag on
                                                  // success or the store error on failure.
                                                  sendAndWait(
                                                      RequestStoreEnable{.m_storeType = u32(type)},
                                                      {MSG_NOTIFY_CHAR_OP_FLAG, MSG_NOTIFY_STORE_ERROR});
                                              }});
}

}  // namespace kv
