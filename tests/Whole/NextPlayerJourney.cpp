/*
 * Checks that nothing of one player is left in the client when the next one logs in. The first
 * test plays through many windows, logs out and compares the bytes of the static variables with a
 * copy taken at the start; those in kLivesOn may differ. The others log in a second time, or set
 * single values by hand and have the player thrown out. A new static that outlives the login must
 * be cleared by forgetPlayer() or be listed.
 */
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/BigEventManager.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/ForgetPlayer.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"
#include "tests/support/PanelWords.h"
#include "tests/support/Statics.h"

namespace {

/// What lives on from one player to the next. It must know no player: what does is ended by forgetPlayer().
const std::set<std::string> kLivesOn {
    "AdaptOptions.cpp instance",
    "ConfigManager.cpp (anonymous namespace)::instance",
    "DBFileSystem.cpp DBFileSystem::getInstance()::instance",
    "FpsHelper::m_pInstance",
    "GameManager.cpp instance",
    "GameOptions.cpp (anonymous namespace)::instance",
    "LoginProcessor::announcement",
    "LoginProcessor::noticeCount",
    "LoginProcessor::notices",
    "MessageCenter.cpp instance",
    "Net.cpp instance",
    "ProtocolDispatcher.cpp instance",
    "ProtocolProcessor.cpp processors()::all",
    "QuickSDK.cpp installed",
    "SMSSDK.cpp current",
    "SensetiveMsg.cpp SensetiveMsg::getInstance()::_instance",
    "Singleton<AiAssistantManager>::m_pInstance",
    "Singleton<AnimationManager>::m_pInstance",
    "Singleton<DrawCardCache>::m_pInstance",
    "Singleton<FollowerHeroItemCache>::m_pInstance",
    "Singleton<LuaScriptEngine>::m_pInstance",
    "Singleton<ResourceManager>::m_pInstance",
    "Singleton<SmartHandManager>::m_pInstance",
    "Singleton<SoundManager>::m_pInstance",
    "Singleton<UiChatPrivateTargetListItemCache>::m_pInstance",
    "Singleton<UiChatRoomMessageListItemCache>::m_pInstance",
    "Singleton<UiDragManager>::m_pInstance",
    "StageTables.cpp StageEnemyConfig::parseFromCSV(CSVParser*, int)::lastId",
    "SteadyClock.cpp source",
    "TextTables.cpp StringFormatConfig::parseFromCSV(CSVParser*, int)::lastId",
    "TimeUtils.cpp clockSource",
    "UiBinding.cpp missingWidgetObserver",
    "UiManager.cpp instance",
    "UiOnHostingPanel::instance",
    "VoiceChat.cpp VoiceChat::getInstance()::instance",
    "VoiceChat.cpp VoiceChat::getInstance()::ready",
    "g_RandomGener",
};

struct NextPlayer : WorldMapJourney {
    // Taken once, before the first test of the suite builds its fixture and logs in, so the copy
    // holds no trace of a player. Teardown frees it, as a static member would otherwise keep it
    // until the program ends.
    static void SetUpTestSuite() { atFirst = copyStatics(); }
    static void TearDownTestSuite() { atFirst.clear(); }
    static inline std::map<std::string, std::string> atFirst;
};

TEST_F(NextPlayer, FindsAFreshClient)
{
    // Each window opened may leave something behind in a static, so the more of the game is
    // visited, the more the comparison below can find.
    for (const char* way : kWindowsOfTheCity) {
        tap(way);
        closeWindows();
    }
    enterMap();
    tapCity(kCapital);
    closeWindows();
    tap("btn_home");
    waitForStage(kManorStage);
    tap("img_icon_portrait");
    tap("btn_return_login");
    waitForStage(kLoginStage);

    ::player().role.playerId = 1; // somebody was in the game
    forgetPlayer(); // again, since the login's own frames have made some of it anew
    for (const auto& [name, bytes] : copyStatics()) {
        // All zeros pass too: a pointer that was set at first and is null now has let go of its
        // object. at() throws on a name that the first copy lacks, so both copies must list the
        // same variables.
        const bool isAsAtFirst = bytes == atFirst.at(name) || bytes == std::string(bytes.size(), '\0');
        EXPECT_TRUE(isAsAtFirst || kLivesOn.contains(name)) << name << " has outlived the login";
    }
}

TEST_F(NextPlayer, ReadsTheNewsToo)
{
    tap("img_icon_portrait");
    tap("btn_return_login");
    waitForStage(kLoginStage);
    walkIn();
    // The notices are among what lives on, so they must still be there after the second login, or
    // be told again, for the panel to show them.
    EXPECT_GT(LoginProcessor::noticeCount, 0);
    open(kUiActivityPanel);
    tapText("News");
    EXPECT_TRUE(showsText("The lantern festival has begun"));
}

TEST_F(NextPlayer, IsNotTheFirst)
{
    // From here to the message box, traces of a player are laid by hand in one manager after
    // another. Each has its own check after the stage change, so a new trace needs a line in both
    // halves.
    contest().waiting.ownPlace = 3;
    contest().contestLevel = 4;
    NewGuideManager::sharedNewGuideManager()->isResearching = true;
    BigEventManager::getInstance()->pushNotice({});
    BigEventConfirmManager::getInstance()->pushNotice({});
    ChatManager::getInstance()->addVoiceFilePath(7, "clip");
    user().setWillPlayerLevelUpEffect(true);
    user().isReconnected = true; // and the lists that were to come are lost
    showMessageBoxConsumeGold(1, nullptr, nullptr, false);
    tap("check_no_show_today");
    tap("btn_ok");
    // Proves that the tick has worked and the box no longer asks. Only then does the last line of
    // the test mean that the next player is asked again.
    ASSERT_FALSE(showMessageBoxConsumeGold(1, nullptr, nullptr, false));

    GameManager::getInstance()->loadStage(kLoginStage); // he is thrown out: no button was pressed
    waitForStage(kLoginStage);
    EXPECT_FALSE(contest().isWaittingContend());
    EXPECT_EQ(contest().contestLevel, -1);
    EXPECT_FALSE(NewGuideManager::sharedNewGuideManager()->isResearching);
    EXPECT_TRUE(BigEventManager::getInstance()->isEventEmpty());
    EXPECT_TRUE(BigEventConfirmManager::getInstance()->isEventEmpty());
    EXPECT_EQ(ChatManager::getInstance()->getVoiceFilePath(7), "");
    EXPECT_FALSE(user().getWillPlayerLevelUpEffect());
    EXPECT_FALSE(user().isReconnected) << "his login would not lead home";
    EXPECT_TRUE(showMessageBoxConsumeGold(1, nullptr, nullptr, false));
}

} // namespace
