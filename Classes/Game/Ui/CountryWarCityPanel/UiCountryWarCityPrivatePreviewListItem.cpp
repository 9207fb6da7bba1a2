/*
 * Shows one of the player's groups as a row with heroes, strength, state and a countdown, and lets
 * the player change its mode or revive it. bindData() looks the group up, remembers its id for the
 * buttons and fills the cells and texts. showState() picks the buttons that fit the state and sets
 * endTime, from which refreshTimer() counts down at each second tick.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewListItem.h"

#include "Game/Data/Figure.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivateSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"

/// In provisions.
static int modePrice(int mode)
{
    static constexpr int kOpenModePrice = 92; // a constant; that of hiding follows
    // The keys lie side by side: the open mode reads 92, the mode after it 93. Other modes have no
    // price here and must not be passed.
    return Figure::getInstance()->getInitValue(kOpenModePrice + mode - war::kOpenMode);
}

void UiCountryWarCityPrivatePreviewListItem::onInit()
{
    bind(txtName, "txt_zr");
    bind(txtPower, "txt_fight");
    bind(txtArmy, "txt_title_army_count");
    bind(txtStatus, "txt_status");
    bind(txtTimer, "txt_timer");
    bind(imgState, "img_State");
    bindParts(cells, "item_%d");
    bind(nodeModes, "node_zhaying");
    static constexpr const char* kModeButtons[] = { "btn_kb", "btn_ys" };
    static constexpr const char* kEndButtons[] = { "btn_kb_qx", "btn_ys_qx" };
    for (int i = 0; i < std::ssize(btnModes); ++i) {
        // The buttons stand in the order of the modes, so index 0 is kOpenMode and index 1 the
        // mode after it; showState() relies on the same order.
        const int mode = war::kOpenMode + i;
        // i and mode are captured by value, but groupId is read through this at the tap, so a row
        // bound to another group later acts on that one.
        bindTouchArea(
            btnModes[i], kModeButtons[i], [=, this] { war::setMode(btnModes[i], groupId, mode, modePrice(mode)); },
            kClickSound);
        // Ending a mode means going back to the plain one, at a price of 0.
        bindTouchArea(
            btnEndModes[i], kEndButtons[i], [=, this] { war::setMode(btnEndModes[i], groupId, war::kPlainMode, 0); },
            kClickSound);
    }
    bindTouchArea(btnRevive, "btn_fh", [this] { war::revive(btnRevive, groupId); }, kClickSound);
    setText(getWidget<engine::Text>("tst_res_kb"), modePrice(war::kOpenMode));
    setText(getWidget<engine::Text>("tst_res_ys"), modePrice(war::kHiddenMode));
    setText(getWidget<engine::Text>("tst_res_fh"), war::reviveCost());
    observe(kSecondTick, &UiCountryWarCityPrivatePreviewListItem::refreshTimer);
    autoToRootSize();
}

UiCountryWarCityPrivateSetHeroItem* UiCountryWarCityPrivatePreviewListItem::getItem(int index) const
{
    return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr;
}

void UiCountryWarCityPrivatePreviewListItem::reset()
{
    // Just the hero cells are emptied; the texts, groupId and endTime keep their values until the
    // next bindData().
    for (UiCountryWarCityPrivateSetHeroItem* cell : cells) {
        cell->clear();
        cell->hide();
    }
}

void UiCountryWarCityPrivatePreviewListItem::bindData(const CountryWarPrivateSetGroupItemData& item, bool showBlood)
{
    reset();
    // The index points into the player's list of groups; if nothing is found there, the row is
    // left with its cells hidden.
    const CountryEncampInfo* group = countryWar().ownTroopGroups.getByIndex(item.index);
    if (!group)
        return;
    groupId = group->groupId;
    setText(txtName, war::groupTitle(groupId));
    setText(txtPower, group->fighting);
    showHeroes(*group, showBlood);
    // showState() has to come before refreshTimer(), which reads the endTime set by it. The direct
    // call spares the row a wait for the next tick.
    showState(*group);
    refreshTimer();
}

void UiCountryWarCityPrivatePreviewListItem::showHeroes(const CountryEncampInfo& group, bool showBlood)
{
    int soldiers = 0, capacity = 0;
    // Bounded by the heroes and by the five cells; a hero beyond the fifth would be neither shown
    // nor added to the sums.
    for (int i = 0; i < group.heroCount && i < std::ssize(cells); ++i) {
        cells[i]->show();
        cells[i]->setHeroID(group.heroes[i].heroId);
        cells[i]->showBlood(showBlood);
        cells[i]->refresh();
        soldiers += group.heroes[i].soldiers;
        capacity += group.heroes[i].maxSoldiers;
    }
    // The sums of all shown heroes: 300 of 500 and 200 of 500 soldiers make 500 of 1000.
    setText(txtArmy, formatted("%s/%s", shortNumber(soldiers), shortNumber(capacity)));
}

static std::string statusText(const CountryEncampInfo& group)
{
    static constexpr int kGarrisonText = 407, kGuardText = 408;
    switch (group.encampState) {
    case war::kEncamped:
        return war::encampedText(group);
    case war::kGarrisoned:
        return gameText(kGarrisonText);
    case war::kDefending:
        return gameText(kGuardText);
    case war::kGathering:
        return gameText(kGatheringText);
    case war::kFallen:
        return gameText(kRevivingText);
    default:
        // A state without a text of its own leaves the status empty.
        return {};
    }
}

void UiCountryWarCityPrivatePreviewListItem::showState(const CountryEncampInfo& group)
{
    const bool isEncamped = group.encampState == war::kEncamped, hasFallen = group.encampState == war::kFallen;
    showFrame(imgState, CountryWarProcessor::getGroupStateImg(group.encampState));
    setText(txtStatus, statusText(group));
    nodeModes->setVisible(isEncamped);
    btnRevive->setVisible(hasFallen);
    for (int i = 0; i < std::ssize(btnModes); ++i) {
        // The running mode shows its end button in place of its start button. In the plain mode
        // neither is on, so both start buttons show.
        const bool isOn = group.groupMode == war::kOpenMode + i;
        btnModes[i]->setVisible(!isOn);
        btnEndModes[i]->setVisible(isOn);
    }
    // An encamped group counts down its mode, a fallen one its revival: a start at 1000 with a
    // duration of 600 ends at 1600. For other states 0 lies in the past, which hides the timer.
    endTime = isEncamped ? group.modeTime + group.modeDuration : hasFallen ? group.stateTime + group.stateDuration : 0;
}

void UiCountryWarCityPrivatePreviewListItem::refreshTimer()
{
    const int left = endTime - serverNow();
    // The timer still shows at 0 seconds left and vanishes once the end has passed.
    txtTimer->setVisible(left >= 0);
    if (left >= 0)
        setText(txtTimer, TimeUtils::formatTime(left));
}
