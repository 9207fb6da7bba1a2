#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <span>

class UiHeroGenreHint;
struct HeroConfig;

/// A hero as the table has him: card, values, skill, and a list of relations, passive skills and story. It is bound to
/// the root of a page.
class UiHeroDetails : public UiBindComponent {
public:
    /// In what the pages differ.
    struct Style {
        const char* helpButton;
        const char* relationSection;
        const char* passiveSection;
        std::span<const float> relationHeights; // by the number of lines, from none to all that the layout has
        float storyMargin;
    };
    static UiHeroDetails* create(engine::Node* page, const Style& style);

    void showHero(const HeroConfig& hero);
    /// In the place of the table's values: force, ruse and lead, and their sum.
    void showAttributes(const std::array<int, 3>& values);

private:
    void bindCard();
    void bindSections();
    void showValues(const HeroConfig& hero);
    void showPictures(const HeroConfig& hero);
    void showRelations(int heroType);
    void showPassives(const HeroConfig& hero);

    Style style {};
    UiHeroGenreHint* genreHint = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgQuality = nullptr; // may be null
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtGenre = nullptr;
    engine::Text* txtCamp = nullptr;
    std::array<engine::Text*, 3> attributes {}; // force, ruse, lead
    std::array<engine::Text*, 2> strengths {}; // now, and at first
    engine::BitmapText* fntSkill = nullptr;
    engine::Text* txtSkillCost = nullptr;
    engine::Text* txtSkillKind = nullptr;
    engine::Text* txtSkillDesc = nullptr;

    engine::ListView* listSections = nullptr;
    engine::Node* relationSection = nullptr;
    engine::Node* passiveSection = nullptr;
    engine::Node* storySection = nullptr;
    std::vector<RichTextEx*> relations;
    std::array<RichTextEx*, 4> passives {};
    engine::Node* txtNoRelation = nullptr;
    engine::Node* txtNoPassive = nullptr;
    engine::Text* txtStory = nullptr;

    std::string shownPortrait; // large, so it is released when the next one comes
};

/// The labels stay empty for mere material, which has no skill.
void showHeroSkill(
    int heroType, engine::BitmapText* name, engine::Text* description, engine::Text* kind, engine::Text* cost);
