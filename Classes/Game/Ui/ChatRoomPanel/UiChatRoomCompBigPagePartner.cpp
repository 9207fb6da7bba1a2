/*
 * Keeps the partner of the private talk and shows him in the bar, at the input and in the list
 * that folds out. A choice from the list, a row's menu or outside ends in setPrivateChat, which
 * sets the partner and switches the channel; the refresh that follows updates all three. Whether
 * the list is open shows in the visibility of its box, and the arrow is turned to match.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompBigPage.h"
#include "Game/Ui/Screen.h"

// To whom the chat page writes in private, and the list that folds out to choose him.

static constexpr int kChoosePartnerText = 792;
static constexpr int kPartnerFormat = 159;
static constexpr int kFoldTag = 10240;

void UiChatRoomCompBigPage::bindPartner()
{
    bind(partnerBar, "node_private_chat");
    bind(txtPartner, "txt_chat_target_info");
    bind(txtInputPartner, "txt_shiliao_target");
    bind(txtChoosePartner, "txt_pls_select_chat_target");
    bind(imgFoldArrow, "img_fold_arrow");
    bind(targetBox, "img_private_chat_list_bg");
    bind(targetList, "list_chat_private");
    const auto toggleList = [this] {
        // A flipped arrow means a folded list, so a click on it passes false and opens the list.
        setPrivateChatTargetsShow(!imgFoldArrow->isFlippedY());
        // The touch on an open list has already started a delayed fold. Left running, it could
        // shut a list that a quick second click has just opened.
        boundNode->stopActionByTag(kFoldTag);
    };
    bindClick("layout_arrow_fold", toggleList, kNoSound);

    targetPool = UiChatPrivateTargetListItemCache::getInstance();
    targetList->removeAllItems();
    setText(txtPartner, gameText(kChoosePartnerText));
    setPrivateChatTargetsShow(true);
}

void UiChatRoomCompBigPage::setPrivateChat(int playerId, int, const std::string& name, bool store)
{
    // Set before the channel, because setChannel refreshes at once and both showPartner and the
    // list read the partner.
    partner = { playerId, name };
    if (store)
        cachePrivateChatTarget(partner);
    setChannel(kChatPrivate);
}

void UiChatRoomCompBigPage::clickPrivateChatItemEvent(int playerId, const std::string& name, bool store)
{
    setPrivateChat(playerId, 0, name, store);
}

void UiChatRoomCompBigPage::showPartner()
{
    const bool isPrivate = channel == kChatPrivate, lacksPartner = isPrivate && partner.playerId < 1;
    partnerBar->setVisible(isPrivate);
    txtChoosePartner->setVisible(lacksPartner);
    txtInputPartner->setVisible(false);
    // Without a partner there is nothing to write to, and addInputTestAt takes the hidden input as
    // the sign of it.
    input->setVisible(!lacksPartner);
    if (lacksPartner)
        input->setString("");
    if (!isPrivate)
        return;
    const std::string caption = lacksPartner ? gameText(kChoosePartnerText) : formatText(kPartnerFormat, partner.name);
    setText(txtPartner, caption);
    setText(txtInputPartner, caption);
}

// --- The list

void UiChatRoomCompBigPage::buildChatList()
{
    static constexpr float kRowHeight = 40, kBorder = 3;
    if (targetBox->isVisible()) // the player may have a finger on one of them
        return focusPrivateChatTarget();
    targetPool->giveBackFrom(targetRows, 0);
    for (const OfferedTarget& offered : offeredChatTargets()) {
        UiChatPrivateTargetListItem* row = targetRows.emplace_back(targetPool->fetchItem());
        row->loadData(offered.target.playerId, offered.target.name);
        // The click hands on whether this target is one to store, as the row itself is given only
        // the id and the name.
        row->setClickEvent([this, store = offered.isKept](int playerId, const std::string& name) {
            clickPrivateChatItemEvent(playerId, name, store);
        });
        targetList->appendItem(row);
    }
    if (!targetRows.empty()) {
        const float width = targetBox->getContentSize().width;
        const float height = kRowHeight * static_cast<float>(targetRows.size());
        // Three rows make a list of 120 in a box of 126, with a border of 3 below and above.
        targetBox->setContentSize({ width, height + 2 * kBorder });
        engine::layOut(targetBox);
        targetList->setContentSize({ width, height });
        targetList->setPositionY(kBorder);
    }
    focusPrivateChatTarget();
}

void UiChatRoomCompBigPage::focusPrivateChatTarget()
{
    for (UiChatPrivateTargetListItem* row : targetRows)
        row->setSelected(row->getPlayerID() == partner.playerId);
}

void UiChatRoomCompBigPage::setPrivateChatTargetsShow(bool fold)
{
    if (!fold) {
        // Must run while the box is still hidden, since buildChatList only moves the mark in a
        // visible one.
        buildChatList();
        if (targetRows.empty())
            showMessageWarn(kNoChatTargetText);
    }
    // With nobody to offer the box stays shut, and the arrow stays flipped.
    const bool isOpen = !fold && !targetRows.empty();
    targetBox->setVisible(isOpen);
    imgFoldArrow->setFlippedY(!isOpen);
}

/// Not at once, so that the touch can still become a click on one of the rows.
void UiChatRoomCompBigPage::foldTargetsSoon()
{
    static constexpr float kSeconds = 0.2f;
    // The page may be destroyed before the delay ends, so it is held weakly and tested.
    const auto fold = [page = engine::WeakPtr(this)] {
        if (page)
            page->setPrivateChatTargetsShow(true);
    };
    HelperUtils::performFuntionDelay(boundNode, fold, kSeconds, kFoldTag);
}
