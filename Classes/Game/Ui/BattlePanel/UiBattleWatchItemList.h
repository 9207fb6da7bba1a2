/*
 * Declares a row for one watcher and a list of five such rows for one side of a battle. A role
 * list fills the list and a single role fills a row, while an inspire notice can be handed to
 * either class.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"

// Forward declarations are enough here, since the messages are taken by pointer or reference; code
// that reads their fields needs the full definitions.
struct S2CCountryWatcherInspireNotify;
struct S2CCountryWatcherRoleList;
struct WatcherRole;

/// Somebody who watches a battle, and what his cheering brings.
class UiBattleWatchItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleWatchHeroItem.csb";

    void onInit() override;
    void setRoosterData(const WatcherRole& role);
    void setPlayerInspire(const S2CCountryWatcherInspireNotify* notice);

private:
    engine::ImageView* imgHead = nullptr;
    engine::Node* imgInspire = nullptr;
    engine::Node* imgAttached = nullptr;
    engine::Node* fireEffect = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtBonus = nullptr;
    UiBindComponent* attachEffect = nullptr;
    int playerId = 0;
};

/// Those who watch one side.
class UiBattleWatchItemList : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleWatchList.csb";
    static constexpr int kEnemyFrame = 0, kOwnFrame = 5;

    void onInit() override;
    /// Reversed, the list fills from its far end.
    void setWatchList(const S2CCountryWatcherRoleList& list, bool reversed);
    void setPlayerInspire(const S2CCountryWatcherInspireNotify* notice);

private:
    engine::Node* imgAttack = nullptr;
    engine::Text* txtCheers = nullptr;
    engine::Text* txtAttack = nullptr;
    // The empty braces make the five pointers null until rows are put in.
    std::array<UiBattleWatchItem*, 5> rows {};
};
