/*
 * Joins the two halves of the chat, a one-line strip and the full page, and lets two layout
 * animations swap them. Requests from elsewhere can enter through showChatPageOfStage, which picks
 * the main screen by the current stage and passes the wish on to it. The page is reloaded when it
 * opens, the strip when the page closes.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/User.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompBigPage.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompSmallPage.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/Screen.h"

void UiChatRoomComp::onInit()
{
    bindPart(strip, "smallPage");
    bindPart(page, "bigPage");
    page->hide();
    strip->show();
}

/// Only the two animations show and hide the page.
void UiChatRoomComp::showBig(bool show)
{
    // A call during an animation is dropped, not kept for later.
    if (page->isInView() == show || isPlayingAnimation())
        return;
    playUiAnimation(show ? "animationShow" : "animationHide", false);
    if (show) {
        // Choosing the channel also refreshes the page and scrolls it to the newest message.
        page->setChannel(user().getChatChannel());
        page->hideVoicePictures();
    } else {
        strip->refresh();
    }
}

void UiChatRoomComp::setPrivateChat(int playerId, int camp, const std::string& name)
{
    showBig(true);
    // Must come last, because showBig selects the channel saved for the user. It also takes effect
    // when the page was open already.
    page->setPrivateChat(playerId, camp, name, true);
}

void UiChatRoomComp::refresh()
{
    page->refresh();
    strip->refresh();
}

void UiChatRoomComp::setSmallPageSize(engine::Size size)
{
    // The strip makes a new, empty label here, so the refresh has to follow.
    strip->setBgSize(size);
    refresh();
}

void showChatPageOfStage(bool show)
{
    UiManager* panels = UiManager::getInstance();
    const int stage = GameManager::getInstance()->getcurrStage();
    if (stage == kCountryWarStage || stage == kVersusStage) {
        if (auto* map = panels->getUi<UiCountryWarMainPanel>(kUiCountryWarMainPanel))
            map->showChatBig(show);
    } else if (stage == kManorStage) {
        if (show)
            post(kChatOpened);
        if (auto* city = panels->getUi<UiMainPanel>(kUiMainPanel))
            city->showChatBig(show);
    }
}

void purgeChatRows()
{
    UiChatRoomMessageListItemCache::purgeInstance();
    UiChatPrivateTargetListItemCache::purgeInstance();
}
