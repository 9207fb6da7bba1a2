#pragma once

#include "Game/Ui/CreatePlayerPanel/CampMapPanel.h"

class UiAwardItem;

/// A new player chooses his country on a map, where the countries' leaders speak for theirs, then his looks and a name.
class UiCreatePlayerPanel : public CampMapPanel {
public:
    static constexpr int kRoles = 6; // the last three are women

    UiCreatePlayerPanel();
    ~UiCreatePlayerPanel() override;

    void onClickedCamp(int index); // from 0
    void onSelectedItem(int role);
    void randomName();
    /// A leader of this camp speaks, then the next; -1: of any open camp.
    void showForceTalk(int camp);
    /// The map flies to this point of it.
    void playFlyAnimation(engine::Vec2 point, float seconds);
    int getAudioTypeByRoleType(int /*role*/) const { return -1; }
    void breathe(float dt);
    bool canHandleBackPress() override { return false; }

protected:
    void loadUiTypeConfiguration() override { adaptIPhoneX = true; }
    void bindMembers() override;
    void onShow() override;

private:
    void bindMap();
    void bindCampDetails();
    void bindRoles();
    void onClickedArea(int clicked);
    void onRecommendCamp();
    void onClickSelect();
    void onClickBack();
    void onClickCreate();
    void showHeroes(int camp);
    void endFlight();

    std::array<engine::Widget*, kRoles> roles {};
    std::array<UiAwardItem*, 5> heroes {};
    engine::Node* flyNode = nullptr; // unseen: the map follows its place and scale
    engine::Widget* btnClose = nullptr;
    engine::EditBox* name = nullptr;

    engine::Node* recommendationAward = nullptr; // beside the chosen camp
    engine::ImageView* imgAward = nullptr;
    engine::Text* txtAward = nullptr;

    engine::Node* details = nullptr;
    engine::Node* campPicture = nullptr;

    int role = -1;
    int camp = -1; // from 1
    int lastTalkCamp = 1;
    bool isFlying = false;
    bool isCampLocked = false; // chosen for good
};
