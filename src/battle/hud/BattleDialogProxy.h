#pragma once

#include <map>

#include "battle/hud/HudParts.h"

namespace kv {

struct DialogTemplet;

/// What somebody says or shows over the battle when the server or the map's script asks for it: titles, a
/// speaker with words, pictures that point at something. Touches go through all of it.
class BattleDialogProxy : public HudPart {
public:
    /// Who speaks does so at the upper edge, or below what lies there.
    explicit BattleDialogProxy(bool isBelowClock);
    void placeOn(const HudSizes& stage) override { m_stage = stage; }
    void makeWayFor(const Rect& place, f64 seconds) override {
        if (m_speaker.node) makeWay(*m_speaker.node, covers(*m_speaker.node, place), seconds);
    }

private:
    /// One thing that is shown, until its time is over or another one takes its place.
    struct Slot {
        std::shared_ptr<Node> node;
        Subscription hiding;
    };

    void show(u32 id);
    void showNow(const DialogTemplet& dialog);
    void removeSoon(u32 id);
    void put(Slot& slot, const DialogTemplet& dialog, std::shared_ptr<Node> node);
    static void clear(Slot& slot);

    // Null, with a line in the log, when the files are missing.
    std::shared_ptr<Node> makeTitle(const DialogTemplet& dialog) const;
    std::shared_ptr<Node> makeSpeaker(const DialogTemplet& dialog) const;
    std::shared_ptr<Node> makeGuide(const DialogTemplet& dialog) const;
    f64 animatedX() const;

    const f64 m_top;  ///< of a speaker
    HudSizes m_stage = HudSizes::now();
    Slot m_still, m_animated, m_speaker;
    std::map<u32, Slot> m_guides;  ///< by dialog
    Subscriptions m_waiting;
    Subscription m_slide, m_aside;
};

}  // namespace kv
