/*
 * Draws the page for a day's score: the camp's and the player's exploit, the bonus of his post,
 * the first awards and a grid of cities, three to a row. The base page's refreshUi calls
 * showEntry, which sorts the entry's city ids in place and only then sets the length of the grid.
 * The grid keeps no copy of them: its callback finds the entry again and reads the sorted ids by
 * index.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardScorePage.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kHomeCity = 0; // a city's type
static constexpr const char* kPassPicture = "task/Task_Countrywar_Award_Build1.png";
// Type 1 gives Build4 and type 3 gives Build2. The picture of type 0 is not seen here, since
// refresh shows the home node instead.
static constexpr const char* kCityPictures[]
    = { "task/Task_Countrywar_Award_Build0.png", "task/Task_Countrywar_Award_Build4.png",
          "task/Task_Countrywar_Award_Build3.png", "task/Task_Countrywar_Award_Build2.png" }; // by type

/// A city, and what it yields.
class UiGuildDailyRewardItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardCityItem.csb";

    void onInit() override;
    void refresh(const CityConfig& city);

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtCount = nullptr;
    engine::ImageView* imgYield = nullptr;
    engine::ImageView* imgCity = nullptr;
    engine::Node* imgHome = nullptr;
    engine::ImageView* imgFlag = nullptr;
};

class UiGuildDailyRewardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardCityListItem.csb";

    void onInit() override { bindParts(cells, "item_%d"); }

    std::array<UiGuildDailyRewardItem*, 3> cells {};
};

void UiGuildDailyRewardItem::onInit()
{
    bind(txtName, "txt_city_name");
    bind(txtCount, "txt_award_count");
    bind(imgYield, "img_icon");
    bind(imgCity, "img_city");
    bind(imgHome, "img_birth");
    bind(imgFlag, "img_flag");
    auto* background = getWidget<engine::Widget>("img_bg");
    // Any phase but the first two restores the size, so a cancelled touch leaves no cell shrunk.
    background->setTouchCallback([](engine::Widget* sender, engine::TouchPhase phase) {
        sender->setScale(phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved ? 0.98f : 1);
    });
    // Lets the touch go on to what lies beneath the cell as well.
    background->setSwallowTouches(false);
}

void UiGuildDailyRewardItem::refresh(const CityConfig& city)
{
    const bool isHome = city.cityType == kHomeCity;
    // A pass has its own picture whatever its type; only the others are looked up by type.
    const std::string_view picture = city.isslip > 0 ? kPassPicture : PictureTable(kCityPictures)[city.cityType];
    setText(txtName, city.name);
    showFrame(imgCity, isHome ? "" : picture);
    imgHome->setVisible(isHome);
    showFrame(imgFlag, isHome ? g_CountryCampFlag[city.area] : "");
    HelperUtils::setImageIconByRes(city.awardType, city.awardParam, imgYield, 0);
    // A yield of 0 loses its icon, but the count is still written.
    imgYield->setVisible(city.awardCount > 0);
    setText(txtCount, city.awardCount);
}

void UiCountrywarAwardScorePage::onInit()
{
    bindReceiveButton(kClickSound);
    bind(txtCityCount, "txt_city_count");
    bind(txtTotalExploit, "txt_exploit_total");
    bind(txtOwnExploit, "txt_exploit_owner");
    bind(txtShare, "txt_reward_percent");
    bind(txtPostBonus, "txt_official_add");
    bindParts(awards, "award_%d");
    bindGrid(cityRows, "list_citys", [this](UiGuildDailyRewardItem* cell, int index) {
        const CountryAwardEntry* entry = findEntry();
        // The ids are read only from an entry of the day's score. Another style, a vanished entry
        // or an id without a row hides the cell.
        const bool isOwnStyle = entry && entry->style == kDayScoreAward;
        if (const auto* city = isOwnStyle ? findConfig<CityConfig>(entry->cityIds[index]) : nullptr)
            cell->refresh(*city);
        else
            cell->hide();
    });
    HelperUtils::enableListViewScrollBar(cityRows->getListView());
}

void UiCountrywarAwardScorePage::showEntry(CountryAwardEntry& entry)
{
    // The binding goes by position, so this order has to match the values that the record carries
    // for this style.
    const auto& [totalExploit, ownExploit, cityCount] = entry.values;
    sortScoredCities(entry.cityIds);
    // The count comes with the record while the array has a fixed length, so it is clamped to keep
    // the callback's index inside cityIds. The label below shows the count as it came.
    cityRows->setCount(std::clamp<int>(cityCount, 0, std::size(entry.cityIds)));
    setText(txtCityCount, cityCount);
    setText(txtTotalExploit, totalExploit);
    setText(txtOwnExploit, ownExploit);
    // A fraction and not a percentage: 30 of 120 reads "30/120".
    setText(txtShare, formatted("%d/%d", ownExploit, totalExploit));
    const auto* post = findConfig<OfficialTypeConfig>(entry.officialType);
    setText(txtPostBonus, post ? formatted("%s %d%%", post->name, post->awardAddition) : "");
    showFirstAwards(awards, entry);
}
