/*
 * Shows a won stage with its squad, experience, awards and stars, and offers the ways on: home,
 * the same stage again or the next one. onShow fills the widgets and then starts the animation,
 * whose frame events reach onFrameEvent and set off the stars and level-up effects at their
 * moments. Retry and next stage both pass checkBattle before they ask the server to enter. The
 * chapter and stage that they use are the campaign's shared current ones.
 */
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultSuccessPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/layout/Timeline.h"

static const RegisterUi<UiDuplicateResultSuccessPanel> kRegistration(kUiDuplicateResultSuccessPanel);

static constexpr int kStarSound = 1101;
static constexpr int kVictorySound = 1107;
static constexpr int kRoleExperienceFormat = 34;
static constexpr int kCampaignOverText = 582;

class UiDuplicateResultSuccessPanel::Star : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicateResult/duplicateStarEffect.csb";

    void appear(bool isLit)
    {
        show();
        playUiAnimation(isLit ? "animation0" : "animation1", false);
        // An unlit star gets no callback and so stays silent; a layout without a timeline has no
        // event to wait for.
        if (isLit && timeline) {
            timeline->setFrameEventCallback([](const std::string& event) {
                if (event == "playSoundStar")
                    playSound(kStarSound);
            });
        }
    }
};

void UiDuplicateResultSuccessPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .hideWhenCovered = false, .sheets = { kResultEffectSheet } });
}

void UiDuplicateResultSuccessPanel::bindMembers()
{
    bindClick("button_close", [this] { leave(); });
    bindClick("button_retry", &retry);
    bindClick("button_next", &fightNextStage);
    bindPart<UiBindComponent>("btns", "ui/duplicateResult/duplicateBtnEffect.csb")
        ->gotoFrameAndPause(buttonStripFrame());
    getWidget("txt_morale_tips")->setVisible(false);
    bind(txtLevel, "txt_level");
    bind(txtUpLevel, "txt_up_level");
    bind(txtExp, "txt_exp");
    bindParts(stars, "star_%d");
    setAllVisible(stars, false);
    bindParts(heroes, "node_hero_%d");
    for (UiHeroRectangeItem* hero : heroes) {
        hero->setShowGruopInfo(false);
        hero->enableTouchTips(true);
    }
    bindAll(experiences, "img_exp_%d");
    bindParts(awards, "node_reward_%d");
    bindAll(txtAwardNames, "txt_name_%d");
    // The shield is optional in the layout. Clearing the pointer keeps onShow from playing one of
    // an earlier binding.
    shield = nullptr;
    if (findWidget("part_shield_sword_wing"))
        bindPart(shield, "part_shield_sword_wing", "ui/duplicateResult/duplicatedun.csb");
    // Set while binding, before onShow starts the animation, so that no frame event is missed.
    if (engine::Timeline* animation = getTimeline())
        animation->setFrameEventCallback([this](const std::string& event) { onFrameEvent(event); });
}

void UiDuplicateResultSuccessPanel::onShow()
{
    updateInfo();
    if (shield)
        shield->playUiAnimation("animation0", false);
    // A campaign victory may set off the guide, which waits until the animation has ended. Other
    // battles play the same animation without it.
    if (lastBattleType() == kStageBattle) {
        playUiAnimationWithCallBack("animation0", [] {
            NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnVictory, 0);
            NewGuideManager::sharedNewGuideManager()->triggerDuplicateSuccess();
        });
    } else {
        playUiAnimation("animation0", false);
    }
    playSound(kVictorySound);
}

void UiDuplicateResultSuccessPanel::setPlayerLevelUpInfo(int levelBefore, int levelAfter)
{
    // Before the layout is loaded the labels are not bound yet, so there is nothing to write to.
    if (!getRootNode())
        return;
    setText(txtLevel, levelBefore);
    setText(txtUpLevel, levelAfter);
}

void UiDuplicateResultSuccessPanel::updateInfo()
{
    const int type = lastBattleType();
    // A squad may be smaller than the row of cells, so all are hidden and just the used ones are
    // shown again.
    setAllVisible(heroes, false);
    setAllVisible(experiences, false);
    // Cells are filled from the front: a squad of three takes the first three. The iterator is not
    // checked against the end, which relies on the limit in getOwnSquad.
    for (auto cell = heroes.begin(); const DeployCell& place : getOwnSquad()) {
        UiHeroRectangeItem* hero = *cell++;
        hero->show();
        hero->setHeroID(place.item.heroId);
        hero->setShowGruopInfo(type != kStageBattle);
    }
    // After other battles the experience nodes stay hidden, as set above.
    if (type == kStageBattle || type == kSpecialStageBattle)
        showHeroExp();
    setText(txtExp, formatText(kRoleExperienceFormat, battle().reward.battleExp));
    showAwards(awards, txtAwardNames, awardsOf(battle().reward));
}

