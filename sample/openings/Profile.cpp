/*
 * Registers openers for the bag, the choice and lottery panels, and the quiz. The choice panel
 * works on props the player really holds, while the lottery and quiz results are answers composed
 * here and handed straight to their panels. The quiz question is likewise written into the
 * player's record without a request.
 */
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/QuizRecords.h"
#include "Game/Ui/PropOperatePanel/BagOpening.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePanel.h"
#include "Game/Ui/QuestionPanel/Kinds.h"
#include "Game/Ui/QuestionPanel/QuizPanels.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

static constexpr int kLuckyBag = 1111, kChoiceBag = 1121;

// The table gives a prop type, but the panel wants the uid of a held entry, so the props are
// searched. Without a prop of that type no panel opens.
static void openBagOfType(int propType)
{
    for (const PropEntry& held : MagicItemProcessor::sharedMagicItemProcessor()->props)
        if (held.propType == propType)
            openPanel(&UiMagicItemSelectBagPanel::setPropID, held.uid);
}

// Plays the answer to opening a lucky bag. The awards stand by column, so this is a single award:
// a prop, number 1041, three of it.
static void showLottery()
{
    const S2CCommonAwardResult answer {
        .value = kLuckyBag, .choice = 2, .awards = { { kAwardProp }, { 1041 }, { 3 } }
    };
    openPanel(&UiMagicItemRandomBagPanel::setProtocal, &answer);
}

// Used as the prepare step of both quiz panels, so a question is in place before either opens.
// Fields not named here fall back to their defaults.
static void poseQuestion() { PlayerProcessor::sharedPlayerProcessor()->question = { .number = 2, .problemId = 2 }; }

// Two awards, read by column: 1/2/500 and 1/3/1000.
static void showQuizResult()
{
    const S2CProblemAnswerResult result { .canContinue = 1, .awards = { { 1, 1 }, { 2, 3 }, { 500, 1000 } } };
    openPanel(&UiQuestionSuccessPanel::setAwards, result);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiMagicItemOperatePanel, .open = [] { openPanel(&UiMagicItemOperatePanel::onRefreshByTab, kSoulTab); } },
    { .kind = kUiMagicItemOperatePanel,
        .name = "pieces",
        .open = [] { openPanel(&UiMagicItemOperatePanel::onRefreshByTab, kPieceTab); } },
    { .kind = kUiMagicItemOperatePanel,
        .name = "props",
        .open = [] { openPanel(&UiMagicItemOperatePanel::onRefreshByTab, kBoxTab); } },
    { .kind = kUiMagicItemSelectBagPanel, .open = [] { openBagOfType(kChoiceBag); } },
    { .kind = kUiMagicItemSelectBagPanel, .name = "lucky", .open = [] { openBagOfType(kLuckyBag); } },
    { .kind = kUiMagicItemRandomBagPanel, .open = showLottery },
    { .kind = kUiQuestionPanel, .prepare = poseQuestion, .open = [] { openPanel(kUiQuestionPanel); } },
    { .kind = kUiQuestionSuccessPanel, .prepare = poseQuestion, .open = showQuizResult },
};
