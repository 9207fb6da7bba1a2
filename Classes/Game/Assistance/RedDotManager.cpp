/*
 * Decides which badges light up by comparing the counters, progress and stock held by the handlers
 * with the thresholds in the configuration tables. Narrow checks look at one source each, and
 * wider ones such as isMainPanlShopEnable(), isWelfareTipsActived(), isTaskEnable() and
 * getNationTipsState() join them with "or" for a whole screen, so a change to a narrow check also
 * moves the badges above it. Activities go through isActivityTipsActived(), which picks a rule by
 * type and leaves the walk over the running goals to the file's static helpers. Table rows and
 * entries that cannot be found mostly count as nothing to claim.
 */
#include "Game/Assistance/RedDotManager.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivitySteps.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Runtime/TipsManager.h"
#include "Game/World/CountryManager.h"
#include "engine/store/Settings.h"

#include <algorithm>
#include <array>

static const S2CPlayerAttribute& role() { return player().attributes; }
static const S2CContentTips& waiting() { return player().contentTips; }

static bool isOpen(GameFeature feature) { return player().isGuideOpen(feature, false); }

// Goes through the range in order and stops at the first hit, so later entries are not tested. An
// empty range answers false. Binding the range by const reference keeps a temporary span or array
// alive for the whole walk.
template <class Range, class Test> static bool anyOf(const Range& range, Test test)
{
    for (const auto& entry : range)
        if (test(entry))
            return true;
    return false;
}

RedDotManager* RedDotManager::getInstance()
{
    static RedDotManager instance;
    return &instance;
}

// --- Shop, recharge and cards ---

bool RedDotManager::isVipAwardTipsEnable() const
{
    // The upper limit keeps kCounterVipFree + level inside the kPlayerCounters counters, however
    // high the VIP level is. Level 0 has a counter too: at VIP level 2 the loop asks for offsets
    // 0, 1 and 2, and one that is still 0 is enough.
    const int highest = std::min(role().vipLevel, kPlayerCounters - 1 - kCounterVipFree);
    for (int level = 0; level <= highest; ++level)
        if (player().getCounter(kCounterVipFree + level) == 0)
            return true;
    return false;
}

bool RedDotManager::isDiscountShopEnable() const { return mall().getDiscountShopTips(); }
bool RedDotManager::isAmazingShopEnable() const { return mall().getAmazingShopTips(); }

bool RedDotManager::isMonthCardTipsActived() const
{
    static constexpr int kMonthCard = 2; // treasure type
    const auto runs = [](int card) { return player().getCounter(kCounterMonthCardDays + card) > 0; };
    // The type is tested first because treasureParam serves as a card number only in rows of that
    // type. In other rows it must not be added to a counter's index.
    const auto waits = [&](const TreasureConfig* card) {
        return card->treasureType == kMonthCard && runs(card->treasureParam)
            && player().getCounter(kCounterMonthCardDaily + card->treasureParam) == 0;
    };
    // Cards 1, 2 and 3 running together earn a further award with a counter of its own, so the dot
    // may stay lit after the daily counter of each card has been used.
    return anyOf(allConfigs<TreasureConfig>(), waits)
        || (runs(1) && runs(2) && runs(3) && player().getCounter(kCounterMonthCardPack) == 0);
}

bool RedDotManager::isMainPanlShopEnable() const
{
    return isVipAwardTipsEnable() || isDiscountShopEnable() || isAmazingShopEnable() || isMonthCardTipsActived()
        || isActivityTipsActived(kActivityGrowthFund);
}

bool RedDotManager::isNationStoreTipsEnable() const { return waiting().nationStore > 0; }

bool RedDotManager::isPropRechargeTipsActived() const
{
    static constexpr int kTickets[] = { 9001, 9002 };
    // Holding an entry of either type is enough; the amount in the entry is not looked at.
    return anyOf(
        propBag().props, [](const PropEntry& prop) { return std::ranges::count(kTickets, prop.propType) > 0; });
}

