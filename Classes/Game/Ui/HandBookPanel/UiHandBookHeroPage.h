#pragma once

#include "Game/Ui/HandBookPanel/UiHandBookPage.h"

class UiHandBookHeroListItem;
class UiHeroGenreHint;
struct HeroConfig;

/// The souls that the player holds, and the hero whom the selected ones make.
class UiHandBookHeroPage : public UiHandBookPage {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookHeroPage.csb";

    void onInit() override;
    void onShow() override;
    void setHeroPieceID(int heroType) { select(heroType); }
    void offsetHero(int places) { moveSelection(places); }

private:
    std::vector<int> listTypes(int filter) const override;
    std::optional<Recipe> recipeOf(int type) const override;
    void showDetails(int type) override;
    bool isStoreFull() const override;
    void requestCompose(int entryId) override;
    void openWaysToGet(int type) override;
    void onSoulComposed(const int& hero);

    void bindDetails();
    void showValues(const HeroConfig& hero);
    void showSkill(int heroType);
    void showPictures(const HeroConfig& hero);
    void showRelations(int heroType);
    void showPassives(const HeroConfig& hero);

    UiList<UiHandBookHeroListItem>* grid = nullptr;
    UiHeroGenreHint* genreHint = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgQuality = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtGenre = nullptr;
    engine::Text* txtCamp = nullptr;
    std::array<engine::Text*, 3> attributes {}; // force, ruse, lead
    std::array<engine::Text*, 2> strengths {}; // the same number twice
    engine::BitmapText* fntSkill = nullptr;
    engine::Text* txtSkillCost = nullptr;
    engine::Text* txtSkillKind = nullptr;
    engine::Text* txtSkillDesc = nullptr;

    engine::ListView* listSections = nullptr;
    engine::Node* relationSection = nullptr;
    engine::Node* passiveSection = nullptr;
    engine::Node* storySection = nullptr;
    std::array<RichTextEx*, 5> relations {};
    std::array<RichTextEx*, 4> passives {};
    engine::Node* txtNoRelation = nullptr;
    engine::Node* txtNoPassive = nullptr;
    engine::Text* txtStory = nullptr;

    std::string shownPortrait; // large, so it is released when the next one comes
};
