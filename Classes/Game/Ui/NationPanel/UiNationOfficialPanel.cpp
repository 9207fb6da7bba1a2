/*
 * Lists a camp's officials, one row for the capital and one for each canton seat, under the
 * nation's level and the player's own post. bindMembers starts from the player's camp; an opener
 * may store another with setOfficialCamp, which draws nothing by itself, and then call
 * setOfficialIndex or setOfficialCityId, which refresh before they scroll. refresh rebuilds
 * cantonSeats first, since the row count, the fill callback and the search by city read it. Seat
 * cells learn the camp through shownCamp.
 */
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"

#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardPanel.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialListItem.h"

static const RegisterUi<UiNationOfficialPanel> kRegistration(kUiNationOfficialPanel);

int UiNationOfficialPanel::shownCamp()
{
    const auto* panel = UiManager::getInstance()->getUi<UiNationOfficialPanel>(kUiNationOfficialPanel);
    return panel ? panel->getOfficialCamp() : 0;
}

static void openOfficialsAwards()
{
    static constexpr int kOfOfficials = 1;
    if (auto* awards = openPanel<UiCountryWarStageAwardPanel>(kUiCountryWarStageAwardPanel))
        awards->SetStageAwardType(kOfOfficials);
}

void UiNationOfficialPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiNationOfficialPanel::bindMembers()
{
    officialCamp = nation::ownCamp();
    bindClose();
    bindClick("Button_gift", openOfficialsAwards);
    bind(fntLevel, "fnt_official");
    bind(fntOwnPost, "fnt_official_mine");
    // The layout's text must be read before showOwnPost overwrites it, as it is handed to
    // nation::ownPostTitle on each later update.
    noPostText = fntOwnPost->getString();
    bind(imgCamp, "img_camp");
    bind(barLevel, "bar_offical_exp");
    bindAll(levelMarks, "img_effect_official_select_%d");
    bindAll(reachedLevels, "img_bg_active_%d");
    showOneOf(levelMarks, -1);
    showOneOf(reachedLevels, -1);
    for (int level = 0; level < kLevels; ++level)
        if (const auto* row = findConfig<NationLevelConfig>(level))
            setText(getWidget<engine::Text>(formatted("txt_nation_level_attr_%d", level)),
                formatted("+%d%%", row->attribute));
    const auto fill = [this](UiNationOfficialListItem* row, int index) {
        // City id 0 stands for the capital's row; row 3 takes cantonSeats[2]. The test on index
        // keeps row 0 from reaching before the vector's start.
        row->setCityId(index > 0 ? cantonSeats[static_cast<size_t>(index) - 1] : 0);
        row->refresh();
    };
    bindList(rows, "listview", fill, { .gradual = true });
}

void UiNationOfficialPanel::onShow()
{
    observe(kPlayerAttributesChanged, &UiNationOfficialPanel::showOwnPost);
    observe(kNationChanged, &UiNationOfficialPanel::showNation);
}

void UiNationOfficialPanel::refresh()
{
    if (!getRootNode())
        return;
    endWait();
    cantonSeats = cantonSeatsOf(officialCamp);
    rows->setCount(static_cast<int>(cantonSeats.size()) + 1);
    showNation();
    showOwnPost();
}

void UiNationOfficialPanel::showNation()
{
    const NationEntry* realm = nations().getNationEntryByCamp(officialCamp);
    // The clamp keeps the level inside both mark arrays: 7 counts as 4, and a camp without an
    // entry counts as 0.
    const int level = realm ? std::clamp(realm->level, 0, kLevels - 1) : 0;
    showFrame(imgCamp, g_CountryCampFlagMidRes[officialCamp]);
    setText(fntLevel, nameOfRow<NationLevelConfig>(level));
    showOneOf(levelMarks, level);
    // The marks add up: at level 2 the marks 0, 1 and 2 show, and the bar stands at 2 of 4 steps.
    for (int i = 0; i < kLevels; ++i)
        reachedLevels[i]->setVisible(i <= level);
    barLevel->setPercent(static_cast<float>(percentOf(level, kLevels - 1)));
}

void UiNationOfficialPanel::showOwnPost() { setText(fntOwnPost, nation::ownPostTitle(noPostText)); }

void UiNationOfficialPanel::scrollToRow(int index)
{
    if (!getRootNode())
        return;
    if (index < 0)
        rows->getListView()->jumpToTop();
    else
        rows->getListView()->jumpToItem(index, { 0, 1 }, { 0, 1 });
}

void UiNationOfficialPanel::setOfficialIndex(int index)
{
    refresh();
    scrollToRow(index);
}

void UiNationOfficialPanel::setOfficialCityId(int cityId)
{
    refresh();
    // The id may be the seat itself or the one that the seat's config row names in belong; the
    // first hit counts.
    const auto found = std::ranges::find_if(cantonSeats,
        [cityId](int seatId) { return seatId == cityId || findConfig<CityConfig>(seatId)->belong == cityId; });
    // The capital's row shifts the seats by one: a hit at position 2 scrolls to row 3, and no hit
    // gives -1, the top.
    scrollToRow(found == cantonSeats.end() ? -1 : static_cast<int>(found - cantonSeats.begin()) + 1);
}

void UiNationOfficialPanel::setOtherOfficial()
{
    if (engine::Node* help = findWidget("btn_help"))
        help->setVisible(false);
}
