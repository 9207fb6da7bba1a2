/*
 * Chooses which page a building's window shows: the build page while no building is found,
 * otherwise one picked from its type. The opener hands over type and field, and refreshUi() hides
 * the pages, looks the building up and shows the page that fits. The same method runs on news of
 * works and buildings, so an open window can change pages without its opener. Subclasses make the
 * choice in showPageOf(). The pages must be bound before a refresh, which is why the refresh and
 * the setters look for the root node first.
 */
#include "Game/Ui/BuildingPanel/PagedWindows.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BlockWindows.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/ResearchPages.h"
#include "Game/Ui/BuildingPanel/UiBuildingBuildPage.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingResourcePage.h"
#include "Game/Ui/BuildingPanel/UiBuildingsUpgradePanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingsPanel> kAnyRegistration(kUiBuildingsPanel);
static const RegisterUi<UiBuildingResourcePanel> kFieldRegistration(kUiBuildingResourcePanel);

void UiBuildingPagedWindow::bindMembers()
{
    bindClose();
    bindPart(buildPage, "buildPage");
    bindPart(resourcePage, "resourcePage");
    buildingType = -1; // it is drawn once before its opener tells the building
    stationId = 0;
}

void UiBuildingPagedWindow::onShow()
{
    observe({ kWorksChanged, kBuildingChanged }, &UiBuildingPagedWindow::refreshUi);
    observe({ kBuildingRemoved, kBuildingBuilt }, BuildingUtils::clearAllBuildingsUi);
    refreshUi();
}

// Without a root node the type is dropped, whereas setStationId() keeps its field even then. The
// field goes back to 0 here, so a field other than 0 has to be set afterwards or given through
// showBuildingInfo().
void UiBuildingPagedWindow::setBuildingType(int type)
{
    if (!getRootNode())
        return;
    buildPage->setBuildingType(type);
    passOnType(type);
    showBuildingInfo(type, 0);
}

void UiBuildingPagedWindow::setStationId(int field)
{
    stationId = field;
    if (getRootNode())
        buildPage->setStationId(field);
}

// Stores both values even without a root node, as only the redraw depends on it. passOnType() is
// not called on this way in.
void UiBuildingPagedWindow::showBuildingInfo(int type, int field)
{
    buildingType = type;
    stationId = field;
    refreshUi();
}

void UiBuildingPagedWindow::hideAllPages()
{
    buildPage->hide();
    resourcePage->hide();
}

void UiBuildingPagedWindow::refreshUi()
{
    if (!getRootNode())
        return;
    // Hiding comes first, so a change of building or state can't leave the former page beside the
    // new one. The build page is shown before the type is checked, so it also appears for a type
    // that has no row.
    hideAllPages();
    const auto* type = findConfig<BuildingTypeConfig>(buildingType);
    const int index = findBuildingIndex(buildingType, stationId);
    if (index < 0)
        buildPage->show();
    if (!type)
        return;
    setText(getWidget<engine::BitmapText>("fnt_title"), type->name);
    if (index >= 0)
        return showPageOf(*type, index);
    // showBuildingInfo() can be the opener's only call, so the build page gets its field and type
    // here as well.
    buildPage->setStationId(stationId);
    buildPage->setBuildingType(buildingType);
}

void UiBuildingPagedWindow::showResourcePage()
{
    resourcePage->setBuildingInfo(buildingType, stationId);
    resourcePage->show();
}

// --- A field

void UiBuildingResourcePanel::loadUiTypeConfiguration() { setStyle(styleOverCity()); }

void UiBuildingResourcePanel::passOnType(int type) { resourcePage->setBuildingInfo(type, 0); }

// --- Any building

void UiBuildingPlainPage::onInit()
{
    bindPart(header, "building_info_component");
    bindClick("btn_upgrade", [this] { openPanel(&UiBuildingsUpgradePanel::setEntryIndex, entryIndex); });
}

void UiBuildingPlainPage::setEntryIndex(int index)
{
    entryIndex = index;
    refreshUi();
}

int UiBuildingPlainPage::getBuildingType() const { return homeCity().getBuildingEntryByIdx(entryIndex).type; }

void UiBuildingPlainPage::refreshUi()
{
    // When the entry's type has no row, the description and the header keep what they showed
    // before.
    if (const auto* type = findConfig<BuildingTypeConfig>(getBuildingType())) {
        setText(getWidget<engine::Text>("txt_building_desc"), type->name);
        header->setBuildingType(type->id, 0);
    }
}

void UiBuildingsPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .hideWhenCovered = false, .sheets = { kEffectIconSheet } });
}

void UiBuildingsPanel::bindMembers()
{
    UiBuildingPagedWindow::bindMembers();
    bindPart(politicPage, "politicPage");
    bindPart(challengePage, "challengePage");
    bindPart(assistPage, "assistPage");
    bindPart(tradePage, "tradePage");
}

void UiBuildingsPanel::onHide()
{
    if (getRootNode())
        hideAllPages();
}

void UiBuildingsPanel::hideAllPages()
{
    UiBuildingPagedWindow::hideAllPages();
    // The array names the common base because the four pointers are of different classes.
    setAllVisible(std::array<UiBindComponent*, 4> { politicPage, challengePage, assistPage, tradePage }, false);
}

void UiBuildingsPanel::passOnType(int type) { politicPage->setBuildingType(type); }

// The order of the tests matters. The trade house has the politics style too, so it must be caught
// before the general politics case. A hospital of that style skips the politics page and is tested
// as a producer next. A type that fits no case leaves the pages hidden.
void UiBuildingsPanel::showPageOf(const BuildingTypeConfig& type, int entryIndex)
{
    if (type.style == kStylePolitics && type.id == kTradeHouse) {
        tradePage->show();
    } else if (type.style == kStylePolitics && type.id != kHospital) {
        politicPage->show();
    } else if (type.isProducer()) {
        showResourcePage();
    } else if (type.style == kStyleChallenge || type.style == kStyleAssist) {
        // Both pages share this base, so one pointer serves for either. The index is set before
        // show(), so the page already has its building when it appears.
        UiBuildingPlainPage* page = challengePage;
        if (type.style == kStyleAssist)
            page = assistPage;
        page->setEntryIndex(entryIndex);
        page->show();
    }
}
