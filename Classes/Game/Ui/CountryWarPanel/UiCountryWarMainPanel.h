/*
 * Declares the panel that controls both maps, its methods grouped by task: showing, messages,
 * input and introduction. They work on one set of widget pointers, which are null until the
 * binding fills them. stageType decides which set of controls is in use, and two flags keep
 * repeated events from starting the same timer or fade again.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarPanel/FingerSpeeds.h"

class UiBindComponent;
class UiChatRoomComp;
class UiCountryWarMainTaskNode;
class UiCountryWarMiniMap;
class UiCountryWarSoldierLinePanel;
class UiCountryWarStateHegemony;
class UiCountryWarStateNode;
class UiCountryWarSurpriseNode;
class UiCountryWarTocampPanel;
class UiTaskGuideComponent;
struct S2CCountryBroadCityInfo;
struct S2CCountryCityInfo;

/// The controls that lie over the world map and the versus map. It also hands the server's news to the map, and the
/// player's fingers to the camera.
class UiCountryWarMainPanel : public UiTemplate {
public:
    UiCountryWarMainPanel();
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;
    bool canHandleBackPress() override { return false; }

    void showChatBig(bool big);
    void renewMap();
    void goHome();

private:
    // What it shows
    void bindBars();
    void bindComponents();
    void arrangeForMap();
    void createCityList();
    void initPlayerInfo();
    void showCampFlag();
    void syncPlayerAttribute();
    void updateCityCount();
    void onRecieveNationScoreInfo();
    void onRefVersusInfo();
    void onRefreshTarget();
    void onRefreshBarbarian();
    void onRecvGuildWorkHelpNotify();
    void onRefrechNoticeContent();
    void showDots();
    void onUpdateCountrySurprise();
    void refreshTimer();

    // UiCountryWarMainPanelMessages.cpp
    void observePlayer();
    void observeCities();
    void observePoints();
    void observeTroops();
    void onCityInfo(const S2CCountryCityInfo& city);
    void onCityChanged(const S2CCountryBroadCityInfo& city);

    // UiCountryWarMainPanelInput.cpp
    void bindButtons();
    void bindClickAreas();
    // Adds to bindClick() that the button shrinks under the finger.
    void bindButton(std::string_view name, std::function<void()> action, int sound = kClickSound);
    void toggleSoldierLines();
    void runCommand();
    void onTouchMap(std::span<engine::Touch* const> touches, engine::TouchPhase phase);
    void fadeBars(bool faded);

    // UiCountryWarMainPanelIntroduction.cpp
    void bindIntroduction();
    void onFlyAnimOver();
    void handlePanelGuide();
    void nextGuideStep();
    void followHighlight(const engine::Node* highlight);
    void finishIntroduction();
    void onFrameEvent(const std::string& event);

    // Faded together while the map is dragged. When a touch ends without a drag, the first two are
    // set to full opacity.
    std::array<engine::Node*, 4> bars {};
    engine::Text* txtGold = nullptr;
    engine::Text* txtCoin = nullptr;
    engine::Text* txtExploit = nullptr;
    engine::Text* txtScore = nullptr;
    std::array<engine::Text*, 2> txtCityCounts {};
    engine::Widget* layoutBarbarian = nullptr;
    // A slot has the same index here, in txtTargets and among the guild's strategy units, so the
    // three must keep the same order.
    std::array<engine::Widget*, 3> targets {};
    std::array<RichTextEx*, 3> txtTargets {};
    // The first seven follow the checks in showDots(); the last one shows the value of
    // nationDot().
    std::array<engine::ImageView*, 8> dots {};
    engine::Widget* btnHelp = nullptr;
    engine::EditBox* editCommand = nullptr;

    UiCountryWarMiniMap* miniMap = nullptr;
    UiChatRoomComp* chat = nullptr;
    UiCountryWarTocampPanel* encampList = nullptr;
    UiCountryWarSoldierLinePanel* soldierLines = nullptr;
    UiCountryWarMainTaskNode* taskNode = nullptr;
    UiCountryWarStateNode* stateNode = nullptr;
    UiCountryWarStateHegemony* versusStateNode = nullptr;
    UiTaskGuideComponent* taskGuide = nullptr;
    UiBindComponent* smartHand = nullptr;
    UiBindComponent* hosting = nullptr;
    // Filled from the front, so a single surprise city uses the first. There must be at least as
    // many as the city ids in the surprise message that are used.
    std::array<UiCountryWarSurpriseNode*, 2> surprises {};

    engine::Node* guideShield = nullptr;
    engine::Widget* layoutGuide = nullptr;
    engine::Node* imgMask = nullptr; // the hole in the introduction's shade

    // Taken from the user in bindMembers(); goHome() chooses the way back by it.
    int stageType = 0;
    int guideStep = 0; // an index of the timeline's animations
    int guideSoundId = -1;
    // True while a delayed refresh waits, so that other calls do not start a second one.
    bool isDotRefreshPending = false;
    // The state to which the bars were last sent, set when a fade starts and not when it ends.
    bool hudFaded = false;
    FingerSpeeds fingers;
};
