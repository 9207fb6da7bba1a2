#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/Message.h"

#include <array>

struct ProduceCollected;
struct S2CCommonResult;
class UiBindComponent;
class UiChatRoomComp;
class UiHostingNode;
class UiMainQueue;
class UiPlayerInfoPanel;
class UiResourceItemWithProgress;
class UiTaskGuideComponent;
struct GuildWorkEntry;

namespace engine {
enum class TouchPhase;
}

inline constexpr Message<> kChatOpened { 559 };

/// The main screen over the home city: the player and his resources, the ways to every feature with their badges, the
/// running works, the task guide, the chat; and the layer on which a finger drags the city.
class UiMainPanel : public UiTemplate {
public:
    void showChatBig(bool show);
    /// Opens the private chat with a player.
    void setPrivateChat(int playerId, int value, const std::string& name);
    void showQQAward(bool show);
    void showExtend(bool extend);
    /// The badges, from what waits for the player now.
    void onRefrechNoticeContent();
    /// The optional icons stand side by side, whichever of them there are.
    void setIconPos();
    void refreshRecharge();
    /// The buttons of the works in their present state.
    void refreshQueue();
    /// The drag of the last moments becomes the speed of the city's camera.
    void updateSpeed(float dt);
    static engine::Vec2 calculateSpeed(engine::Vec2 way, float seconds, float limit);
    /// To the world map, or a tip that tells why not.
    static void goToCountryWar();

    bool canHandleBackPress() override { return false; }

protected:
    void loadUiTypeConfiguration() override;
    void onLoadExternRes() override;
    void onUnLoadExternRes() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;
    void refresh() override;
    void onClose() override;

private:
    enum Badge {
        kActivityBadge,
        kRewardBadge,
        kPropBadge,
        kFirstChargeBadge,
        kRechargeBadge,
        kGroupAwardBadge,
        kMailBadge,
        kCountryBadge,
        kCountryWarBadge,
        kMissionBadge,
        kHeroBadge,
        kEquipBadge,
        kSchoolBadge,
        kGuildBadge,
        kPointsBadge,
        kSevenDaysBadge,
        kBadges
    };
    /// A work is free to begin, may be helped, runs, or can be ended without cost; one of the four buttons shows it.
    struct WorkButtons {
        engine::Widget* idle = nullptr;
        engine::Widget* help = nullptr;
        engine::Widget* running = nullptr;
        engine::Widget* free = nullptr;
        engine::Text* time = nullptr;
    };

    void bindButtons();
    void bindWorks();
    void bindBadges();
    void bindComponents();
    void bindEffects();
    UiBindComponent* playEffect(std::string_view node, const std::string& layout);

    // Buttons
    void openActivities(int channel);
    void openGroupAward();
    void openPointsAward();
    void helpGuild();
    void toggleQueue();
    void onTouchFirstCharge(engine::TouchPhase phase);
    void onTouchMap(engine::TouchPhase phase);

    // The bus
    void onPanelPushed() { setVisible(false); }
    void onPanelsClosed();
    void onFunctionState();
    void onFeatureOpened();
    void onActivityResponse() { refreshRecharge(); }
    void onRecvGuildWorkHelpNotify();
    void onLeftGuild();
    void onChatOpened();
    void onNewMarksCleared(const S2CCommonResult* result);
    void onProduceCollected(const ProduceCollected& produce);
    void onStateAttributes() { bindResources(); }
    void onRecvInteralInfo();
    void onRecv7DayInfo();

    void bindResources();
    static void showWork(const WorkButtons& buttons, const GuildWorkEntry* work, int secondsLeft);

    std::array<engine::ImageView*, kBadges> badges {};
    engine::Widget* layoutTouch = nullptr;
    engine::Widget* btnGuild = nullptr;
    engine::Widget* btnCountryWar = nullptr;
    engine::Widget* btnHelp = nullptr;
    engine::Text* txtHelpCount = nullptr;
    engine::Widget* btnGroupAward = nullptr;
    engine::Widget* btnPoints = nullptr;
    engine::Widget* btnSevenDays = nullptr;
    engine::Widget* btnQueueIdle = nullptr;
    engine::Widget* btnQueueBusy = nullptr;
    WorkButtons upgrade;
    WorkButtons research;

    // Parts, which go with the layout
    UiPlayerInfoPanel* playerInfo = nullptr;
    UiBindComponent* firstCharge = nullptr;
    UiChatRoomComp* chat = nullptr;
    UiMainQueue* queue = nullptr;
    UiTaskGuideComponent* taskGuide = nullptr;
    UiHostingNode* hosting = nullptr;
    std::array<UiResourceItemWithProgress*, 5> resources {};

    engine::Vec2 lastDrag;
    engine::Vec2 drag;
    bool isExtended = false;
};