// --- Activities and welfare ---

/// Asks every goal of the activity's running group, with its place among them from 0.
template <class Test> static bool anyGoal(int type, Test isDue)
{
    // The place goes up once per goal tested, and the test receives the value from before the
    // step. It is right only because anyOf() walks in order and tests each goal once.
    int place = 0;
    return anyOf(runningSteps(type), [&](const NewActivityConfig* goal) { return isDue(*goal, place++); });
}

static bool isOpenStep(int type, int number)
{
    // A step without a known state is treated as received, so it lights no dot.
    return stepState(type, number).value_or(kStepReceived) != kStepReceived;
}

/// For activities whose award states stand in the order of their goals.
static bool anyReachedInOrder(int type, int progress)
{
    // Places count from 0 and steps from 1, so the goal at place 2 asks for the state of step 3.
    // With a progress of 25, a goal of 20 is reached and one of 30 is not.
    return anyGoal(type, [=](const NewActivityConfig& goal, int place) {
        return isOpenStep(type, place + 1) && goal.conditionValue <= progress;
    });
}

/// For those whose goals name their step.
static bool anyReachedByIndex(int type)
{
    // The step number comes from the goal itself, so the order of the rows does not matter here.
    return anyGoal(type, [type](const NewActivityConfig& goal, int) {
        return isOpenStep(type, goal.activityIndex) && goal.conditionValue <= activityProgress(type);
    });
}

static bool isLoginGiftWaiting()
{
    // There are two conditions: the held festival day is not today's, and the running group has a
    // goal for today. A day without a goal lights nothing.
    const int today = festivalToday();
    return heldActivities().festivalDay != today
        && anyGoal(kActivityFestivalLogin,
            [today](const NewActivityConfig& goal, int) { return festivalDayOf(goal) == today; });
}

static bool isInvitationAwardWaiting()
{
    const S2CInvitation& invitation = player().invitation;
    // The id is both the place in awardStates and the key in the table. Only a state of 0 leads to
    // a lookup; other states, and ids without a row, are skipped.
    for (int id = 0; id < std::ssize(invitation.awardStates); ++id) {
        const auto* goal = invitation.awardStates[id] == 0 ? findConfig<InvitationConfig>(id) : nullptr;
        if (!goal)
            continue;
        // Id 0 rewards having an inviter and ignores the row's numbers. For the others the whole
        // "and" belongs to the second branch: a goal with count 5 and peerage 2 needs at least
        // five invited players and the player's own peerage at 2 or more.
        if (id == 0 ? invitation.inviterId > 0
                    : goal->count <= invitation.invitedCount && goal->peerage <= role().peerage)
            return true;
    }
    return false;
}

// Chooses how an activity is judged: by the index in its goals, by their order, or by fields of
// the activity list. The type lists of the welfare and new activity checks rely on this switch,
// and a type without a case here never lights a dot.
bool RedDotManager::isActivityTipsActived(int type) const
{
    const S2CActivityList& list = heldActivities();
    switch (type) {
    case kActivityNewZone:
    case kActivityTotalChargeGift:
    case kActivityTotalChargeReal:
    case kActivityDailyTotalCharge:
    case kActivityTotalConsume:
        return anyReachedByIndex(type);
    case kActivityFestivalLogin:
        return isLoginGiftWaiting();
    case kActivityOnline:
    case kActivityGrowUpGift:
        return anyReachedInOrder(type, activityProgress(type));
    case kActivityGrowthFund:
        // The goals are measured against the player's level instead of the activity's own
        // progress, and they count only once the fund is open and its first value is set.
        return list.fundOpen > 0 && list.fund[0] != 0 && anyReachedInOrder(type, role().level);
    case kActivityEverydayCharge:
        return std::ranges::count(list.everydayChargeStates, kStepReady) > 0;
    case kActivityEverydayChargeFinal:
        // The final award waits only when every everyday step has been received. One step that is
        // merely ready keeps it dark and lights kActivityEverydayCharge instead.
        return std::ranges::count(list.everydayChargeStates, kStepReceived) == std::ssize(list.everydayChargeStates)
            && list.everydayChargeFinal != kStepReceived;
    case kActivityDiscount:
        // Here conditionValue is a limit on purchases and not a goal to reach: with a limit of 3,
        // two bought still light the dot and three do not. The place is checked first, as the
        // table may hold more goals than the list has numbers.
        return anyGoal(type, [&](const NewActivityConfig& goal, int place) {
            return place < std::ssize(list.discountBought) && list.discountBought[place] < goal.conditionValue;
        });
    case kActivityInvitation:
        return isInvitationAwardWaiting();
    default:
        return false;
    }
}

