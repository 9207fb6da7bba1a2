#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"

class UiAwardItemComponent;

/// What is written over the awards.
enum message_award_type { kAwardsReceived = 0, kAwardsOfBox = 1, kAwardsGained = 2 };

/// Up to five awards with their names.
class UiMessageAwardPanel : public UiTemplate {
public:
    using ClickCallback = std::function<void(engine::Ref* clicked)>;

    void setType(message_award_type type);
    /// `counts` replace those of the entries when they are given.
    void setData(int count, const RewardEntry* entries, const int* counts);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    engine::ImageView* imgTitles[4] = {}; // by message_award_type; the last one is out of use
    engine::Text* txtNames[5] = {};
    std::array<UiAwardItem*, 5> awards {};
    UiBindComponent* awardLayout = nullptr; // places as many as there are
    ClickCallback onClick;
};

/// All awards of a result, in one row.
class UiMessageAwardAllPanel : public UiTemplate {
public:
    void setAwardList(const S2CCommonAwardAllList* list);
    void setAwardExtList(const S2CCommonAwardExtAllList* list);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void addItem(UiAwardItemComponent* item);
    void showItems();

    engine::Widget* layoutCommon = nullptr;
    engine::Widget* layoutExtInfo = nullptr;
    engine::ListView* list = nullptr;
    float fullWidth = 0; // of the list, for many awards
};
