/*
 * Lists the troops that camp at a city under three tabs. An arriving list is stored whole, the
 * panel shows itself, and showTab picks the tab and filters the list into shownEncamps, from which
 * the rows are filled.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void UiCountryWarTocampPanel::onInit()
{
    bindAll(imgNormals, "img_tab_normal%d");
    bindAll(imgSelects, "img_tab_select%d");
    bindClicks(tabButtons, "btn_%d", [this](int chosen) { showTab(chosen); });
    bindClick("btn_close", [this] { hide(); });
    bindList(rows, "list_heros",
        [this](UiCountryWarTocampItem* row, int index) {
            // Skips a slot whose index lies past the end of the present, perhaps shorter, list.
            if (index < std::ssize(shownEncamps))
                row->setItemInfo(shownEncamps[index]);
        },
        { .gradual = true });
    rows->getListView()->setScrollBarEnabled(false);
    observe(kCityEncampsArrived, &UiCountryWarTocampPanel::receiveCityEncamp);
}

void UiCountryWarTocampPanel::onHide()
{
    UiBindComponent::onHide();
    rows->resize(0); // or the list would go on filling its slots
}

void UiCountryWarTocampPanel::receiveCityEncamp(const std::vector<CountryEncampInfo>& arrived)
{
    // Taken and reset in one step, so a tap chooses the tab for one arrival only. With 0 the tab
    // stays as it was.
    const int tapped = std::exchange(countryWar().encampViewSide, 0);
    encamps = arrived;
    show();
    showTab(tapped == 1 ? kOwnCamp : tapped == 2 ? kOtherCamps : tab);
}

void UiCountryWarTocampPanel::showTab(int chosen)
{
    tab = chosen;
    for (int i = 0; i < kTabCount; ++i)
        imgNormals[i]->setVisible(i != tab);
    showOneOf(imgSelects, tab);
    refreshList();
}

bool UiCountryWarTocampPanel::belongsToTab(const CountryEncampInfo& encamp) const
{
    if (tab == kOwn)
        return war::isPlayer(encamp.ownerId);
    // True if both sides agree: the own camp's tab wants equal camps, the other tab wants
    // different ones.
    return (encamp.ownerCamp == player().getStageCampSide()) == (tab == kOwnCamp);
}

void UiCountryWarTocampPanel::refreshList()
{
    // Filters a copy, as the full list is needed again when the tab changes.
    shownEncamps = encamps;
    std::erase_if(shownEncamps, [this](const CountryEncampInfo& encamp) { return !belongsToTab(encamp); });
    rows->setCountFromTop(static_cast<int>(shownEncamps.size()));
}