bool RedDotManager::isSignAwardTipsActived() const { return waiting().signinAwards > 0; }
bool RedDotManager::isWishGiftTipsActived() const { return waiting().wishGifts > 0; }
bool RedDotManager::isCelebrityTipsActived() const { return player().getCounter(kCounterCelebrityAward) <= 0; }

bool RedDotManager::isSeverbuffTipsActived() const
{
    return heldActivities().serverBuffState != kStepReceived && heldActivities().serverBuffDays > 0;
}

bool RedDotManager::isWelfareTipsActived() const
{
    static constexpr int kTypes[]
        = { kActivityNewZone, kActivityOnline, kActivityGrowUpGift, kActivityEverydayChargeFinal };
    return isSignAwardTipsActived() || isWishGiftTipsActived() || isSeverbuffTipsActived()
        || anyOf(kTypes, [this](int type) { return isActivityTipsActived(type); });
}

bool RedDotManager::isNewActivityTipsActived() const
{
    // The final everyday charge award stands in this list and in the welfare one, so it lights
    // both badges. The growth fund is in neither, because the shop's badge asks for it.
    static constexpr int kTypes[]
        = { kActivityFestivalLogin, kActivityEverydayCharge, kActivityEverydayChargeFinal, kActivityTotalChargeGift,
              kActivityTotalChargeReal, kActivityInvitation, kActivityDailyTotalCharge, kActivityTotalConsume };
    return anyOf(kTypes, [this](int type) { return isActivityTipsActived(type); });
}

// --- Tasks ---

bool RedDotManager::isDailyTaskEnable() const
{
    const S2CDayTaskAwardList& list = TaskProcessor::sharedTaskProcessor()->dailyBoxes;
    // The count is clamped because first() must not be given more than the array holds, and a
    // negative count would turn into a huge size. A box is due while its choice counter is not
    // above 0 and its activity is met: one at 60 opens for a daily activity of 75.
    return anyOf(std::span(list.boxes).first(std::clamp(list.count, 0, kMaxDailyBoxes)), [](const DailyAwardBox& box) {
        return player().getCounter(box.choiceCounter) <= 0 && box.activity <= role().dailyActivity;
    });
}

bool RedDotManager::isPeerageTaskEnable() const
{
    // Either the total progress has reached 100 or a single task is met. isPeerageTaskFinished()
    // yields a state and not a yes or no, so it has to be compared with kPeerageTaskMet. Tasks
    // without a table row are passed over.
    return isPeerageAllTaskEnable() || anyOf(nations().peerageTasks, [](const PeerageTaskEntry& task) {
        return findConfig<PeerageTaskConfig>(task.taskId)
            && nations().isPeerageTaskFinished(task.taskId) == kPeerageTaskMet;
    });
}

bool RedDotManager::isCountryWarTaskEnable() const { return waiting().countryWarTasks > 0; }

bool RedDotManager::isCountrywarCheckTipsEnable() const
{
    // One affordable row is enough. A row that takes 10 props lights the dot with 10 in the bag,
    // but not with 9.
    return anyOf(allConfigs<MallAwardConfig>(), [](const MallAwardConfig* goods) {
        return propBag().getItemCount(goods->consumeParam) >= goods->consumeCount;
    });
}

