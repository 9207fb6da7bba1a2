/*
 * Puts the resource buildings on their fields, keeps the city's buildings, effects and badges up
 * to date, and opens the window that belongs to each tap. The server's list leads to a full
 * rebuild: old buildings go, all fields reappear, then each entry hides its field and stands in
 * its place. Taps arrive as an index from 0, while types, static numbers and stations count from
 * 1, so the handlers add one before they look anything up. Tables then give the panel and the
 * feature that must be open first.
 */
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/StageTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Manor/BuildingWindow.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ManorBuildField.h"
#include "Game/Manor/ManorBuilding.h"
#include "Game/Manor/ManorMultipleBuilding.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/FramePanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "engine/widget/ImageView.h"

#include <algorithm>

// Far above the orders that constructMultipleBuildings hands out, which count up from 0.
static constexpr int kUpgradeEffectZ = 1000;

// Indexed by type minus kFirstProducer, so the order must follow the type numbers.
static constexpr const char* kProducerLayouts[]
    = { "ui/manor/buildings/manorBuildingFarm.csb", "ui/manor/buildings/manorBuildingSawmill.csb",
          "ui/manor/buildings/manorBuildingQuarry.csb", "ui/manor/buildings/manorBuildingMine.csb" };

// --- What stands in the city

void Manor::removeMultipleBuildings()
{
    // The member is emptied before the loop, so nothing called from here can find a half-removed
    // building in it. Observers go first, so a building that lingers until the autorelease pool
    // drains no longer gets messages.
    for (const auto& building : std::exchange(multipleBuildings, {})) {
        MessageCenter::sharedMessageCenter()->removeAllObservers(building);
        building->retain();
        building->autorelease(); // its own tap may have led here
        building->removeFromParent();
    }
}

void Manor::onRecvBuildingAllList()
{
    for (int number = 1; const auto& field : fields)
        field->setFieldId(number++); // the main house may have risen while the line was cut
    constructMultipleBuildings();
}

void Manor::constructMultipleBuildings()
{
    // Starting from nothing keeps repeated calls from stacking buildings. The fields must all be
    // visible before the entries are added, since addMultipleBuilding hides the taken ones and
    // nothing else here would bring back a field whose building has gone.
    removeMultipleBuildings();
    for (const auto& field : fields)
        if (engine::Node* node = field->getBoundNode())
            node->setVisible(true);
    for (const BuildingTypeConfig* type : allConfigs<BuildingTypeConfig>())
        if (type->multiple > 0)
            for (const BuildingEntry& building : homeCity().getBuildingEntrysByType(type->id))
                addMultipleBuilding(building.type, building.station);
    // Higher on the map means farther away, so it is drawn first. Buildings at y 300, 200 and 100
    // get the orders 0, 1 and 2, and the nearest covers the others. Equal heights keep the order
    // of the entries.
    std::ranges::stable_sort(
        multipleBuildings, std::greater(), [](const auto& building) { return building->getPositionY(); });
    for (int z = 0; z < std::ssize(multipleBuildings); ++z)
        multipleBuildings[z]->setLocalZOrder(z);
}

void Manor::addMultipleBuilding(int type, int station)
{
    // Station 1 is fields[0]. An entry with a station outside the list, a field without a node or
    // a type without a layout is skipped, and its field stays visible.
    engine::Node* field = station >= 1 && station <= std::ssize(fields) ? fields[station - 1]->getBoundNode() : nullptr;
    const int row = type - kFirstProducer;
    if (!field || !nodeBuildings || row < 0 || row >= std::ssize(kProducerLayouts))
        return;
    ManorMultipleBuilding* building = ManorMultipleBuilding::create(kProducerLayouts[row]);
    multipleBuildings.emplace_back(building);
    nodeBuildings->addChild(building);
    building->setPosition(field->getPosition());
    field->setVisible(false);
    // The raw pointer is deliberate: a RefPtr held in the building's own callback would make the
    // building keep itself alive.
    building->setClickedEvent([building] { building->showBuildingInfo(); });
    building->setBuildingType(type, station);
}

// Type and station must both match. Single buildings are searched first and answer with their
// bound node; a multiple building is a node itself. Without a match, touch is left untouched, so
// the caller should set it to null beforehand.
engine::Node* Manor::findBuildingNode(int type, int station, engine::Widget** touch) const
{
    const auto search = [&](const auto& list, auto nodeOf) -> engine::Node* {
        for (const auto& building : list) {
            if (building->getBuildingType() != type || building->getStationId() != station)
                continue;
            if (touch)
                *touch = building->getLayoutTouch();
            return nodeOf(building);
        }
        return nullptr;
    };
    if (engine::Node* node = search(singleBuildings, [](const auto& building) { return building->getBoundNode(); }))
        return node;
    return search(multipleBuildings, [](const auto& building) -> engine::Node* { return building; });
}

