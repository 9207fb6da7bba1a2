/*
 * Turns a row of buttons into calls on a TestBattlefield. bindMembers gives each button its index
 * in kButtons, onShow fetches the battlefield from the test stage, and onClickedBtn maps the index
 * to an action. If that stage is absent when the panel is shown, the buttons do nothing.
 */
#include "Game/Battle/TestBattlefield.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/TestBattleStage.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "engine/widget/TextInputs.h"

#include <cstdlib>

namespace {

// The order must match kButtons, because a button's position there is the value that onClickedBtn
// switches on.
enum TestButton { kCreate, kSpeed, kMove, kAttack, kDeath, kWin, kSkill };
constexpr const char* kButtons[]
    = { "btn_createTroop", "btn_speed", "btn_move", "btn_attack", "btn_death", "btn_win", "btn_skill" };

/// The developer's buttons over the battle without server.
class UiBattleTestPanel : public UiTemplate {
public:
    void onClickedBtn(int index);
    bool canHandleBackPress() override { return false; }

protected:
    void loadUiTypeConfiguration() override { stackUi = swallowTouches = false; }
    void bindMembers() override;
    void onShow() override;

private:
    engine::TextField* txtHeroType = nullptr;
    engine::TextField* txtSpeed = nullptr;
    // Weak, so the panel does not keep the battlefield alive; once it is gone, clicks end at the
    // first check.
    engine::WeakPtr<TestBattlefield> battlefield;
};

void UiBattleTestPanel::bindMembers()
{
    bind(txtHeroType, "txt_createTroop");
    bind(txtSpeed, "txt_speed");
    // i is captured by value, so each button keeps its own number after the loop.
    for (int i = 0; i < std::ssize(kButtons); ++i)
        bindClick(kButtons[i], [this, i] { onClickedBtn(i); });
}

void UiBattleTestPanel::onShow()
{
    // The cast yields null for a missing stage as well as for one of another class.
    const auto* stage = dynamic_cast<TestBattleStage*>(GameManager::getInstance()->getStage(kTestBattleStage));
    battlefield = stage ? stage->getBattlefield() : nullptr;
}

void UiBattleTestPanel::onClickedBtn(int index)
{
    if (!battlefield || !getRootNode())
        return;
    switch (index) {
    case kCreate: {
        // Reading stops at the first character that is no digit: "12a" gives 12, and text without
        // a number gives 0.
        const auto heroType = static_cast<int>(std::strtol(txtHeroType->getString().c_str(), nullptr, 10));
        battlefield->createTestTroop(heroType);
        return battlefield->createEnemyTroop(heroType);
    }
    case kSpeed:
        return battlefield->setSpeed(std::strtof(txtSpeed->getString().c_str(), nullptr));
    case kMove:
        return battlefield->testMove();
    case kAttack:
        return battlefield->testAttack();
    case kDeath:
        return battlefield->testDeath();
    case kWin:
        return battlefield->testWin();
    case kSkill:
        return battlefield->testSkill();
    }
}

// The class is visible in this file alone, so it is reached through this registration and its id.
const RegisterUi<UiBattleTestPanel> kRegistration(kUiBattleTestPanel);

} // namespace