bool RedDotManager::isTaskEnable() const
{
    // The recommended task is not part of this sum; isRecommandTaskEnable() has to be asked on its
    // own.
    return isDailyTaskEnable() || isPeerageTaskEnable() || isCountryWarTaskEnable() || isCountrywarCheckTipsEnable();
}

bool RedDotManager::isRecommandTaskEnable() const
{
    const TaskProcessor* tasks = TaskProcessor::sharedTaskProcessor();
    return tasks->isRecommandTaskFinish(tasks->getMainRecommandTaskId());
}

bool RedDotManager::isPeerageAllTaskEnable() const { return nations().getPeerageTaskProgress() >= 100; }

// --- The world map ---

bool RedDotManager::isCountrywarTipsEnable() const
{
    static constexpr int kFromPeerage = 3;
    CountryManager* country = CountryManager::getInstance();
    // The peerage bars everything that follows. After it, any one of the last battle, the convoy
    // time and the barbarian time is enough.
    return role().peerage >= kFromPeerage
        && (player().getCountryWarState() == kWarLastBattle || country->isInConvoyTime()
            || country->isInBarbarianTime());
}

bool RedDotManager::isConvoyAwardEnable() const { return waiting().convoyAwards > 0; }

int RedDotManager::isSupportTipsActived() const
{
    // The condition covers both the feature and the limit, so picture 3 shows only while the
    // feature is open and more heroes can still be sent. At the limit the answer falls back to 0.
    return isOpen(kWarShopFeature) && countryWar().supportHeroCount < countryWar().supportLimit ? 3 : 0;
}

bool RedDotManager::hasGuardHerosInSlot(int cityId, int slotId) const
{
    return anyOf(countryWar().ownDefences,
        [=](const DefendInfo& guard) { return guard.cityId == cityId && guard.slotId == slotId; });
}

// --- The player ---

bool RedDotManager::isFortuneTipsEnable() const { return role().fortunePoints > 0; }
bool RedDotManager::isPhoneTipsEnable() const
{
    return LoginProcessor::sharedLoginProcessor()->identity.phone[0] == '\0';
}
bool RedDotManager::isHospitalTipsActived() const { return player().getInjureSoldierCount() > 0; }

bool RedDotManager::isMailTipsActived() const
{
    return anyOf(waiting().unreadMails, [](int count) { return count != 0; });
}

bool RedDotManager::isDrawcardTipsActived() const
{
    static constexpr int kTokenValue = 22; // the init value that names the recruitment token
    static constexpr int kGoldDraw = 4;
    // There are three independent reasons: a free draw, a token in the bag, or enough gold. The
    // free draw needs both its flag and a remaining count, and the token's item type is looked up
    // through the init values.
    return (user().isDrawCardFree(0) && player().drawCard.freeCoinDraws > 0)
        || propBag().getItemCount(Figure::getInstance()->getInitValue(kTokenValue)) > 0
        || role().gold > heroBag().getDrawCardCostCount(kGoldDraw);
}

// --- Heroes, equipment and props ---

bool RedDotManager::isSoulTipsActived() const
{
    // A hero that takes 30 souls is due from 30 on. Souls whose hero has no table row are ignored,
    // which also protects the access to the needed amount.
    return anyOf(heroBag().soulList, [](const SoulEntry& soul) {
        const auto* hero = findConfig<HeroConfig>(soul.heroType);
        return hero && soul.count >= hero->soul;
    });
}

bool RedDotManager::isPieceTipsActived() const
{
    return anyOf(itemBag().pieces, [](const PieceEntry& piece) {
        const auto* item = findConfig<ItemConfig>(piece.itemType);
        return item && piece.count >= item->needs;
    });
}

bool RedDotManager::isMagicItemBoxTipsActived() const { return TipsManager::sharedConfigTipsManager()->newMagicItem; }

