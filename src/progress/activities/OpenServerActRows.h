#pragma once

#include <deque>
#include <nlohmann/json_fwd.hpp>

#include "platform/display/List.h"
#include "progress/tables/RewardTables.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"
#include "theme/RowPlate.h"

namespace kv {

/// A tab: the name of an activity, by its id.
class OpenServerActRender : public RowOf<u32> {
public:
    OpenServerActRender();
    std::shared_ptr<TextLabel> lblActName;

protected:
    void show(const u32& activityId) override;
    void selectionChanged() override;
};

/// An award for a level of the commander. Golden while it waits to be claimed.
class OpenServerActLevelRender : public RowOf<const OpenServiceActivityTemplet*> {
public:
    OpenServerActLevelRender();
    std::shared_ptr<TextLabel> lblLevel;
    std::shared_ptr<Node> grpItem;
    std::shared_ptr<C2DButton> btnGetAward;

protected:
    void show(const OpenServiceActivityTemplet* const& award) override;

private:
    void showItems(const OpenServiceActivityTemplet& award);

    std::shared_ptr<RowPlate> m_ground;
    std::shared_ptr<C2DImage> m_plate;
    std::shared_ptr<Node> m_lights;
    std::vector<std::shared_ptr<BagItemNumFrame>> m_cells;
    std::deque<BagItemNumFrameProxy> m_items;
    u32 m_award = 0;
};

/// A place in the ranking of an activity.
struct OpenServerActRankStruct {
    i32 rank = 0;
    std::string name, uid;
    u32 power = 0, lv = 0, avatar = 0;
    u32 param = 0;        ///< how far the player has come; in the ranking by stages a map
    bool isBlank = true;  ///< nobody holds the place
    const OpenServiceActivityTemplet* actTemplate = nullptr;  ///< what the place brings, if anything

    static OpenServerActRankStruct fillData(const nlohmann::json& row);
};

class OpenServerActRankRender : public RowOf<OpenServerActRankStruct> {
public:
    OpenServerActRankRender();
    std::shared_ptr<C2DImage> imgRankIcon, imgHead, imgWenhaoHead, iconPower;
    std::shared_ptr<TextLabel> lblCharName, lblProcess;
    std::shared_ptr<NumLabel> lblRank, lblLv, lblPower;
    std::shared_ptr<BagItemNumFrame> frmItem0, frmItem1;

protected:
    void show(const OpenServerActRankStruct& place) override;

private:
    void showPlayer(const OpenServerActRankStruct& place);
    void showItems(const OpenServerActRankStruct& place);

    std::deque<BagItemNumFrameProxy> m_items;
};

}  // namespace kv
