/*
 * Fills one row of the officials' list: the capital's for index 0, a canton's for those above.
 * Both go through showAround, which sets the layout frame, the cities and the post tips and clears
 * the seats, and then fill the seats themselves. A row refreshes again whenever the officials are
 * announced as changed.
 */
#include "Game/Ui/NationPanel/UiNationOfficialListItem.h"

#include "Game/Data/PropTables.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialCityItem.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"
#include "Game/Ui/NationPanel/UiNationOfficialPlayerItem.h"

void UiNationOfficialAttributeTip::onInit()
{
    bind(fntTitle, "fnt_official");
    bind(imgPost, "img_official_icon");
    bind(txtAward, "txt_official_award_sign");
    bindAll(txtAttributes, "txt_official_attribute_%d");
}

void UiNationOfficialAttributeTip::updateInfo(int officialType)
{
    static constexpr int kTitleFormat = 549, kBonusFormat = 1;
    // An unknown post keeps the old title and picture, while the award and the attributes below
    // are emptied.
    if (const auto* type = findConfig<OfficialTypeConfig>(officialType)) {
        setText(fntTitle, formatText(kTitleFormat, type->name));
        showFrame(imgPost, postPicture(officialType, UiNationOfficialPanel::shownCamp()));
    }
    const auto* row = findConfig<OfficialAttributeConfig>(officialType);
    setText(txtAward, row ? nameOfRow<PropMainConfig>(row->propType) : "");
    for (size_t i = 0; i < txtAttributes.size(); ++i) {
        // Each of the four lines is looked up on its own, so one unknown attribute type blanks
        // just its own line.
        const auto* attribute = row ? findConfig<OfficialAttributeTypeConfig>(row->attributeType[i]) : nullptr;
        setText(txtAttributes[i], attribute ? formatText(kBonusFormat, attribute->name, row->attributeValue[i]) : "");
    }
}

void UiNationOfficialListItem::onInit()
{
    bind(fntCity, "fnt_city");
    bindPart(chart, "official_organize", "ui/nation/nationOfficialOrganize.csb");
    bindPart(city, "node_city_root");
    bindParts(attachedCities, "node_belong_%d");
    bindParts(seats, "item_%d");
    bindParts(tips, "award_tips_%d");
    autoToRootSize();
    // Registered once for each row, pooled ones included, which is why refresh checks the index.
    observeAnswer(kOfficialsChanged, &UiNationOfficialListItem::refresh);
}

void UiNationOfficialListItem::refresh()
{
    if (getItemIndex() == 0)
        refreshCapital();
    else if (getItemIndex() > 0) // else it waits in the pool
        refreshCanton();
}

void UiNationOfficialListItem::showAround(int frame, int seatId, int highestPost)
{
    chart->gotoFrameAndPause(frame);
    gotoFrameAndPause(frame);
    // Hides the card for an id that is not in the table, since setCityConfigId would leave the
    // previous city on it.
    city->setVisible(findConfig<CityConfig>(seatId));
    city->setCityConfigId(seatId);
    UiNationOfficialCityItem::showAttachedCities(attachedCities, seatId);
    for (UiNationOfficialAttributeTip* tip : tips)
        tip->updateInfo(highestPost--);
    for (UiNationOfficialPlayerItem* seat : seats)
        seat->clear();
}

void UiNationOfficialListItem::refreshCapital()
{
    static constexpr int kFrame = 0, kCentralSeats = 6;
    showAround(kFrame, countryWar().getCapitalCityConfigId(UiNationOfficialPanel::shownCamp()), kRuler);
    for (int i = 0; i < kCentralSeats; ++i) {
        seats[i]->initItemIndex(UiNationOfficialPlayerItem::kCentralSeat, i, 0);
        seats[i]->updateItemIndex(i);
    }
}

void UiNationOfficialListItem::refreshCanton()
{
    static constexpr int kFrame = 5;
    // Uses the id from setCityId, which must therefore be set before a canton's row is refreshed.
    showAround(kFrame, cityId, kGovernor);
    setText(fntCity, war::cityName(cityId));
    for (int i = 0; i < std::ssize(seats); ++i)
        seats[i]->initItemIndex(UiNationOfficialPlayerItem::kCitySeat, i, cityId);
}
