/*
 * Shows one technology and sends the player's donations and recommendations for it to the server.
 * bindData stores a copy of the entry, and refreshUi redraws the panel from that copy and the
 * config tables. Requests change nothing locally: they start a wait, and the observers set in
 * onShow handle the answers. Those handlers go through takeFromList, which fetches the entry again
 * from the guild's list before redrawing. A tick every second runs the countdown to the next
 * chance and asks for the list when it reaches zero.
 */
#include "Game/Ui/NationPanel/UiNationTechDonatePanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/GuildTables.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiMessageAwardTipPanel.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationRecommendSwitchItem.h"

static const RegisterUi<UiNationTechDonatePanel> kRegistration(kUiNationTechDonatePanel);

static constexpr int kMostChances = 10;

// The counter holds chances that remain, not chances used. The kinds sit in neighbouring counters,
// so kind 0 reads the base counter and kind 1 the one after it.
static int chancesLeft(int kind) { return player().getCounter(kCounterTechDonations + kind); }

// Kind 0 takes the first parameter and count of the level row, any other kind the second pair. The
// type is kAwardMoney in both cases, so the parameter alone tells the currencies apart.
static AwardTriple priceOf(const GuildTechLevelConfig& level, int kind)
{
    return kind == 0 ? AwardTriple { kAwardMoney, level.consumeParam1, level.consumeCount1 }
                     : AwardTriple { kAwardMoney, level.consumeParam2, level.consumeCount2 };
}

// The row's datatype decides between a percentage and a plain number, both with the row's symbol.
// An unknown datatype gives an empty string.
static std::string effectText(const GuildTechEntryConfig& row, int value)
{
    static constexpr int kPlain = 0, kPercent = 1;
    if (row.datatype == kPercent)
        return HelperUtils::strPercentFromInt(value, row.symbol);
    return row.datatype == kPlain ? HelperUtils::strFromInt(value, row.symbol) : "";
}

void UiNationTechDonatePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiNationTechDonatePanel::bindMembers()
{
    // A newly bound layout starts with no list request pending, so the timer may ask again.
    isListRequested = false;
    bindClose();
    bindClick("btn_donate_1", [this] { handleBtnDonate1Click(); });
    bindClick("btn_donate_2", [this] { handleBtnDonate2Click(); });
    bindClick("btn_research", handleBtnResearchClick);
    bind(fntName, "fnt_tech_name");
    bind(txtDesc, "txt_tech_desc");
    bind(txtLevel, "txt_tech_level");
    bind(txtPoints, "txt_point_progress");
    bind(txtEffect, "txt_tech_effect_current_level");
    bind(txtNextEffect, "txt_tech_effect_next_level");
    bind(txtMerit, "txt_receive_hornor_value");
    bind(txtPrestige, "txt_receive_prestige_value");
    bind(txtCountdown, "txt_donate_times_reset_tips");
    bind(imgIcon, "img_icon");
    bind(barPoints, "bar_point_progress");
    bind(imgRecommended, "img_recommend");
    bind(markTopLevel, "spr_tech_level_max");
    bindAll(
        belowTopLevel, { "node_bg_frame_donate", "txt_tech_effect_next_level_label", "txt_tech_donate_reward_label" });
    bindAll(imgCurrencies, "img_icon_donate_%d", 1);
    bindAll(txtPrices, "txt_donate_value_%d", 1);
    bindAll(txtChances, "txt_donate_num_%d", 1);
    // The top level mark stays hidden until showEffects knows whether the technology can still
    // rise.
    setAllVisible({ getWidget("node_bg_frame_research"), markTopLevel }, false);
    bindPart(recommendSwitch, "recommend_switch");
    recommendSwitch->setClickedEvent([this](engine::Ref*) { return handleRecommendSwitchClick(); });
}

