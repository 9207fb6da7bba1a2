/*
 * Draws one of the player's troop groups as a row and offers what can be done with it. The row
 * stores an index, not the group, and looks the group up whenever it draws, ticks or is tapped. A
 * refresh first blanks everything, then fills in heroes, soldiers and state; the state sets the
 * end time that the second's tick counts down to. Buttons change the group's mode or revive it,
 * and a tap on the action area leads to its place on the map.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarHeroBarListItem.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static int openModeCost() { return Figure::getInstance()->getInitValue(92); }
static int hiddenModeCost() { return Figure::getInstance()->getInitValue(93); }

void UiCountryWarHeroBarListItem::onInit()
{
    bindParts(heads, "node_head_%d");
    bindAll(txtNames, "txt_name_%d");
    for (int i = 0; i < kHeroes; ++i) {
        engine::Node* head = heads[i]->getBoundNode();
        barBloods[i] = head->find<engine::LoadingBar>("blood");
        // The number in the mark's name starts at 0 for each head. showHero() accepts marks that
        // are null.
        for (int mark = 0; engine::Node * &image : imgStrengths[i])
            image = head->findByName(formatted("img_strength_%d", mark++));
    }
    bind(nodeMoving, "node_moving");
    bind(nodeEncamped, "node_zhaying");
    bind(txtGroup, "tex_zhenrong");
    bind(txtPower, "txt_fight");
    bind(txtWhere, "txt_title_where");
    bindRichText(txtCity, "txt_city");
    bind(txtTimer, "txt_timer");
    bind(txtFrom, "txt_city_from");
    bind(txtTo, "txt_city_to");
    bind(txtStatus, "txt_status");
    bind(txtSoldiers, "txt_title_army_count");
    setText(getWidget<engine::Text>("tst_res_kb"), openModeCost());
    setText(getWidget<engine::Text>("tst_res_ys"), hiddenModeCost());
    setText(getWidget<engine::Text>("tst_res_fh"), war::reviveCost());
    bindActions();
}

void UiCountryWarHeroBarListItem::bindActions()
{
    static constexpr float kPressedScale = 0.99f;
    bindTouchArea("bg", [this] { callCopy(clickedEvent, this); });
    // Starting a mode costs its price; ending one goes back to the plain mode for 0.
    bindClick(btnOpen, "btn_kb", [this] { switchMode(btnOpen, war::kOpenMode, openModeCost()); });
    bindClick(btnHide, "btn_ys", [this] { switchMode(btnHide, war::kHiddenMode, hiddenModeCost()); });
    bindClick(btnEndOpen, "btn_kb_qx", [this] { switchMode(btnEndOpen, war::kPlainMode, 0); });
    bindClick(btnEndHide, "btn_ys_qx", [this] { switchMode(btnEndHide, war::kPlainMode, 0); });
    bindClick(btnRevive, "btn_fh", [this] {
        if (const CountryEncampInfo* group = getGroup())
            war::revive(btnRevive, group->groupId);
    });
    bindTouchArea("layout_action_bg", [this] {
        jump();
    })->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        // Pressing shrinks the row to 0.99 of its size. Moving the finger leaves the scale alone,
        // and the other phases, such as the end or a cancel, restore it.
        if (phase != engine::TouchPhase::Moved)
            setScale(phase == engine::TouchPhase::Began ? kPressedScale : 1);
    });
}

void UiCountryWarHeroBarListItem::onShow()
{
    observe(kSecondTick, &UiCountryWarHeroBarListItem::refreshTimer);
    clear();
}

void UiCountryWarHeroBarListItem::clear()
{
    reset();
    for (UiHeroRectangeItem* head : heads)
        head->clear();
    refreshItem();
}

// Gives null unless the index has a group, its encampId is set and its first hero is found in the
// player's own bag. Callers must test the result each time, as the list can change between two
// ticks or taps.
const CountryEncampInfo* UiCountryWarHeroBarListItem::getGroup() const
{
    const CountryEncampInfo* group = countryWar().ownTroopGroups.getByIndex(groupIndex);
    const bool isValid = group && group->encampId != 0 && heroBag().getHeroEntryById(group->heroes[0].heroId);
    return isValid ? group : nullptr;
}

// --- Drawing

void UiCountryWarHeroBarListItem::refreshItem()
{
    // Hides and blanks first, so nothing of the group shown before stays on when the new one has
    // no use for it.
    setAllVisible({ nodeMoving, nodeEncamped, btnRevive, txtWhere, txtTimer }, false);
    for (engine::Text* label : { txtGroup, txtPower, txtFrom, txtTo, txtStatus, txtSoldiers })
        setText(label, "");
    txtCity->setText("");
    // Zero means no countdown: the time left is then far below zero, and refreshTimer() hides the
    // label.
    endTime = 0;
    const CountryEncampInfo* group = getGroup();
    // Places beyond the group's heroes get null, which empties them: a group of two fills places 0
    // and 1.
    for (int i = 0; i < kHeroes; ++i)
        showHero(i, group && i < group->heroCount ? &group->heroes[i] : nullptr);
    if (!group)
        return;
    setText(txtGroup, war::groupTitle(group->groupId));
    setText(txtPower, group->fighting);
    showSoldiers(*group);
    showState(*group);
    refreshTimer();
}

// Treats a hero whose configuration is missing like an empty place: the head is hidden and the
// name blanked.
void UiCountryWarHeroBarListItem::showHero(int place, const CountryGuardHero* hero)
{
    const auto* row = hero ? findConfig<HeroConfig>(hero->heroConfigId) : nullptr;
    heads[place]->setVisible(row);
    setText(txtNames[place], row ? row->name : "");
    if (!row)
        return;
    heads[place]->setHeroID(hero->heroId);
    heads[place]->setGray(false);
    if (barBloods[place])
        barBloods[place]->setPercent(troopPercent(hero->soldiers, hero->maxSoldiers));
    // Lights as many marks as the hero has action force: with 2, marks 0 and 1 show and mark 2
    // does not. Null marks are not counted.
    for (int mark = 0; engine::Node * image : imgStrengths[place])
        if (image)
            image->setVisible(mark++ < hero->actionForce);
}

void UiCountryWarHeroBarListItem::showSoldiers(const CountryEncampInfo& group)
{
    int soldiers = 0, capacity = 0;
    // The count is held to the places of the row, so the sum covers just the heroes that can be
    // shown.
    for (int i = 0; i < std::min<int>(group.heroCount, kHeroes); ++i) {
        soldiers += group.heroes[i].soldiers;
        capacity += group.heroes[i].maxSoldiers;
    }
    setText(txtSoldiers, shortNumber(soldiers) + "/" + shortNumber(capacity));
}

void UiCountryWarHeroBarListItem::showState(const CountryEncampInfo& group)
{
    static constexpr int kInSlot = 352, kAtCity = 353, kOnRoad = 0;
    // The group's state is the index into this table, so the order of the rows must follow the
    // numbers of the states. State 1, for instance, names two cities, takes text 406 and has a
    // countdown.
    static constexpr struct {
        int placeFormat;
        int text;
        bool isTimed;
    } kStates[] = { { kAtCity, 0, false }, { kOnRoad, 406, true }, { kInSlot, 407, false }, { kInSlot, 408, false },
        { kAtCity, 405, true }, { kOnRoad, 1093, true }, { kInSlot, 1545, true } };
    const int state = group.encampState;
    // A state outside the table leaves title, power and soldiers standing, without place, status
    // or timer.
    if (state < 0 || state >= std::ssize(kStates))
        return;
    const auto& [placeFormat, text, isTimed] = kStates[state];
    txtWhere->setVisible(placeFormat != kOnRoad);
    if (placeFormat == kOnRoad) {
        setText(txtFrom, war::cityName(group.cityId));
        setText(txtTo, war::cityName(group.targetCityId));
    } else {
        txtCity->setText(formatText(placeFormat, war::cityName(group.cityId)));
    }
    nodeMoving->setVisible(state == war::kMarching);
    btnRevive->setVisible(state == war::kFallen);
    // A state begun at 1000 that lasts 600 ends at 1600; at 1500 the timer shows 100 seconds.
    if (isTimed)
        endTime = group.stateTime + group.stateDuration;
    // Comes after the line above because showModes() sets the end time to that of the mode, which
    // is what an encamped group counts down.
    if (state == war::kEncamped)
        showModes(group);

    // The status names the mode for a group in camp, and for one on the march if it is open or
    // hidden. Otherwise the state's own text is used. Red marks the open mode, and only where the
    // mode is named.
    const bool hasMode = group.groupMode == war::kOpenMode || group.groupMode == war::kHiddenMode;
    const bool namesMode = state == war::kEncamped || (state == war::kMarching && hasMode);
    setText(txtStatus, namesMode ? war::encampedText(group) : gameText(text));
    txtStatus->setTextColor(namesMode && group.groupMode == war::kOpenMode ? kPureRed : kPureWhite);
}

// Each mode has a pair of buttons, start and end, of which one shows. A group in open mode can end
// it or switch to hidden; a plain group can start either.
void UiCountryWarHeroBarListItem::showModes(const CountryEncampInfo& group)
{
    endTime = group.modeTime + group.modeDuration;
    nodeEncamped->setVisible(true);
    btnOpen->setVisible(group.groupMode != war::kOpenMode);
    btnEndOpen->setVisible(group.groupMode == war::kOpenMode);
    btnHide->setVisible(group.groupMode != war::kHiddenMode);
    btnEndHide->setVisible(group.groupMode == war::kHiddenMode);
}

// Runs on each tick and also at the end of refreshItem(), so the label is right at once and not a
// second later.
void UiCountryWarHeroBarListItem::refreshTimer()
{
    const int left = endTime - serverNow();
    if (left == 0 || !getGroup())
        return;
    txtTimer->setVisible(left > 0);
    if (left > 0)
        setText(txtTimer, TimeUtils::formatTime(left));
}

// --- Actions

void UiCountryWarHeroBarListItem::switchMode(engine::Widget* button, int mode, int price) const
{
    // The group is looked up at the tap, so a button of a row whose group has gone does nothing.
    if (const CountryEncampInfo* group = getGroup())
        war::setMode(button, group->groupId, mode, price);
}

// Closes the panels and turns the map to the group. A group in a slot is first found through its
// first hero, and then its city is focused like that of other standing groups.
void UiCountryWarHeroBarListItem::jump() const
{
    const CountryEncampInfo* group = getGroup();
    if (!group)
        return;
    const int state = group->encampState;
    if (state == war::kGarrisoned || state == war::kDefending)
        countryWar().jumpSlotByHeroId(group->heroes[0].heroId);
    UiManager::getInstance()->closeNormalPanels();
    // Panels are closed by now even if there is nowhere to go, as with an unknown city or a state
    // out of range.
    if (!findConfig<CityConfig>(group->cityId) || state < war::kEncamped || state > war::kFallen)
        return;
    if (state != war::kMarching)
        return focusCity(group->cityId);
    // A marching group is sought among the movements on the map. Owner and group id must both
    // match; without a match the view stays where it is.
    for (const MovementGroup& march : countryWar().marches)
        if (war::isPlayer(march.ownerId) && march.groupId == group->groupId)
            return focusMarch(march.movementId);
}
