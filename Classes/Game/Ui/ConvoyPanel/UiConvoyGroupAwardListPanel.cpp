/*
 * Lists the awards that the convoy handler holds and lets the player collect them. The panel
 * requests the list when shown, and the answer sets the row count, upon which the rows read their
 * entries from the handler by index. Collecting takes the row away first and sends the request
 * afterwards. The answer to that request makes the panel ask for the whole list again, so the
 * handler's list decides what stays.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupAwardListPanel.h"

#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupRoberListPanel.h"

static const RegisterUi<UiConvoyGroupAwardListPanel> kRegistration(kUiConvoyGroupAwardListPanel);

// --- A row

void UiConvoyGroupAwardListItem::onInit()
{
    bindParts(portraits, "node_player_%d");
    bindAll(txtRobbedNames, "txt_rob_name_%d");
    bindAll(imgYields, "img_convoy_award_type_%d");
    bindClick("btn_recieve", [this] { receive(); });
    bindClick("btn_rob", [this] { openPanel(&UiConvoyGroupRoberListPanel::updatePanelByConvoyId, convoyId); });
    autoToRootSize();
}

void UiConvoyGroupAwardListItem::updateItemIndex(int index)
{
    // An index outside the handler's list leaves the row as it was.
    if (index >= 0 && index < convoys().awardCount)
        refreshItemInfo(convoys().awards[index]);
}

void UiConvoyGroupAwardListItem::refreshItemInfo(const ConvoyAwardDto& award)
{
    awardId = award.awardId;
    convoyId = award.convoyId;
    // One layout serves both kinds of award, so each fill must set both groups of widgets; a
    // reused row would otherwise keep parts of the other kind.
    const bool isRobbery = award.isRobbery != 0;
    auto* txtRobTimes = getWidget<engine::Text>("txt_rob_times");
    auto* txtCargo = getWidget<engine::Text>("txt_rob_count");
    setAllVisible({ getWidget("img_type_rob"), getWidget("lay_rober") }, isRobbery);
    setAllVisible({ getWidget("img_type_convoy"), getWidget("btn_rob"), txtRobTimes, txtCargo }, !isRobbery);
    setText(txtRobTimes, award.robTimes);
    setText(txtCargo, convoyCargo(award.remaining));
    setText(getWidget<engine::Text>("txt_info"), convoyRoute(award.startCity, award.targetCity));
    setText(getWidget<engine::Text>("txt_car_lvl"), award.level);
    // In a robbery the portraits are the robbers, and the members, who were robbed, appear by name
    // in showRobbed.
    showConvoyMembers(portraits, isRobbery ? award.robbers : award.members, OwnMark::IconAndName);
    if (isRobbery)
        showRobbed(award);
    showYield(award);
}

void UiConvoyGroupAwardListItem::showRobbed(const ConvoyAwardDto& award)
{
    for (size_t place = 0; place < txtRobbedNames.size(); ++place) {
        setText(txtRobbedNames[place], award.members[place].name);
        // A place without a player has no positive id, and its label hides.
        txtRobbedNames[place]->setVisible(award.members[place].playerId > 0);
    }
    setText(getWidget<engine::BitmapText>("fnt_enemy_fighting"), award.members[0].fighting);
}

void UiConvoyGroupAwardListItem::showYield(const ConvoyAwardDto& award)
{
    const ConvoyTaskConfig* task = findConvoyTask(award.task);
    // The level's config is looked up just to see that it exists; the amounts themselves come from
    // the award. If either config is missing, the texts are emptied and the icons hide.
    const bool isKnown = task && findConfig<ConvoyAwardConfig>(award.level);
    showFrame(getWidget<engine::ImageView>("img_troop_type"), task ? task->icon : "");
    setText(getWidget<engine::Text>("txt_award_type_value_0"), isKnown ? shortAmount(award.amount) : "");
    setText(getWidget<engine::Text>("txt_award_type_value_1"), isKnown ? std::to_string(award.merit) : "");
    setAllVisible(imgYields, isKnown);
    if (isKnown)
        showYieldIcons(imgYields, *task);
}

void UiConvoyGroupAwardListItem::receive()
{
    // The id is captured by value because the callback belongs to the removal of this row and must
    // not read the row's fields.
    HelperUtils::removeListItemWithAniamtion(this, [id = awardId] {
        beginWait();
        convoys().requestConvoyAward(id);
    });
}

// --- The panel

void UiConvoyGroupAwardListPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiConvoyGroupAwardListItem* row, int index) { row->updateItemIndex(index); },
        { .touchScale = kConvoyRowTouchScale, .emptyNote = "txt_empty" });
}

void UiConvoyGroupAwardListPanel::onShow()
{
    observeAnswer(kConvoyAwardsArrived, &UiConvoyGroupAwardListPanel::refreshPanel);
    observe(kConvoyAwardAnswered, [] { convoys().requestConvoyGroupAwardList(); }); // a refused row comes back
    beginWait();
    convoys().requestConvoyGroupAwardList();
}

void UiConvoyGroupAwardListPanel::refreshPanel() { rows->setCount(convoys().awardCount); }

UiConvoyGroupAwardListItem* UiConvoyGroupAwardListPanel::getReceivableListItem() const
{
    // The list pointer is null until bindMembers has run. The cast holds because this list is
    // bound with rows of this type.
    return rows ? static_cast<UiConvoyGroupAwardListItem*>(rows->getItem(0)) : nullptr;
}
