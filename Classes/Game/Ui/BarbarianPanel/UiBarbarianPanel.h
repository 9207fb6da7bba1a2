#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarSlotHeroItem;

/// A camp of barbarians. The server tells nothing about one, so the panel stays empty.
class UiBarbarianPanel : public UiTemplate {
public:
    enum Button { kFight = 0, kLure = 1, kClose = 2 };

    void setBarbarianId(int id);
    void onClickedBtn(int button);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;

private:
    std::array<engine::Node*, 10> stars {};
    std::array<engine::Node*, 3> stateMarks {};
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    int barbarianId = -1;
};

/// Asks whether a bait is to be spent on the barbarians of a camp.
class UiBarbarianYDConfirmPanel : public UiTemplate {
public:
    enum Button { kConfirm = 0, kCancel = 1, kClose = 2 };

    void setBarbarianCamp(int number);
    void onClickedBtn(int button);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;

private:
    void lure() const;
    void onLured();

    engine::Text* txtQuestion = nullptr;
    engine::Text* txtCost = nullptr;
    int camp = -1;
};
