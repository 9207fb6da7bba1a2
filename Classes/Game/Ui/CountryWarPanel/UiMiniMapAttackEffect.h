#pragma once

#include "Game/Framework/UiComponent.h"

/// Marks a fight on a small picture of the world.
class UiMiniMapAttackEffect : public UiComponent {
public:
    enum minimap_attack_effect { kOwnSide = 0, kEnemySide = 1 };

    static UiMiniMapAttackEffect* create(minimap_attack_effect side);
    void onInit() override;

private:
    std::array<engine::Node*, 2> sides {};
};
