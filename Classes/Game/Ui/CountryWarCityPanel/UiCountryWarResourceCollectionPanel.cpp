/*
 * Shows one resource point from the record in countryWar().resourceInfo and lets the player act on
 * it. The panel keeps no copy: refresh draws everything, while kSecondTick redraws just the
 * amounts and times, which are worked out from the server clock. News of a changed state draws
 * nothing itself; it requests the record again, and the arriving answer calls refresh. The button
 * shown follows from the state and from who the player is.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarResourceCollectionPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/Features.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"

static const RegisterUi<UiCountryWarResourceCollectionPanel> kRegistration(kUiCountryWarResourceCollectionPanel);

enum PointState { kFree, kGathered, kRobbed };
// The first five values are indexes into buttons. kNoAction is 5, one past the last of them, so
// showOneOf has no button to show for it.
enum PointAction { kCollect, kWithdraw, kAttack, kWatch, kAccept, kNoAction };

// A reference to the shared record, read anew at each use; once an answer has replaced the
// contents, the next call sees the new values.
static const ResourceInfo& point() { return countryWar().resourceInfo; }

void UiCountryWarResourceCollectionPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiCountryWarResourceCollectionPanel::bindMembers()
{
    bind(fntTitle, "fnt_title");
    bind(imgPoint, "img_res");
    bindAll(imgIcons, { "img_resource_type_icon", "img_can_rob_resource_type_icon" });
    bind(txtCity, "txt_city_name");
    bind(txtAmount, "txt_resource_count");
    bind(txtLifetime, "txt_resource_left_time");
    bindAll(txtSpeeds, { "txt_collection_base_speed", "txt_collection_gather_speed" });
    bind(txtGatherer, "txt_role_name");
    bind(txtPower, "txt_role_fighting");
    bind(txtLoot, "txt_can_rob_resource_count");
    for (size_t i = 0; i < progress.size(); ++i) {
        const std::string name = i == 0 ? "resource_collected_count" : "resource_collected_time";
        bind(progress[i].frame, "img_bg_bar_" + name);
        bind(progress[i].bar, "bar_" + name);
        bind(progress[i].label, "txt_bar_" + name);
        bind(progress[i].idleNote, "txt_" + name + "_none");
    }
    bind(nodeGatherer, "node_current_gatherer_info");
    bind(nodeNobody, "node_none_gatherer_hint");
    bindPart(badge, "node_current_gatherer_player");
    bindParts(heroes, "node_formation_hero_%d", 1);

    bindClick("btn_close", &popPanel);
    bindClick(buttons[kCollect], "btn_collection", &handleBtnCollectionClick);
    bindClick(buttons[kWithdraw], "btn_withdraw", &handleBtnWithdrawClick);
    bindClick(buttons[kAttack], "btn_attack", &handleBtnAttackClick);
    bindClick(buttons[kWatch], "btn_watch", &handleBtnWatchClick);
    bindClick(buttons[kAccept], "btn_accept", &handleBtnAcceptClick);
}

void UiCountryWarResourceCollectionPanel::onShow()
{
    observe(kSecondTick, [this] {
        if (!countryWar().getResourcePoint(point().gatherId)) // it went while another window lay over this one
            return popPanel();
        refreshTimerInfo();
    });
    observe(kResourcePointChanged, &onResourcePointUpdate);
    observeAnswer(kResourceInfoArrived, &UiCountryWarResourceCollectionPanel::onResourceInfoResponseReceived);
    observeAnswer(kGatherRetreatAnswered, &onResourceGatherTreat);
    observe(kResourcePointRemoved, &onResourcePointRemoved);
    // onTriggerTaskGuide is overridden with an empty body, so the base version has to be called by
    // its qualified name.
    if (war::isGuidedTo(point().pointId))
        UiTemplate::onTriggerTaskGuide();
}

// --- Drawing

void UiCountryWarResourceCollectionPanel::refresh()
{
    refreshBaseInfo();
    refreshTimerInfo();
}

// A gathered point gives withdraw to its gatherer, attack to a player of another camp and nothing
// to the rest of the gatherer's camp. During a robbery both parties get accept and everyone else
// gets watch, whatever their camp.
static PointAction findAction(const ResourceInfo& info)
{
    const bool isOwn = war::isPlayer(info.gathererId);
    switch (info.state) {
    case kFree:
        return kCollect;
    case kGathered:
        return isOwn ? kWithdraw : info.camp != war::ownSide() ? kAttack : kNoAction;
    case kRobbed:
        return isOwn || war::isPlayer(info.robberId) ? kAccept : kWatch;
    default:
        return kNoAction;
    }
}

void UiCountryWarResourceCollectionPanel::refreshBaseInfo()
{
    static constexpr int kCityFormat = 270;
    const auto* type = findConfig<ResourceTypeConfig>(point().resourceType);
    const auto* place = findConfig<ResourcePosConfig>(point().pointId);
    const CountryCity* city = place ? countryWar().getCountryCityByCityId(place->cityID) : nullptr;
    const auto* cityRow = city ? findConfig<CityConfig>(city->cityId) : nullptr;
    // Without the type or the city row the widgets stay as they were, gatherer and buttons
    // included; refresh still goes on to refreshTimerInfo.
    if (!type || !cityRow)
        return;
    showFrame(imgPoint, formatted("countryWar/%s_Normal.png", type->icon));
    setText(fntTitle, type->name);
    setText(txtCity,
        war::isCountry(point().camp) ? formatText(kCityFormat, cityRow->name, campName(city->holderCamp))
                                     : cityRow->name);
    for (engine::ImageView* icon : imgIcons)
        showFrame(icon, HelperUtils::getEconomyTypeBriefIconName(type->produceType, type->produceParam));
    showGatherer();
    showOneOf(buttons, findAction(point()));
}

void UiCountryWarResourceCollectionPanel::showGatherer()
{
    static constexpr int kGathererFormat = 271, kSpeedFormat = 272, kNobodyGathersText = 362;
    const ResourceInfo& info = point();
    const bool isTaken = info.gathererId > 0;
    // isTaken doubles as the index: 0 picks the point's own speed, 1 that of its gatherer. The
    // record holds speeds per second, as refreshTimerInfo uses them, and kHour turns them into
    // hourly ones.
    showOneOf(txtSpeeds, isTaken);
    setText(txtSpeeds[isTaken], formatText(kSpeedFormat, (isTaken ? info.runSpeed : info.baseSpeed) * kHour));
    setText(txtGatherer,
        isTaken ? formatText(kGathererFormat, info.gathererName, campName(info.camp)) : gameText(kNobodyGathersText));
    setText(txtPower, info.fighting);
    nodeGatherer->setVisible(info.state != kFree);
    nodeNobody->setVisible(info.state == kFree);
    if (info.state == kFree)
        return;
    badge->bindWithResourceInfoData(info);
    war::showHeroes(heroes, info.heroes, info.heroCount, war::kKeepSpareCells);
}

void UiCountryWarResourceCollectionPanel::refreshTimerInfo()
{
    const ResourceInfo& info = point();
    const auto* type = findConfig<ResourceTypeConfig>(info.resourceType);
    if (!type)
        return;
    setText(txtLifetime, TimeUtils::formatTime(info.startTime + info.duration - serverNow()));
    const bool isGathered = info.state != kFree;
    for (const Progress& each : progress) {
        each.frame->setVisible(isGathered);
        each.idleNote->setVisible(!isGathered);
    }
    if (!isGathered) {
        setText(txtAmount, formatted("%d/%d", info.amount, type->produceCount));
        return setText(txtLoot, gameText(kNoneText));
    }
    // A party that is still on its way has gathered nothing.
    const int elapsed = serverNow() - info.runStart;
    // Speed times seconds is taken in 64 bits, since the product can exceed an int, and then
    // limited to what the point holds. With runSpeed 5, amount 1000 and elapsed 60, 300 are
    // gathered and 700 remain; at elapsed 300 the product is 1500 and the limit gives 1000. The
    // upper bound is kept at 0 or more because std::clamp needs an ordered range.
    const int gathered
        = static_cast<int>(std::clamp<int64_t>(int64_t { info.runSpeed } * elapsed, 0, std::max(info.amount, 0)));
    // Before the start elapsed is negative and adds to the time left: 30 seconds ahead of a run of
    // 600 this gives 630.
    const int left = std::max(info.runDuration - elapsed, 0);
    setText(txtAmount, formatted("%d/%d", std::max(info.amount - gathered, 0), type->produceCount));
    setText(txtLoot, std::max(info.gathered + gathered, 0));
    progress[0].bar->setPercent(info.amount < 1 ? 100 : troopPercent(gathered, info.amount));
    setText(progress[0].label, formatted("%d/%d", gathered, info.amount));
    progress[1].bar->setPercent(left < 1 ? 100 : troopPercent(elapsed, info.runDuration));
    setText(progress[1].label, TimeUtils::formatTime(left));
}

// --- News

void UiCountryWarResourceCollectionPanel::onResourcePointUpdate(const S2CResourcePoint& news)
{
    // This record still has the state from the last answer, so an equal state means nothing new. A
    // change from gathered to robbed asks for the record again; the end of the player's own
    // gathering does not. Both ids must match, so news of another gathering at the same place is
    // dropped.
    const ResourceInfo& info = point();
    const int state = news.point.pointState;
    const bool isOwnOver = state == kFree && war::isPlayer(info.gathererId);
    if (news.point.resourceId != info.gatherId || news.point.pointId != info.pointId || state == info.state
        || isOwnOver)
        return;
    beginWait();
    countryWar().requestCountryResourceInfo(info.gatherId, 0);
}

void UiCountryWarResourceCollectionPanel::onResourceGatherTreat(const S2CCommonResult* answer)
{
    // A null answer counts as a failure just like a nonzero result, and the panel then stays open.
    if (answer && answer->result == 0)
        popPanel();
    else
        showMessageWarn("Failed to retreat the gathering troop.");
}

void UiCountryWarResourceCollectionPanel::onResourcePointRemoved(const int& pointId)
{
    // An id of -1 must not close the panel, even if the record's own pointId is -1.
    if (pointId != -1 && pointId == point().pointId)
        popPanel();
}

// --- Actions

static void pickGatherers()
{
    if (require(war::hasIdleGroup(), kNobodyEncampedText))
        war::openGroupPicker(war::kPickGatherers);
}

void UiCountryWarResourceCollectionPanel::handleBtnCollectionClick()
{
    if (requireFeature(kGatherFeature) && war::world().isCountryWarStateGatherable(true))
        pickGatherers();
}

void UiCountryWarResourceCollectionPanel::handleBtnAttackClick()
{
    if (war::world().isCountryWarStateGatherAttackable())
        pickGatherers();
}

void UiCountryWarResourceCollectionPanel::handleBtnWithdrawClick()
{
    beginWait();
    countryWar().requestCountryResourceGatherRetreat();
}

void UiCountryWarResourceCollectionPanel::handleBtnWatchClick()
{
    // gatherId is copied at the tap, so the request names the point the player saw even if the
    // shared record changes before this lambda runs.
    unlessInContest([gatherId = point().gatherId] {
        beginWait();
        countryWar().requestWatcherEnterGatherBattle(gatherId);
        popPanel();
    });
}

void UiCountryWarResourceCollectionPanel::handleBtnAcceptClick()
{
    unlessInContest([] {
        // The role is read when the lambda runs, not at the tap. A player who is by then neither
        // gatherer nor robber sends nothing, and the panel stays open.
        const bool defends = war::isPlayer(point().gathererId);
        if (!defends && !war::isPlayer(point().robberId))
            return;
        beginWait();
        if (defends)
            battle().requestResourceGatherRobProtect(point().gatherId);
        else
            battle().requestResourceGatherRobAttach(point().gatherId);
        popPanel();
    });
}
