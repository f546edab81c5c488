#pragma once

#include "battle/hud/HudParts.h"
#include "net/UINT64.h"

namespace kv {

class Skeleton;
struct SkillTemplet;

/// The button of one skill of one tank. A cover goes round while the skill cools down or fills up, with the
/// seconds that are left; light runs round it when it is ready. It is grey while its tank is lost.
///
/// A tap only tells the battlefield, which finds the target. The server decides, and says when the skill
/// cools down.
class SkillGrid : public HudButton {
public:
    SkillGrid();

    /// The key that does the same is written on it.
    void setKey(const std::string& key) { m_key->setText(key); }
    void setSkillId(const UINT64& tankId, u32 skillId, i32 slot, bool isNeedCheckRange);
    u32 skillId() const;
    /// What a tap does.
    void use();

protected:
    void lifted(Point onStage) override;

private:
    void listen();
    bool isOf(const UINT64& tankId, u32 skill) const { return tankId == m_tankId && skill == skillId(); }

    void coolDown(i32 seconds);
    void showLeftSeconds(i32 seconds);
    void showCover(i32 part, i32 whole);
    void showReady();
    void setGrey(bool isGrey);

    UINT64 m_tankId;
    const SkillTemplet* m_skill = nullptr;
    i32 m_slot = 0;
    bool m_isNeedCheckRange = false, m_isGrey = false;

    std::shared_ptr<Picture> m_icon, m_cover;
    std::vector<Image> m_coverPictures;
    std::shared_ptr<Label> m_seconds, m_key;
    std::shared_ptr<Skeleton> m_ready;  ///< while the skill is ready
    Subscription m_cooling;
};

}  // namespace kv
