/*
 * Fills two badges on a hero's card from his entry: the plate that names his group or the allies,
 * and the follower mark.
 */
#include "Game/Ui/Common/Cells/HeroBadges.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Screen.h"

void showTeamPlate(engine::Node* plate, engine::Text* label, const HeroEntry& hero)
{
    const auto& groups = heroBag().heroGroupList.groups;
    const int group = heroBag().getHeroGroupId(hero.heroId);
    // Group ids count from 1: with three groups, 3 reads groups[2], while 0 and 4 count as no
    // group.
    const bool isInGroup = group >= 1 && group <= std::ssize(groups);
    plate->setVisible(hero.supportId > 0 || isInGroup);
    if (hero.supportId > 0)
        setText(label, gameText(kAlliesText));
    else if (isInGroup)
        setText(label, groups[group - 1].name);
}

void showFollowerMark(engine::ImageView* mark, const HeroEntry& hero, const HeroConfig& config)
{
    if (config.breed == 0)
        showFrame(mark, g_FollowerImgName[config.camp]);
    // Comes after showFrame(), which can hide the image itself.
    mark->setVisible(hero.isFollower != 0);
}
