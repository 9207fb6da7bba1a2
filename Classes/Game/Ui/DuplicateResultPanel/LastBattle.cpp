/*
 * Turns the records of the battle that has just ended into what the result panels show: the squad,
 * a list of awards, and the experience bars with their level-up effects. Both experience functions
 * work through Gain, so bar and effect agree on how many levels a hero has risen.
 */
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"

#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "engine/widget/Controls.h"

std::vector<DeployCell> getOwnSquad()
{
    // UiDuplicateResultSuccessPanel advances one hero cell per entry without checking for the end,
    // so raising this cap needs as many cells there.
    static constexpr size_t kLargestSquad = 5;
    std::vector<DeployCell> squad;
    for (const DeployCell& cell : heroBag().selfDeployList.cells) {
        if (cell.item.heroId > 0 && squad.size() < kLargestSquad)
            squad.push_back(cell);
    }
    return squad;
}

std::vector<AwardTriple> awardsOf(const BattleReward& reward)
{
    std::vector<AwardTriple> awards;
    for (const AwardExtEntry& entry : std::span(reward.awards, reward.awardCount))
        awards.push_back({ entry.type, entry.awardId, entry.count });
    return awards;
}

namespace {
struct Gain {
    Gain(int heroId, int experience)
    {
        HelperUtils::calculateHeroLevelUpPercent(heroId, experience, before, after, levels);
    }
    float before = 0; // percent of the level
    float after = 0;
    int levels = 0;
};
}

void showExperienceGain(engine::LoadingBar* bar, int heroId, int experience)
{
    static constexpr float kSeconds = 0.8f;
    const Gain gain(heroId, experience);
    bar->setPercent(gain.before);
    // The target counts whole levels as 100 each: two levels gained and 20 percent into the new
    // one give 220.
    HelperUtils::doLoadingBarAction(bar, gain.after + 100 * static_cast<float>(gain.levels), kSeconds);
}

void playLevelUpEffects(engine::Node* host, std::span<UiHeroRectangeItem* const> cells, int experience)
{
    static constexpr float kFirstDelay = 0.1f, kInterval = 0.4f;
    float delay = kFirstDelay;
    for (UiHeroRectangeItem* cell : cells) {
        // A hero without a new level takes no turn in the delays: if the first and third cells
        // rise, they shine at 0.1 and 0.5 seconds.
        if (Gain(cell->getHeroID(), experience).levels < 1)
            continue;
        HelperUtils::performFuntionDelay(
            host,
            [hero = engine::WeakPtr(cell)] {
                // The cell may be destroyed before its delay is over.
                if (hero)
                    hero->playLevelUpEffect();
            },
            delay);
        delay += kInterval;
    }
}
