#pragma once

#include "Game/Framework/UiTemplate.h"

#include <deque>

class Hero;
class Troop;
class UiBattleEnemyItem;
class UiBattleHeroItem;
class UiBattleNoticeItem;
class UiBattleOnLineStatusItem;
class UiBattleWatchItemList;
class UiBindComponent;
class UiDropBoxComponent;
struct S2CBattleStart;
struct S2CCountryBattleReport;
struct S2CCountryWatcherInspireNotify;
struct S2CSkillCast;

namespace engine {
enum class TouchPhase;
}

/// What lies over the board for those who fight and for those who watch alike: the cards of both sides, the notices of
/// the dead, morale, clock, reports, watchers, treasure boxes and the invitation.
class BattleHud : public UiTemplate {
public:
    ~BattleHud() override;
    /// The hero raises his arms now; his skill lands a second later.
    static void addSkillEffect(Hero* hero, int targetId, int secondEffect);

protected:
    /// How long a notice stays when others wait behind it.
    explicit BattleHud(float hurriedNoticeSeconds);
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;
    void onClose() override;

    virtual void breathe(float dt);
    virtual void onS2CBattleStart(const S2CBattleStart& start);
    virtual void addBattleSelfHero(Hero* hero);
    virtual void handleHeroCastSkill(const S2CSkillCast& cast) = 0;
    virtual bool canCastSkills() const { return true; }

    UiBattleHeroItem* findOwnCard(int heroId) const;
    Hero* findEnemy(int heroId) const;
    Hero* findHero(int heroId) const; // of either side
    void deselectCards();
    void invite();
    void showWatchers();
    void showInspiration(const S2CCountryWatcherInspireNotify& notice);
    /// A hidden progress sprite in the place of one of the layout's nodes.
    void bindProgress(engine::ProgressSprite*& member, std::string_view name, std::string_view frame);

    engine::BitmapText* fntTitle = nullptr;
    engine::Widget* btnRetreat = nullptr;
    engine::Widget* btnInvite = nullptr;
    engine::ListView* listReports = nullptr;
    UiBattleOnLineStatusItem* onlineStatus = nullptr;
    UiBattleWatchItemList* ownWatchers = nullptr;
    UiBattleWatchItemList* enemyWatchers = nullptr;
    std::array<UiBattleHeroItem*, 5> selfHeroes {};

private:
    void bindCards();
    void bindMorale();
    void bindWatching();
    void addBattleEnemyHero(Hero* hero);
    void handleHeroStatus(const Troop& troop);
    void onCardTouched(UiBattleHeroItem* card, engine::TouchPhase phase);
    void showHeroDeathNotice(const int& heroId);
    void updateNotice();
    void updateMorale();
    void showFirstMorale();
    void refreshTimer();
    void enableInvitation(bool enabled);
    void onRecvCountryReport(const S2CCountryBattleReport& report);

    std::array<UiBattleEnemyItem*, 5> enemyHeroes {};
    std::array<UiBattleNoticeItem*, 5> notices {};
    engine::LoadingBar* barMorale = nullptr;
    engine::Text* txtMorale = nullptr;
    UiBindComponent* moraleEffect = nullptr;
    UiBindComponent* barEffect = nullptr; // at the filled end of the bar
    engine::Text* txtTimer = nullptr;
    engine::Node* sprInviteText = nullptr;
    engine::ProgressSprite* inviteCooldown = nullptr;
    engine::RefPtr<UiDropBoxComponent> dropBoxes;

    const float hurriedNoticeSeconds;
    std::deque<int> noticeQueue; // ids of heroes
    size_t noticeSlot = 0; // used last
    int shownMorale = -1; // points
    bool moraleEffectShown = false;
    int startTime = 0; // server time
    int lastInviteTime = 0;
};
