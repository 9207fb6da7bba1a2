/*
 * Offers what can be done with the sender of a message and carries out the choice. The page shows
 * the menu, which empties it, then pushes the options and sets the player; the page needs the
 * height only after that. A click goes to choose, which acts on the player set last, through the
 * page or a processor.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompOperatePanel.h"

#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompBigPage.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/LayoutFile.h"

// Indexed by Option, so the order has to follow the enum and a new option needs an entry here.
static constexpr int kOptionTexts[] = { 1359, 786, 790, 790, 1354 };
static constexpr int kFriendAlreadyText = 550;
static constexpr float kBorder = 10;

void UiChatRoomCompOperatePanel::onInit()
{
    bind(list, "listOperate");
    bind(background, "img_bg");
    // Taken from the layout's sample item; the pushed items are loaded from the same one.
    optionHeight = getWidget("defaultItem")->getContentSize().height;
}

void UiChatRoomCompOperatePanel::onShow() { list->removeAllItems(); }

void UiChatRoomCompOperatePanel::setPlayer(int id, int camp, std::string name)
{
    playerId = id;
    playerCamp = camp;
    playerName = std::move(name);
}

void UiChatRoomCompOperatePanel::pushBackListItem(Option option)
{
    engine::Widget* item = engine::loadWidget(kLayout, "defaultItem");
    if (!item)
        return;
    list->appendItem(item);
    if (auto* title = item->find<engine::Text>("txt_title"))
        setText(title, gameText(kOptionTexts[option]));
    if (auto* button = item->find<engine::Widget>("btn_clicked"))
        bindClick(button, [this, option, button] { choose(option, button); });

    // Grows with each item: at 50 per option, four options give a list of 200 and a background of
    // 210.
    const engine::Size size { list->getContentSize().width, optionHeight * static_cast<float>(list->getItemCount()) };
    list->setContentSize(size);
    list->setInnerContainerSize(size);
    background->setContentSize({ size.width, size.height + kBorder });
}

float UiChatRoomCompOperatePanel::getHeight() const { return background->getContentSize().height; }

void UiChatRoomCompOperatePanel::choose(Option option, const engine::Node* button)
{
    switch (option) {
    case kViewHeroes:
        viewHeroes(button);
        return page->onHideOperatePanel();
    case kAddFriend:
        addFriend();
        // The page observes this message and hides the menu.
        return post(kChatMenuDone);
    case kTalkInPrivate:
        // Needs no hiding here, because the page's setChannel hides the menu as its last step.
        return page->setPrivateChat(playerId, playerCamp, playerName, true);
    case kFreeze:
        return player().requestGMFrozenPlayer(playerId);
    case kMention:
        page->addInputTestAt(playerName);
        page->onHideOperatePanel();
        return page->onlyMessageMode();
    }
}

void UiChatRoomCompOperatePanel::viewHeroes(const engine::Node* button) const
{
    UiTargetPlayerCroupPanel::ask(playerId, button);
}

void UiChatRoomCompOperatePanel::addFriend() const
{
    if (friends().isMyFriend(playerId))
        showMessageWarn(kFriendAlreadyText);
    else
        friends().requestApplyAdd(playerId);
}
