#pragma once

#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiChangeVipPropComponent;
class UiHeroChangeCardHolder;
class UiHeroOperateSmallCard;
class UiHeroRebonCardHolder;
struct HeroConfig;
struct S2CCommonResult;

/// The target that was last chosen, which comes back when the same hero is picked again.
struct LastChangeCardHeroInfo {
    int sourceHeroId = -1;
    std::vector<int> targets;
};

/// Turns a hero into another type: by a change, or from grade 6 on by a rebirth. Each has a page of its own.
class UiHeroChangeCardPage : public UiExchangePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroChangeCardPage.csb";
    enum Type { kChange = 0, kRebirth = 2 };

    void onInit() override;
    void onShow() override;
    int checkInvalidType(int heroId, bool showTip) const override;
    void setPanelType(int type);
    void clearAll(); // the target
    void clearPage(); // the source too
    void refreshUi();
    void doRefresh();
    void setHeroSelectedById(int heroId);

    // The choice of a target
    void showSelectPanel();
    void clearLastHeroInfo() { lastChoice = {}; }
    void selectHero(int type, int level, int grade);
    void updateRebonHeroCard(int type);

private:
    void onSelectHero(int heroId);
    void tryRestoreLastHero(int heroId);
    void refreshChangeProp();
    void onOk() override;
    void askForChange(const HeroConfig& source) const;
    void onChangeHeroResult(const S2CCommonResult& answer);
    void onRebornHeroResult(const S2CCommonResult& answer);

    UiHeroOperateSmallCard* sourceCard = nullptr;
    UiHeroChangeCardHolder* changeCard = nullptr;
    UiHeroRebonCardHolder* rebirthCard = nullptr;
    UiChangeVipPropComponent* cost = nullptr;
    engine::Node* txtCount = nullptr;

    int pageType = kChange;
    int pickedHeroId = -1; // stays when the page is cleared
    int chosenTargetType = -1; // stays when another hero is picked
    int ticketPropId = -1;
    LastChangeCardHeroInfo lastChoice;
};
