#pragma once

#include "Game/Framework/UiTemplate.h"

/// The formation: up to five heroes on a grid of three by three, before every dispatch.
// Not built yet.
class UiHeroDeployPanel : public UiTemplate {
public:
    enum actionBtnMode { kSaveMode = 0, kFightMode = 1, kEditGroupMode = 2 };

    /// Which team is edited, and what the action button does with it. -1 for no parameter and for no saved group.
    void bindData(int /*mission*/, int /*battleType*/, int /*cityId*/, int /*slotId*/, int /*param*/, int /*param2*/,
        int /*groupId*/)
    {
    }
    void setActionButtonMode(actionBtnMode) { }
    /// Places the mercenaries that the player has picked.
    void autoBorrowMission() { }
    int getDeployHeroesCount() const { return 0; }

    /// Edits a saved group, 0 to 15, in place of a team.
    void enableEditHeroGroupMode(int /*index*/) { }
    bool isEnableEditiongHeroGroup() const { return false; }
    /// Whether the edited group holds the hero, and one of the partner's origin.
    bool checkHeroGroupRelationActived(int /*heroId*/, int /*partnerType*/) const { return false; }
};
