#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHeroCardShowItem;
struct HeroConfig;

/// What the panels share that reveal a large card: the first tap skips the show, the second closes.
class UiRevealPanel : public UiTemplate {
public:
    /// Tells who waits for that.
    virtual void closeSelf();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    virtual void skipReveal();

    void bindBigCard(UiHeroCardShowItem*& member, std::string_view name);
    /// A tap closes only after some time, or after another.
    void beginReveal();

    // For those with texts beside the card
    void bindIntroduction();
    void introduce(const HeroConfig* hero); // null hides what is said of his genre

    UiHeroCardShowItem* card = nullptr;

private:
    void onTapped();

    engine::BitmapText* fntSkill = nullptr;
    engine::BitmapText* fntGenre = nullptr;
    engine::Text* txtSkillKind = nullptr;
    engine::Text* txtSkillDesc = nullptr;
    engine::Text* txtSkillCost = nullptr;
    std::array<engine::Node*, 4> genreNotes {};
    bool isReady = false;
};

/// What the panels of ten small cards share. A tap on a card shows it large; one beside them closes, after a while.
class UiTenCardsPanel : public UiTemplate {
public:
    virtual void closeSelf() = 0;
    virtual void showMultiCardReward(const int* heroIds, int count);

protected:
    void loadUiTypeConfiguration() override;
    void bindCards(const char* cardLayout, int closeSound);
    virtual void onCardTapped(int heroId);

    std::array<UiHeroCardShowItem*, 10> cards {};
    engine::Text* txtPrestige = nullptr;
};

/// Hidden for none.
void showPrestige(engine::Text* label, int prestige);
