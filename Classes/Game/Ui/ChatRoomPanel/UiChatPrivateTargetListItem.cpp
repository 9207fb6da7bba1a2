/*
 * Fills a row with one possible chat partner and passes that partner's id and name on when the row
 * is tapped.
 */
#include "Game/Ui/ChatRoomPanel/UiChatPrivateTargetListItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/Screen.h"

void UiChatPrivateTargetListItem::onInit()
{
    bind(imgSelected, "img_player_select");
    bind(txtName, "txt_player_name");
    bindTouchArea("layout_touch", [this] { callCopy(onClick, playerId, playerName); });
    autoToRootSize();
    // A new row starts unmarked, whatever the layout shows.
    setSelected(false);
}

void UiChatPrivateTargetListItem::loadData(int id, const std::string& name)
{
    playerId = id;
    playerName = name;
    setText(txtName, name);
}

void UiChatPrivateTargetListItem::setSelected(bool isSelected) { imgSelected->setVisible(isSelected); }
