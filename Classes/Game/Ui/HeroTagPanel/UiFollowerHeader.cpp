/*
 * Draws the follower's levels, score and grade limits into labels of the panel's root. The limits
 * come from the higher of the two levels, but the score bar from the player's own level, so two
 * rows of the table are looked up.
 */
#include "Game/Ui/HeroTagPanel/UiFollowerHeader.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroNames.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"

bool UiFollowerHeader::draw()
{
    const S2CRoleFollowerResponse& follower = player().follower;
    const auto* caps = findConfig<FollowerLevelConfig>(std::max(follower.ownLevel, follower.secondLevel));
    // Nothing has been drawn yet at this point, so the old labels stay.
    if (!caps)
        return false;
    const auto showLevel = [this](const char* name, int level, bool counts) {
        auto* label = getWidget<engine::BitmapText>(name);
        setText(label, level);
        label->setColor(counts ? kPureGreen : kPureWhite);
    };
    // The level that counts is green. On a tie the own level wins: with 5 and 5 the left one is
    // green and the right one white.
    showLevel("fnt_tag_level_left", follower.ownLevel, follower.ownLevel >= follower.secondLevel);
    showLevel("fnt_tag_level_right", follower.secondLevel, follower.ownLevel < follower.secondLevel);
    setText(getWidget<engine::BitmapText>("fnt_tag_server_level"), follower.serverLevel);
    setText(getWidget<engine::Text>("txt_tag_server_player_name"), formatted("(%s)", follower.serverPlayerName));
    // Grades count from 1 and the names from 0, so grade 4 reads name 3.
    setText(getWidget<engine::Text>("txt_hero_max_grade"), nameIn(g_HeroGradeNames, caps->heroGrade - 1));
    setText(getWidget<engine::Text>("txt_item_max_grade"), caps->itemGrade);

    const auto* own = findConfig<FollowerLevelConfig>(follower.ownLevel);
    if (!own)
        return false;
    setText(getWidget<engine::Text>("txt_tag_score"), formatted("%d/%d", follower.score, own->score));
    // A score of 30 out of 120 fills 25 percent; a required score of 0 leaves the bar empty
    // instead of dividing by it.
    getWidget<engine::LoadingBar>("bar_tag_score")
        ->setPercent(own->score > 0 ? static_cast<float>(follower.score) * 100 / static_cast<float>(own->score) : 0);
    return true;
}
