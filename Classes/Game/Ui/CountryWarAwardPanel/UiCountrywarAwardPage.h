#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<int> kWarAwardTouched { 577 }; // the award's id

/// One award in the list.
class UiCountrywarAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardListItem.csb";

    void onInit() override;
    void setAwardID(int id) { awardId = id; }
    int getAwardID() const { return awardId; }
    void refresh();
    void setSelected(bool isSelected) { imgSelected->setVisible(isSelected); }

private:
    engine::Text* txtTitle = nullptr;
    engine::Text* txtDate = nullptr;
    engine::ImageView* imgUnread = nullptr;
    engine::ImageView* imgRead = nullptr;
    engine::Node* imgNotReceived = nullptr;
    engine::Node* imgSelected = nullptr;
    int awardId = -1;
};

/// What the country war has paid the player: a list, and beside it the page of the chosen award's style.
class UiCountrywarAwardPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardPage.csb";

    void onInit() override;
    void onShow() override;
    void refreshPage();
    void selectAward(int awardId);

private:
    UiList<UiCountrywarAwardListItem>* rows = nullptr;
    UiPages* pages = nullptr;
    engine::Node* imgEmpty = nullptr;
    engine::Node* imgListBackground = nullptr;
    int selectedAwardId = -1;
    int touchedAwardId = -1; // the one that he has chosen himself
};