void UiDuplicateResultSuccessPanel::showHeroExp()
{
    static constexpr float kFadeSeconds = 0.4f;
    // Each hero gets this whole amount, not a share of it. The player's own experience is
    // battleExp, which updateInfo shows.
    const int gain = battle().reward.battleExtra;
    for (auto next = experiences.begin(); const DeployCell& place : getOwnSquad()) {
        engine::Node* node = *next++;
        node->setVisible(true);
        // Starts invisible, so that the fade has a way to go.
        node->setOpacity(0);
        node->runAction(engine::fadeIn(kFadeSeconds));
        auto* bar = node->find<engine::LoadingBar>("loading_exp");
        // Without a bar the amount is not written either.
        if (!bar)
            continue;
        if (auto* label = node->find<engine::Text>("txt_exp_get"))
            setText(label, formatted("EXP +%d", gain));
        showExperienceGain(bar, place.item.heroId, gain);
    }
}

void UiDuplicateResultSuccessPanel::showHeroLevelUpEffect()
{
    playLevelUpEffects(getRootNode(), heroes, battle().reward.battleExtra);
}

void UiDuplicateResultSuccessPanel::onFrameEvent(const std::string& event)
{
    static constexpr std::string_view kStarEvents[] = { "showStar1", "showStar2", "showStar3" };
    // The bars already begin to fill in updateInfo; this event marks the later moment at which the
    // raised heroes shine.
    if (event == "showHeroExp")
        showHeroLevelUpEffect();
    else if (const auto* star = std::ranges::find(kStarEvents, event); star != std::end(kStarEvents))
        showStar(static_cast<int>(star - kStarEvents));
}

void UiDuplicateResultSuccessPanel::showStar(int index)
{
    // Grades count from 0: grade 1 lights the first two stars and leaves the third unlit. With a
    // grade below 0 the first star does not appear at all, while the other two appear unlit.
    const bool isLit = battle().battleGrade >= index;
    if (isLit || index > 0)
        stars[index]->appear(isLit);
}

// --- The ways on

void UiDuplicateResultSuccessPanel::leave()
{
    // If the panel was opened in the manor itself, there is no battle to leave and closing it is
    // enough.
    if (GameManager::getInstance()->getcurrStage() == kManorStage)
        closeWithAniamtionIfPosssible();
    else
        leaveBattleFor(kManorStage);
}

bool UiDuplicateResultSuccessPanel::checkBattle(int chapter, int stage)
{
    // The caller for the next stage simply adds 1, which may run past the chapter's end. If a
    // chapter had 10 stages, stage 11 of chapter 3 would become stage 1 of chapter 4.
    if (stage > kStagesPerChapter) {
        ++chapter;
        stage %= kStagesPerChapter;
    }
    // The checks run from left to right and stop at the first that fails, so the later ones are
    // not run then.
    return DuplicateProcessor::checkTeamAndBags(user().getMissionType()) && DuplicateProcessor::checkTokens()
        && campaign().checkPasses(chapter, stage, campaign().getCurrentStageConfig());
}

void UiDuplicateResultSuccessPanel::retry()
{
    if (!checkBattle(campaign().currentChapter, campaign().currentStage))
        return;
    campaign().requestEnterDuplicate();
    beginWait();
}

void UiDuplicateResultSuccessPanel::fightNextStage()
{
    DuplicateProcessor& stages = campaign();
    if (!checkBattle(stages.currentChapter, stages.currentStage + 1))
        return;
    const auto [chapter, stage] = stages.getNextStage();
    // A next chapter beyond the number of chapters means that the last stage has been won.
    if (stages.chapterCount < chapter)
        return showMessageWarn(kCampaignOverText);
    if (stages.getStageStatus(chapter, stage) == kStageLocked)
        return;
    // requestEnterDuplicate takes no arguments, so the new place is set before it is called. This
    // happens after all the checks, so that a refusal leaves the current stage as it was for a
    // retry.
    stages.currentChapter = chapter;
    stages.currentStage = stage;
    stages.requestEnterDuplicate();
    beginWait();
}
