/*
 * Runs the main convoy screen: the player's group, his convoy on the road, and the choice of a
 * cargo to send. What is drawn comes from the convoy handler's ownGroup and ownConvoy, so a
 * refresh can show known data at once while a request for newer data is pending. Convoy events
 * redraw first and then mark the group as outdated; askForGroup turns that mark into a request, at
 * once or on a later tick. Player operations are sent as requests, some after a confirmation.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyAwardListItem.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerItem.h"
#include "Game/Ui/ConvoyPanel/UiConvoySelectItem.h"

static const RegisterUi<UiConvoyGroupPanel> kRegistration(kUiConvoyGroupPanel);

static constexpr int kOwnGroup = -1; // as the value of an operation

static void operate(ConvoyGroupOp operation)
{
    convoys().requestConvoyGroupOp(operation, kOwnGroup);
    beginWait();
}

static std::string hoursText()
{
    static constexpr int kHoursFormat = 418, kFirstHour = 24; // from this constant on: two windows, from and to
    // Reads four constants in a row, so i from 0 to 3 means 24 to 27.
    const auto hour = [](int i) { return Figure::getInstance()->getInitValue(kFirstHour + i); };
    return formatText(kHoursFormat, hour(0), hour(1), hour(2), hour(3));
}

void UiConvoyGroupPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .hideWhenCovered = false });
}

void UiConvoyGroupPanel::bindMembers()
{
    bindButtons();
    bindParts(members, "team_player_item_%d");
    bindParts(kinds, "convoy_select_%d");
    for (int kind = 0; UiConvoySelectItem * item : kinds) {
        // The position in the layout is the task's config id: item 0 gets type 0, and
        // onClickedConvoyItem looks the task up by that number.
        item->setType(kind++);
        item->setClickEvent(onClickedConvoyItem);
    }
    // The row index is ignored because the list holds at most one row, the player's own convoy.
    bindList(
        rows, "listview_item", [](UiConvoyAwardListItem* row, int) { row->updateListItemInfo(convoys().ownConvoy); });

    // This refreshes the group and the list, so members and rows must be bound by now. The
    // cooldown below likewise needs the invite button from bindButtons.
    setConvoyCity(countryWar().getCapitalCityConfigId(player().getStageCampSide()));
    onRefrechNoticeContent();
    inviteCooldown.restore(btnInvite);
}

void UiConvoyGroupPanel::bindButtons()
{
    static constexpr int kLeaveText = 1255, kDismissText = 1254;
    bindClose();
    bindClick("btn_convoy_awards", [] { openPanel(kUiConvoyGroupAwardListPanel); });
    bindClick("btn_convoy_team_list", [] { openPanel(kUiConvoyGroupListPanel); });
    bindClick("btn_convoy_create_team", [] { operate(kCreateGroup); });
    bindClick("btn_convoy_exit_team", [] { confirm(kLeaveText, [] { operate(kLeaveGroup); }); });
    bindClick("btn_convoy_team_dismiss", [] { confirm(kDismissText, [] { operate(kDismissGroup); }); });
    bindClick(btnInvite, "btn_convoy_team_invite", [this] { invite(); });
    bind(txtInvite, "txt_btn_convoy_team_invite");
    bind(txtInviteClock, "txt_btn_convoy_team_invite_cold_time");
}

void UiConvoyGroupPanel::onShow()
{
    observeAnswer(kConvoyGroupChanged, &UiConvoyGroupPanel::onRecvGroupInfo);
    observe({ kConvoyTaskArrived, kConvoyAwardAnswered, kConvoyDispatched }, &UiConvoyGroupPanel::onRecvConvoyInfoList);
    observe(kConvoyRemoved, [this](const int& convoyId) {
        if (convoyId == convoys().ownConvoy.convoyId) // most that leave the map are strangers'
            onRecvConvoyInfoList();
    });
    observe(kContentTipsChanged, &UiConvoyGroupPanel::onRefrechNoticeContent);
    isGroupOutdated = true;
    // Zero puts the last request far in the past, so the pause cannot hold back the first one.
    askTime = 0;
    askForGroup();
    beginWait();
    refreshGroupInfo();
    everySecond(&UiConvoyGroupPanel::onRefreshTimer);
}

void UiConvoyGroupPanel::setConvoyCity(int cityId)
{
    convoyCity = cityId;
    // Without a root node there are no widgets to refresh, and the city is just stored.
    if (!getRootNode())
        return;
    refreshGroupInfo();
    refreshConvoyListInfo();
}

int UiConvoyGroupPanel::calculateFrameType()
{
    // The layout frame follows from three facts: whether he has a group, whether he is its
    // captain, and whether he has a convoy.
    return convoyGroupFrame(convoys().ownGroup.groupId != 0, isConvoyCaptain(), convoys().ownConvoy.convoyId != 0);
}

void UiConvoyGroupPanel::refreshGroupInfo()
{
    static constexpr int kCityFormat = 400;
    if (const auto* city = findConfig<CityConfig>(convoyCity))
        setText(getWidget<engine::BitmapText>("fnt_city_name"), formatText(kCityFormat, city->name));
    gotoFrameAndPause(calculateFrameType());
    setText(getWidget<engine::Text>("txt_convoy_start"), hoursText());
    setText(getWidget<engine::Text>("txt_convoy_ticket_count"), countTokens(kConvoyToken));
    setText(getWidget<engine::Text>("txt_convoy_rob_ticket_count"), countTokens(kRobToken));

    int64_t addition = 0;
    for (size_t place = 0; place < members.size(); ++place) {
        members[place]->bindInfo(convoys().ownGroup.members[place]);
        addition += convoys().ownGroup.members[place].addition;
    }
    auto* txtAddition = getWidget<engine::Text>("tex_award");
    setText(txtAddition, formatted("%d%%", addition));
    // The text is set even when its line hides. A sum of 100 hides the line, while 100 and 10 give
    // 110 and show it.
    if (engine::Node* line = txtAddition->getParent())
        line->setVisible(addition > 100); // more than the captain has by himself
}

void UiConvoyGroupPanel::refreshConvoyListInfo()
{
    const bool isUnderWay = convoys().ownConvoy.convoyId > 0;
    getWidget("node_list")->setVisible(isUnderWay);
    rows->setCount(isUnderWay ? 1 : 0);
}

void UiConvoyGroupPanel::onRecvConvoyInfoList()
{
    refreshConvoyListInfo();
    refreshGroupInfo();
    isGroupOutdated = true;
    askForGroup();
}

/// News come in bunches: what is held back is asked for by a later tick.
void UiConvoyGroupPanel::askForGroup()
{
    static constexpr int kPause = 5;
    // If a request went out at time 1000 and news came at 1002, the ticks before 1005 return here
    // and the one at 1005 asks. The mark survives until then, so the news is not lost.
    if (!isGroupOutdated || serverNow() < askTime + kPause)
        return;
    // Cleared when asking, so that news arriving after this request marks the group again and
    // leads to another.
    isGroupOutdated = false;
    askTime = serverNow();
    convoys().requestConvoyGroupInfo();
}

void UiConvoyGroupPanel::onRefreshTimer()
{
    askForGroup();
    inviteCooldown.tick(btnInvite, txtInvite, txtInviteClock);
    // Set after the cooldown's tick, so that brightness follows the button's present state;
    // invite() tests this brightness.
    btnInvite->setBright(btnInvite->isEnabled());
    for (UiConvoyGroupPlayerItem* member : members)
        member->refreshTimer();
}

void UiConvoyGroupPanel::onRefrechNoticeContent()
{
    showDot(getWidget("img_convoy_award_tips"), RedDotManager::getInstance()->isConvoyAwardEnable());
}

void UiConvoyGroupPanel::invite()
{
    static constexpr int kInvitedText = 1256, kTooSoonText = 1262;
    if (!btnInvite->isBright())
        return showMessageWarn(kTooSoonText);
    // Unlike operate(), this starts no wait: the cooldown and the message follow directly, without
    // an answer.
    convoys().requestConvoyGroupOp(kInviteToGroup, kOwnGroup);
    inviteCooldown.start(btnInvite);
    showMessageWarn(kInvitedText);
}

void UiConvoyGroupPanel::onClickedConvoyItem(int kind)
{
    playSound(kClickSound);
    const auto* task = findConfig<ConvoyTaskConfig>(kind);
    // An unknown kind or a failed start condition ends here, before the question is put.
    if (!task || !mayStartConvoy(*task))
        return;
    // The question is built from the group as it is now. The kind is captured by value because the
    // callback runs after this function has returned, and the wait begins when he agrees.
    confirm(convoyStartQuestion(*task, convoys().ownGroup.members), [kind] {
        beginWait();
        convoys().requestConvoyGroupDispatch(kind);
    });
}
