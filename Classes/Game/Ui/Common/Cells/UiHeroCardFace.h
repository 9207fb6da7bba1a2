#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellPictures.h"

struct HeroConfig;

/// What the cards of a hero have in common. A card keeps one portrait loaded at a time.
class UiHeroCardFace : public UiBindComponent {
public:
    /// The pictures of one size of card, by the hero's star.
    struct Frames {
        const PictureTable& border;
        PictureTable rankPlates; // the rank from 1 and ".png" follow
        const PictureTable& flags = g_HeroCountryFlagRes; // by his camp
    };

    ~UiHeroCardFace() override;

    // All but the portrait
    void bindFigures();
    void drawFigures(const HeroConfig& hero, int fighting, int level, int grade, int tactic, const Frames& frames);
    void hideGrade();

protected:
    void bindFace(std::string_view portraitName);
    void drawFace(const HeroConfig& hero, int fighting, int level, int grade, int tactic, const Frames& frames);

    engine::ImageView* imgFrame = nullptr;
    engine::Text* txtName = nullptr;

private:
    void drawGrade(std::string_view plate, int grade);
    void keepPortrait(const std::string& path);

    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::ImageView* imgCountry = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgGrade = nullptr;
    engine::ImageView* imgTactic = nullptr;
    std::array<engine::ImageView*, 4> imgRanks {}; // each with the marks of its rank
    engine::Text* txtLevel = nullptr;
    engine::Text* txtFight = nullptr;
    std::string portraitPath;
};
