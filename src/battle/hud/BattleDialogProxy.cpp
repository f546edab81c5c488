/*
 * Shows dialogs over the battle when messages name them by id. A dialog's template is looked up,
 * waits for its delay if it has one, and then goes by its type into a slot: one for still titles,
 * one for animated ones, one for the speaker, and one for each guide. put() empties the slot, adds
 * the new node and starts the timer that clears it again. The speaker and the animated title share
 * the upper part of the stage, so animatedX() works out where the title stands beside the words.
 */
#include "battle/hud/BattleDialogProxy.h"

#include <fmt/format.h>

#include "battle/model/TankModel.h"
#include "battle/scene/Skeletons.h"
#include "battle/tables/DialogData.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/GameTool.h"

namespace kv {

namespace {

constexpr i32 WITHOUT_END = -1;
constexpr f64 SPEAKER_X = 100, SLIDES = 0.25;

void complain(const std::string& what) {
    CLog::log(what, "BattleDialogProxy");
}

Image stillOf(const std::string& name) {
    const std::string path =
        ResPath::BATTLE_DIALOG_PATH + CStringUtility::deleteImageSuffix(name) + ResourcesPools::IMAGE_TYPE;
    return ResourcesPools::instance().getTexture(path);
}

// Without an own tank nothing counts as lost, so titles are shown then.
bool isSelfLost() {
    const TankInfo* tank = TankModel::getInstance().getSelfTankInfo();
    return tank && tank->m_hp <= 0;
}

std::shared_ptr<Skeleton> skeletonOf(const std::string& name) {
    return makeSkeleton(ResPath::BATTLE_DIALOG_PATH + name, "找不到对应的骨骼资源：", "BattleDialogProxy");
}

std::shared_ptr<Picture> pictureAt(const Image& image, f64 x, f64 y) {
    auto picture = std::make_shared<Picture>(image);
    picture->setPosition(x, y);
    return picture;
}

}  // namespace

BattleDialogProxy::BattleDialogProxy(bool isBelowClock) : m_top(isBelowClock ? 170 : 24) {
    setName("dialogs");
    setTouch(Touch::NONE);
    keep(Send::getMessage(MsgType::SHOW_DIALOG, [this](u32 id) { show(id); }));
    keep(Send::getMessage(MsgType::REMOVE_DIALOG, [this](u32 id) { removeSoon(id); }));
}

void BattleDialogProxy::show(u32 id) {
    const DialogTemplet* dialog = DialogData::getTemplet(id);
    if (!dialog) return complain(fmt::format("无效的对话模板ID:{}", id));
    if (dialog->nDelayTime == 0) return showNow(*dialog);
    // The delay is in seconds. It is widened before it is multiplied, so that a long one can't
    // overflow 32 bits.
    m_waiting += clock().after(i64{dialog->nDelayTime} * 1000, [this, dialog] { showNow(*dialog); });
}

void BattleDialogProxy::showNow(const DialogTemplet& dialog) {
    switch (dialog.iType) {
        case DialogType::TITLE:
            // This is asked only after the delay, so what counts is the tank's state when the
            // title would appear.
            if (isSelfLost()) return;  // there the player reads how to come back
            [[fallthrough]];
        case DialogType::BATTLE_DIALOG: {
            // Two slots, so a still picture and an animated one can be seen together, while a new
            // one of the same sort replaces the old.
            Slot& slot = GameTool::isFileNameAnim(dialog.szImage) ? m_animated : m_still;
            put(slot, dialog, makeTitle(dialog));
            // makeTitle() puts the animation in the middle. Only here, once it is in its slot, can
            // it be moved beside a speaker who is already there.
            if (m_animated.node) m_animated.node->setX(animatedX());
            return;
        }
        case DialogType::CUSTOM_DIALOG:
            // The slot must be filled before animatedX() is asked below, because that measures the
            // speaker's node.
            put(m_speaker, dialog, makeSpeaker(dialog));
            m_slide = play(moveToX(m_speaker.node, SPEAKER_X * m_stage.design, SLIDES));
            // A title that is already shown slides aside in the same time as the speaker comes in.
            if (m_animated.node) m_aside = play(moveToX(m_animated.node, animatedX(), SLIDES));
            return;
        case DialogType::BATTLE_UI_IMAGE_GUIDE:
        // The slot is made on first use. Timers hold references to it, which stay valid because a
        // std::map doesn't move its elements and none is erased here.
        case DialogType::UI_EFFECT: return put(m_guides[dialog.nId], dialog, makeGuide(dialog));
        default: return;  // others show it, or nobody
    }
}

void BattleDialogProxy::removeSoon(u32 id) {
    const DialogTemplet* dialog = DialogData::getTemplet(id);
    if (!dialog) return complain(fmt::format("无效的对话模板ID:{}", id));
    // Only guides can be taken away by message. For titles and speakers nothing is found, and they
    // stay until their time is over or they are replaced.
    const auto guide = m_guides.find(id);
    if (guide == m_guides.end()) return;
    // For a guide, iReuseD is how many seconds it stays after the message. Zero or less removes it
    // at once.
    if (dialog->iReuseD <= 0) return clear(guide->second);
    guide->second.hiding =
        clock().after(i64{dialog->iReuseD} * 1000, [&slot = guide->second] { clear(slot); });
}

void BattleDialogProxy::put(Slot& slot, const DialogTemplet& dialog, std::shared_ptr<Node> node) {
    // The old node and its timer go first, also when the new node is null: a dialog without its
    // files still ends the one before it.
    clear(slot);
    if (!node) return;
    slot.node = std::move(node);
    add(slot.node);
    // Without this timer the node stays until something else clears the slot. The lambda keeps a
    // reference to the slot, so a slot must live as long as its timer.
    if (dialog.iTime != WITHOUT_END)
        slot.hiding = clock().after(i64{dialog.iTime} * 1000, [&slot] { clear(slot); });
}

void BattleDialogProxy::clear(Slot& slot) {
    slot.hiding.end();
    // The slot is already empty when the node is released, so code that looks at it then finds no
    // speaker or title.
    GUITools::releaseChild(std::exchange(slot.node, nullptr));
}

// ---- what is shown

/// Below the clock, where it hides nothing, or at the lower edge of the stage.
std::shared_ptr<Node> BattleDialogProxy::makeTitle(const DialogTemplet& dialog) const {
    constexpr f64 BOTTOM = 20, BELOW_CLOCK = 150, TITLE = 0.7;
    const bool isTitle = dialog.iType == DialogType::TITLE;
    std::shared_ptr<Node> node;
    Size size;
    if (GameTool::isFileNameAnim(dialog.szImage)) {
        const auto skeleton = skeletonOf(dialog.szImage);
        if (!skeleton) return nullptr;
        skeleton->play(false);
        // It is drawn around the middle of its upper edge.
        size = {0, skeleton->animation().height};
        node = skeleton;
    } else {
        const Image image = stillOf(dialog.szImage);
        if (!image) complain(fmt::format("找不到对应的对话图片：{}  id:{}", dialog.szImage, dialog.nId));
        if (!image) return nullptr;
        size = image.size();
        node = std::make_shared<Picture>(image);
    }
    const f64 scale = m_stage.scale * (isTitle ? TITLE : 1);
    node->setScale(scale);
    // A picture 400 wide at scale 1 on a stage of 1000 gets x = 300. A title hangs at a fixed
    // height below the clock; other pictures end 20 above the lower edge.
    node->setPosition(std::trunc((m_stage.width - size.width * scale) / 2),
                      isTitle ? BELOW_CLOCK * m_stage.design : m_stage.height - size.height * scale - BOTTOM);
    return node;
}

/// In the middle, or beside who speaks at the same height.
f64 BattleDialogProxy::animatedX() const {
    constexpr f64 BETWEEN = 12;
    const auto& title = static_cast<const Skeleton&>(*m_animated.node);
    const f64 middle = std::trunc(m_stage.width / 2);
    if (!m_speaker.node) return middle;
    const Rect words = m_speaker.node->extent();
    // The title begins below the words, so they can't cover each other.
    if (title.y() > m_speaker.node->y() + words.bottom() * m_stage.scale) return middle;
    // The title's x is its middle, so half its width is added to the end of the words. With both
    // scales 1, words that end at 440 and a title 300 wide, that is 100 + 452 + 150 = 702; on a
    // stage 1280 wide this wins over the middle, 640.
    return std::max(middle, SPEAKER_X * m_stage.design + (words.right() + BETWEEN) * m_stage.scale +
                                title.animation().width / 2 * title.scaleX());
}

/// A portrait beside a panel with words, and perhaps with the thing that they are about. It stays at the
/// upper edge: what is talked about happens below.
std::shared_ptr<Node> BattleDialogProxy::makeSpeaker(const DialogTemplet& dialog) const {
    constexpr f64 PANEL_X = 35, TEXT_X = 119, TEXT_WIDTH = 304, ITEM_ROOM = 66, LETTERS = 19, AROUND = 30,
                  LEAST = 76;
    const auto all = std::make_shared<Node>();
    all->setScale(m_stage.scale);
    // It starts to the left of the stage's edge. showNow() slides it in to SPEAKER_X.
    all->setPosition(-m_stage.width / 4, m_top * m_stage.design);

    if (const Image portrait = stillOf(dialog.szImage))
        all->add(pictureAt(portrait, -61, -16));
    else
        complain("找不到对应的对话头像：" + dialog.szImage);
    const auto panel = pictureAt(hudImage("talk_backgroud"), PANEL_X, 0);
    panel->setNineSlice(Rect{90, 50, 290, 80});
    all->add(panel);

    Image item;
    if (!dialog.szItemIcon.empty()) {
        item = ResourcesPools::instance().picture(ResPath::IMG_SCENE_ITEM,
                                                  CStringUtility::deleteImageSuffix(dialog.szItemIcon));
        if (!item) complain("找不到对应的对话物品ICON：" + dialog.szItemIcon);
    }
    // An item takes its room from the left of the words, and their right edge stays: 119 + 304
    // without one, 185 + 238 with one, both 423.
    const f64 room = dialog.szItemIcon.empty() ? 0 : ITEM_ROOM;
    const auto words = std::make_shared<Label>(dialog.szContent);
    words->setFont(FontDefine::FONT_COMMON);
    words->setFontSize(LETTERS);
    words->setBold(true);
    words->setAlign(TextAlign::CENTRE);
    words->setWrapping(true);
    words->setLinesEven(true);
    words->setWidth(TEXT_WIDTH - room);
    // The panel grows with its words but has a least height. Words 40 high would need 70 and get
    // 76; words 60 high get 90. With an item, the item's height plus 15 takes the place of that
    // least height.
    const f64 height = std::max(words->height() + AROUND, item ? item.size().height + AROUND / 2 : LEAST);
    // Only the height changes; the nine slices keep the corners as they are drawn.
    panel->setSize(panel->image().size().width, height);
    words->setPosition(TEXT_X + room, (height - words->height()) / 2);
    all->add(words);
    if (item) all->add(pictureAt(item, TEXT_X, (height - item.size().height) / 2));
    return all;
}

/// At a place of the design, which is stretched over the whole stage.
std::shared_ptr<Node> BattleDialogProxy::makeGuide(const DialogTemplet& dialog) const {
    std::shared_ptr<Node> node;
    if (dialog.iType == DialogType::UI_EFFECT) {
        const auto skeleton = skeletonOf(dialog.szImage);
        if (skeleton) skeleton->play(true);
        node = skeleton;
    } else if (const Image image = stillOf(dialog.szImage)) {
        node = std::make_shared<Picture>(image);
    }
    if (!node) return nullptr;
    // The place is stretched separately along each axis, but the node is scaled evenly by
    // `design`, so the picture isn't distorted.
    const f64 x = m_stage.width / GameDefine::GAME_WIDTH, y = m_stage.height / GameDefine::GAME_HEIGHT;
    node->setScale(m_stage.design);
    node->setPosition(dialog.iReuseA * x, dialog.iReuseB * y);
    return node;
}

}  // namespace kv
