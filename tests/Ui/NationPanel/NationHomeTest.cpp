/*
 * Checks the rules behind the nation panels one at a time, with client state set by hand and
 * server messages fed in, so that each limit can be met exactly. The fixture puts the player in
 * camp 1 with rank 1 and a realm of level 1, and each test changes only what it is about. Refusals
 * are read as tips, and an empty tip together with a count of sent messages shows that a request
 * went through. Panels read some values only when they open or when a message or event arrives, so
 * the tests reopen them or send one after a change.
 */
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/CreatePlayerPanel/CampMapPanel.h"
#include "Game/Ui/NationPanel/Cantons.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialAppointPanel.h"
#include "Game/Ui/NationPanel/UiNationOfficialCityItem.h"
#include "tests/support/UiTest.h"

class NationHomeTest : public UiTest {
protected:
    // Any code that asked the device instead of the server for the time would give visibly wrong
    // spans.
    static constexpr int kNow = 1'000'000'000; // far from the device's clock

    NationHomeTest()
    {
        User::sharedUser()->setServerTime(kNow);
        std::ranges::fill(User::sharedUser()->zoneFlags, 1);
        player().role.camp = 1;
        player().role.playerId = 7;
        own().peerage = 1;
        realm() = { .camp = 1, .level = 1, .levelTime = kNow };
    }
    static S2CPlayerAttribute& own() { return player().attributes; }
    static NationEntry& realm() { return nations().nations[0]; }
    static void addCity(int id, int kind, int holder, int isCanton = 0)
    {
        countryWar().cities.append({ .cityId = id, .cityKind = kind, .holderCamp = holder, .isCanton = isCanton });
    }
    static std::vector<int> idsOf(const std::vector<CountryCity>& cities)
    {
        std::vector<int> ids(cities.size());
        std::ranges::transform(cities, ids.begin(), &CountryCity::cityId);
        return ids;
    }
    std::string tipOf(std::string_view button)
    {
        // Old tips are removed and forgotten first, so an empty result means that this tap gave no
        // tip at all.
        closeTips();
        forget();
        tap(button);
        return lastTip();
    }
    std::string tryToRise()
    {
        // The panel is opened afresh each time, so that it takes in the cities and values changed
        // since the last try.
        closePanel(kUiNationAdministrationPanel);
        open(kUiNationAdministrationPanel);
        return tipOf("btn_levelup");
    }
    void openCampChange(int price, int isFull = 0)
    {
        if (!isOpen(kUiNationChangeCampPanel))
            open(kUiNationChangeCampPanel);
        // The fees have to arrive after the panel has opened, for it waits for them. Index 1
        // belongs to area 1, which is camp 2, and index 0 to his own country.
        receive(S2CCampChangeFees { .isFull = { 0, isFull }, .economyTypes = { 1, 1 }, .prices = { 0, price } });
        tap("btn_area_1");
    }
    void receiveLetters(const std::vector<std::string>& texts)
    {
        std::vector<GuildLetterEntry> letters;
        for (const std::string& words : texts) {
            // Ids and times both count up from 1, so the last text is the newest letter.
            const int id = static_cast<int>(letters.size()) + 1;
            letters.push_back({ .letterId = id, .senderName = "Ann", .time = id });
            // copy() cuts at the size of the field and writes no end mark; shorter texts rely on
            // the zeros that the new entry starts with.
            words.copy(letters.back().text, sizeof(GuildLetterEntry::text));
        }
        receiveList<GuildLetterEntry>(255, letters);
        step(1);
    }
};

TEST_F(NationHomeTest, CantonsComeOpenThenHeldThenOfTheHomeland)
{
    table("city.csv",
        "CityID,CityType,Area,Belong\n1,2,2,0\n2,2,1,0\n3,2,3,0\n10,3,2,0\n11,3,1,0\n12,3,1,0\n13,3,2,0\n"
        "14,3,1,0\n20,4,1,12\n21,4,1,14\n");
    addCity(1, kCapitalCity, 1);
    addCity(2, kCapitalCity, 3);
    addCity(3, kCapitalCity, 3);
    addCity(9, kCantonCity, 1); // the table lacks it
    addCity(10, kCantonCity, 1);
    addCity(11, kCantonCity, 1);
    addCity(12, kCantonCity, 2);
    addCity(13, kCantonCity, 1, 1);
    addCity(14, kCantonCity, 2);
    addCity(20, 3, 1);
    addCity(21, 3, 2);
    // A capital is listed if his camp holds it or if it lies in his own area 1, and the homeland
    // comes first. City 2 is held by camp 3 but lies at home; city 3 is neither his nor at home
    // and is left out.
    EXPECT_EQ(idsOf(listCapitals()), (std::vector { 2, 1 }));
    // The open canton 13 leads, then the held ones: 11 from the homeland before 9 and 10. Last
    // comes 12, which camp 2 holds, because its town 20 is his. Canton 14 is in the same state but
    // its town 21 is not his, so it is missing.
    EXPECT_EQ(idsOf(listCantonSeats()), (std::vector { 13, 11, 9, 10, 12 }));
}

