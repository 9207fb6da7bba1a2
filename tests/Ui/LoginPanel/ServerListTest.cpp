/*
 * Tests the zone list of the login panel and the way from a chosen zone into the game. LoginTest
 * brings the login up to a connected gateway; each test then hands in the answers of the servers
 * itself, taps, and reads the widgets or the requests that went out. The zones of receiveZones are
 * numbered from 1, with an iid of 100 plus the number, which tells the two apart in a request.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "tests/Ui/LoginPanel/LoginTest.h"

namespace {

struct ServerListTest : LoginTest {
    /// The texts of one name in all rows of a list, in their order.
    std::vector<std::string> column(const char* list, const char* name) const
    {
        std::vector<std::string> texts;
        // A std::function, because it calls itself. It takes a node before its children and the
        // children in order, so the texts come out row by row. Hidden texts are left out.
        const std::function<void(engine::Node*)> collect = [&](engine::Node* node) {
            const auto* text = dynamic_cast<engine::Text*>(node);
            if (text && node->getName() == name && node->isVisibleInTree())
                texts.push_back(text->getString());
            for (const auto& child : node->getChildren())
                collect(child);
        };
        collect(find(list));
        return texts;
    }
};

TEST_F(ServerListTest, ListsTheNewestZonesFirst)
{
    // Groups hold ten zones counted from zone 1, so 23 zones leave a newest group of three.
    receiveZones(23);
    EXPECT_EQ(text("txt_serverName"), "Zone 23");
    tap("btn_selectSever");
    step(0.5);
    EXPECT_EQ(column("list_zoneList", "txt_btnname"),
        (std::vector<std::string> { "My zones", "Zones 21 - 23", "Zones 11 - 20", "Zones 1 - 10" }));
    // Without a zone of his own the player sees the newest group first, not the empty "My zones".
    EXPECT_EQ(column("list_zoneInfoList", "txt_zoneNo"), (std::vector<std::string> { "No. 23", "No. 22", "No. 21" }));

    // Items count from 0: item 3 is "Zones 1 - 10". Its rows run from No. 10 down, so item_1 below
    // is zone 9.
    tap(find<engine::ListView>("list_zoneList")->getItem(3));
    EXPECT_EQ(column("list_zoneInfoList", "txt_zoneNo").front(), "No. 10");
    EXPECT_EQ(column("list_zoneInfoList", "txt_zoneNo").size(), 10);
    tap("list_zoneInfoList,item_1");
    EXPECT_FALSE(isOpen(kUiLoginServerListPanel));
    EXPECT_EQ(text("txt_serverName"), "Zone 9");
}

TEST_F(ServerListTest, BeginsWithThePlayersOwnZones)
{
    // The mark of each own zone is its number, so 12, 7, 4 is the order by mark as well as by
    // number.
    receiveZones(20, { 4, 12, 7 });
    EXPECT_EQ(text("txt_serverName"), "Zone 12");
    tap("btn_selectSever");
    step(0.5);
    EXPECT_EQ(column("list_zoneList", "txt_btnname").size(), 3);
    EXPECT_EQ(column("list_zoneInfoList", "txt_zoneNo"), (std::vector<std::string> { "No. 12", "No. 7", "No. 4" }));
}

TEST_F(ServerListTest, AGuestWhoLooksAtKeepingHisAccountFindsHisChosenZoneAgain)
{
    receive(S2CRegister { .id = 2, .accountId = 5, .account = "guest5", .password = "token" });
    receiveZones(3);
    tap("btn_selectSever");
    step(0.5);
    tap("list_zoneInfoList,item_1");
    // Neither the newest zone, 3, nor an own one, so only the tap can have chosen it.
    EXPECT_EQ(text("txt_serverName"), "Zone 2");
    tap("btn_bind_account");
    tap("node_tourist_bind,btn_back");
    EXPECT_EQ(text("txt_serverName"), "Zone 2");

    // Account 6 takes the place of 5, and the choice of zone 2 must not pass to it.
    receive(S2CLogon { .accountId = 6, .account = "ann" });
    receiveZones(3, { 1 });
    EXPECT_EQ(text("txt_serverName"), "Zone 1") << "another account begins with its own";
}

TEST_F(ServerListTest, ShowsNothingWithoutZones)
{
    receiveZones(0);
    EXPECT_EQ(text("txt_serverName"), "");
    tap("btn_enter");
    EXPECT_EQ(sentCount(12), 0);
    tap("btn_selectSever");
    step(0.5);
    EXPECT_TRUE(column("list_zoneInfoList", "txt_zoneNo").empty());
}

TEST_F(ServerListTest, EntersAZoneOnce)
{
    // The list gives three flags, 1, 0 and 1; the other five of the eight stay 1.
    receiveList<ZoneItem>(9, { { .iid = 101, .serverId = 1, .host = "game", .flagList = "1,0,1", .port = 7 } });
    UiManager::getInstance()->closeUi(kUiLoginNoticePanel);
    tap("btn_enter");
    EXPECT_TRUE(isShown("img_loadingIcon")) << "connecting holds up the frames";
    // The request names the zone by its iid, 101, while the user keeps the serverId, 1.
    EXPECT_EQ(sent<RequestSelectZone>().zoneId, 101);
    receive(S2CSelectZone {});
    EXPECT_EQ(User::sharedUser()->getServerID(), 1);
    EXPECT_EQ(std::vector<int>(std::begin(User::sharedUser()->zoneFlags), std::end(User::sharedUser()->zoneFlags)),
        (std::vector { 1, 0, 1, 1, 1, 1, 1, 1 }));
    EXPECT_EQ(sentCount(0), 1) << "the game server is asked";

    // Refused: back at the gateway. The wait of the first attempt used to cut the second one.
    step(30);
    receive(S2CPlayerLogin { .result = 5 });
    // An index of 0 or more means that the gateway is connected; it is below 0 while the game
    // server is waited for.
    EXPECT_GE(login.gatewayIndex, 0);
    tap("btn_enter");
    receive(S2CSelectZone {});
    // 61 seconds after the first attempt, but only 31 after the second, so the wait must still
    // run. The next 30 make it 61 for the second, and then the gateway is back.
    step(31);
    EXPECT_LT(login.gatewayIndex, 0);
    step(30);
    EXPECT_GE(login.gatewayIndex, 0) << "no answer for a minute";
}

TEST_F(ServerListTest, WhoIsInWaitsForHisDataAndAsksNoMore)
{
    receiveZones(1);
    tap("btn_enter");
    receive(S2CSelectZone {});
    receive(S2CPlayerLogin { .result = 1, .playerId = 7 });
    receiveList(205, std::vector<BuildingResourceEntry> {}); // what his buildings hold ends the wait
    tap("btn_enter");
    // The second tap has asked nothing: this is still the request of the first.
    EXPECT_EQ(sentCount(0), 1);
    EXPECT_FALSE(canTap("btn_enter"));
}

TEST_F(ServerListTest, AClosedZoneStaysClosed)
{
    receiveList<ZoneItem>(9, { { .iid = 101, .serverId = 1, .state = 2 } });
    UiManager::getInstance()->closeUi(kUiLoginNoticePanel);
    EXPECT_TRUE(isShown("img_zoneState_2"));
    tap("btn_enter");
    EXPECT_TRUE(isOpen(kUiMessageBoxPanel));
    // A zone of state 2 is answered with a box on the client's side; request 12, the choice of a
    // zone, isn't sent.
    EXPECT_EQ(sentCount(12), 0);
}

} // namespace
