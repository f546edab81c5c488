#include "garage/ChoiseTankFrame.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "garage/BringTank.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "shell/ShellNeeds.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"
#include "theme/StageBackground.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

constexpr Size CARD{202, 240};
constexpr f64 GATE = 1435;  // its middle

/// Where a stand is, and how large its tank.
struct Stand {
    f64 middle, top, scale;
    const char* picture;
    Size size;
    f64 lightSize;
};
constexpr Stand ALONE{GATE, 428, 2, "launch/stand.png", {400, 150}, 660};
constexpr Stand LEFT_OF_TWO{1265, 450, 1.64, "launch/stand_small.png", {300, 120}, 520};
constexpr Stand RIGHT_OF_TWO{1605, 450, 1.64, "launch/stand_small.png", {300, 120}, 520};

}  // namespace

ChoiseATankRender::ChoiseATankRender(const Choose& choose) : RowOf(CARD.width, CARD.height) {
    const auto mark = [](const std::string& text, double y, double size, Colour colour) {
        return part<TextLabel>(text)
            .at(8, y)
            .sized(CARD.width - 16, 50)
            .touch(Touch::NONE)
            .set(&Label::setFontSize, size)
            .set(&Label::setShrinking, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setColour, colour)
            .set(&Label::setOutline, 0x04101a, 4);
    };
    build({
        part<TankIconFrame>().as(NAMED(frmIcon)).scaled(1.35),
        part<C2DImage>(ui("launch/chosen.png"))
            .as(NAMED(imgOnBattle))
            .sized(CARD.width, CARD.height)
            .touch(Touch::NONE),
        mark(GameText::GARAGE_IN_BATTLE, 182, 30, 0xc8ff8a).as(NAMED(lblOnBattle)),
        mark(GameText::GARAGE_USED_TODAY, 66, 38, 0xffc2b0)
            .as(NAMED(lblReadyBattle))
            .sized(CARD.width - 16, 106)
            .set(&Label::setWrapping, true)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
    });
    keep(on(EventType::TAP, [this, choose] {
        if (m_tank) m_isUsed ? shake(frmIcon) : choose(m_tank);
    }));
}

void ChoiseATankRender::show(const SelectTankStruct& item) {
    m_tank = item.tankInst;
    TankIconProxy(frmIcon).setTank(*m_tank);
    m_isUsed = shellNeeds().isTankUsed(m_tank->m_tpltId, item.checkChapterId);
    frmIcon->setFilters(m_isUsed ? Filters{GUITools::getRemoveColorFiler()} : Filters{});
    imgOnBattle->setVisible(item.isOnbattle);
    lblOnBattle->setVisible(item.isOnbattle && !m_isUsed);
    lblReadyBattle->setVisible(m_isUsed);
}

ChoiseTankFrame::ChoiseTankFrame(const std::string& caption, std::size_t places) : Layout(1920, 1080) {
    const auto picture = [](const char* file) { return part<C2DImage>(ui(file)).touch(Touch::NONE); };
    build({
        part<StageBackground>(ui("launch/bay.png")),
        topBand(),
        picture("main/m0_2.png"),
        part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        part<TextLabel>(caption)
            .at(276, 20)
            .sized(700, 58)
            .set(&Label::setFontSize, 50)
            .set(&Label::setShrinking, true)
            .set(&Label::setColour, 0xc0f2ff)
            .set(&Label::setOutline, 0x0a2234, 4),
        part<DialogBackground>(dialog3).at(60, 150).sized(774, 896),
        part<Node>()
            .at(60, 150)
            .sized(774, 896)
            .touch(Touch::NONE)
            .with({part<DialogTitle>(GameText::GARAGE_MY_TANKS)}),
        part<List>()
            .as(NAMED(lstTank))
            .at(120, 234)
            .sized(654, 764)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::GARAGE_NONE))
            .set(&List::setColumns, 3)
            .set(&List::setGap, 20.0)
            .set(&List::setSelectable, false),
        part<CharPowerFrame>().as(NAMED(csvCharPower)).at(1205, 214),
    });
    for (std::size_t i = 0; i < places; ++i) {
        const Stand& stand = places == 1 ? ALONE : i == 0 ? LEFT_OF_TWO : RIGHT_OF_TWO;
        const f64 left = stand.middle - 75 * stand.scale, bottom = stand.top + 178 * stand.scale;
        const auto put = [&](const char* file, f64 x, f64 y, Size size) {
            const auto image = std::make_shared<C2DImage>(ui(file));
            image->setPosition(x, y);
            image->setSize(size.width, size.height);
            image->setTouch(Touch::NONE);
            add(image);
            return image;
        };
        lights.push_back(put("launch/rays.png", stand.middle - stand.lightSize / 2,
                             stand.top + 89 * stand.scale - stand.lightSize / 2,
                             {stand.lightSize, stand.lightSize}));
        put(stand.picture, stand.middle - stand.size.width / 2, bottom - stand.size.height / 4, stand.size);
        put("launch/place.png", left, stand.top, {150 * stand.scale, 178 * stand.scale});
        frmOnBattle.push_back(std::make_shared<TankIconFrame>());
        frmOnBattle.back()->setName("frmOnBattle" + std::to_string(i));
        frmOnBattle.back()->setPosition(left, stand.top);
        frmOnBattle.back()->setScale(stand.scale);
        add(frmOnBattle.back());
    }
    const std::initializer_list<AnyPart> foot{
        part<Node>()
            .as(NAMED(imgTankLock))
            .at(1482, 450)
            .sized(246, 292)
            .set(&Node::setVisible, false)
            .with({picture("launch/place_locked.png").filling(),
                   picture("pvp/btn_lock.png").at(73, 70).sized(100, 136)}),
        picture("public/labelbg1.png").at(1254, 812).sized(362, 76),
        picture("arena/swords.png").at(1280, 818).sized(64, 64),
        part<NumLabel_s>()
            .as(NAMED(lblSelectedPower))
            .at(1290, 812)
            .sized(290, 76)
            .set(&Label::setFontSize, 46)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, 0xffd75a),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnSure)).at(1224, 908),
    };
    for (const AnyPart& control : foot)
        add(control.node());
}

void ChoiseTankFrame::showOnBattle(const std::vector<TankPtr>& tanks) {
    m_standing.resize(frmOnBattle.size());
    i64 power = 0;
    for (std::size_t i = 0; i < frmOnBattle.size(); ++i) {
        const TankPtr tank = i < tanks.size() ? tanks[i] : nullptr;
        lights[i]->setVisible(tank != nullptr);
        TankIconProxy icon(frmOnBattle[i]);
        if (!tank) {
            icon.setNothing();
            m_standing[i].clear();
            continue;
        }
        icon.setTank(*tank);
        if (std::exchange(m_standing[i], tank->m_tankUuid) != tank->m_tankUuid)
            bringTank<ChoiseATankRender>(frmOnBattle[i], *lstTank, tank->m_tankUuid);
        power += i64{tank->m_power} * GameDefine::CHAR_POWER_SCALE;
    }
    lblSelectedPower->setText(std::to_string(power));
}

void ChoiseTankFrame::showTanks(std::vector<TankPtr> tanks, u32 chapterId,
                                const std::function<bool(const TankInstance&)>& isChosen) {
    std::ranges::stable_sort(tanks, std::greater(), [](const TankPtr& tank) { return tank->m_level; });
    std::vector<SelectTankStruct> rows;
    for (const TankPtr& tank : tanks)
        rows.push_back({tank, chapterId, isChosen(*tank)});
    lstTank->setItems(rows);
}

}  // namespace kv