void UiNationTechDonatePanel::onShow()
{
    static constexpr Message<> kTechResearched { 290 }; // nobody posts it
    observeAnswer(kGuildTechsArrived, &UiNationTechDonatePanel::onTechListResponse);
    observe(kTechDonated, &UiNationTechDonatePanel::onTechDonate);
    observe(kTechRecommended, &UiNationTechDonatePanel::onTechRecommend);
    observe(kTechResearched, &UiNationTechDonatePanel::onTechResearch);
    observe(kPlayerAttributesChanged, &UiNationTechDonatePanel::onPlayerAttributeChange);
    everySecond(&UiNationTechDonatePanel::onRefreshTimer);
}

void UiNationTechDonatePanel::onClose()
{
    if (auto* tips = UiManager::getInstance()->getUi<UiMessageAwardTipPanel>(kUiMessageAwardTipPanel))
        tips->clearAllMsg();
}

void UiNationTechDonatePanel::bindData(const GuildTechEntry& entry)
{
    // This is a copy: later changes in the guild's list reach the panel only through takeFromList.
    tech = entry;
    refreshUi();
}

void UiNationTechDonatePanel::refreshUi()
{
    // Without a table row or a root node nothing is drawn, but the entry stays stored for a later
    // refresh.
    const auto* row = findConfig<GuildTechEntryConfig>(tech.techId);
    if (!row || !getRootNode())
        return;
    imgRecommended->setVisible(tech.isRecommended == 1);
    recommendSwitch->setStatus(tech.isRecommended == 1);
    showFile(imgIcon, row->icon);
    setText(fntName, row->name);
    setText(txtDesc, row->desc);
    setText(txtLevel, tech.level);
    // Level rows are keyed by technology and level. If the current one is missing, the name, icon
    // and level are already updated, while effects and donations keep what they showed.
    const auto* level = findConfig<GuildTechLevelConfig>(tech.techId, tech.level);
    if (!level)
        return;
    // No maximum is stored anywhere here: a technology can rise as long as a row for the next
    // level exists. At level 4 with no row for level 5, it counts as being at the top.
    const bool canRise = findConfig<GuildTechLevelConfig>(tech.techId, tech.level + 1);
    showEffects(*row, *level, canRise);
    if (canRise)
        showDonations(*level);
}

void UiNationTechDonatePanel::showEffects(
    const GuildTechEntryConfig& row, const GuildTechLevelConfig& level, bool canRise)
{
    markTopLevel->setVisible(!canRise);
    setAllVisible(belowTopLevel, canRise);
    // With 30 of 120 points this reads "30/120". At the top level a fixed text and a full bar
    // replace the progress.
    setText(txtPoints, canRise ? formatted("%d/%d", tech.points, level.levelPoint) : gameText(nation::kTopLevelText));
    barPoints->setPercent(canRise ? static_cast<float>(percentOf(tech.points, level.levelPoint)) : 100);
    setText(txtEffect, effectText(row, level.value1));
    // The row of the current level carries both effects, value1 for now and value2 for the next
    // level, so the next row is needed only as proof that it exists.
    setText(txtNextEffect, canRise ? effectText(row, level.value2) : "");
}

void UiNationTechDonatePanel::showDonations(const GuildTechLevelConfig& level)
{
    // Merit and prestige belong to the level, not to the kind of donation, so they are set once
    // outside the loop.
    setText(txtMerit, level.receiveMerit);
    setText(txtPrestige, level.receivePrestige);
    for (int kind = 0; kind < std::ssize(txtPrices); ++kind) {
        const AwardTriple price = priceOf(level, kind);
        HelperUtils::setImageIconByRes(price.type, price.awardId, imgCurrencies[kind], 0);
        setText(txtPrices[kind], price.count);
        setText(txtChances[kind], formatted("%d/%d", chancesLeft(kind), kMostChances));
    }
}

