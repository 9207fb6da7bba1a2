/*
 * Lists the attempts to rob one convoy. updatePanelByConvoyId() sends the request, and when the
 * answer arrives refreshPanel() sets the number of rows from the convoy handler. Each row then
 * reads its robbery from the handler by index, so panel and rows share that list and keep no copy.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupRoberListPanel.h"

#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"

static const RegisterUi<UiConvoyGroupRoberListPanel> kRegistration(kUiConvoyGroupRoberListPanel);

// --- A row

void UiConvoyGroupRobberListItem::onInit()
{
    bindParts(portraits, "node_player_%d");
    autoToRootSize();
}

void UiConvoyGroupRobberListItem::updateItemIndex(int index)
{
    // An index outside the handler's present list leaves the row as it was, instead of reading
    // past the robbers.
    if (index < 0 || index >= convoys().robberCount)
        return;
    setText(getWidget<engine::BitmapText>("fnt_num"), index + 1);
    refreshItemInfo(convoys().robbers[index]);
}

void UiConvoyGroupRobberListItem::refreshItemInfo(const ConvoyRobDto& robbery)
{
    showFrame(getWidget<engine::ImageView>("img_flag_country"), g_CountryCampFlagMidRes[robbery.camp]);
    showConvoyMembers(portraits, robbery.members, OwnMark::None);
    // The amount taken decides the outcome: 0 is a failed robbery, anything else a success.
    getWidget("img_rob_success")->setVisible(robbery.taken != 0);
    getWidget("img_rob_fail")->setVisible(robbery.taken == 0);

    const ConvoyTaskConfig* task = findConvoyTask(robbery.task);
    auto* imgCargo = getWidget<engine::ImageView>("img_rob_award_type_0");
    auto* txtTaken = getWidget<engine::Text>("txt_rob_award_0");
    // Without a config row for the task there is no cargo picture to show, so the amount hides
    // along with it.
    setAllVisible({ imgCargo, txtTaken }, task != nullptr);
    setText(txtTaken, robbery.taken);
    if (task)
        showCargoIcon(imgCargo, *task);
}

// --- The panel

void UiConvoyGroupRoberListPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiConvoyGroupRobberListItem* row, int index) { row->updateItemIndex(index); },
        { .touchScale = kConvoyRowTouchScale, .emptyNote = "txt_empty" });
}

void UiConvoyGroupRoberListPanel::onShow()
{
    observeAnswer(kConvoyRobbersArrived, &UiConvoyGroupRoberListPanel::refreshPanel);
}

void UiConvoyGroupRoberListPanel::updatePanelByConvoyId(int convoyId)
{
    beginWait();
    convoys().requestConvoyRobberList(convoyId);
}

void UiConvoyGroupRoberListPanel::refreshPanel() { rows->setCountFromTop(convoys().robberCount); }
