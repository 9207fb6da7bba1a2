/*
 * Builds a menu of the operations open to the player for one member and sends the one chosen. The
 * caller sets the target first, then calls refresh, which makes one row per operation and keeps
 * the operation in the row's tag; a click reads the tag back and passes it to choose. The target
 * is a copy, so it outlives a reload of the member list.
 */
#include "Game/Ui/GuildPanel/UiGuildMemberTips.h"

#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/LayoutFile.h"

// refresh indexes this by operation, so a new operation needs its entry here.
static constexpr int kOperationTexts[] = { 0, 187, 189, 188, 190, 191 }; // by MemberOperation
static constexpr int kWrongWarStateText = 1535;
static constexpr int kHandOverText = 222, kRulerHandsOverText = 227;
static constexpr int kRemoveText = 194;
static constexpr engine::Size kMargins { 40, 10 };

void UiGuildMemberTips::onInit()
{
    bind(list, "listItems");
    list->setScrollBarEnabled(false);
    // Measured once from the layout; refresh multiplies it by the number of rows.
    rowHeight = getWidget("default_item")->getContentSize().height;
    onRowChosen(list, [this](int index) { choose(static_cast<MemberOperation>(list->getItem(index)->getTag())); });
}

void UiGuildMemberTips::refresh()
{
    const std::vector<MemberOperation> operations = memberOperations(player().attributes.guildPosition, target.post);
    if (operations.empty())
        return hide();
    float widest = 0;
    list->removeAllItems();
    for (const MemberOperation operation : operations) {
        engine::Widget* row = engine::loadWidget(kLayout, "default_item");
        if (!row)
            return hide();
        row->setTag(operation);
        if (auto* label = row->find<engine::Text>("txt_label")) {
            setText(label, gameText(kOperationTexts[operation]));
            widest = std::max(widest, std::trunc(label->getContentSize().width));
        }
        list->appendItem(row);
    }
    // Three rows of 40 with a widest label of 120 give 160 by 130.
    const engine::Size size { widest + kMargins.width, rowHeight * operations.size() + kMargins.height };
    boundNode->setContentSize(size);
    list->setContentSize({ list->getContentSize().width, size.height });
    list->setPosition(size.width / 2, size.height / 2);
    engine::layOut(boundNode);
}

bool UiGuildMemberTips::checkOperateOfCountryState() { return player().isInCountryWar(); }

void UiGuildMemberTips::choose(MemberOperation operation)
{
    hide();
    // The id is copied now, as the player may confirm after the target has changed.
    const auto send = [playerId = target.playerId, operation] {
        beginWait();
        guild().requestMemberOperation(playerId, operation, 0);
    };
    if ((operation == kBecomeMaster || operation == kHandOver) && !checkOperateOfCountryState())
        showMessageWarn(kWrongWarStateText);
    else if (operation == kHandOver)
        confirm(player().attributes.officialType == kRuler ? kRulerHandsOverText : kHandOverText, send);
    else if (operation == kRemoveMember)
        confirm(kRemoveText, send);
    else
        send();
}
