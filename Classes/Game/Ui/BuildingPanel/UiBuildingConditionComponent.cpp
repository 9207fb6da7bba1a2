#include "Game/Ui/BuildingPanel/UiBuildingConditionComponent.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Conditions.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

static constexpr int kLevelUnmetFormat = 517;
static constexpr float kSecondsToLoadCity = 1;

void showConditions(engine::ListView* list, const Conditions& conditions)
{
    const std::vector<Condition>& lines = conditions.getLines();
    fillList<UiBuildingConditionComponent>(
        list, static_cast<int>(lines.size()), [&](UiBuildingConditionComponent* row, int index) {
            const Condition& line = lines[index];
            row->updateCondition(line.kind, line.key, line.parameter, line.value);
            if (line.kind == kNeededResource)
                row->attachDynamicResGroup(conditions.getCost());
        });
}

/// Unlike the other free finishes, this one shows no wait.
static void freeTheBuilders()
{
    if (const GuildWorkEntry work = homeCity().getUpgradingEntry(); exists(work))
        homeCity().requestBuildingUpgradeAccelerate(work.buildingId, kFinishFree, kNoProp, 1);
}

void UiBuildingConditionComponent::onInit()
{
    bind(builders.txtTime, "txt_construct_left_time");
    bindClick(builders.btnFree, "btn_condition_operate_build_free", freeTheBuilders);
    bindClick(builders.btnSpeedup, "btn_condition_operate_build_speedup", [] { openSpeedup(kSpeedupUpgrade); });
    bind(researchers.txtTime, "txt_reseqrching_left_time");
    bindClick(researchers.btnFree, "btn_condition_operate_researching_free", finishResearchFree);
    bindClick(researchers.btnSpeedup, "btn_condition_operate_researching_speedup", speedUpResearch);
    bindClick("btn_condition_operate_go", [this] { goToRemedy(); });
    bindClick("btn_condition_operate_add", [this] { openProps(); });

    bind(txtPrevious, "txt_previous_title");
    bindPart(amounts, "res_condition_value");
    amounts->setDisableAddBtn(true);
    amounts->copyProperties(getWidget<engine::Text>("txt_condition_value"));
    amounts->setAlignLeft(true);
    amounts->hide();
    bindRichText(txtLevel, "txt_condition_value");

    for (const char* name : { "layout_constuct_quene_full", "layout_previous", "layout_researching_quene_full",
             "layout_economy", "img_condition_operate_cancel", "btn_condition_operate_cancel",
             "btn_condition_operate_go", "btn_condition_operate_add" })
        getWidget(name)->setVisible(false);
    setAllVisible({ builders.btnFree, builders.btnSpeedup, researchers.btnFree, researchers.btnSpeedup }, false);
    observe(kSecondTick, &UiBuildingConditionComponent::refreshTimer);
}

void UiBuildingConditionComponent::updateCondition(int conditionKind, int conditionKey, int parameter, int value)
{
    kind = conditionKind;
    key = conditionKey;
    if (kind == kBuilderQueue)
        getWidget("layout_constuct_quene_full")->setVisible(true);
    else if (kind == kNeededBuilding)
        showBuilding(value);
    else if (kind == kNeededSubject)
        showSubject(value);
    else if (kind == kResearchQueue)
        getWidget("layout_researching_quene_full")->setVisible(true);
    else if (kind == kNeededResource)
        showResource(parameter, value);
    refreshTimer();
}

void UiBuildingConditionComponent::showBuilding(int level)
{
    getWidget("layout_previous")->setVisible(true);
    if (const auto* type = findConfig<BuildingTypeConfig>(key))
        showLevel(type->name, homeCity().getMaxLevelBuildingEntry(key).level, level);
}

