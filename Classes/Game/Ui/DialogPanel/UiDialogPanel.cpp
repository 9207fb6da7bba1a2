/*
 * Plays a talk of up to three lines, then hands control on. setDialogType picks the talk and shows
 * its first line; a tap runs the same duplicateTalk again, so npcIndex alone decides which line
 * comes. When the lines run out, closeDialog uses the dialog type once more to choose what
 * follows. onShow resets npcIndex, so it has to run before setDialogType for a talk to start at
 * its beginning.
 */
#include "Game/Ui/DialogPanel/UiDialogPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDialogPanel> kRegistration(kUiDialogPanel);

static constexpr int kOpeningChapter = 100; // of the first battle's talks
static constexpr const char* kIndent = "       ";

/// Who is pictured beside each line: on the left and on the right.
static constexpr struct {
    // Indices of speakers in the DuplicateConfig, not of widgets: in the third line speaker 2
    // takes the left side and speaker 1 stays on the right.
    int left, right;
} kPictured[] = { { 0, 1 }, { 0, 1 }, { 2, 1 } };

void UiDialogPanel::bindMembers()
{
    for (int i = 0; i < std::ssize(lines); ++i) {
        const std::string number = std::to_string(i + 1);
        bind(lines[i].node, "node_npc" + number);
        bind(lines[i].txtName, "txt_title" + number);
        bind(lines[i].txtTalk, "txt_desc" + number);
        bind(lines[i].imgLeft, "img_npc" + number + "_left");
        bind(lines[i].imgRight, "img_npc" + number + "_right");
        lines[i].node->setVisible(false);
    }
    bindTouchArea("layout_touch_dialog_panel", [this] { duplicateTalk(); });
}

void UiDialogPanel::setDialogType(int type)
{
    dialogType = type;
    duplicateTalk();
}

void UiDialogPanel::duplicateTalk()
{
    for (const Line& line : lines)
        line.node->setVisible(false);
    // Types 0 and 1 read stages 1 and 2 of the opening chapter. With the initial -1 nothing is
    // shown and nothing closes.
    if (dialogType == 0 || dialogType == 1)
        showTalk(kOpeningChapter, dialogType + 1);
    else if (dialogType == 2)
        showTalk(campaign().currentChapter, campaign().currentStage);
}

static bool isPlayer(const DuplicateConfig& talk, int speaker)
{
    return talk.npc[speaker] == "0" || talk.type[speaker] == 0;
}

// A speaker who is neither the player nor in the hero table leaves the image's texture as it was;
// for the first line showTalk then hides the right image.
void UiDialogPanel::showSpeaker(engine::ImageView* image, const DuplicateConfig& talk, int speaker)
{
    const auto* hero = findConfig<HeroConfig>(talk.type[speaker]);
    if (isPlayer(talk, speaker))
        image->loadTexture(HelperUtils::getPlayerPortraitR(player().role.portraitId));
    else if (hero)
        image->loadTexture(hero->storyPortrait);
    image->ignoreContentAdaptWithSize(true);
    HelperUtils::setAliasTexParameters(image);
}

void UiDialogPanel::showTalk(int chapter, int stage)
{
    const auto* talk = findConfig<DuplicateConfig>(chapter, stage);
    // An empty text ends a talk early: with two lines filled, the third call closes the panel.
    if (!talk || npcIndex >= std::ssize(lines) || talk->talk[npcIndex].empty()) {
        closeDialog();
        return;
    }
    // Advanced here, so the next tap finds the following line; the old value picks widgets, name
    // and text alike.
    const int speaker = npcIndex++;
    const Line& line = lines[speaker];
    line.node->setVisible(true);
    line.txtName->setString(
        isPlayer(*talk, speaker) ? engine::fieldText(player().role.name) : std::string_view(talk->npc[speaker]));
    showSpeaker(line.imgLeft, *talk, kPictured[speaker].left);
    showSpeaker(line.imgRight, *talk, kPictured[speaker].right);
    if (speaker == 0) // nobody may be there to answer yet
        line.imgRight->setVisible(isPlayer(*talk, 1) || findConfig<HeroConfig>(talk->type[1]));
    playUiAnimation("animation" + std::to_string(speaker + 1), false);
    HelperUtils::doTalkAction(line.txtTalk, talk->talk[speaker], kIndent);
}

void UiDialogPanel::closeDialog()
{
    close();
    if (dialogType == 0)
        post(kBattleDeployed);
    else if (dialogType == 1)
        user().requestGameData();
    else if (dialogType == 2)
        campaign().requestDuplicateDeployFinish();
}