bool RedDotManager::isMagicItemActived() const
{
    return isSoulTipsActived() || isPieceTipsActived() || isMagicItemBoxTipsActived();
}

bool RedDotManager::isHeroEquipTips(int heroId) const
{
    static constexpr int kUntilPeerage = 6; // by then the player knows
    // Only heroes deployed in formation 0 are advised, and only below the peerage limit.
    if (role().peerage >= kUntilPeerage || !heroBag().checkHeroIsDeployed(0, heroId))
        return false;
    // Both halves are needed for a genre: the hero wears nothing there, and the bag holds a spare
    // item. An empty place without a spare gives no dot, since the player could do nothing about
    // it.
    return anyOf(std::array { 0, 1, 2, 3 }, [heroId](int genre) {
        return !itemBag().getItemByHeroIDAndItemGenre(heroId, genre) && itemBag().getNoEquipItemCount(genre);
    });
}

bool RedDotManager::isHeroTipsActived() const
{
    const std::span team = user().getMission(0).heroIds;
    // The count and the ids come from different handlers, so the count is clamped to the team's
    // size before first() takes it. Only that many ids from the front are asked about.
    const int count = std::clamp<int>(heroBag().getDeployedHeroCount(0), 0, team.size());
    return heroBag().getNewHeroCount() > 0
        || anyOf(team.first(count), [this](int heroId) { return isHeroEquipTips(heroId); });
}

bool RedDotManager::isEquipTipsActived() const
{
    return itemBag().getNewItemCount() > 0 || itemBag().getAdvanceItemCount() > 0;
}

bool RedDotManager::isSchoolTipsActived() const
{
    static constexpr int kUntilPeerage = 3;
    // The stored setting goes before the peerage limit, so it lights the dot for players of any
    // peerage.
    if (engine::settings::getBool("SCHOOLPANEL_TIPS"))
        return true;
    if (role().peerage >= kUntilPeerage)
        return false;
    // Starts above ordinary fighting values, so a team in which no hero is found does not make
    // everyone in the bag look stronger. Ids without an entry are skipped and leave the value as
    // it is.
    int weakest = 99'999'999;
    for (const int heroId : user().getMission(0).heroIds)
        if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId))
            weakest = std::min<int>(weakest, hero->totalFighting);
    // With team values of 500, 800 and 300 the weakest is 300, and a hero of 350 outside the team
    // lights the dot. Team members above 300 pass the first test too, so the second one must rule
    // them out.
    return anyOf(heroBag().heroList, [&](const HeroEntry& hero) {
        return hero.totalFighting > weakest && !user().hasHeroIdInMission(0, hero.heroId);
    });
}

// --- Guild and friends ---

bool RedDotManager::isGuildApplyActived() const
{
    return guild().isGuildManager() && guild().info.applicationCount > 0;
}
bool RedDotManager::isGuildActived() const { return isOpen(kGuildFeature) && isGuildApplyActived(); }
bool RedDotManager::isGuildDonateActived() const { return player().getCounter(kCounterTechDonations + 1) >= 10; }
bool RedDotManager::isGuildSupplyActived() const { return guild().getGuildSupplyCount() != 0; }
bool RedDotManager::isGuildTaskActived() const { return guild().getGuildTaskCount() > 0; }
bool RedDotManager::isGuildGiftActived() const { return guild().getGuildGiftCount() > 0; }
bool RedDotManager::isGuildHelpActived() const { return guild().helpCount > 0; }

bool RedDotManager::isFriendStrenthTipsActived() const
{
    const auto& friends = FriendProcessor::sharedFriendProcessor()->friends;
    return anyOf(
        std::span(friends.entries, friends.count), [](const FriendEntry& entry) { return entry.isGiftWaiting == 1; });
}

bool RedDotManager::isFriendTipEnabled() const
{
    return isOpen(kFriendsFeature) && (isFriendStrenthTipsActived() || waiting().friendRequests > 0);
}

// --- The nation ---

