/*
 * Shows one node of the fortune tree, with its effect now and at the next level, and spends a
 * point to raise it. setFortuneId chooses the node, and refreshUi fills in the node's texts and
 * then the cost. upgrade only sends the request and changes no text itself; the cost line is
 * written again when the player's attributes change.
 */
#include "Game/Ui/FortunePanel/UiFortuneUpgradePanel.h"

#include "Game/Data/FortuneTables.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/FortunePanel/UiFortuneItem.h"
#include "Game/Ui/FortunePanel/UiFortunePanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiFortuneUpgradePanel> kRegistration(kUiFortuneUpgradePanel);

static constexpr int kNoPointsFormat = 295;
static constexpr int kConditionFormat = 518;
static constexpr int kPointsOfLevel = 1;

static FortuneProcessor& fortune() { return *FortuneProcessor::sharedFortuneProcessor(); }

void UiFortuneUpgradePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiFortuneUpgradePanel::bindMembers()
{
    bindClose();
    bindClick("layoutBg", [this] { close(); }, kNoSound);
    bindClick("btn_upgrade_one", [this] { upgrade(); });
    bindRichText(txtEffect, "txt_cur_effect");
    bindRichText(txtNextEffect, "txt_next_effect");
    bindRichText(txtCondition, "txt_fortune_previous_condition");
    bindRichText(txtCost, "txt_fortune_value");
}

void UiFortuneUpgradePanel::onShow()
{
    observeAnswer(kFortuneEntryActivated, &UiFortuneUpgradePanel::onRevcFortuneTreeEntryActivicate);
    observe(kPlayerAttributesChanged, &UiFortuneUpgradePanel::onRevcPlayerAttr);
}

void UiFortuneUpgradePanel::setFortuneId(int id)
{
    fortuneId = id;
    // Before the layout is loaded there is nothing to draw on, so only the id is kept.
    if (getRootNode())
        refreshUi();
}

void UiFortuneUpgradePanel::refreshUi()
{
    // An unknown id leaves the node's texts alone, but the cost is still brought up to date.
    if (const auto* node = findConfig<FortuneTreeConfig>(fortuneId))
        showNode(*node);
    onRevcPlayerAttr();
}

void UiFortuneUpgradePanel::showNode(const FortuneTreeConfig& node)
{
    // These stand for the numbers in the datatype column, so their order has to match the table.
    enum { kPlain, kPercent };
    const int level = fortune().getLevel(node.id);
    showFile(getWidget<engine::ImageView>("img_fortune_icon"), node.icon);
    setText(getWidget<engine::BitmapText>("txtBmFortuneTitle"), node.name);
    setText(getWidget<engine::Text>("txt_fortune_name"), node.name);
    setText(getWidget<engine::Text>("txt_fortune_level"), formatted("%d/%d", level, node.levelMax));

    const auto* type = findConfig<FortuneTypeConfig>(node.fortuneType);
    // Any other datatype has no format here, and both effect texts stay as they were.
    if (type && (type->datatype == kPlain || type->datatype == kPercent)) {
        const char* format = type->datatype == kPercent ? "%s +%d%%" : "%s +%d";
        // The limit keeps the addition from overflowing at INT32_MAX. A level that the value table
        // lacks shows as +0.
        const int next = std::min(level, INT32_MAX - 1) + 1;
        txtEffect->setText(formatted(format, type->name, UiFortunePanel::getFortuneValue(level, node.valueID)));
        txtNextEffect->setText(formatted(format, type->name, UiFortunePanel::getFortuneValue(next, node.valueID)));
    }

    getWidget("txt_fortune_previous_condition_title")->setVisible(isFortuneLocked(node));
    if (const auto* previous = isFortuneLocked(node) ? findConfig<FortuneTreeConfig>(node.previousID) : nullptr)
        txtCondition->setText(formatText(kConditionFormat, previous->name, node.previousLevel));
}

void UiFortuneUpgradePanel::onRevcPlayerAttr()
{
    // 3 points read as 1/3. Below one point the line is 1/0 with the 0 in red, and that 0 is
    // fixed, so a negative number would not show.
    const int points = UiFortunePanel::getFortunePoints();
    txtCost->setText(points >= kPointsOfLevel ? formatted("%d/%d", kPointsOfLevel, points)
                                              : formatted("%d/<color=255,0,0>%d</>", kPointsOfLevel, 0));
}

bool UiFortuneUpgradePanel::checkFortunePoints(int need)
{
    // The warning is given here, so a caller only has to stop when the result is false.
    const bool isEnough = UiFortunePanel::getFortunePoints() >= need;
    if (!isEnough)
        showMessageWarnFormat(kNoPointsFormat, need);
    return isEnough;
}

void UiFortuneUpgradePanel::upgrade() const
{
    if (!checkFortunePoints(kPointsOfLevel))
        return;
    beginWait();
    fortune().requestFortuneTreeEntryActivate(fortuneId);
}
