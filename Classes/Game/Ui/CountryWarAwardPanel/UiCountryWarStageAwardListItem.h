#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"

class UiAwardItem;

/// What a post, a range of places or a camp's stage wins. The row that applies to the player is marked.
class UiCountryWarStageAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarStageAwardListItem.csb";

    void onInit() override;
    /// The index is the post, the number of the range or the stage, by the StageAwardType.
    void updateItemIndex(int index, int type);
    void refreshItemInfo(int type);

protected:
    virtual void showRange(const RankRange& range);

    engine::Node* imgOwn = nullptr;

private:
    void showAwardsOf(const NationScoreAwardConfig* row);

    engine::ImageView* imgStage = nullptr;
    engine::BitmapText* txtStage = nullptr;
    std::array<UiAwardItem*, 5> awards {};
    int awardType = 0;
};
