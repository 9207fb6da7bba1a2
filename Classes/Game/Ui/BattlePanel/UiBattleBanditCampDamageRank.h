#pragma once

#include "Game/Framework/UiBindComponent.h"

struct S2CBanditDamagePlayerDamage;

struct BanditCampDamage {
    int camp;
    int damage;
};

/// What each country has done to the bandits, the most first. It grows upwards.
class UiBattleBanditCampDamageRank : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleBanditCampDamageRank.csb";

    void onInit() override;
    /// Begins anew from the totals that the server told last.
    void clear();
    void refreshUi();
    static bool sort_camp_damage(const BanditCampDamage& one, const BanditCampDamage& other);

private:
    struct Row {
        engine::Node* node;
        engine::ImageView* imgFlag;
        engine::Text* txtDamage;
    };

    void onReceiveBanditCampDamageRankSync() { clear(); }
    void onReceiveBanditPlayerDamageSync(const S2CBanditDamagePlayerDamage& hit);

    engine::Node* fntTitle = nullptr;
    engine::Node* imgBackground = nullptr;
    std::array<Row, 8> rows {};
    std::vector<BanditCampDamage> entries;
};
