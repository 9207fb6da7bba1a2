/*
 * Shows the nation's level and the conditions of the next one above a list of capitals and canton
 * seats, and sends the request to rise. bindMembers finds the widgets, then onShow subscribes to
 * the answers and broadcasts and draws everything once. After that, changes to cities redraw the
 * heading and the rows in place, the clock is redrawn each second, and only a raised level
 * rebuilds the list. The ticks drawn in the heading are also the state that askForNextLevel judges
 * by, so the heading has to be current before a tap counts.
 */
#include "Game/Ui/NationPanel/UiNationAdministrationPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/NationPanel/Cantons.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationAdministrationListItem.h"

static const RegisterUi<UiNationAdministrationPanel> kRegistration(kUiNationAdministrationPanel);

// Levels run from exile, 0, to the top, 4. Only those from 0 to 3 have a next level.
static constexpr int kExileLevel = 0, kTopLevel = 4;
static constexpr int kExileFrame = 0, kRisingFrame = 5, kTopFrame = 10;
static constexpr int kLeastPostValue = 100;

// At level 2 these give 911, 914 and 938.
static constexpr int kRiseText = 909, kReachedText = 912, kTimeAtLevelText = 936; // each + the level
static constexpr int kFewCapitalsText = 941, kFewCantonsText = 942, kUndevelopedText = 943;
static constexpr int kGivenUpFormat = 378, kGivingUpRefusedFormat = 379;
static constexpr int kCapitalLostFormat = 381, kTooEarlyFormat = 382, kRisenFormat = 383;
static constexpr int kDevelopmentFormat = 454, kHoldingsFormat = 455;

// Counts the seats held, from the war table, whereas countCantons asks the nation's table for its
// cantons. A held seat need not have been opened as a canton, so the two can differ.
static int countHeld(int cityKind) { return countryWar().getCampCityCountByType(nation::ownCamp(), cityKind); }
static int countCantons() { return nations().getCantonCount(nation::ownCamp()); }
static int capitalId() { return countryWar().getCapitalCityConfigId(nation::ownCamp()); }

// A refusal changes no city, so it needs a tip and no redraw.
static void onCantonCancelFailed(const int& cityId) { showCityTip(kGivingUpRefusedFormat, cityId); }

void UiNationAdministrationPanel::Condition::show(const std::string& words, bool isMet) const
{
    setText(text, words);
    tick->setVisible(isMet);
}

void UiNationAdministrationPanel::bindCondition(Condition& condition, const char* name)
{
    bind(condition.text, name);
    engine::Node* tick = condition.text->find<engine::Node>("img_check");
    // Where the layout has no tick, an empty node takes its place. It shows nothing, but its
    // visibility still carries the result that isMet reads.
    hold(condition.tick, tick ? tick : keep(engine::Node::create()));
    // A condition counts as unmet until the first refresh has judged it.
    condition.tick->setVisible(false);
}

void UiNationAdministrationPanel::bindMembers()
{
    bindClose();
    bindClick("btn_levelup", [this] { askForNextLevel(); });
    bind(txtTimeCaption, "txt_title_official_time");
    bind(txtTime, "txt_official_time");
    // The exile level is judged by ownCapital alone, the later ones by the other four.
    bindCondition(ownCapital, "txt_capital_name");
    bindCondition(capitals, "txt_capital_next");
    bindCondition(cantons, "txt_canton_next");
    bindCondition(development, "txt_develop_next");
    bindCondition(time, "txt_official_time_next");
    bind(list, "list_items");
    list->setSwallowTouches(false);
    HelperUtils::enableListViewScrollBar(list);
    bind(noCantons, "node_blank");
}

void UiNationAdministrationPanel::onShow()
{
    observeAnswer(kCantonOpened, &UiNationAdministrationPanel::onCantonOpenSuccess);
    observeAnswer(kCantonCancelled, &UiNationAdministrationPanel::onCantonCancelSuccess);
    observeAnswer(kCantonCancelRefused, onCantonCancelFailed);
    observe(kCityChanged, &UiNationAdministrationPanel::onRecvCityInfoBroadcast);
    observe(kNationLevelRaised, &UiNationAdministrationPanel::onRecvLevelUpSuccess);
    // City levels and officials don't touch the conditions, so the rows are enough here, whereas a
    // changed city redraws the heading too.
    observe({ kCityLevelChanged, kOfficialsChanged }, &UiNationAdministrationPanel::refreshListItems);
    everySecond(&UiNationAdministrationPanel::refreshTimer);
    refreshPanel();
}

