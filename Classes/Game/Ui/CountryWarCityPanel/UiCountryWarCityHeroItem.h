#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/GameText.h"

struct BanditInfo;
struct MovementGroup;
struct ResourceInfo;

/// The badge of who holds a place of the world map: a slot, a resource point, a bandits' camp or a march.
class UiCountryWarCityHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarHeroCityItem.csb";
    using ClickCallback = std::function<void(UiCountryWarCityHeroItem* badge)>;
    enum FightEffect { kNoFight = 0, kFighting = 1, kPreparing = 2 };
    struct Holder {
        int camp = 0;
        bool isThere = false;
        int fightEffect = kNoFight;
        int starCount = 0;
        int stateImage = 0; // 0 to 2
        std::string name;
        int portraitId = 0;
    };

    void onInit() override;
    void setClickedEvent(ClickCallback callback) { onClick = std::move(callback); }
    int getSlotID() const { return slotId; }
    engine::Widget* getHeroButton() const { return btnHero; }

    void clear();
    /// Compact, as in the city's grid, it shows the holder's side by its ground and has no hint.
    void refreshWithData(const Holder& holder, bool isCompact);
    void bindWithCitySlotData(int city, int slot, bool isCompact);
    void bindWithResourceInfoData(const ResourceInfo& point);
    void bindWithBanditInfoData(const BanditInfo& bandits);
    void bindWithMoveInfoData(const MovementGroup& march);
    void showFightEffect(int type);
    static FightEffect effectOfSlot(int slotState);

    bool slotTipsEnabled = false; // a dot marks the slot in which the player has troops

private:
    void onClickedBtn();
    void onRefreshTimer();

    engine::Node* sprLevel = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtEnemyName = nullptr;
    engine::Node* txtHint = nullptr;
    engine::Widget* btnNone = nullptr;
    engine::Widget* btnHero = nullptr;
    engine::Widget* layoutNone = nullptr;
    std::array<engine::Node*, 3> imgStates {};
    std::array<engine::Node*, 10> imgStars {};
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Node* nodeHead = nullptr;
    engine::ImageView* imgRelation = nullptr;
    engine::ImageView* imgTips = nullptr;
    UiBindComponent* fightEffect = nullptr;

    ClickCallback onClick;
    int cityId = -1;
    int slotId = -1;
};
