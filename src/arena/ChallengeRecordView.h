#pragma once

#include "arena/SportsListFrame.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "protocol/ArenaMessages.h"
#include "theme/Labels.h"

namespace kv {

/// One battle of the past: who it was against, how long ago, and how many places it has moved the player.
class SportsRecordRender : public RowOf<CHALLENGE_BATTLE_INFO> {
public:
    SportsRecordRender();
    std::shared_ptr<C2DImage> imgResult, imgChange;
    std::shared_ptr<Label> lblCharName, lblTime, lblChangeRank;

private:
    void show(const CHALLENGE_BATTLE_INFO& battle) override;
    void showResult(u32 result);
};

/// The player's battles in the arena, those of the defence too.
class ChallengeRecordView : public CModalWindow, public IBack {
public:
    ChallengeRecordView();
    void back() override { closeSelf(); }

private:
    std::shared_ptr<SportsListFrame> m_frame;
};

}  // namespace kv
