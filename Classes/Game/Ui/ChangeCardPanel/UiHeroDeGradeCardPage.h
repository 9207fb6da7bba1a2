#pragma once

#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiHeroOperateSmallCard;
class UiHeroRectangeItem;

/// A hero goes back by one grade, and what that advance used up returns.
class UiHeroDeGradeCardPage : public UiExchangePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroDegradeCardPage.csb";

    void onInit() override;
    int checkInvalidType(int heroId, bool warn) const override;
    void clearPage();
    /// A hero who is refused leaves the source as it was.
    void setSrcHeroID(int heroId);
    /// Only takes the mark from all others.
    void setHeroSelectedById(int heroId) { markCell(heroId); }
    void doRefresh(); // the list
    void refreshPanel();
    void showMaterial();
    static int getMaterialCardType(int degree);

private:
    void onOk() override;
    void onDegradeHeroResult();

    UiHeroOperateSmallCard* before = nullptr;
    UiHeroOperateSmallCard* after = nullptr;
    UiHeroRectangeItem* material = nullptr;
    UiHeroRectangeItem* ownCopy = nullptr;
};
