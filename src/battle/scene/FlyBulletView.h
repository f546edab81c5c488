#pragma once

#include <vector>

#include "battle/model/BattleField.h"
#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// One bullet on its way: it flies in a straight line, and decides nothing. There are three kinds, by the row
/// of BulletExhibitTableData: one picture with a trail in the colour of its camp, and pictures that follow
/// the distance flown or go round for ever.
class FlyBulletView : public Node, public IBullet {
public:
    FlyBulletView();

    /// Makes it this bullet; it can have been another one before.
    void initBullet(u32 exhibitId, i32 speed, i32 camp);
    void fly(CPoint from, CPoint to, bool isRemoveWhenFlyEnd);
    void advance(f64 seconds);

    u32 bulletExhitbitId() const override { return m_exhibitId; }
    bool isNeedRotateBlowEffect() const override;
    CPoint attackBegin() const override { return m_from; }
    bool isRemoveWhenFlyEnd() const { return m_isRemoveWhenFlyEnd; }

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    void takePictures();
    const Image& pictureNow() const;

    u32 m_exhibitId = 0;
    i32 m_speed = 0, m_camp = 0;
    CPoint m_from, m_to;
    f64 m_flown = 0;  ///< the part of the way, 0 to 1
    f64 m_age = 0;    ///< seconds since the start
    bool m_isRemoveWhenFlyEnd = true;

    std::vector<Image> m_pictures, m_tail;
    bool m_goesRound = false;
};

}  // namespace kv
