/*
 * Plays through the player's own panel against the sample server, starting from a tap on the
 * portrait. Renaming, a new face, the binding of a phone and the way back to the login are all
 * done by tapping. Two cases first create records that carry the player's name, then change name
 * and face, and check that the client's copies have followed. The fixture holds the steps that
 * several cases share, and the code that arrives by a native box.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/Confirm.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "engine/base/Utf8.h"
#include "engine/device/MessageBox.h"
#include "engine/store/Settings.h"
#include "engine/widget/TextInputs.h"
#include "sample/server/Cities.h"
#include "sample/server/Nation.h"
#include "tests/support/Journey.h"

struct ProfileJourney : Journey {
    ProfileJourney() { tap("img_icon_portrait"); }
    // The handler set by askForCode points to this fixture and must not outlive it.
    ~ProfileJourney() override { engine::setNativeBox(nullptr); }

    /// Up to the moment at which the code has come.
    void askForCode(const std::string& phone)
    {
        engine::setNativeBox([this](const std::string& words, const std::string&) { code = words; });
        tap("btn_setting");
        tap("btn_bind_phone");
        // As long as the real number, but with a plus in front, so a check of the length alone
        // would let it pass.
        type("edit_phone", "+1380000000");
        tap("btn_securityCode");
        EXPECT_EQ(lastTip(), "This is not a phone number");
        type("edit_phone", phone);
        tap("btn_securityCode");
    }
    void takeNewNameAndFace()
    {
        // The first tap opens the field for the name, the second confirms what was typed.
        tap("btn_rename");
        type("editor_name", "Rolf");
        tap("btn_rename");
        tap("btn_change_player_avatar");
        tap(row("list_items", 0, "item_1"));
        tap("btn_confirm");
        tap("btn_sure");
    }

    std::string code;
};

TEST_F(ProfileJourney, ShowsThePlayerAndWhatHisPowerIsMadeOf)
{
    EXPECT_EQ(text("txt_role_level"), "12");
    EXPECT_EQ(text("selfDeploy_1,txt_name"), "Alden Marsh");
    EXPECT_GT(number("txt_role_gold_count"), 0);
    EXPECT_FALSE(isShown("btn_bind_phone_number"));
    tap("btn_exp_help");
    // A tap on the help itself leaves it open, one outside closes it.
    tap(middleOf("img_exp_help"));
    EXPECT_TRUE(isShown("img_exp_help"));
    tap(middleOf("img_role_avatar"));
    EXPECT_FALSE(isShown("img_exp_help"));

    constexpr int kCommander = 3;
    // The four blessings together must add 15 to this hero's power. The same 15 is looked for in
    // the list of strengths further down.
    const int power = heroBag().getHeroEntryById(kCommander)->totalFighting;
    for (const int blessing : { 1, 1, 1, 4 })
        FortuneProcessor::sharedFortuneProcessor()->requestFortuneTreeEntryActivate(blessing);
    look();
    EXPECT_EQ(heroBag().getHeroEntryById(kCommander)->totalFighting, power + 15);
    tap("btn_preview_strength");
    EXPECT_EQ(text("txt_country"), "Sunmere");
    for (const auto& [section, count] :
        { std::pair("strength", 6), { "fortune", 36 }, { "college", 37 }, { "building", 16 }, { "total", 50 } })
        EXPECT_EQ(rowCount("layout_" + std::string(section) + ",list_view"), count) << section;
    EXPECT_EQ(text("layout_fortune,list_view,#0,txt_value"), "15 ");
    S2CStateAttribute state = PlayerProcessor::sharedPlayerProcessor()->stateAttribute;
    state.fortunePlus[0] = 1;
    player().send(state);
    look();
    EXPECT_EQ(text("layout_fortune,list_view,#12,txt_value"), "+1%") << "the answer's second array";
    drag("listView", engine::Vec2 { 0, 250 });
}

TEST_F(ProfileJourney, RenamesAndReachesTheOtherPanels)
{
    tap("btn_rename");
    type("editor_name", "Rolf");
    tap("btn_rename");
    EXPECT_EQ(text("txt_role_name"), "Rolf");
    for (const auto& [button, kind] : { std::pair("btn_redeemcode", kUiRedeemCodePanel),
             { "btn_developer", kUiDeveloperNameList }, { "btn_setting", kUiSettingPanel } }) {
        tap(button);
        EXPECT_TRUE(isOpen(kind)) << button;
        tap("btn_close");
    }
    EXPECT_TRUE(isOpen(kUiPlayerDetailPanel));
}

TEST_F(ProfileJourney, TheGiftCodesStayAfterAHotUpdate)
{
    closeWindows();
    GameManager::getInstance()->reloadConfigs();
    tap("img_icon_portrait");
    EXPECT_TRUE(isShown("btn_redeemcode"));
}

TEST_F(ProfileJourney, ShowsANewPortraitAtOnce)
{
    const std::string before = picture("img_role_avatar");
    tap("btn_change_player_avatar");
    tap(row("list_items", 0, "item_1"));
    tap("btn_confirm");
    tap("btn_sure");
    // This panel may open after the change of face and would lie over the portrait's panel.
    if (isOpen(kUiNationPeeragePortraitSetPanel))
        tap("btn_close");
    EXPECT_NE(picture("img_role_avatar"), before);
}

TEST_F(ProfileJourney, HisPostAndTheMapShowTheNewNameAndFace)
{
    givePost(player(), kRuler);
    takeNewNameAndFace();
    closeWindows();
    goToStage(kCountryWarStage);

    // The fields come as pointers to members, so one check serves records of different types. The
    // count makes sure that it does not pass merely because no record belongs to the player.
    const auto expectNew = [this](const auto& records, auto ownerId, auto name, auto portrait) {
        int count = 0;
        for (const auto& record : records)
            if (record.*ownerId == player().role.playerId) {
                EXPECT_STREQ(record.*name, "Rolf");
                EXPECT_EQ(record.*portrait, 2);
                ++count;
            }
        EXPECT_GT(count, 0);
    };
    expectNew(nations().officials, &OfficialEntry::playerId, &OfficialEntry::playerName, &OfficialEntry::portrait);
    expectNew(countryWar().encamps, &CountryEncampMain::ownerId, &CountryEncampMain::ownerName,
        &CountryEncampMain::ownerPortrait);
    expectNew(countryWar().marches, &MovementGroup::ownerId, &MovementGroup::ownerName, &MovementGroup::ownerPortrait);
    const int own = player().role.playerId;
    EXPECT_STREQ(std::ranges::find(countryWar().resourcePoints, own, &ResourcePoint::occupantId)->occupantName, "Rolf");
    const int guardedCity = sample::Land::get().getHomeCities(player().role.camp)[2];
    EXPECT_STREQ(player().find<sample::Cities>()->findSlot(guardedCity, 2)->holderName, "Rolf");
}

TEST_F(ProfileJourney, HisConvoyWorksCallAndGoodsShowTheNewNameAndFace)
{
    givePost(player(), kRuler);
    GuildProcessor& guild = *GuildProcessor::sharedGuildProcessor();
    ConvoyProcessor& convoys = *ConvoyProcessor::shareConvoyProcessor();
    // All of these are made under the old name. If they say Rolf afterwards, the change has
    // reached records that already existed.
    guild.requestStrategyPublish(1, 1, 101);
    nations().requestBuyNationStoreItem(1);
    convoys.requestConvoyGroupDispatch(0);
    player().works.start({ .buildingId = 1, .duration = 600 }, [] { });
    look();
    tapAside(); // what he has bought
    takeNewNameAndFace();
    // The goods of the store are asked for again before they are read; the other records are
    // checked without a new request from here.
    nations().requestNationStoreData();
    look();

    const int own = player().role.playerId;
    const GroupMemberMain& captain = convoys.ownConvoy.members[0];
    const auto* convoy = countryWar().getConvoyMovementById(convoys.ownConvoy.convoyId);
    EXPECT_EQ(captain.playerId, own);
    EXPECT_STREQ(captain.name, "Rolf");
    EXPECT_STREQ(convoy->ownerName, "Rolf");
    EXPECT_EQ(convoy->ownerPortrait, 2);
    EXPECT_STREQ(guild.works.begin()->ownerName, "Rolf");
    EXPECT_EQ(guild.works.begin()->ownerPortrait, 2);
    EXPECT_STREQ(guild.strategy.units[1].publisherName, "Rolf");
    EXPECT_STRNE(guild.strategy.units[0].publisherName, "Rolf") << "a general's";
    EXPECT_STREQ(nations().storeGoods.begin()->buyer, "Rolf");
}

TEST_F(ProfileJourney, BindsThePhoneThatWasChecked)
{
    askForCode("13800000000");
    wait(1);
    EXPECT_FALSE(isEnabled("btn_securityCode"));
    // Only the first digit is compared, so a second more or less does not matter.
    EXPECT_TRUE(text("txt_getCode").starts_with("Again in 4"));
    type("edit_security", "0");
    tap("btn_confirm");
    EXPECT_EQ(lastTip(), "This code is wrong");

    type("edit_security", code);
    // The touch is made by hand and no look follows, so the answer is still on its way when the
    // number in the field changes and the button is clicked again. The request must carry the
    // number that was checked, not the one that now stands there.
    touchDown(middleOf("btn_confirm"));
    up(middleOf("btn_confirm"));
    find<engine::EditBox>("edit_phone")->setString("13911111111"); // while the check travels
    find<engine::Widget>("btn_confirm")->dispatchWigetClickEvent();
    look();
    EXPECT_EQ(engine::fieldText(sent<RequestPlayerText>(165).text), "13800000000");
    EXPECT_FALSE(isOpen(kUiPhonePanel));
    EXPECT_FALSE(engine::fieldText(LoginProcessor::sharedLoginProcessor()->identity.phone).empty());
}

TEST_F(ProfileJourney, ANewCodeCanBeAskedForAfterAMinuteInAnotherApp)
{
    askForCode("13800000000");
    wait(1);
    EXPECT_FALSE(isEnabled("btn_securityCode"));
    // The wait for a new code must be over by now, and the label must have lost its countdown.
    skip(60);
    EXPECT_TRUE(isEnabled("btn_securityCode"));
    EXPECT_EQ(text("txt_getCode"), "Get code");
}

TEST_F(ProfileJourney, AfterTheReturnToTheLoginGoldIsConfirmedAgain)
{
    int spent = 0;
    // Each call either spends at once or leaves a box open. The first needs its OK; the second
    // goes through without a box because of the tick, which makes two.
    const auto spendGold = [&] {
        confirmGold("Spend?", [&] { ++spent; });
        look();
    };
    spendGold();
    tap("check_no_show_today");
    tap("btn_ok");
    spendGold();
    EXPECT_EQ(spent, 2);

    tap("btn_return_login");
    waitForStage(kLoginStage);
    engine::settings::setInt(kConsentSetting, 1); // the fixture has come in without the logo and the consent
    closePanel(kUiLogoPanel);
    open(kUiLoginPanel);
    tap("btn_start_game");
    tap("node_account_list,btn_login");
    tap("btn_close"); // the news
    tap("btn_enter");
    waitForStage(kManorStage);
    closeWindows();
    // The tick must not survive the new login: the box is back and the sum stays at 2. It is
    // cancelled at the end because its action refers to a local variable of this case.
    spendGold();
    EXPECT_EQ(spent, 2);
    tap("btn_cancel");
}
