#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroCardItem;
struct HeroEntry;

/// The face of a hero's large card. A tap turns the card of the window's hero page over.
class UiHeroOperateHeroCard : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateHeroCard.csb";

    void onInit() override;
    void setHeroID(int id);

    bool ignoreHeroRefresh = false; // for an owner who redraws it in his own time

private:
    void onRefreshHero(const HeroEntry& hero);
    void turnOver() const;

    UiHeroCardItem* card = nullptr;
    int heroId = -1;
};

/// Its back: who he is.
class UiHeroOperateHeroDetail : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateHeroDetail.csb";

    void onInit() override;
    void setHeroID(int heroId);

private:
    engine::ImageView* imgBack = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtCountry = nullptr;
    engine::Text* txtMotto = nullptr;
};
