/*
 * Runs one row of the administration list: it shows a city's level beside the level that a canton
 * needs, and lets the player open a canton, give it up or visit its officials. onInit has to bind
 * the widgets before refreshUi fills them, and the buttons act on the city shown last. Opening and
 * giving up go through a confirmation and then a request; the answer is handled by
 * UiNationAdministrationPanel, which refreshes the rows.
 */
#include "Game/Ui/NationPanel/UiNationAdministrationListItem.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"

static constexpr int kCantonFrame = 0, kNoCantonFrame = 5;
static constexpr int kMayNotOpenText = 935, kMayNotGiveUpText = 973;
static constexpr int kAskToOpenFormat = 374, kAskToGiveUpFormat = 375, kLimitFormat = 380, kLevelTooLowFormat = 413;
static constexpr int kLostShare = 10; // giving up costs a tenth of the nation's development

static int neededLevel() { return Figure::getInstance()->getInitValue(init_value_type_canton_level); }

void UiNationAdministrationListItem::onInit()
{
    bindCanton("node_canton_city_main", "node_canton_city_%d", "node_canton_player");
    bind(txtLevel, "txt_def_progress");
    bind(txtNeededLevel, "txt_open_consume");
    bindTouchArea("btn_official", [this] { openOfficials(); }, kClickSound);
    bindTouchArea(btnOpen, "btn_canton_open", [this] { askToOpen(); }, kClickSound);
    bindTouchArea("btn_canton_cancel", [this] { askToGiveUp(); }, kClickSound);
}

void UiNationAdministrationListItem::refreshUi(const CountryCity& seat)
{
    const bool isHeld = seat.holderCamp == nation::ownCamp();
    // Both must hold for the canton frame. A seat held but not opened, or a canton now in another
    // camp's hands, gets the other frame.
    gotoFrameAndPause(isHeld && seat.isCanton == 1 ? kCantonFrame : kNoCantonFrame);
    btnOpen->setEnabled(isHeld);
    // The levels below are read from the row's stored city, so they are left alone when showCanton
    // reports false.
    if (!showCanton(seat))
        return;
    showLevel();
    showDevelopment();
}

void UiNationAdministrationListItem::showPeerage(UiPlayerItemCircle* portrait, int peerage)
{
    portrait->setLevel(peerage);
}

void UiNationAdministrationListItem::showLevel()
{
    // Without a top level for this kind of city its own level serves as the maximum, as in 7/7.
    const CityLevelConfig* highest = countryWar().getLastLevelCityConfigByType(city.cityKind);
    setText(txtLevel, formatted("%d/%d", city.level, highest ? highest->level : city.level));
    setText(txtNeededLevel, formatted("%d/%d", city.level, neededLevel()));
    // Reaching the needed level exactly is enough; only a lower one is marked as a shortage.
    markShortage(txtNeededLevel, city.level < neededLevel(), kPureWhite);
}

void UiNationAdministrationListItem::openOfficials() const
{
    const int cityId = getCityId();
    // -1 means that the row has no city to show officials for.
    if (!requireFeature(kOfficialsFeature) || cityId == -1)
        return;
    if (auto* officials = openPanel<UiNationOfficialPanel>(kUiNationOfficialPanel)) {
        // The panel opens first and is told its camp and then its city; if it doesn't open,
        // nothing is set.
        officials->setOfficialCamp(nation::ownCamp());
        officials->setOfficialCityId(cityId);
    }
}

void UiNationAdministrationListItem::askToOpen() const
{
    const auto* row = findConfig<CityConfig>(getCityId());
    if (!row)
        return;
    // The checks run from the player's right through the city's level to the nation's limit, and
    // the first that fails gives the only message.
    if (!nations().isMeCantonable())
        return showMessageWarn(kMayNotOpenText);
    if (city.level < neededLevel())
        return showMessageWarnFormat(kLevelTooLowFormat, neededLevel());
    const NationEntry* entry = nation::ownNation();
    if (!entry)
        return;
    const auto* level = findConfig<NationLevelConfig>(entry->level);
    // A count equal to the limit already refuses: with 3 cantons of 3 there is no room for
    // another. Without a row for the nation's level this check is skipped.
    if (level && nations().getCantonCount(nation::ownCamp()) >= level->canton)
        return showMessageWarnFormat(kLimitFormat, "");
    // The id is copied into the callback, so the request names the city that the question was
    // about, even if the row shows another by then.
    confirm(formatText(kAskToOpenFormat, row->name), [cityId = getCityId()] {
        beginWait();
        nations().requestNationOfficialCantonOpen(cityId);
    });
}

void UiNationAdministrationListItem::askToGiveUp() const
{
    if (!nations().isMeCantonable())
        return showMessageWarn(kMayNotGiveUpText);
    const auto* row = findConfig<CityConfig>(getCityId());
    const NationEntry* entry = nation::ownNation();
    if (!row || !entry)
        return;
    // The loss named in the question is a whole number, rounded down: a development of 1259 gives
    // 125, and one below 10 gives 0.
    confirm(formatText(kAskToGiveUpFormat, row->name, entry->development / kLostShare), [cityId = getCityId()] {
        beginWait();
        nations().requestNationOfficialCantonCancel(cityId);
    });
}