void UiNationAdministrationPanel::refreshPanel()
{
    refreshBaseInfo();
    // The capitals must come first: that step empties the list, and the cantons are appended to
    // what it leaves.
    refreshCapitalListInfo();
    refreshCantonListInfo();
}

// --- The heading

void UiNationAdministrationPanel::refreshBaseInfo()
{
    const NationEntry* entry = nation::ownNation();
    if (!entry)
        return;
    showFrame(getWidget<engine::ImageView>("img_camp"), g_CountryCampFlagMidRes[nation::ownCamp()]);
    const auto* level = findConfig<NationLevelConfig>(entry->level);
    if (level)
        showStanding(*entry, *level);
    // The top level gets its frame and then leaves by the range check below, as there is no next
    // level to describe.
    if (entry->level == kTopLevel)
        gotoFrameAndPause(kTopFrame);
    // Keeps level + 1 and the text numbers below within the levels that exist; a negative level
    // ends here as well.
    if (entry->level < kExileLevel || entry->level >= kTopLevel)
        return;

    gotoFrameAndPause(entry->level == kExileLevel ? kExileFrame : kRisingFrame);
    setText(getWidget<engine::BitmapText>("fnt_official_next"), nameOfRow<NationLevelConfig>(entry->level + 1));
    setText(getWidget<engine::Text>("txt_btn_levelup"), gameText(kRiseText + entry->level));
    // In exile only the nation's own capital counts, and it needs no level row. The later levels
    // read their demands from the row and stay as they were without one.
    if (entry->level == kExileLevel)
        showOwnCapital();
    else if (level)
        showConditions(*entry, *level);
}

void UiNationAdministrationPanel::showStanding(const NationEntry& entry, const NationLevelConfig& level)
{
    int gain = 0, loss = 0;
    countryWar().calculateNationEvolutionSpeed(nation::ownCamp(), gain, loss);
    setText(getWidget<engine::BitmapText>("fnt_official"), level.name);
    setText(getWidget<engine::Text>("txt_capture_info"),
        formatText(kHoldingsFormat, countHeld(kCapitalCity), countHeld(kCantonCity), countHeld(kSmallCity)));
    setText(getWidget<engine::Text>("txt_develop"), formatText(kDevelopmentFormat, entry.level, entry.development));
    // This caption is used again by askForNextLevel, which puts it into the message that it is too
    // early.
    setText(txtTimeCaption, gameText(kTimeAtLevelText + entry.level));
    setText(getWidget<engine::Text>("txt_local_count"), formatted("%d/%d", countCantons(), level.canton));
    setText(getWidget<engine::Text>("txt_evolution_up"), gain);
    setText(getWidget<engine::Text>("txt_evolution_down"), loss);
    // Fills in the time at once, so that the panel doesn't wait for the next second, and sets the
    // tick of the time condition.
    refreshTimer();
}

void UiNationAdministrationPanel::showOwnCapital()
{
    const CountryCity* capital = countryWar().getCountryCityByCityId(capitalId());
    // While the war table has no entry for the capital, the tick keeps its last result instead of
    // falling back to unmet.
    ownCapital.show(
        nameOfRow<CityConfig>(capitalId()), capital ? capital->holderCamp == nation::ownCamp() : ownCapital.isMet());
}

void UiNationAdministrationPanel::showConditions(const NationEntry& entry, const NationLevelConfig& level)
{
    const auto show = [](const Condition& condition, int reached, int needed) {
        // Reaching the number is enough: 3/3 sets the tick, 2/3 clears it.
        condition.show(formatted("%d/%d", reached, needed), reached >= needed);
    };
    show(capitals, countHeld(kCapitalCity), level.conditionCapital);
    show(cantons, countCantons(), level.conditionCanton);
    show(development, entry.development, level.conditionEvolution);
    // Only the caption of the time condition is set here; refreshTimer writes its value and tick.
    setText(getWidget<engine::Text>("txt_title_official_time_next"), gameText(kTimeAtLevelText + entry.level));
}

void UiNationAdministrationPanel::refreshTimer()
{
    const NationEntry* entry = nation::ownNation();
    if (!entry)
        return;
    const int seconds = nation::secondsSince(entry->levelTime);
    const std::string spent = TimeUtils::formatTimeWithDay(seconds);
    setText(txtTime, spent);
    // The condition goes by the seconds, not by the formatted text: with a demand of 86400 it is
    // met at 86400 and not at 86399.
    if (const auto* level = findConfig<NationLevelConfig>(entry->level))
        time.show(spent + "/" + TimeUtils::formatTimeWithDay(level->conditionTime), seconds >= level->conditionTime);
}