TEST_F(NationHomeTest, TheNextLevelNamesTheFirstConditionThatIsNotMet)
{
    own().officialType = kGeneral;
    // Each try meets one more condition, and the tip must move on to the next: post, capitals,
    // cantons, development and time.
    EXPECT_EQ(tryToRise(), "This needs the post Chancellor");
    EXPECT_TRUE(isShown("node_blank"));
    own().officialType = kChancellor;
    EXPECT_EQ(tryToRise(), "The nation needs more capitals");
    addCity(101, kCapitalCity, 1, 1);
    EXPECT_EQ(tryToRise(), "The nation needs more cantons");
    addCity(102, kCantonCity, 1, 1);
    EXPECT_EQ(tryToRise(), "The nation must be developed further");
    realm().development = 1000;
    // Five seconds are missing from a full day. The step of seven then carries the clock past it
    // while the panel stays open.
    realm().levelTime = serverNow() - kDay + 5;
    EXPECT_EQ(tryToRise(), "This must last longer: Time as a realm");
    EXPECT_EQ(sentCount(299), 0);
    step(7);
    EXPECT_EQ(tipOf("btn_levelup"), "");
    EXPECT_EQ(sentCount(299), 1) << "the clock alone has ticked the last condition";
}

TEST_F(NationHomeTest, ANationInExileNeedsItsCapitalAndAnEmpireRisesNoHigher)
{
    own().officialType = kRuler;
    // Level 0 is a nation in exile. It is asked for its own capital before anything else, and it
    // can't open cantons.
    realm().level = 0;
    addCity(101, kCapitalCity, 2);
    EXPECT_EQ(tryToRise(), "The nation must hold Sunhall first");
    EXPECT_FALSE(isEnabled(row("list_items", 1, "btn_canton_open")));
    countryWar().getCountryCityByCityId(101)->holderCamp = 1;
    EXPECT_EQ(tryToRise(), "");
    EXPECT_EQ(sentCount(299), 1);
    realm().level = 4;
    // The level is changed behind the panel's back, so the event is needed to make it look again.
    // Level 4 is the top, and the button gives way to a text.
    post(kNationLevelRaised);
    EXPECT_FALSE(isShown("btn_levelup"));
    EXPECT_TRUE(isShown("txt_top"));
}

TEST_F(NationHomeTest, ThePriceOfAnotherCampGoesByTheStateOfTheWar)
{
    static constexpr struct {
        int warState, price, isFull;
        std::array<bool, 4> shown; // full, free, price, passage
    } kCases[] = { { 2, 50, 1, { true, false, false, false } }, { 1, 0, 0, { false, true, false, false } },
        { 1, 50, 0, { false, false, true, false } }, { 2, 0, 0, { false, false, false, true } },
        { 2, 50, 0, { false, false, true, true } } };
    open(kUiNationChangeCampPanel);
    EXPECT_FALSE(isShown("btn_confirm")) << "until the prices are known";
    for (const auto& each : kCases) {
        player().countryWarState.state = each.warState;
        openCampChange(each.price, each.isFull);
        EXPECT_EQ((std::array { isShown("txt_full"), isShown("txt_no_consume_txt"), isShown("txt_gold_value"),
                      isShown("txt_prop_changecamp") }),
            each.shown);
    }
    // Area 0 is the country he already serves, so there is nothing to pay or confirm.
    tap("btn_area_0");
    EXPECT_FALSE(isShown("node_cost"));
    EXPECT_FALSE(isEnabled("btn_confirm"));
}

