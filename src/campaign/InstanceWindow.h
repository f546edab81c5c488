#pragma once

#include "campaign/InstanceSceneLayerFrame.h"
#include "core/CModalWindow.h"
#include "shell/GameUILayer.h"
#include "shell/ShellNeeds.h"
#include "theme/C2DButton.h"
#include "theme/TopMenuProxy.h"

namespace kv {

class InstanceFrame : public Layout {
public:
    InstanceFrame();
    std::shared_ptr<Box> boxWeather;  ///< over the sea
    std::shared_ptr<InstanceSceneLayerFrame> frmSceneLayer;
    std::shared_ptr<Label> lblChapter;
    std::shared_ptr<C2DButton> btnBack, btnLast, btnNext;
    std::shared_ptr<TopFunctionsFrame> frmTop;
    std::shared_ptr<C2DRadioButton> btnNormal, btnHard, btnHero;
};

/// The map of the campaign, chapter by chapter, in three difficulties. A tap on a stage opens it; whoever
/// stands on this class may do something else with it.
class InstanceWindow : public CModalWindow, public IStageWindow, public IMenu {
public:
    InstanceWindow();
    void release() override;

    bool isMenuExpand() const override;
    u32 cityType() const { return m_curCityType; }
    /// Shows the stage's difficulty and chapter, and marks it.
    void locateMap(u32 mapId) override;
    /// Shows a difficulty where the player has got furthest in it.
    void switchCityType(u32 cityType);

protected:
    virtual void onStageSelected(u32 mapId);

private:
    struct Difficulty;
    static const Difficulty DIFFICULTIES[3];

    void turnPage(int by);
    void choose(const Difficulty& difficulty);
    void showChapter();
    void changeWeather();
    void showTabs();
    std::size_t placeOf(u32 mapId) const;

    std::shared_ptr<InstanceFrame> m_frame = std::make_shared<InstanceFrame>();
    TopMenuProxy m_top{m_frame->frmTop};
    std::vector<u32> m_chapters;
    std::size_t m_chapter = 0;
    u32 m_curCityType;
    Subscription m_weather;
};

}  // namespace kv
