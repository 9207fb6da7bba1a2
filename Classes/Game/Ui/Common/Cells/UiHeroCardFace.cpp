/*
 * Fills the parts that hero cards share: portrait, frame, flags, figures and grade. drawFace adds
 * the portrait to what drawFigures does, and a card without one can use bindFigures and
 * drawFigures alone. Binding has to come before drawing, as the parts are used without a null
 * check.
 */
#include "Game/Ui/Common/Cells/UiHeroCardFace.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Ui/Screen.h"

static constexpr int kMostMarks = 10;

// The empty path differs from any kept one, so the last portrait is unloaded with the card.
UiHeroCardFace::~UiHeroCardFace() { keepPortrait({}); }

void UiHeroCardFace::bindFace(std::string_view portraitName)
{
    bind(imgPortrait, portraitName);
    bindFigures();
}

void UiHeroCardFace::bindFigures()
{
    bind(imgFrame, "img_frame");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgCountry, "img_country");
    bind(imgRarity, "img_type");
    bind(imgGrade, "img_grade");
    bind(imgTactic, "img_tactic");
    bindAll(imgRanks, "img_quality_%d");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(txtFight, "txt_fight");
}

void UiHeroCardFace::drawFace(
    const HeroConfig& hero, int fighting, int level, int grade, int tactic, const Frames& frames)
{
    showFile(imgPortrait, hero.portrait);
    keepPortrait(hero.portrait);
    drawFigures(hero, fighting, level, grade, tactic, frames);
}

void UiHeroCardFace::drawFigures(
    const HeroConfig& hero, int fighting, int level, int grade, int tactic, const Frames& frames)
{
    setText(txtName, hero.name);
    setText(txtLevel, level);
    setText(txtFight, fighting);
    showFrame(imgFrame, frames.border[hero.star]);
    showFrame(imgSoldierKind, g_SoldierKindCardRes[hero.kind]);
    showFrame(imgRarity, g_HeroRarityRes[hero.degree]);
    showFrame(imgCountry, frames.flags[hero.camp]);
    showFrame(imgTactic, g_HeroFocusImgRes[tactic - 1]);
    drawGrade(frames.rankPlates[hero.star], grade);
}

void UiHeroCardFace::drawGrade(std::string_view plate, int grade)
{
    const HeroRank place = rankOfGrade(grade);
    showFrame(imgGrade, g_HeroGradeRes[place.rank]);
    // Only the plate of the current rank may be seen. File numbers start at 1, so rank 0 loads the
    // plate ending in "1.png".
    setAllVisible(imgRanks, false);
    engine::ImageView* shown = imgRanks[place.rank];
    if (!plate.empty())
        showFrame(shown, formatted("%s%d.png", plate, place.rank + 1));
    for (int i = 0; i < kMostMarks; ++i) {
        engine::Node* mark = shown->findByName(formatted("spr_grade_%d", i));
        // Marks are numbered without gaps, and the first missing name ends the search. With 2
        // marks on a plate of three, 0 and 1 are shown and 2 is hidden.
        if (!mark)
            break;
        mark->setVisible(i < place.marks);
    }
}

void UiHeroCardFace::hideGrade()
{
    imgGrade->setVisible(false);
    setAllVisible(imgRanks, false);
}

void UiHeroCardFace::keepPortrait(const std::string& path)
{
    // Drawing the same portrait again must not unload the picture in use.
    if (!portraitPath.empty() && portraitPath != path)
        ResourceManager::getInstance()->unLoadImage(portraitPath, false);
    portraitPath = path;
}