TEST_F(NationHomeTest, AChangeOfCampNamesTheFirstThingInItsWay)
{
    CountryWarProcessor& world = countryWar();
    ConvoyInfo& convoy = ConvoyProcessor::shareConvoyProcessor()->ownConvoy;
    auto& heroes = HeroProcessor::sharedHeroProcessor()->heroList;
    // All obstacles are put up at once. Otherwise the test could not tell which of them the panel
    // looks at first.
    world.ownDefences.append({});
    world.ownGatherings.append({});
    convoy.convoyId = world.mercenaryPosts[14].heroId = 1;
    own().officialType = kGovernor;
    own().officialCityId = 103;
    heroes.append({ .state = kHeroMoving });
    player().countryWarState.state = 2;
    openCampChange(50, 1);

    // Each step holds the tip that is due now and the act that removes its cause, which lets the
    // next one come through. The order of the rows is thus the order of the checks, and no request
    // may leave before the last is done.
    const std::pair<const char*, std::function<void()>> kSteps[] = {
        { "This country is full", [&] { openCampChange(50); } },
        { "Call back your guards first", [&] { world.ownDefences.clear(); } },
        { "Call back your gatherers first", [&] { world.ownGatherings.clear(); } },
        { "Wait for your convoy first", [&] { convoy = {}; } },
        { "Take your heroes back from hire first", [&] { world.mercenaryPosts[14] = {}; } },
        { "Lay down your post as Ashford-Governor first", [] { own().officialType = 0; } },
        { "All your heroes must be in the camp first", [&] { heroes.begin()->state = kHeroEncamped; } },
        { "You don't have enough gold", [] { own().gold = 50; } },
        { "You need a pass abroad", [] { player().countryWarState.state = 1; } },
    };
    for (const auto& each : kSteps) {
        EXPECT_EQ(tipOf("btn_confirm"), each.first);
        EXPECT_EQ(sentCount(342), 0);
        each.second();
    }
    EXPECT_EQ(tipOf("btn_confirm"), "");
    EXPECT_EQ(sentCount(342), 1);
    // The server can still refuse after all checks have passed. The panel then tells him why and
    // stays open.
    receive(S2CCampChanged { .result = 1 });
    EXPECT_EQ(lastTip(), "You serve this country already");
    EXPECT_TRUE(isOpen(kUiNationChangeCampPanel));
}

TEST_F(NationHomeTest, AfterALostAnswerTheMapMarksTheCountryThatHeServesNow)
{
    openCampChange(50);
    const engine::Vec2 before = middleOf("node_recomend");
    // The camp changes without any message, as if the answer to his request had been lost.
    player().role.camp = 2;
    UiTemplate* panel = UiManager::getInstance()->getLastOpenedUi();
    panel->hide(); // as when the line comes back
    panel->show();
    receive(S2CCampChangeFees {});
    EXPECT_GT(middleOf("node_recomend").x, before.x + 100);
    // Area 1 is still chosen, but it is now his own country, so there is nothing to confirm.
    EXPECT_FALSE(isEnabled("btn_confirm"));
}

TEST_F(NationHomeTest, AnIntroductionIsCutBetweenCharacters)
{
    auto* map = open<CampMapPanel>(kUiNationChangeCampPanel);
    // A line takes 20 characters, counted as characters and not as bytes. The one after the a's
    // has four bytes in UTF-8; it must move whole to the second line, where 19 of the b's still
    // fit behind it.
    map->setIntroduceText(std::string(20, 'a') + "\U00020000" + std::string(30, 'b'));
    EXPECT_EQ(text("txt_introduce_0"), std::string(20, 'a'));
    EXPECT_EQ(text("txt_introduce_1"), "\U00020000" + std::string(19, 'b'));
    map->setIntroduceText("short");
    // An empty text leaves the last one standing. The sum of both lines also shows that "short"
    // has cleared the second line.
    map->setIntroduceText("");
    EXPECT_EQ(text("txt_introduce_0") + text("txt_introduce_1"), "short");
}

TEST_F(NationHomeTest, LeadersWhoseSpeechesWeighNothingStaySilent)
{
    // The only leader has a weight of 0, so the weights add up to 0 and nobody can be drawn.
    table("force.csv", "TypeId,Camp,DelayTime,Percent\n1,1,3,0\n");
    open(kUiNationChangeCampPanel);
    EXPECT_FALSE(isShown("talkAnimation"));
}

TEST_F(NationHomeTest, TheHomeScreenShowsALongLetterAloneAndNoLettersMarkup)
{
    open(kUiNationMainPanel);
    receiveLetters({ "one", "two", "<size=90>three" });
    // There is room for the two newest letters only, so the first is dropped. The markup in the
    // third must appear as plain characters and change no size.
    EXPECT_FALSE(showsText("Ann: one"));
    EXPECT_TRUE(showsText("Ann: two"));
    EXPECT_TRUE(showsText("size=90"));
    // The wide letter needs the room of both, which pushes out the other.
    receiveLetters({ "two", std::string(128, 'W') });
    EXPECT_FALSE(showsText("Ann: two"));
}

