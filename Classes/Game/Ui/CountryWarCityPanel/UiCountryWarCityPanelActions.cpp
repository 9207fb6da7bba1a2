/*
 * Answers the player's taps in the city window and leads a new player's hand. bindButtons() ties
 * widgets to handlers, which check features, truce, roads and coins before they open another
 * window or send a request. A tapped slot is first asked of the server, and its window opens when
 * onReceiveSlotInfo() gets the answer. The officials' buttons rest on getOfficialCantonIndex(),
 * whose result refreshCityBaseInfo() stores beforehand. The slot queries read either the panel's
 * copy of the city or the shared records.
 */
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"

#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/TapPause.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/UiCitySlotGrid.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityEncampPreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"

void UiCountryWarCityPanel::bindButtons()
{
    static constexpr int kFirstTipsSection = 100;
    bindClick("btn_close", &popPanel);
    bindClick("btn_lord", [this] { openCityOfficials(); });
    bindClick(btnBuild, "btn_build", [] { });
    bindClick(btnDamage, "btn_demage", [] { });
    bindClick("btn_view_encamp", [this] { handleBtnViewCampClick(); });
    // Despite the widget's name, a tap here speeds up the marches to the city and opens no
    // transfer.
    bindClick("btn_transfer", [this] { speedUpAll(); });
    bindClick(btnDispatch, "btn_dispatch_hero", [this] { handleBtnDispatchHeroClick(); });
    bindClick(btnEscape, "btn_escape_hero", &handleBtnEscapeClick);
    bindClick("layout_escape_hero", &handleBtnEscapeClick);
    bindClick("btn_view_award_star", [this] { awardNote.toggle(); });
    bindClick("btn_help_tips_0", [] { war::openHelp(kUiCountryWarCityPanel, kFirstTipsSection); });
    bindClick("btn_help_tips_1", [] { war::openHelp(kUiCountryWarCityPanel, kFirstTipsSection + 1); });
    bindClick("layout_country_strategy", [] { openPanel(kUiNationStrategyPanel); });
    bindClick("layout_city_official", [this] { openCantonOfficials(); });
    bindClick("layout_defense_tips", [this] { imgDefenseNote->setVisible(true); }, kNoSound);
    bindTouchBegan("layout_touch", [this] { imgDefenseNote->setVisible(false); });
    // The layer hides the note as soon as it is touched, but must let the touch through, or it
    // would keep it from the widgets beneath.
    getWidget<engine::Widget>("layout_touch")->setSwallowTouches(false);
    // The button may be absent from the layout. The comparison serves as the section number: 1 for
    // a practice city, 0 for the others.
    if (auto* help = findWidget<engine::Widget>("btn_help"))
        bindClick(
            help, [this] { war::openHelp(kUiCountryWarCityPanel, city.cityKind == war::kPracticeCity); }, kNoSound);
}

// --- Officials

void UiCountryWarCityPanel::getOfficialCantonIndex(int& camp, int& index) const
{
    const auto* row = findConfig<CityConfig>(city.cityId);
    // A small city of the bandits has a camp but no canton, so index is left as the caller set it.
    // An unknown city gives camp -1.
    if (!row || (row->cityType == kSmallCity && row->area == war::kBanditCamp)) {
        camp = row ? war::kBanditCamp : -1;
        return;
    }
    // A small city is looked up under the seat it belongs to; a larger one is its own seat.
    const int seatId = row->cityType == kSmallCity ? row->belong : row->id;
    int area = row->area;
    if (area == war::kNeutralLand) { // it is ruled by whoever has taken it
        const S2CCountryCityInfo* seat = countryWar().getCountryCityInfoByCityId(seatId);
        // While the seat's holder is unknown both results stay untouched, which is why
        // refreshCityBaseInfo() sets them to -1 first.
        if (!seat)
            return;
        area = seat->holderCamp;
    }
    std::vector<const CityConfig*> seats;
    for (const CityConfig* other : allConfigs<CityConfig>())
        if (other->area == area && (other->cityType == kCapitalCity || other->cityType == kCantonCity))
            seats.push_back(other);
    // The index is a position in this list, so the order has to be fixed: by type, then by id.
    // Among seats of one type with ids 12, 15 and 20, seat 15 comes second.
    sortBy(seats, [](const CityConfig* seat) { return std::tuple(seat->cityType, seat->id); });
    camp = area;
    // A seat that is not in the list yields the list's length, so 3 after three seats. That is the
    // case for a neutral canton seat held by a country, as its configured area remains neutral.
    index = static_cast<int>(std::ranges::find(seats, seatId, &CityConfig::id) - seats.begin());
}

// The camp is set here, before the caller adds a city or a canton. The result is null if no panel
// was opened, so callers test it.
static UiNationOfficialPanel* openOfficials(int camp)
{
    auto* panel = openPanel<UiNationOfficialPanel>(kUiNationOfficialPanel);
    if (panel)
        panel->setOfficialCamp(camp);
    return panel;
}