/// Whether the player holds one of the posts from this one up to the highest.
static bool holdsPostFrom(int lowest) { return role().officialType >= lowest && role().officialType <= kRuler; }

bool RedDotManager::isNationLevelActived() const
{
    static constexpr int kTopLevel = 4;
    const int camp = player().getCountryWarSide();
    // Without a high enough post the entry stays null, and the next check ends the method. The
    // level needs a post from kChancellor up, while isNationCantonActived() accepts one from
    // kGeneral up.
    const NationEntry* own = holdsPostFrom(kChancellor) ? nations().getNationEntryByCamp(camp) : nullptr;
    if (!own || own->level >= kTopLevel)
        return false;
    const int capitals = countryWar().getCapitalCityCaptureCount(camp);
    // The first step up needs just one captured capital and does not consult the table.
    if (own->level == 0)
        return capitals > 0;
    // The conditions stand in the row of the level to be reached: a nation at level 2 is measured
    // against row 3. All four must hold, and a missing row means no dot.
    const auto* next = findConfig<NationLevelConfig>(own->level + 1);
    return next && next->conditionCapital <= capitals && next->conditionCanton <= countryWar().getCantonCityCount(camp)
        && next->conditionEvolution <= own->development
        && next->conditionTime <= int64_t { serverNow() } - own->levelTime;
}

bool RedDotManager::isNationCantonActived() const
{
    const int camp = player().getStageCampSide();
    const NationEntry* own = holdsPostFrom(kGeneral) ? nations().getNationEntryByCamp(camp) : nullptr;
    // A missing post, nation entry or table row all end up as a null level, so one check below
    // covers them. The dot also stays dark once the camp has as many cantons as its level allows.
    const auto* level = own ? findConfig<NationLevelConfig>(own->level) : nullptr;
    if (!level || nations().getCantonCount(camp) >= level->canton)
        return false;
    const int neededLevel = Figure::getInstance()->getInitValue(init_value_type_canton_level);
    return anyOf(countryWar().cities, [&](const CountryCity& city) {
        // A candidate is of the canton kind, is not yet a canton and is held by the player's own
        // camp. It must also have reached the needed level, and a city without detailed info does
        // not count.
        if (city.cityKind != kCantonCity || city.isCanton != 0 || city.holderCamp != camp)
            return false;
        const S2CCountryCityInfo* info = countryWar().getCountryCityInfoByCityId(city.cityId);
        return info && info->level >= neededLevel;
    });
}

bool RedDotManager::isNationPeerageSalaryActived() const { return player().getCounter(kCounterPeerageSalary) <= 0; }
bool RedDotManager::isNationOffialActived() const { return isOpen(kOfficialsFeature) && role().officialType < 1; }

int RedDotManager::getNationTipsState() const
{
    // A waiting guild gift lights the nation's dot as well.
    const bool isDue = isNationAdministatorActived() || isNationPeerageSalaryActived() || isPeerageTaskEnable()
        || isNationOffialActived() || isGuildGiftActived();
    return isDue ? 3 : 0;
}

// --- The campaign ---

int RedDotManager::getDuplicateTips(int flag, int chapter) const
{
    if (flag != 0)
        return 0;
    // Limits the walk to what the campaign holds and to the size of the array. Chapter 5 of 8
    // gives a count of 5, and the loop then reads places 0 to 3, the four chapters before it. A
    // count of 1 or less reads nothing and answers 0.
    const int count = std::min({ campaign().chapterCount, chapter, kChapters });
    int tips = 0;
    for (int i = 0; i + 1 < count; ++i) {
        const ChapterEntry& earlier = campaign().chapters[i];
        // A ready box outranks missing stars and ends the search at once. A stage below 3 stars is
        // only remembered, as a later chapter may still hold a box.
        if (std::ranges::count(earlier.boxes, kBoxReady) > 0)
            return 1;
        if (anyOf(earlier.stages, [](const StageEntry& stage) { return stage.stars < 3; }))
            tips = 2;
    }
    return tips;
}
