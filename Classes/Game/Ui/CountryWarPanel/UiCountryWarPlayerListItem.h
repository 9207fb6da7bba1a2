#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/GameText.h"

/// Whose troop waits in a city's slot: his portrait, and his name in the colour of the side that holds the slot.
class UiCountryWarPlayerListItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarPlayerListItem.csb";

    void onInit() override;
    /// Portrait -1: the troop has no owner. The name may be a record's field.
    void bindData(int, int, int portraitId, const TextValue& name);

private:
    engine::Button* btnHero = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtEnemyName = nullptr;
};