void UiNationTechDonatePanel::donate(int kind) const
{
    static constexpr int kNoChanceText = 244;
    const auto* level = findConfig<GuildTechLevelConfig>(tech.techId, tech.level);
    if (!level)
        return;
    // The price is tested before the chances, so a player who lacks both never gets the text about
    // chances.
    if (const AwardTriple price = priceOf(*level, kind);
        !HelperUtils::checkPlayerRes(price.type, price.awardId, price.count, true))
        return;
    if (chancesLeft(kind) <= 0)
        return showMessageWarn(kNoChanceText);
    beginWait();
    guild().requestDonateTech(tech.techId, kind);
}

/// No request starts a research.
void UiNationTechDonatePanel::handleBtnResearchClick() { beginWait(); }

bool UiNationTechDonatePanel::handleRecommendSwitchClick() const
{
    static constexpr int kNoPostText = 246, kLimitText = 247;
    const bool isRecommended = tech.isRecommended == 1;
    // The limit matters only when a recommendation is added. Withdrawing one is possible even when
    // the nation has reached it.
    const bool hasRoom = isRecommended || guild().getGuildTechRecommendCount() < nation::kMostRecommended;
    if (const bool hasPost = nation::own().officialType > 0; !hasPost || !hasRoom) {
        // If both the post and the room are missing, the text about the post wins.
        showMessageWarn(hasPost ? kLimitText : kNoPostText);
        return false;
    }
    beginWait();
    // Sends the state that is wanted, the opposite of the present one. The stored entry keeps the
    // old state until the answer arrives.
    guild().requestRecommendTech(tech.techId, !isRecommended);
    return true;
}

void UiNationTechDonatePanel::takeFromList()
{
    // If the list no longer holds the technology, the old copy stays and is drawn again.
    if (const GuildTechEntry* now = guild().techs.getById(tech.techId))
        tech = *now;
    refreshUi();
}

void UiNationTechDonatePanel::onTechListResponse()
{
    isListRequested = false;
    takeFromList();
}

void UiNationTechDonatePanel::onTechDonate(const S2CCommonResult* answer)
{
    static constexpr int kDailyLimitText = 1302;
    // The answer may be null, which skips only this warning. The refresh and the award messages
    // below don't depend on it.
    if (answer && answer->extra == 1)
        showMessageWarn(kDailyLimitText);
    takeFromList();
    if (const auto* level = findConfig<GuildTechLevelConfig>(tech.techId, tech.level)) {
        showMessageAward(kAwardMoney, kMerit, level->receiveMerit);
        showMessageAward(kAwardMoney, kPrestige, level->receivePrestige);
    }
}

/// The server gives a chance back when it is asked for the list, at the latest.
void UiNationTechDonatePanel::onRefreshTimer()
{
    static constexpr int kIntervalValue = 11, kCountdownFormat = 368;
    const bool isFull = chancesLeft(0) >= kMostChances && chancesLeft(1) >= kMostChances;
    // The countdown shows while at least one kind is short of chances, since both kinds share one
    // timer.
    txtCountdown->setVisible(!isFull);
    if (isFull)
        return;
    // The first operand is widened to 64 bits, so the sum of interval and donation time can't
    // overflow an int.
    const int64_t next = int64_t { Figure::getInstance()->getInitValue(kIntervalValue) }
        + player().getCounter(kCounterTechDonationTime);
    // With an interval of 600, a last donation at 1000 and the server at 1450, 150 seconds are
    // left. A moment already past is clamped to 0, which triggers the request below.
    const auto left = static_cast<int>(std::clamp<int64_t>(next - serverNow(), 0, INT32_MAX));
    setText(txtCountdown, formatText(kCountdownFormat, TimeUtils::formatTime(left)));
    // The exchange sets the flag while testing it, so further ticks at zero send nothing until
    // onTechListResponse clears it. If the chances are still short by then, the next tick asks
    // again.
    if (left == 0 && !std::exchange(isListRequested, true)) {
        beginWait();
        guild().requestGuildTechList();
    }
}