void UiBuildingConditionComponent::showSubject(int level)
{
    getWidget("layout_previous")->setVisible(true);
    const auto* config = findConfig<CollegeTreeConfig>(key);
    const CollegeSubject subject = homeCollege().getSubjectById(key);
    if (!config || !exists(subject))
        return;
    showLevel(config->name, subject.level, level);
    txtLevel->setPositionX(txtPrevious->getPositionX() + txtPrevious->getContentSize().width);
}

void UiBuildingConditionComponent::showLevel(const std::string& name, int held, int needed)
{
    const bool isUnmet = held < needed;
    setText(txtPrevious, formatted("%s:", name));
    txtLevel->setText(formatText(isUnmet ? kLevelUnmetFormat : kLevelFormat, needed));
    setAllVisible({ getWidget("img_condition_operate_cancel"), getWidget("btn_condition_operate_go") }, isUnmet);
}

/// Of coins, materials and forage. Anything else, gold too, always offers its add button.
static int heldForBuilding(int type, int kind)
{
    if (type == 1 && kind >= kCoins && kind <= kIron)
        return player().getEconomyByType(type, kind);
    return type == 2 && kind == 0 ? player().getResourceByType(kForage) : 0;
}

void UiBuildingConditionComponent::showResource(int parameter, int amount)
{
    getWidget("layout_economy")->setVisible(true);
    const MoneyConfig* money = HelperUtils::getMoneyConfigByEconomyType(key, parameter);
    if (!money)
        return;
    if (const std::string icon = HelperUtils::getEconomyTypeBriefIconName(key, parameter); !icon.empty()) {
        auto* image = getWidget<engine::ImageView>("img_economy_icon");
        showFrame(image, icon);
        image->ignoreContentAdaptWithSize(true);
    }
    setText(getWidget<engine::Text>("txt_condition_title"), formatted("%s:", money->moneyname));
    amounts->setEconomy(key, parameter, amount, false);
    amounts->show();
    getWidget("btn_condition_operate_add")->setVisible(heldForBuilding(key, parameter) < amount);
}

void UiBuildingConditionComponent::Queue::show(bool isRunning, int secondsLeft) const
{
    const bool isFree = secondsLeft < manorwork::freeSeconds();
    btnFree->setVisible(isRunning && isFree);
    btnSpeedup->setVisible(isRunning && !isFree);
    if (isRunning)
        setText(txtTime, TimeUtils::formatTime(secondsLeft));
}

void UiBuildingConditionComponent::refreshTimer()
{
    if (kind == kBuilderQueue)
        builders.show(exists(homeCity().getUpgradingEntry()), BuildingUtils::getBuildingUpgradeLeftTime());
    else if (kind == kResearchQueue)
        researchers.show(homeCollege().isColleageStudying(), homeCollege().getLeftResearchTime());
}

static void pointAtBuilding(int type)
{
    Manor::getInstance()->fastMoveToManorDynamicBuilding(type, true);
    BuildingUtils::clearAllBuildingsUi();
}

void UiBuildingConditionComponent::goToRemedy()
{
    if (kind == kNeededSubject)
        return popPanel(); // back to the tree, where that subject stands
    GameManager* game = GameManager::getInstance();
    if (game->isInStage(kManorStage))
        return pointAtBuilding(key);
    HelperUtils::performFuntionDelay(game->getRootScene(), [type = key] { pointAtBuilding(type); }, kSecondsToLoadCity);
    BuildingUtils::clearAllBuildingsUi();
    if (auto* map = findOpenPanel<UiCountryWarMainPanel>())
        map->goHome();
    else
        game->loadStage(kManorStage);
}

void UiBuildingConditionComponent::openProps()
{
    const DynamicResourceEntry own { amounts->getResType(), amounts->getResParam(), amounts->getLeftValue() };
    const std::vector<DynamicResourceEntry> tabs = group.empty() ? std::vector { own } : group;
    if (auto* props = openPanel<UiResourcePropPanel>(kUiResourcePropPanel)) {
        props->attachDynamicResGroup(tabs);
        props->refreshSelectTab(own.type, own.param, own.need);
    }
}
