/*
 * Fills the rows of the settlement panel from the cups and camps that countryWar holds, and from
 * the lords handed in. A tap on a cup's row goes to the open panel, which makes the choice. The
 * camp, title and lord rows find their widgets by name at each filling instead of keeping them.
 * Where a record is missing, the texts of the layout stay.
 */
#include "Game/Ui/CountryWarSeasonPanel/SettlementRows.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"
#include "Game/Ui/CountryWarSeasonPanel/UiCountryWarSettlementPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kCupFormat = 450;
static constexpr int kOfficialsFormat = 451;

std::string joinLords(std::span<const CountryCupLordEntry> lords)
{
    static constexpr size_t kInLine = 6;
    // Serves as the highest peerage id, which requires the table's ids to run from 0 without gaps.
    const int highest = allConfigs<PeerageConfig>().size() - 1;
    std::string text;
    for (size_t i = 0; i < lords.size(); ++i) {
        // A peerage above the table is looked up as the highest but printed as it came: with ten
        // rows, 12 is looked up as 9 and written as [12].
        if (!findConfig<PeerageConfig>(std::min<int>(lords[i].peerage, highest)))
            continue;
        text += formatted("%s[%d]", lords[i].name, lords[i].peerage);
        if (i + 1 < lords.size())
            text += i > 0 && i % kInLine == 0 ? ", \n" : ", ";
    }
    return text;
}

void UiCountryWarSettlementCupListItem::onInit()
{
    bind(txtZone, "txt_zone");
    bind(txtCup, "txt_info");
    bind(imgFlag, "img_camp_flag");
    bind(imgSelected, "img_bg_select");
    bindTouchArea(
        "layout_touch",
        [this] {
            // The panel is looked up at the tap, as it may not be open. An index of -1 means that
            // the row was never filled.
            if (auto* hall = findOpenPanel<UiCountryWarSettlementPanel>(); hall && rankingIndex != -1)
                hall->selectRankingItem(rankingIndex);
        },
        kClickSound);
}

void UiCountryWarSettlementCupListItem::refreshItem(int index)
{
    rankingIndex = index;
    if (const CountryCupEntry* cup = countryWar().cups.getByIndex(index)) {
        setText(txtZone, formatText(kZoneFormat, cup->zoneId));
        setText(txtCup, formatText(kCupFormat, cup->cupNumber));
        showFrame(imgFlag, g_CommonCampFlagsSmall[cup->camp]);
    }
}

void UiCountryWarSettlementCupListItem::setSelected(bool isSelected)
{
    imgSelected->setVisible(isSelected);
    getRootNode()->setScale(isSelected ? 1 : 0.95f);
}

void UiCountryWarSettlementCampListItem::refreshItem(int index)
{
    const CountryCupCampEntry* camp = countryWar().cupCamps.getByIndex(index);
    if (!camp)
        return;
    const auto write
        = [this](const char* name, const TextValue& value) { setText(getWidget<engine::Text>(name), value); };
    write("txt_ranking", camp->rank);
    // Without a king the text of the layout stays in place.
    if (camp->kingName[0] != '\0')
        write("txt_king", camp->kingName);
    write("txt_country_period", nameOfRow<NationLevelConfig>(camp->nationLevel));
    write("txt_country_development", camp->development);
    write("txt_canton_num", camp->cantonCount);
    write("txt_city_num", camp->cityCount);
    write("txt_swallow_num", camp->swallowedCount);
    showFrame(getWidget<engine::ImageView>("img_camp"), g_CommonCampFlagsSmall[camp->camp]);

    // Zeros to begin with, so that a camp missing from a short text counts as not swallowed.
    int swallowed[kCountries] = {};
    HelperUtils::arrFromString(std::string(engine::fieldText(camp->swallowedCamps)).c_str(), swallowed, kCountries);
    // Counts the flags used so far, so they fill the slots without gaps: if camps 2 and 5 were
    // swallowed, their flags go to slots 0 and 1.
    int flags = 0;
    for (int other = 1; other <= kCountries; ++other)
        if (swallowed[other - 1] > 0)
            showFrame(getWidget<engine::ImageView>(formatted("img_swallow_countrys_%d", flags++)),
                g_CommonCampFlagsSmall[other]);
    // The timeline has a frame for each number of flags, five apart: 5 for none, 15 for two.
    gotoFrameAndPause(5 + 5 * flags);
}

void UiCountryWarSettlementDetailListItem::refreshItem(int index)
{
    if (const CountryCupCampEntry* camp = countryWar().cupCamps.getByIndex(index))
        setText(getWidget<engine::BitmapText>("fnt_camp_title"), formatText(kOfficialsFormat, campName(camp->camp)));
}

void UiCountryWarSettlementLordListItem::refreshItem(std::span<const CountryCupLordEntry> lords, int number)
{
    static constexpr float kPadding = 20;
    // The first lord speaks for all, since they share one post. The test for an empty list comes
    // first, as front() must not be called on one.
    if (const auto* post = lords.empty() ? nullptr : findConfig<OfficialTypeConfig>(lords.front().officialType)) {
        setText(getWidget<engine::Text>("txt_official_title"), post->name);
        showFrame(getWidget<engine::ImageView>("img_lord"),
            formatted(post->id == kRuler ? "nation/%s4.png" : "nation/%s.png", post->icon));
    }
    setText(getWidget<engine::Text>("txt_official_num"), number);

    auto* names = getWidget<engine::Text>("txt_official_detail");
    // The width is fixed before the text is set, so that long lists wrap and the height read below
    // is that of the wrapped text.
    names->setMaxLineWidth(names->getContentSize().width);
    names->setLineSpacing(2);
    setText(names, joinLords(lords));
    const float height = names->getContentSize().height + kPadding;
    // The row takes the height of the names plus the padding: names 60 high make a row of 80.
    setContentSize({ getRootNode()->getContentSize().width, height });
    engine::Node* content = getWidget("node_content");
    // The content is moved to the new height, because its place in the layout fits only the
    // original one.
    content->setPosition(content->getPosition().x, height);
}