TEST_F(NationHomeTest, TheBoardStaysAfterARemovalAndJumpsAfterAPost)
{
    // Thirty letters make the list longer than its window. Without that, top and bottom would be
    // the same place and the checks would prove nothing.
    const std::vector<std::string> letters(30, "words");
    open(kUiNationMessagePanel);
    receiveLetters(letters);
    auto* list = find<engine::ListView>("list_view");
    const float bottom = HelperUtils::getListViewPositionToTop(list).y;
    list->jumpToTop();
    const float top = HelperUtils::getListViewPositionToTop(list).y;
    ASSERT_NE(top, bottom);
    // The answer to a removal (292) or a post (291) decides what the next list does to the
    // position, so it has to come before the letters.
    receive(S2CCommonResult { .requestId = 292 });
    receiveLetters(letters);
    EXPECT_EQ(HelperUtils::getListViewPositionToTop(list).y, top);
    EXPECT_EQ(sentCount(290), 1);
    receive(S2CCommonResult { .requestId = 291 });
    receiveLetters(letters);
    EXPECT_EQ(HelperUtils::getListViewPositionToTop(list).y, bottom);
}

TEST_F(NationHomeTest, AMailNeedsAPostThenARankThenOneLeftForToday)
{
    // Four mails are one more than the three allowed. The rest must show as 0, not as -1.
    own().counters[kCounterNationMails] = 4;
    own().peerage = 0;
    open(kUiNationMailPanel);
    EXPECT_EQ(text("txt_mail_send_info"), "0/3");
    EXPECT_EQ(tipOf("btn_send"), "You need a post to write to the nation");
    own().officialType = 1;
    EXPECT_TRUE(tipOf("btn_send").starts_with("Writing mails needs rank 1"));
    own().peerage = 1;
    EXPECT_EQ(tipOf("btn_send"), "You have written enough mails today");
}

TEST_F(NationHomeTest, MembersStandByPostAndThenOnlineFirst)
{
    own().officialType = kRuler;
    open(kUiNationMemberPanel);
    // The members are put in by hand below, so the wait that would end with their arrival is ended
    // here.
    endWait();
    auto& members = nations().members;
    members.append({ .playerId = 1, .name = "Online", .isOnline = 1 });
    members.append({ .playerId = 2, .name = "Lately", .lastLogin = kNow - 2 * kDay });
    members.append({ .playerId = 3, .name = "Reeve", .officialType = 1, .lastLogin = kNow - 3 * kDay });
    post(kNationMembersArrived);
    step(1);
    // The reeve stands first for his post, although he has been away longest. The online member,
    // who has no login time at all, comes next, before the one seen two days ago.
    EXPECT_EQ(text(row("list_view", 0, "txt_nation_member_offline")), "Over 3 d ago");
    EXPECT_EQ(text(row("list_view", 1, "txt_name")), "Online");
    EXPECT_EQ(text(row("list_view", 1, "txt_guildrole")), "");
    EXPECT_TRUE(text(row("list_view", 2, "txt_nation_member_offline")).starts_with("2"));
    EXPECT_EQ(tipOf(row("list_view", 0, "btn_lock")), "You need a jail warrant");
}

TEST_F(NationHomeTest, NobodyAppointsHimselfOrHisEqual)
{
    own().officialType = kChancellor;
    openPanel(&UiNationOfficialAppointPanel::setLordItem, OfficialEntry { .postId = 12 });
    // The list offers only himself, with id 7, and another chancellor, who is his equal. Both are
    // left out, so the page is blank.
    receiveList<PlayerOfficial>(264, { { .playerId = 7 }, { .playerId = 8, .officialType = kChancellor } });
    EXPECT_TRUE(isShown("node_blank"));
    receiveList<PlayerOfficial>(264, { { .playerId = 9, .officialType = kGovernor, .officialCityId = 103 } });
    step(1);
    // A governor stands below a chancellor and may be chosen. His title is made of the city's
    // name, here that of 103, and the post.
    EXPECT_EQ(text(row("listItems", 0, "txt_lord")), "AshfordGovernor");
}

TEST_F(NationHomeTest, ACardThatIsScrolledToAnotherCityAndBackShowsItsPicture)
{
    constexpr int kCapital = 101, kAshford = 103;
    auto* card = makeCell<UiNationOfficialCityItem>();
    card->setCityConfigId(kAshford);
    const std::string ashford = picture("img_city");
    card->setCityConfigId(kCapital);
    EXPECT_NE(picture("img_city"), ashford);
    // The card has shown this city before. It must set the picture again and not take the earlier
    // load as done, or it would keep the capital's.
    card->setCityConfigId(kAshford);
    EXPECT_EQ(picture("img_city"), ashford);
}
