#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHeroTagHeadItem;
class UiHeroTagScrollNode;
class UiHeroTagSpecialBar;
struct HeroTagConfig;

/// A collection of heroes, and the bonuses of who holds them all. The opener chooses the tag.
class UiHeroTagPanel : public UiTemplate {
public:
    void setTagId(int tag);
    bool hasTag() const { return tagId > 0; }
    /// Chooses one that the player has not completed.
    void updateTagSelected();
    void refresh() override;

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void afterBindMembers() override;

    void showMembers(const HeroTagConfig& tag);
    void showBonuses(const HeroTagConfig& tag);
    void explainMember(int slot) const;
    void explainExtraHero(int bar) const;

    std::array<UiHeroTagHeadItem*, 5> heads {};
    std::array<engine::Widget*, 5> headAreas {};
    std::array<UiHeroTagSpecialBar*, 2> bars {};
    std::array<engine::Widget*, 2> barAreas {};
    UiHeroTagScrollNode* wheel = nullptr;
    engine::Text* txtActive = nullptr;
    RichTextEx* txtBonus = nullptr;
    RichTextEx* txtTarget = nullptr;
    int tagId = -1; // outlasts the layout
};