void UiCountryWarCityPanel::openCityOfficials() const
{
    static constexpr int kNoCountryText = 959;
    // The holder is read from the shared record at the time of the tap, not from the panel's copy;
    // an unknown city counts as camp 0.
    const S2CCountryCityInfo* known = countryWar().getCountryCityInfoByCityId(city.cityId);
    const int camp = known ? known->holderCamp : 0;
    if (!requireFeature(kOfficialsFeature)
        || !require(war::isCountry(camp) && camp != war::kNeutralLand, kNoCountryText))
        return;
    if (UiNationOfficialPanel* panel = openOfficials(camp))
        panel->setOfficialCityId(city.cityId);
}

void UiCountryWarCityPanel::openCantonOfficials() const
{
    static constexpr int kNoOfficialsText = 1427, kFreeLandText = 1429;
    // cantonCamp comes from the last refreshCityBaseInfo(). Bandit land gets its own text; any
    // other camp that is no country, such as -1, gets the general one.
    if (!requireFeature(kOfficialsFeature)
        || !require(war::isCountry(cantonCamp), cantonCamp == war::kBanditCamp ? kFreeLandText : kNoOfficialsText))
        return;
    if (UiNationOfficialPanel* panel = openOfficials(cantonCamp))
        panel->setOfficialIndex(cantonIndex);
}

// --- Troops

static bool isClosedByTruce(int cityId)
{
    // A truce closes all cities but the capital's practice city.
    return war::world().isInTruceBanlanceState() && !war::world().isCaptitalPracticeCity(cityId);
}

void UiCountryWarCityPanel::handleBtnDispatchHeroClick() const
{
    static constexpr int kTruceText = 1420;
    // The checks run from left to right and end at the first that fails, so the move window opens
    // when all of them hold. The truce counts on the world map alone.
    if (requireFeature(kCountryWarFeature) && war::requireRoad(city.cityId)
        && require(stageType != kWorldMap || !isClosedByTruce(city.cityId), kTruceText)
        && war::world().isCountryWarStateHeroMoveable(city.cityId))
        war::openMove(city.cityId);
}

void UiCountryWarCityPanel::handleBtnTransferClick() const
{
    static constexpr int kTruceText = 1421;
    // Unlike for heroes, the truce is checked here on every stage, and the road comes last.
    if (requireFeature(kTransferFeature) && require(!isClosedByTruce(city.cityId), kTruceText)
        && war::world().isCountryWarStateResTranferable(city.cityId) && war::requireRoad(city.cityId))
        war::openTransfer(city.cityId);
}

void UiCountryWarCityPanel::handleBtnViewCampClick() const
{
    if (auto* camp = openPanel<UiCountryWarCityEncampPreviewPanel>())
        camp->bindData(city.cityId);
}

void UiCountryWarCityPanel::handleBtnEscapeClick() { openPanel(kUiCountryWarEscapePanel); }

void UiCountryWarCityPanel::speedUpAll()
{
    // These are keys into Figure's table; the limit and the price are what getInitValue() returns
    // for them.
    static constexpr int kMostSpeedUps = 89, kSpeedUpPrice = 90; // constants
    static constexpr int kNoMarchText = 1024;
    const Figure& figure = *Figure::getInstance();
    // Marches that have used up their speed-ups are left out, so they add nothing to the price and
    // cannot justify a request by themselves.
    const auto count
        = std::ranges::count_if(listMarchesTo(city.cityId, stageType), [&](const CityMovementGroup& troop) {
              return countryWar().getMovementGroupById(troop.movementId)->speedUps < figure.getInitValue(kMostSpeedUps);
          });
    const int coins = player().getEconomyByType(kAwardMoney, kCoins);
    // The coins must cover all counted marches: 3 marches at a price of 20 need 60, and 59 are
    // refused. takesTap() stands last, so it is asked after the other checks have passed.
    if (require(count > 0, kNoMarchText)
        && require(coins >= count * figure.getInitValue(kSpeedUpPrice), kTooFewCoinsText)
        && takesTap(getWidget("btn_transfer")))
        countryWar().requestCityAllSpeed(city.cityId);
}

// --- Slots

void UiCountryWarCityPanel::onClickedSlot(const UiCountryWarCityHeroItem* badge)
{
    playSound(kClickSound);
    if (badge->getSlotID() < 1) // the server has told of fewer slots than the city's type has
        return;
    beginWait();
    // Raised before the request goes out, so that onReceiveSlotInfo() can tell the answer to a tap
    // from one that another window asked for.
    isSlotAwaited = true;
    countryWar().requestSlotInfo(city.cityId, badge->getSlotID());
}

