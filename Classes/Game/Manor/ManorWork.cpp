/*
 * Decides what the city's buildings show while work runs on them, and sends the requests behind
 * their buttons. The player's free seconds are the dividing line: with that many or fewer left,
 * work can be ended for free; above it, the remaining wait is shown or the guild can be asked for
 * help.
 */
#include "Game/Manor/ManorWork.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Text.h"

namespace manorwork {

static constexpr int kFreeTimeText = 401;
static constexpr int kSecondsUntilProduce = 301;

void playClick() { playSound(kClickSound); }

int freeSeconds() { return player().attributes.freeSpeedUpSeconds; }

void showFreeTime(engine::Node* group, engine::Text* text, int secondsLeft)
{
    // With 300 free seconds and 420 left, the wait is 120 and is shown; with 300 left it is 0, so
    // the group is hidden and the text stays as it was.
    const int wait = secondsLeft - freeSeconds();
    group->setVisible(wait >= 1 && freeSeconds() > 0);
    if (wait >= 1)
        text->setString(formatText(kFreeTimeText, TimeUtils::formatTime(wait)));
}

void showUpgradeButton(engine::Node* free, engine::Node* help, int secondsLeft)
{
    // Buttons are only switched on here, so the caller has to hide both beforehand.
    if (secondsLeft <= freeSeconds())
        free->setVisible(true);
    else if (canAskForHelp(homeCity().getUpgradingEntry()))
        help->setVisible(true);
}

bool canAskForHelp(const GuildWorkEntry& work) { return work.workId != -1 && work.isHelpAsked == 0; }

void finishUpgradeForFree(int buildingId)
{
    beginWait();
    homeCity().requestBuildingUpgradeAccelerate(buildingId, 0, -1, 1);
}

void finishResearchForFree()
{
    beginWait();
    homeCollege().requestResearchSubjectAccel(0, -1, 1);
}

void askForHelp(const GuildWorkEntry& work)
{
    // Checked before beginWait(), so that no wait begins without a request to end it.
    if (!canAskForHelp(work))
        return;
    beginWait();
    guild().requestGuildWorkHelpFlag(work.workId);
}

bool hasProduceWaiting(int lastCollection)
{
    // A collection time of 0 or below counts as nothing waiting, however late it is.
    return lastCollection >= 1 && serverNow() - lastCollection >= kSecondsUntilProduce;
}

void showLevelPicture(engine::Sprite* normal, engine::Sprite* touched, const std::string& icon)
{
    normal->setSpriteFrame("buildings/ZC_" + icon + "_normal.png");
    touched->setSpriteFrame("buildings/ZC_" + icon + "_click.png");
}

} // namespace manorwork