void Manor::refreshBuildings()
{
    for (const auto& building : singleBuildings)
        building->refreshUi();
    for (const auto& building : staticBuildings)
        building->refreshUi();
    for (const auto& building : multipleBuildings)
        building->refreshUi();
    // Less than a second left counts as done, so the effect goes on this refresh without waiting
    // for a message.
    if (upgradeEffect && BuildingUtils::getBuildingUpgradeLeftTime() < 1)
        upgradeEffect->hide();
    homeCity().updateFinishState();
    homeCollege().updateFinishState();
    HospitalProcessor::sharedHospitalProcessor()->updateFinishState();
}

// Moves the one shared effect to the building being upgraded, found through the work's building
// id. When there is no work or no node, the effect's visibility is left alone; refreshBuildings is
// what hides it.
void Manor::constructBuildingUpgradingFlag()
{
    if (!upgradeEffect || !upgradeEffect->getBoundNode())
        return;
    upgradeEffect->playUiAnimation("animation0", true);
    const GuildWorkEntry work = homeCity().getUpgradingEntry();
    if (work.workId == -1)
        return;
    const BuildingEntry building = homeCity().getBuildingEntryById(work.buildingId);
    const engine::Node* node = findBuildingNode(building.type, building.station);
    if (!node)
        return;
    upgradeEffect->getBoundNode()->setPosition(node->getPosition());
    upgradeEffect->show();
    upgradeEffect->getBoundNode()->setLocalZOrder(kUpgradeEffectZ);
}

void Manor::constructBarrackAnims()
{
    // All are hidden before the state is read, so a call while nothing trains also clears the
    // scene. Only the first soldier is brought back.
    for (const auto& soldier : soldiers)
        if (soldier)
            soldier->hide();
    if (!soldiers[0] || BuildingUtils::getBarrackTrainInfo().first != 1)
        return;
    soldiers[0]->show();
    soldiers[0]->playUiAnimation("animation0", true);
}

void Manor::destroyBarrackAnims(int soldier)
{
    if (soldier < 0 || soldier >= std::ssize(soldiers) || !soldiers[soldier] || !soldiers[soldier]->getShow())
        return;
    // The flag is cleared before the animation starts, so a second call stops at the test above
    // and does not begin it again.
    soldiers[soldier]->setShow(false); // they leave once
    soldiers[soldier]->playUiAnimation("animation1", false);
}

// --- Taps

static bool isOpen(int feature) { return player().isGuideOpen(feature, true); }

static void openWindow(int kind, int type, int station = 0)
{
    if (auto* window = openPanel<BuildingWindow>(kind))
        window->showBuilding(type, station);
}

void Manor::openResourceWindow(int type, int station) { openWindow(kUiBuildingResourcePanel, type, station); }

// The field sent its id less one, and this adds it back: field 5 arrives as index 4 and opens
// station 5. The type is 0 because nothing stands there yet.
void Manor::onClickStationField(int index) { openWindow(kUiBuildingBuildSelectPanel, 0, index + 1); }

void Manor::onClickedNodeBuilding(int index)
{
    struct Window {
        int kind;
        int feature; // 0 for always open
    };
    static constexpr Window kWindows[]
        = { { kUiBuildingKingHousePanel, 0 }, { kUiBuildingColleagePanel, 0 }, { kUiBuildingLeaguePanel, 0 },
              { kUiBuildingEmbassyPanel, 0 }, { kUiBuildingTradePanel, kTradeFeature }, { kUiBuildingSchoolPanel, 0 },
              { kUiBuildingBarrackPanel, kHospitalFeature }, { kUiBuildingBarrackPanel, kBarracksFeature } };
    playSound(kClickSound);
    const int type = index + 1;
    // No building of this type: the player is told the level only if the main house is still below
    // it. Otherwise the tap ends with the sound alone.
    if (homeCity().getBuildingEntrysByType(type).empty()) {
        const auto* row = findConfig<BuildingTypeConfig>(type);
        if (row && row->openLevel > homeCity().getKingHouseEntry().level)
            showMessageWarnFormat(kLevelNeededText, row->openLevel);
        return;
    }
    // The table follows the types from 1, so type 7 takes row 6. The last two rows share a panel,
    // which tells them apart by the type passed on. An index past the table gets the general
    // panel.
    const Window window
        = index >= 0 && index < std::ssize(kWindows) ? kWindows[index] : Window { kUiBuildingsPanel, 0 };
    if (window.feature == 0 || isOpen(window.feature))
        openWindow(window.kind, type);
}

static void openCampaign()
{
    constexpr int kCampaignSound = 1103;
    // Set before the panel opens, so that whatever it reads while opening is already the player's
    // chapter.
    campaign().currentChapter = player().attributes.chapter;
    playSound(kCampaignSound);
    openPanel(kUiDuplicateMainPanel);
}