void UiNationAdministrationPanel::askForNextLevel()
{
    const NationEntry* entry = nation::ownNation();
    if (!entry)
        return;
    // The post is checked before the conditions, so a player whose post is too low hears of that
    // alone. If the needed post has no row, he is refused without a message.
    if (const int least = Figure::getInstance()->getInitValue(kLeastPostValue); nation::own().officialType < least) {
        if (const auto* post = findConfig<OfficialTypeConfig>(least))
            showMessageWarnFormat(kPostTooLowFormat, post->name);
        return;
    }
    if (entry->level < kExileLevel || entry->level >= kTopLevel)
        return;
    // Exile has a single condition and is settled here, by the request or by a tip that names the
    // capital.
    if (entry->level == kExileLevel)
        return ownCapital.isMet() ? nations().requestEvolutionLevelUp() : showCityTip(kCapitalLostFormat, capitalId());
    // The conditions are asked in a fixed order, and the first unmet one gives the message. They
    // are read from the ticks and not counted anew, so they are as old as the last redraw.
    if (!capitals.isMet())
        return showMessageWarn(kFewCapitalsText);
    if (!cantons.isMet())
        return showMessageWarn(kFewCantonsText);
    if (!development.isMet())
        return showMessageWarn(kUndevelopedText);
    if (!time.isMet())
        return showMessageWarnFormat(kTooEarlyFormat, txtTimeCaption->getString());
    nations().requestEvolutionLevelUp();
}

void UiNationAdministrationPanel::onRecvLevelUpSuccess()
{
    if (const NationEntry* entry = nation::ownNation()) {
        // The clamp keeps the text number between 912 and 916, whatever level the entry holds.
        showMessageWarnFormat(kRisenFormat, gameText(kReachedText + std::clamp(entry->level, kExileLevel, kTopLevel)));
        // A full rebuild, unlike the city events, so the two sections are listed afresh.
        refreshPanel();
    }
}

// --- The cities

void UiNationAdministrationPanel::refreshCapitalListInfo()
{
    // Empties the whole list, cantons included, so refreshCantonListInfo has to follow.
    list->removeAllItems();
    addSection("ui/nation/nationAdministrationListItemCapitalTitle.csb", listCapitals());
}

void UiNationAdministrationPanel::refreshCantonListInfo()
{
    const std::vector<CountryCity> seats = listCantonSeats();
    addSection("ui/nation/nationAdministrationListItemCantonTitle.csb", seats);
    // The section's title stays even without seats; the blank node then says that there are none.
    noCantons->setVisible(seats.empty());
}

void UiNationAdministrationPanel::addSection(const char* titleLayout, const std::vector<CountryCity>& cities)
{
    UiComponent* title = UiComponent::create(titleLayout);
    title->autoToRootSize();
    list->appendItem(title);
    for (const CountryCity& city : cities) {
        auto* row = makeComponent<UiNationAdministrationListItem>();
        list->appendItem(row);
        row->refreshUi(city);
    }
    // Laid out once after the loop, when the title and the rows of the section are in place.
    list->doLayout();
}

void UiNationAdministrationPanel::refreshListItems()
{
    // The rows are filled again where they stand, so none is added, removed or moved. The titles
    // are items too and are passed over because they yield no row, and a row whose city is gone
    // from the war table keeps what it shows.
    for (int index = 0; index < list->getItemCount(); ++index)
        if (auto* row = rowAt<UiNationAdministrationListItem>(list, index))
            if (const CountryCity* city = countryWar().getCountryCityByCityId(row->getCityId()))
                row->refreshUi(*city);
}

/// The heading too: the next level goes by its ticks.
void UiNationAdministrationPanel::onRecvCityInfoBroadcast()
{
    refreshBaseInfo();
    refreshListItems();
}

void UiNationAdministrationPanel::onCantonOpenSuccess(const int& cityId)
{
    // The answer to the request that a row sent from askToOpen. The tip names the city, and the
    // redraw follows because a new canton changes the count in the heading as well as the row's
    // frame.
    showCityTip(kCantonOpenedFormat, cityId);
    onRecvCityInfoBroadcast();
}

void UiNationAdministrationPanel::onCantonCancelSuccess(const int& cityId)
{
    // The counterpart for askToGiveUp; one canton less can clear a tick that the next level needs.
    showCityTip(kGivenUpFormat, cityId);
    onRecvCityInfoBroadcast();
}
