/*
 * Draws one stage on the chapter map from its config and the player's entry for it. setStageData
 * stores the two numbers and redraws, so the same item can serve another chapter later; each part
 * is therefore set or reset in refresh. A tap hands the item itself to the callback, which reads
 * the stage number from it.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateStageItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/Screen.h"

void UiDuplicateStageItem::onInit()
{
    bindAll(stars, "img_star_%d");
    bind(imgStarsBg, "img_star_gray_0");
    bindAll(passDots, "img_challenge_dot_%d");
    bind(nodePasses, "node_left_chanllenge_times");
    bind(imgNameBg, "Img_bg_name");
    bind(txtName, "txt_stage_name");
    bind(nodePiece, "node_extra_piece");
    bind(imgBuilding, "img_building0");
    // The image takes the size of its picture, as the buildings differ from stage to stage.
    imgBuilding->ignoreContentAdaptWithSize(true);
    bindTouchArea(layoutTouch, "layout_touch", [this] { callCopy(onClick, this); });
}

void UiDuplicateStageItem::setStageData(int chapter, int stage)
{
    chapterId = chapter;
    stageId = stage;
    refresh();
}

bool UiDuplicateStageItem::isNextFight() const
{
    // A won stage has another status than kStageOpen, so it no longer counts, even in the player's
    // present chapter.
    const StageEntry* entry = campaign().findStage(chapterId, stageId);
    return entry && entry->status == kStageOpen && chapterId == player().attributes.chapter;
}

void UiDuplicateStageItem::refresh()
{
    const auto* config = findConfig<DuplicateConfig>(chapterId, stageId);
    const StageEntry* entry = campaign().findStage(chapterId, stageId);
    boundNode->setVisible(config && entry); // the page may have shown another chapter
    if (!config || !entry)
        return;
    boundNode->setPosition(static_cast<float>(config->position[0]), static_cast<float>(config->position[1]));
    setText(txtName, formatted("%d.%s", stageId, config->stageName));
    showProgress(*entry);

    // A won stage stays open for more passes. For a city "a", an open stage shows "a.png" and a
    // locked one "a_Normal.png", without a name plate or touch.
    const bool isOpen = entry->status == kStageOpen || entry->status == kStageWon;
    showFrame(imgBuilding, config->city + (isOpen ? ".png" : "_Normal.png"));
    layoutTouch->setEnabled(isOpen);
    imgNameBg->setVisible(isOpen);

    const bool isTarget = chapterId == campaign().targetChapter && stageId == campaign().targetStage;
    // Frame 0 ends the loop on an item that was the target before.
    isTarget ? playUiAnimation("animation0", true) : gotoFrameAndPause(0);
    const bool hasFightMarker = isNextFight() && campaign().targetChapter == 0;
    // showRarePiece can only turn the piece on, so it is hidden first. It stays hidden on a target
    // and where the fight marker stands, which would share its place on the building.
    nodePiece->setVisible(false);
    if (isOpen && !isTarget && !hasFightMarker)
        showRarePiece();
}

void UiDuplicateStageItem::showProgress(const StageEntry& entry)
{
    nodePasses->setVisible(entry.status == kStageWon);
    // Passing 0 clears the dots that an earlier stage may have left on this item.
    showMarks(passDots, entry.status == kStageWon ? entry.passes : 0);
    imgStarsBg->setVisible(entry.stars > 0);
    showMarks(stars, entry.stars);
}

void UiDuplicateStageItem::showRarePiece()
{
    const std::vector<RarePiece>& pieces = campaign().rarePieces;
    // The first entry for this stage wins if the list holds several.
    const auto piece = std::ranges::find_if(
        pieces, [this](const RarePiece& rare) { return rare.chapterId == chapterId && rare.stageId == stageId; });
    const auto* hero = piece != pieces.end() ? findConfig<HeroConfig>(piece->heroType) : nullptr;
    // No rare piece here, or a hero type without a config, leaves the node hidden.
    if (!hero)
        return;
    nodePiece->setVisible(true);
    showFile(getWidget<engine::ImageView>("img_piece_icon"), hero->rectangleHead);
    showFrame(getWidget<engine::ImageView>("img_soldier_kind"), g_SoldierKindSelfRes[hero->kind]);
}
