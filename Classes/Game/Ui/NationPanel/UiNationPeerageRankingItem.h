#pragma once

#include "Game/Framework/UiComponent.h"

#include <span>

class UiBindComponent;

/// One step of the peerage's ladder. Its item index is its rank.
class UiNationPeerageRankingItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageRankingItem.csb";

    void onInit() override;
    void refresh();
    void refreshCount();
    void refreshPeerageAttr();
    void refreshPeerageTroop();

    /// Brings the player's rank into the middle of a ladder.
    static void jumpToOwnRank(engine::ListView* ladder);

private:
    struct Bonus {
        engine::Node* line = nullptr; // null where the layout has no room for it
        engine::Text* name = nullptr;
        engine::Text* value = nullptr;
    };
    void bindBonuses(std::span<Bonus> bonuses, const UiNames& names);
    void showEffects(int ownRank);
    void showProgress(int ownRank);
    void onRecvTaskFinished() { refresh(); }
    void lookUpPlayers();

    std::array<Bonus, 5> attributes;
    std::array<Bonus, 2> troops;
    engine::Text* txtPlayers = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Node* imgConnector = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    engine::BitmapText* fntLevel = nullptr;
    engine::BitmapText* fntName = nullptr;
    UiBindComponent* light = nullptr;
    UiBindComponent* circle = nullptr;
};

/// The same in the low ladder of the task page.
class UiNationPeerageAdvanceRankingItem : public UiNationPeerageRankingItem {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageAdvanceRankingItem.csb";
};
