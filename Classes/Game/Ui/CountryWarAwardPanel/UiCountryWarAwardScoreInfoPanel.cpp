/*
 * Shows today's scored cities in three tabs: held, captured and lost. onClickedTab() does all the
 * work: it fetches the ids for the tab, sorts them, and sets the note, the total and the number of
 * cells. The cells are not filled from the ids, so only their number depends on the cities.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarAwardScoreInfoPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarAwardScoreInfoPanel> kRegistration(kUiCountryWarAwardScoreInfoPanel);

/// A city. It shows what its layout holds, without the marks of a multiplied score.
class UiCountryWarAwardScoreCaptureListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryAwardScoreCityItem.csb";

    void onInit() override
    {
        setAllVisible({ getWidget("node_multiplier_20p"), getWidget("node_multiplier_2") }, false);
    }
};

class UiCountryWarAwardScoreCaptureListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryAwardScoreCityListItem.csb";

    void onInit() override
    {
        bindParts(cells, "city_item_%d");
        autoToRootSize();
    }

    std::array<UiCountryWarAwardScoreCaptureListSingleItem*, 5> cells {};
};

static int sumOccupyScore(const std::vector<int>& cityIds)
{
    int sum = 0, plainScore = 0;
    for (const int cityId : cityIds)
        sum += Figure::getInstance()->getOccupyScore(cityId, plainScore);
    return sum;
}

/// A practice city counts as a small one, and an unknown city comes last.
static std::pair<bool, int> sizeOrder(int cityId)
{
    static constexpr int kSmall = 3;
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    // The flag compares before the kind: kinds 0 and 3 both give {false, 3} and rank alike, while
    // an unknown city gives {true, 3} and follows them all.
    return { !city, city && city->cityKind != 0 ? city->cityKind : kSmall };
}

void UiCountryWarAwardScoreInfoPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, { "btn_tab_occupy", "btn_tab_capture", "btn_tab_lose" }, [this](int tab) { onClickedTab(tab); });
    bindAll(emptyNotes, { "txt_no_occupy", "txt_no_capture", "txt_no_lost" });
    bindAll(totals, { "txt_score_occupy_total", "txt_score_capture_score_level", "txt_score_lost_total" });
    bindGrid(rows, "list_items", [](UiCountryWarAwardScoreCaptureListSingleItem*, int) { });
}

void UiCountryWarAwardScoreInfoPanel::onClickedTab(int tab)
{
    static constexpr int kScoredKinds[kTabCount] = { 1, 0, 2 }; // as the handler numbers them
    static constexpr int kCaptureLevel = 5;
    // Checked before the tab serves as an index into the kinds and the totals; kTabCount itself is
    // refused too.
    if (!getRootNode() || tab < 0 || tab >= kTabCount)
        return;
    tabs->select(tab);
    // The layout's tabs lie five frames apart: 0, 5 and 10.
    gotoFrameAndPause(5 * tab);
    cityIds = countryWar().getTodayScoredCitys(kScoredKinds[tab]);
    sortBy(cityIds, sizeOrder);
    // With cities present, -1 matches no tab, so no note shows.
    showOneOf(emptyNotes, cityIds.empty() ? tab : -1);
    // Only held cities are added up. The capture tab shows the fixed level 5, and the lost tab 0.
    setText(totals[tab], tab == kOccupyTab ? sumOccupyScore(cityIds) : tab == kCaptureTab ? kCaptureLevel : 0);
    rows->setCountFromTop(static_cast<int>(cityIds.size()));
}
