/*
 * Fills a page with the zone's camps, sorted from the highest stage down, and a countdown to the
 * end of the cup. Each time the page is shown, the list of camps is built from the user's zone
 * flags, and a camp's place in that list picks the widgets it fills. The end time is read on
 * creation and again once it has passed, so the countdown moves on to the next cup while the page
 * stays open.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarScoreSettlement.h"

#include "Game/Data/CampNames.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardPanel.h"
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"
#include "Game/Ui/Screen.h"

static constexpr int kStages = 5;

static int stageOf(int camp)
{
    // A camp without an entry counts as stage 0, and the level is clamped to 0 to 4, so callers
    // get one of the five stages in any case.
    const NationEntry* entry = nations().getNationEntryByCamp(camp);
    return entry ? std::clamp<int>(entry->level, 0, kStages - 1) : 0;
}

static std::vector<int> listCampsByStage()
{
    std::vector<int> camps;
    // Camps count from 1 but their flags from 0, so camp 1 is tested by zoneFlags[0].
    for (int camp = 1; camp <= kCountries; ++camp)
        if (user().zoneFlags[camp - 1] > 0)
            camps.push_back(camp);
    sortBy(camps, [](int camp) { return descending(stageOf(camp)); });
    return camps;
}

void UiCountryWarSettlementAwardPage::onInit()
{
    bind(txtTimeLeft, "txt_season_left_time");
    bindAll(flags, "img_camp_%d");
    bindAll(barBackgrounds, "img_camp_progress_%d");
    bindAll(bars, "bar_camp_progress_%d");
    bindAll(kingPortraits, "img_head_king_%d");
    bindAll(kingNames, "txt_king_name_%d");
    bindAll(kingCamps, "fnt_king_camp_%d");
    bindClick(
        "layout_settlement_box", [] { openPanel(&UiCountryWarStageAwardPanel::SetStageAwardType, kCampStageAwards); },
        kNoSound);
    setAllVisible(barBackgrounds, false);
    endTime = findCupTimes().end;
}

void UiCountryWarSettlementAwardPage::onShow()
{
    UiBindComponent::onShow();
    everySecond(&UiCountryWarSettlementAwardPage::refreshTimer);
    const std::vector<int> camps = listCampsByStage();
    for (int place = 0; place < std::ssize(camps); ++place) {
        const std::string_view word = g_SelcteCampNames[camps[place] - 1];
        // Stages count from 0, so one is added: stage 0 counts as 1 of 5 and stage 4 as 5 of 5.
        bars[place]->setPercent(static_cast<float>(percentOf(stageOf(camps[place]) + 1, kStages)));
        showFrame(barBackgrounds[place], formatted("countryWarAward/Countrywar_bg_%s.png", word));
        showFrame(flags[place], formatted("countryWarAward/Countrywar_Flag_%s_Mid.png", word));
        // There are eight places but only three sets of king widgets, and showKing indexes them
        // unchecked.
        if (place < std::ssize(kingNames))
            showKing(place, camps[place]);
    }
}

void UiCountryWarSettlementAwardPage::showKing(int place, int camp)
{
    std::vector<OfficialEntry*> officials;
    nations().getCentralOfficialEntryByCamp(camp, officials);
    const auto king
        = std::ranges::find_if(officials, [](const OfficialEntry* post) { return post->officialType == kRuler; });
    if (king == officials.end())
        return;
    showFile(kingPortraits[place], HelperUtils::getPlayerPortraitF((*king)->portrait));
    setText(kingNames[place], (*king)->playerName);
    setText(kingCamps[place], campName((*king)->camp));
}

void UiCountryWarSettlementAwardPage::refreshTimer()
{
    // The tick that finds the end passed only fetches a new end time; the text is set on a later
    // tick.
    if (endTime < serverNow())
        endTime = findCupTimes().end; // the next cup has begun
    else if (const std::optional<std::string> left = seasonCountdown(secondsUntil(endTime)))
        setText(txtTimeLeft, *left);
}
