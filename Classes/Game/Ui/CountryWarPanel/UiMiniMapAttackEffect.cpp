/*
 * Builds a looping fight marker from one layout; the side picks the animation, and the player's
 * own side is drawn larger, at 1.2.
 */
#include "Game/Ui/CountryWarPanel/UiMiniMapAttackEffect.h"

UiMiniMapAttackEffect* UiMiniMapAttackEffect::create(minimap_attack_effect side)
{
    auto* effect = make<UiMiniMapAttackEffect>("ui/countryWar/countrywarMinimapAttackEffect.csb");
    effect->playUiAnimation(side == kOwnSide ? "animation0" : "animation1", true);
    if (side == kOwnSide)
        effect->setScale(1.2f);
    return effect;
}

void UiMiniMapAttackEffect::onInit() { bindAll(sides, { "node_self", "node_enemy" }); }
