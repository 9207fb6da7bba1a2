/*
 * Lays lines out as rows of sprites that are children of the node. Both ways of drawing end in
 * placeDashes: drawLine starts it behind the existing children, redrawLine at index 0, over the
 * sprites already there. The index it returns tells redrawLine how many children the line needs,
 * and keepDashes drops the rest.
 */
#include "Game/World/DashLineNode.h"

#include "Game/Data/Figure.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"

#include <cmath>

using engine::Vec2;

static constexpr int kThickness = 15; // constants of the client
static constexpr int kGap = 17;

engine::SpriteFrame* DashLineNode::pictureOf(gather_dash_line_type type)
{
    const bool isEnemy = type == kEnemyGatherLine;
    // The bool is the index: 0 for an own line, 1 for an enemy one. A failed load leaves the slot
    // null, so the next call tries again.
    if (!pictures[isEnemy]) {
        engine::SpriteFrame* picture = engine::SpriteFrame::createWithFile(
            isEnemy ? "image/shadow/sp_gather_line_enemy.png" : "image/shadow/sp_gather_line_self.png");
        if (picture)
            picture->getTexture()->setLinearFilter(false);
        pictures[isEnemy] = picture;
    }
    return static_cast<engine::SpriteFrame*>(pictures[isEnemy].get());
}

void DashLineNode::drawLine(Vec2 from, Vec2 to, gather_dash_line_type type)
{
    placeDashes(countChildren(), from, to, type);
}

void DashLineNode::redrawLine(Vec2 from, Vec2 to, gather_dash_line_type type)
{
    keepDashes(placeDashes(0, from, to, type));
}

void DashLineNode::keepDashes(int count)
{
    // Trimming from the back leaves the first dashes at their indexes.
    while (countChildren() > count)
        removeChild(getChildren().back());
}

int DashLineNode::placeDashes(int index, Vec2 from, Vec2 to, gather_dash_line_type type)
{
    // Without a picture the index comes back unchanged, so redrawLine then keeps no dash at all.
    engine::SpriteFrame* picture = pictureOf(type);
    if (!picture)
        return index;
    const Figure& figure = *Figure::getInstance();
    const float width = std::trunc(picture->getSize().width);
    const float height = std::trunc(picture->getSize().height);
    const float period = width + static_cast<float>(figure.getClientInitValue(kGap));
    const float scaleY = height > 0 ? static_cast<float>(figure.getClientInitValue(kThickness)) / height : 0;
    const float length = from.distance(to);
    // A period of 0 or less would never bring the loop to its end, nor would an infinite length.
    if (period <= 0 || !std::isfinite(length))
        return index;
    // With a width of 20, a gap of 10 and a length of 70, dashes start at 0, 30 and 60, and the
    // last is 10 wide. A length of 0 skips the loop, and with it the division by length.
    for (float done = 0; done < length; done += period, ++index) {
        if (index == countChildren())
            addChild(engine::Sprite::create());
        auto* dash = static_cast<engine::Sprite*>(getChildren()[index].get());
        dash->setSpriteFrame(picture);
        dash->setContentSize({ std::min(width, length - done), height }); // the last ends with the line
        // The anchor is the middle of the left edge, so a dash begins at its position and runs on
        // towards the line's end.
        dash->setAnchorPoint({ 0, 0.5f });
        dash->setScaleY(scaleY);
        dash->setPosition(from + (to - from) * (done / length));
        HelperUtils::rotateNode(dash, to - from, { 1, 0 });
    }
    return index;
}
