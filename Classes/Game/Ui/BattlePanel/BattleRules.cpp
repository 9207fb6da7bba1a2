/*
 * Answers questions about the current battle for the panels: its type, morale, skill costs, which
 * soldiers beat which, and its title. The functions keep no state; they read the user, battle,
 * campaign and country war data anew at each call, so a result is only as fresh as that data.
 * Titles are put together from config tables, and a missing row gives an empty string, which
 * showName() takes as a sign to leave the label alone.
 */
#include "Game/Ui/BattlePanel/BattleRules.h"

#include "Game/Battle/Hero.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Runtime/HelperUtils.h"

#include <algorithm>

int currentBattleType() { return user().getCurrentBattleType(); }

// Integer division drops the unfinished point: 7 quarters give 1 point, 8 give 2.
int moralePoints() { return battle().morale / kQuartersOfMorale; }

// A skill of 3 morale costs 2 once the hero has grade 10 and his passive skill is awakened; at
// grade 9 it still costs 3.
int skillCostOf(const Hero& hero)
{
    static constexpr int kAwakenedFromGrade = 10;
    if (!hero.skillConfig)
        return 0;
    const bool isCheaper = hero.grade >= kAwakenedFromGrade && HelperUtils::isPassiveSkillWaken(hero.config);
    return hero.skillConfig->morale - (isCheaper ? 1 : 0);
}

// A hero without a skill costs 0, so he passes even with no morale. A true result does not prove
// that there is a skill to cast.
bool canPaySkill(const Hero& hero) { return moralePoints() >= skillCostOf(hero); }

bool isWatchable(int battleType)
{
    static constexpr int kWatchable[] = { kCaptureBattle, kConvoyBattle, kTransferBattle, kGatherBattle, kContendBattle,
        kVersusBattle, kEncampBattle, kMercenaryBattle };
    return std::ranges::count(kWatchable, battleType) > 0;
}

// Kind 0 beats 1, 1 beats 2, and 2 beats 0, since (2 + 1) % 3 is 0. Both bounds on kind matter:
// without them -1 would beat 0, and 3 would beat 1. otherKind needs no check, as it must equal a
// number within the ring.
bool restrains(int kind, int otherKind)
{
    static constexpr int kKindsInTheRing = 3;
    return kind >= 0 && kind < kKindsInTheRing && otherKind == (kind + 1) % kKindsInTheRing;
}

// --- Names ---

std::string stageName()
{
    const auto* stage = findConfig<DuplicateConfig>(campaign().currentChapter, campaign().currentStage);
    return stage ? stage->stageName : "";
}

// Chapter 3, stage 5 gives "3-5" and the name. Without a name the numbers are dropped too, so that
// the title counts as empty.
static std::string stageTitle()
{
    const std::string name = stageName();
    return name.empty() ? "" : formatted("%d-%d %s", campaign().currentChapter, campaign().currentStage, name);
}

// The table is searched by chapter and stage, though its key is another id. The search relies on
// ids that run from 1 to the number of rows; a gap is skipped.
static std::string specialStageTitle()
{
    for (int id = 1, count = allConfigs<SpecialStageConfig>().size(); id <= count; ++id) {
        const auto* stage = findConfig<SpecialStageConfig>(id);
        if (stage && stage->chapterId == campaign().specialChapterId && stage->stageId == campaign().specialStageId)
            return stage->stageName;
    }
    return "";
}

// Slots are keyed by the type of the city, not by the city itself, so the city has to be found
// first. The format needs two %s, the city before the slot.
std::string slotTitle(std::string_view format)
{
    const auto* city = findConfig<CityConfig>(countryWar().currentCityId);
    const auto* slot = city ? findConfig<SlotConfig>(city->cityType, countryWar().currentSlot) : nullptr;
    return slot ? formatted(format, city->name, slot->slotName) : "";
}

// The genre is an offset into consecutive texts: genre 2 gives text 1585. Unknown bandits get the
// general text instead of an empty title.
static std::string banditTitle()
{
    static constexpr int kFirstGenreText = 1583, kAnyBanditsText = 384;
    const auto* bandits = findConfig<BanditTypeConfig>(countryWar().banditInfo.banditType);
    return gameText(bandits ? kFirstGenreText + bandits->genre : kAnyBanditsText);
}

std::string battleTitle(int battleType)
{
    static constexpr std::pair<int, int> kTexts[] = { { kFriendBattle, 555 }, { kArenaBattle, 46 },
        { kConvoyBattle, 719 }, { kBarbarianBattle, 743 }, { kTransferBattle, 348 }, { kGatherBattle, 369 },
        { kContendBattle, 1218 }, { kEncampBattle, 1561 }, { kNationBattle, 705 } };
    switch (battleType) {
    case kStageBattle:
        return stageTitle();
    case kSpecialStageBattle:
        return specialStageTitle();
    case kCaptureBattle:
    case kVersusBattle:
    case kMercenaryBattle:
        return slotTitle("%s-%s");
    case kBanditBattle:
        return banditTitle();
    default:
        // Kinds with one fixed text end up here; a type in neither the switch nor the table has an
        // empty title.
        const auto* found = std::ranges::find(kTexts, battleType, &std::pair<int, int>::first);
        return found == std::end(kTexts) ? "" : gameText(found->second);
    }
}
