/*
 * Shows the characters of the account as rows and logs in with the selected one. The rows are
 * drawn from LoginModel's list, and login() looks the selected index up in that same list, so both
 * must keep the same order. The head pictures depend on the item tables; when these are loaded by
 * this view, the list is set a second time once they are there.
 */
#include "shell/login/CharListView.h"

#include <fmt/format.h>

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "player/CharTool.h"
#include "player/tables/ItemTables.h"
#include "shell/GameTool.h"
#include "shell/LoginModel.h"
#include "theme/DialogBackground.h"
#include "theme/RowPlate.h"
#include "theme/StageBackground.h"

namespace kv {

CharItemRenderer::CharItemRenderer() : RowOf(840, 150) {
    // Both lines of text begin at 170, clear of the head, which ends at 22 + 120 = 142. That
    // leaves 840 - 170 - 40 = 630 for the text, and longer names end in an ellipsis.
    const auto text = [](f64 top, f64 size, Colour colour) {
        return part<TextLabel>()
            .anchored({.left = 170, .right = 40, .top = top})
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setEllipsis, true);
    };
    build({
        part<RowPlate>().anchored({.left = 0, .right = 0, .top = 5, .bottom = 5}),
        part<C2DImage>().as(NAMED(imgHead)).at(22, 15).sized(120, 120),
        text(32, 40, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblName)),
        text(86, 30, 0x8fe9ff).as(NAMED(lblLevel)),
    });
}

void CharItemRenderer::show(const CharPickInfo& character) {
    // The tables may come only after this list.
    const bool hasHeads = !ItemTempletData::getAllTemplet().empty();
    // Without the tables the picture gets an empty source, while name and level are shown all the
    // same.
    imgHead->setSource(hasHeads ? CharTool::getCharHead(character.m_basic.avatarId) : "");
    lblName->setText(character.m_basic.name);
    lblLevel->setText(fmt::format("LV.{}", character.m_basic.level));
}

CharListFrame::CharListFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("createchar/background.png")),
        part<Node>().sized(1000, 660).centred().with({
            part<DialogBackground>(dialog3).filling(),
            part<DialogTitle>(GameText::CHAR_LIST_TITLE),
            part<C2DImage>(ui("public/inset.png"))
                .anchored({.left = 60, .right = 60, .top = 84, .bottom = 196}),
            part<List>()
                .as(NAMED(lstCharList))
                .anchored({.left = 80, .right = 80, .top = 100, .bottom = 212}),
            part<C2DButton>(Btn_2_4, GameText::DOWNLOAD_ENTER)
                .as(NAMED(btnLogin))
                .anchored({.bottom = 60, .centreX = 0}),
        }),
    });
    // Tells the list which renderer draws its rows. The view fills it only after the frame is
    // built.
    lstCharList->setRow<CharItemRenderer>();
}

CharListView::CharListView() : m_frame(std::make_shared<CharListFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    m_frame->lstCharList->setItems(LoginModel::getInstance().arrCanLoginChar);
    // The first row is selected from the start, so the button and Enter work without a tap on the
    // list.
    m_frame->lstCharList->select(0);
    // Their heads are in the item table, which only comes after this screen while the game is developed.
    if (!GlobalData::resourceMode()) {
        m_tables.emplace();
        // Setting the same items again has the rows shown anew, this time with the item table at
        // hand. The listener is in place before loadAll() starts.
        keep(m_tables->loadComplete.listen(
            [this] { m_frame->lstCharList->setItems(LoginModel::getInstance().arrCanLoginChar); }));
        m_tables->loadAll();
    }
    m_frame->keep(m_frame->btnLogin->on(EventType::TAP, [this] { login(); }));
}

void CharListView::release() {
    Node::release();
    GameTool::releaseChild(m_frame);
}

// Both the button and enter() end here.
void CharListView::login() const {
    const int row = m_frame->lstCharList->selectedIndex();
    const auto& characters = LoginModel::getInstance().arrCanLoginChar;
    // The index is tested for being negative before the cast, which would turn -1 into a huge
    // number. An empty list or no selection thus does nothing.
    if (row >= 0 && std::size_t(row) < characters.size())
        GameTool::pickCharAndLogin(std::string(characters[std::size_t(row)].m_charUuid));
}

}  // namespace kv