void Manor::onClickedNodeStaticBuilding(int index)
{
    struct Place {
        int kind; // of the panel
        int feature; // 0 for always open
        void (*open)() = nullptr; // in place of the panel
    };
    static constexpr Place kPlaces[] = {
        { kUiDrawCardMainPanel, 0 },
        { kUiMilitaryPanel, 0 },
        { kUiFramePanel, 0 },
        { 0, 0, &openCampaign },
        { kUiArenaPanel, 0 },
        { kUiExpeditionPanel, 0 },
        { kUiFriendPanel, kFriendsFeature },
        { kUiRankingPanel, 0 },
        { kUiCountryWarSettlementPanel, 0 },
        { 0, 0, [] { openPanel(&UiHeroTagPanel::updateTagSelected); } },
        { kUiContendPanel, kContestFeature },
        { kUiMarketPanel, kMarketFeature },
        { kUiShopWarcoinPanel, kWarShopFeature },
        { 0, kHegemonyFeature, &UiMainPanel::goToCountryWar }, // it is fought for on the world map
        { kUiVersusPanel, kVersusFeature },
    };
    static constexpr int kFirstWithoutRow = 11; // from here on they open without a row in the table
    playSound(kClickSound);
    // Index 9 is number 10 and needs its row in BuildingStaticConfig; index 10 is number 11 and
    // opens without one. New places must be added at the end, because the position in the table is
    // the number.
    const int number = index + 1;
    if (index < 0 || index >= std::ssize(kPlaces)
        || (number < kFirstWithoutRow && !findConfig<BuildingStaticConfig>(number)))
        return;
    const Place& place = kPlaces[index];
    if (place.feature != 0 && !isOpen(place.feature))
        return;
    // The feature test above covers both ways of opening, so a place with its own function is held
    // back just like a panel.
    if (place.open)
        place.open();
    else
        openPanel(place.kind);
}

void Manor::bindTouchAreas()
{
    // A layout without the named widget simply gets no tap area. The action is a plain function
    // pointer, so the callback holds neither this Manor nor the local helper.
    const auto bind = [this](const char* name, void (*action)()) {
        auto* area = dynamic_cast<engine::Widget*>(find(name));
        if (!area)
            return;
        area->setSwallowTouches(true);
        area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
        area->setClickCallback([action](engine::Widget*) {
            playSound(kClickSound);
            action();
        });
    };
    bind("layout_touch_hospital", [] {
        if (isOpen(kHospitalFeature))
            openWindow(kUiBuildingBarrackPanel, kHospital);
    });
    bind("layout_touch_drawcard", [] { openPanel(kUiDrawCardMainPanel); });
    bind("layout_touch_expedition", [] { openPanel(kUiExpeditionPanel); });
}

// --- Badges

static bool hasExpeditionAttempts()
{
    // The row number picks the chapter's counter: the third chapter reads
    // kCounterExpeditionAttempts + 2. The increment stands in the first operand so that it happens
    // for each chapter; behind the level test, a chapter that fails it would shift the counters of
    // those after it.
    int row = 0;
    for (const SpecialChapterConfig* chapter : allConfigs<SpecialChapterConfig>())
        if (player().getCounter(kCounterExpeditionAttempts + row++) <= 1
            && chapter->openLevel <= player().attributes.level)
            return true;
    return false;
}

void Manor::refreshContentNotice()
{
    if (!layoutRoot)
        return;
    const RedDotManager* dots = RedDotManager::getInstance();
    const bool isEnabled = dots->isRedDotEnable();
    // The general switch overrules each single reason, so turning red dots off hides every badge
    // that goes through here.
    const auto show = [&](const char* name, bool isDue) {
        if (engine::Node* image = layoutRoot->findByName(name))
            image->setVisible(isEnabled && isDue);
    };
    // The status is also the index of the picture, so it is used only when above 0. At 0 or below
    // the badge is hidden and keeps its old picture.
    const auto showStatus = [&](const char* name, int status) {
        show(name, status > 0);
        if (auto* image = layoutRoot->find<engine::ImageView>(name); image && status > 0)
            image->loadTexture(g_DotTipsStatus[status], engine::PictureKind::Frame);
    };
    // The list is ordered by type from 1, so the hospital is at kHospital - 1. It is null when the
    // layout gave too few buildings, and then its badge stays hidden.
    const ManorBuilding* hospital
        = std::ssize(singleBuildings) >= kHospital ? singleBuildings[kHospital - 1].get() : nullptr;
    show("img_contend_new_tips", dots->isContendTipsActived());
    show("img_celebrity_new_tips", dots->isCelebrityTipsActived());
    // The badge gives way while the hospital shows a free or help button. As operatable() reads
    // those buttons, the building should be refreshed before the badges.
    show("img_hospital_new_tips",
        dots->isHospitalTipsActived() && player().isGuideOpen(kHospitalFeature, false) && hospital
            && !hospital->operatable());
    show("img_drawcard_new_tips", dots->isDrawcardTipsActived());
    show("img_drawcard_new_tips_red", dots->isDrawcardTipsActived());
    show("img_friend_new_tips_0", dots->isFriendTipEnabled());
    showStatus("img_mercenary_new_tips", dots->isMercenaryTipsActived());
    showStatus("img_support_new_tips", dots->isSupportTipsActived());
    showStatus("img_hegemony_new_tips", dots->isHegemonyTipsActived());
    show("img_expedition_new_tips_dot", hasExpeditionAttempts());
}
