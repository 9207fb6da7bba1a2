/*
 * Fills in the form for a name and an identity number, and checks which tip it gives, where a good
 * form is sent and which answer closes the panel. Tips are read from the log: an observer set by
 * the fixture stores the last tip number, so a test clears it before a form that expects none.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/LoginRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/AutoNymPanel/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/UiTest.h"

namespace {

constexpr int kGatewayRequest = 14, kGameRequest = 216;

struct AutoNymTest : UiTest {
    int tip = 0;
    AutoNymTest()
    {
        // Lines of another form leave tip unchanged, because sscanf then assigns nothing. The
        // observer holds this, so the destructor has to remove it.
        engine::setLogObserver(
            [this](std::string_view line) { std::sscanf(std::string(line).c_str(), "tip %d", &tip); });
        open(kUiAutoNymPanel);
    }
    ~AutoNymTest() override { engine::setLogObserver(nullptr); }
};

TEST_F(AutoNymTest, ChecksNameAndNumber)
{
    static const struct {
        std::string name, number;
        int tip;
    } kForms[] = { { "   ", "110101200603050011", 1171 }, { "", "110101200603050011", 441 },
        { std::string(32, 'n'), "110101200603050011", 441 }, { "Nora", "1101012006030500", 442 },
        { "Nora", "11010120060305x011", 442 }, { "Nora", "11010120060305001X", 0 } };
    for (const auto& [name, number, expected] : kForms) {
        tip = 0;
        find<engine::EditBox>("edit_name")->setString(name);
        find<engine::EditBox>("edit_idcard")->setString(number);
        tap("btn_confirm");
        EXPECT_EQ(tip, expected) << name << " " << number;
    }
    // The five bad forms sent nothing, and the good one went out once. At the login stage below,
    // the same form goes to the gateway instead.
    EXPECT_EQ(sentIds(), std::vector { kGameRequest }) << "the gateway's would dress a hero in the game";

    GameManager::getInstance()->startStage(kLoginStage);
    UiManager::getInstance()->closeUi(kUiLogoPanel);
    open(kUiAutoNymPanel);
    find<engine::EditBox>("edit_name")->setString("Nora");
    find<engine::EditBox>("edit_idcard")->setString("11010120060305001X");
    tap("btn_confirm");
    EXPECT_EQ(sentCount(kGatewayRequest), 1);
}

TEST_F(AutoNymTest, ClosesWhenTheServerAccepts)
{
    // The accepting answer 0 stands last, since it closes the panel.
    static constexpr struct {
        int result, tip;
    } kAnswers[] = { { -1, 1410 }, { -3, 1415 }, { -4, 1413 }, { -5, 1414 }, { -2, 1411 }, { 0, 444 } };
    for (const auto& [result, expected] : kAnswers) {
        EXPECT_TRUE(isOpen(kUiAutoNymPanel));
        post(kIdentityAnswered, &result);
        EXPECT_EQ(tip, expected);
    }
    EXPECT_FALSE(isOpen(kUiAutoNymPanel));
}

} // namespace