void UiCountryWarCityPanel::onReceiveSlotInfo(const S2CCountrySlotInfo& slot)
{
    // While one of these windows is open, the answer opens nothing here and isSlotAwaited keeps
    // its value.
    if (isPanelOpen(kUiCountryWarMovePanel) || isPanelOpen(kUiCountryWarCitySlotAllListPanel)
        || isPanelOpen(kUiHeroDeployPanel))
        return;
    const bool isTapped = slot.slotId == countryWar().currentSlot; // a window has asked too, which may have closed
    // The exchange lowers the flag, so one tap opens one window. It is not reached for another
    // slot's answer, and the flag then goes on waiting for the right one.
    if (isTapped && std::exchange(isSlotAwaited, false))
        openPanel(&UiCountryWarCitySlotPanel::bindData, slot);
}

int UiCountryWarCityPanel::getInCityResource(int kind, bool isEnemy) const
{
    return countryWar().getInCityResource(&city, kind, isEnemy);
}

int UiCountryWarCityPanel::getChiefSlotIndex(int cityType) const
{
    return war::findChiefSlot(war::slotsOfType(city, cityType));
}

bool UiCountryWarCityPanel::isChiefSlotEmpty(int) const
{
    // The argument is ignored and the kind of the shown city is used. The index also serves for
    // city.slots; a city without a chief slot counts as having an empty one.
    const int chief = getChiefSlotIndex(city.cityKind);
    return chief < 0 || city.slots[chief].holderKind == 0;
}

int UiCountryWarCityPanel::getChiefSlotFightingConditon(int cityType) { return war::neededViceSlots(cityType); }

int UiCountryWarCityPanel::getSelfViceSlotOccupyedCount() const
{
    return countryWar().getSelfViceSlotOccupyedCount(city.cityId);
}

int UiCountryWarCityPanel::getEnemyViceSlotOccupyedCount(int cityType) const
{
    // Counted over the panel's copy of the slots, whereas getSelfViceSlotOccupyedCount() asks the
    // shared records by city id.
    return war::countViceSlots(war::slotsOfType(city, cityType), war::ownSide(), false);
}

std::vector<int> UiCountryWarCityPanel::getGarrasionableSlots() const
{
    return countryWar().getGarrasionableSlots(city.cityId);
}
std::vector<int> UiCountryWarCityPanel::getQuarterableSlots() const
{
    return countryWar().getQuarterableSlots(city.cityId);
}

// --- The hand that leads a new player

void UiCountryWarCityPanel::handleNewbieGuideProcess()
{
    static constexpr engine::Vec2 kOnButton { 0.5f, 0.6f };
    const auto leadsHere = [this](const User::CityTask& task) { return task.isActive && task.cityId == city.cityId; };
    const auto isOnTheWay
        = [this] { return heroBag().getCountryWarHeroCountByCityIdAndState(city.cityId, kHeroMoving) > 0; };
    // The first task that leads to this city wins, in the order hire, camp, fight. Hiring points
    // at a held slot of ring 1, camping at a free slot of ring 0 or 1. Fighting points at a held
    // slot once heroes are encamped here or on their way, and at the dispatch button before that.
    // If none leads here, the task is cleared.
    if (leadsHere(user().hireTask))
        pointAtSlot(true, 1);
    else if (leadsHere(user().campTask))
        pointAtSlot(false, 0);
    else if (!leadsHere(user().fightTask))
        user().clearCountryWarTask();
    else if (war::hasEncampedHeroes(city.cityId) || isOnTheWay())
        pointAtSlot(true, 0);
    else
        pointAt(btnDispatch, kOnButton);
}

/// At the first such slot from that ring to ring 1.
void UiCountryWarCityPanel::pointAtSlot(bool isOccupied, int firstRing)
{
    const std::span<const CountrySlot> slots = war::slotsOfType(city, city.cityKind);
    for (int index = 0; index < std::ssize(slots); ++index) {
        const int ring = war::world().getLayerNumBySlotId(city.cityKind, slots[index].slotId);
        // With firstRing 1 just ring 1 passes, with 0 both rings 0 and 1. The slots' own order
        // decides which match is taken, not the lower ring; without a match the hand is left as it
        // was.
        if ((slots[index].holderKind != 0) == isOccupied && ring >= firstRing && ring <= 1)
            return pointAt(grid->findBadge(city.cityKind, index)->getBoundNode(), { 0.5f, 0.5f });
    }
}

void UiCountryWarCityPanel::pointAt(const engine::Node* target, engine::Vec2 share)
{
    const engine::Size size = target->getContentSize();
    // The share is a fraction of the target's size: 0.5 and 0.6 of 200 by 100 give the point 100,
    // 60. It goes through world space because the target may lie under other parents than the
    // hand, which is placed in the root's space.
    const engine::Vec2 place = target->toWorldSpace({ size.width * share.x, size.height * share.y });
    guideHand->show();
    guideHand->getBoundNode()->setPosition(getRootNode()->toNodeSpace(place));
    guideHand->playUiAnimation("animation0", true);
}
