/*
 * Shows one fixed shadow picture through a child sprite, which init() must create before
 * flipDirection() can mirror it.
 */
#include "Game/World/Shadow.h"

#include "engine/draw/Sprite.h"

bool Shadow::init()
{
    sprite = engine::Sprite::create();
    sprite->setTexture("image/shadow/TYZD_Soldier_Shadow.png");
    addChild(sprite);
    return true;
}

void Shadow::flipDirection(bool flipped) { sprite->setFlippedX(flipped); }
