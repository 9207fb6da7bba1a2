/*
 * Opens the settings, rename and gift code panels and checks their switches, their text input and
 * the messages they send. Server answers are handed in with receive, so a test decides itself when
 * a request is answered and how. Messages are counted by number over the whole test, which is why
 * the count for a rename stays 0 through the bad names and becomes 1 with the first good one.
 */
#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/UiTest.h"

namespace {

using SettingPanelTest = UiTest;

TEST_F(SettingPanelTest, ASwitchIsKept)
{
    SoundManager* sound = SoundManager::getInstance();
    sound->setBGMStatus(true);
    open(kUiSettingPanel);
    tap("switch_2,layout_item_touch");
    EXPECT_FALSE(sound->isBGMOn);
    tap("switch_2,layout_item_touch");
    EXPECT_TRUE(sound->isBGMOn);
    tap("switch_1,layout_item_touch");
    EXPECT_TRUE(sound->isGuildVoiceOn && !sound->isCampVoiceOn);
    // The tap on switch_1 left the camp voice off. The sound manager is a singleton and outlives
    // the panel, so the voice is switched on again here.
    sound->setCampVoiceStatus(true);
    const int before = HelperUtils::getDefualtDataByPlayer("auto_voice_close", 0);
    EXPECT_EQ(before, 0);
    tap("switch_auto_voice,layout_item_touch");
    EXPECT_EQ(HelperUtils::getDefualtDataByPlayer("auto_voice_close", 0), 1);
    HelperUtils::setDefualtDataByPlayer("auto_voice_close", 0);
    tap({ 5, 5 }); // beside the box
    EXPECT_FALSE(isOpen(kUiSettingPanel));
}

TEST_F(SettingPanelTest, ANewNameCostsAPropAndIsChecked)
{
    open(kUiPlayerRenamePanel);
    auto* name = find<engine::EditBox>("editor_name");
    name->setString("Alden");
    tap("btn_rename");
    EXPECT_EQ(sentCount(370), 0) << "no prop";
    receiveList<PropEntry>(83, { { 1, 1003, 2 } });
    UiManager::getInstance()->getUi(kUiPlayerRenamePanel)->refresh();
    EXPECT_EQ(text("txt_prop_count"), "2");
    // A prop is there by now, so it is the name alone that holds each of these back: empty, with a
    // blank, with a hyphen.
    for (const char* bad : { "", "a b", "a-b" }) {
        name->setString(bad);
        tap("btn_rename");
        EXPECT_EQ(sentCount(370), 0) << bad;
    }
    name->setString("天下无双王"); // as wide as can be
    tap("btn_rename");
    EXPECT_EQ(sentCount(370), 1);
    receive(S2CChangeName { .name = "King", .result = 1 });
    EXPECT_TRUE(isOpen(kUiPlayerRenamePanel)) << "the server refused";
    // The same answer without the result of 1 is the accepted one, and half a second later the
    // panel is gone.
    receive(S2CChangeName { .name = "King" });
    step(0.5);
    EXPECT_FALSE(isOpen(kUiPlayerRenamePanel));
}

TEST_F(SettingPanelTest, ALongGiftCodeStaysInItsField)
{
    open(kUiRedeemCodePanel);
    find<engine::EditBox>("edit_redeem")->setString(std::string(60, 'x'));
    tap("btn_confirm");
    tap("btn_confirm");
    EXPECT_EQ(sentCount(377), 2);
    // Behind the first four bytes the code fills 32: 31 of the 60 characters and a closing zero.
    EXPECT_EQ(allSent().back().substr(4), std::string(31, 'x') + '\0');
}

TEST_F(SettingPanelTest, AMissingTextFieldIsReportedAndNoCrash)
{
    std::string reports;
    setMissingWidgetObserver([&reports](const std::string& report) { reports += report; });
    for (const int kind : { kUiRedeemCodePanel, kUiPlayerRenamePanel }) {
        // Both panels get a layout with nothing but a confirm button, so the lookup of their text
        // fields has to fail.
        file(findUiConfig(kind)->layoutFile,
            "<layout size='1334 750'><layout name='btn_confirm' size='90 90' at='600 300'/></layout>");
        open(kind);
        tap("btn_confirm");
    }
    // The observer refers to the local string, so it is taken off before that string goes out of
    // scope.
    setMissingWidgetObserver(nullptr);
    EXPECT_EQ(sentCount(377), 1);
    EXPECT_NE(reports.find("edit_redeem"), std::string::npos);
    EXPECT_NE(reports.find("editor_name"), std::string::npos);
}

} // namespace
