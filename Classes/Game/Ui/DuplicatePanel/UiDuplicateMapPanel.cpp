/*
 * Draws one chapter of the campaign as a page: the map picture, the stage items on it and a marker
 * at the next fight. updateMapInfoByIdx takes the page index, changes the picture and gives the
 * stage items their chapter and number. A tapped stage is written to the campaign as its current
 * one, and the preview panel reads it from there.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateMapPanel.h"

#include "Game/Framework/ResourceManager.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateAnimations.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateStageItem.h"
#include "Game/Ui/Screen.h"

UiDuplicateMapPanel::~UiDuplicateMapPanel() { unloadMap(); }

void UiDuplicateMapPanel::onInit()
{
    bindParts(stages, "node_stage_%d");
    for (UiDuplicateStageItem* stage : stages)
        stage->setClickedEvent(&onStageClicked);
    bind(imgMap, "image_map");
    imgMap->ignoreContentAdaptWithSize(true);
    bindPart(fightMarker, "animations");
    fightMarker->stop();
}

void UiDuplicateMapPanel::fitTo(engine::Size view)
{
    const engine::Vec2 centre { view.width / 2, view.height / 2 };
    getRootNode()->setContentSize(view);
    for (const char* name : { "layout_bg", "layout_content" }) {
        getWidget(name)->setContentSize(view);
        getWidget(name)->setPosition(centre);
    }
    imgMap->setPosition(centre);
    engine::layOut(getRootNode());
}

void UiDuplicateMapPanel::updateMapInfoByIdx(int pageIndex)
{
    // Pages count from 0 and chapters from 1, so page 2 shows chapter 3.
    const int chapter = pageIndex + 1;
    // A target stage plays an animation of its own, so the marker stays hidden while a target is
    // set.
    const bool hasTarget = campaign().targetChapter != 0 || campaign().targetStage != 0;
    fightMarker->hide();
    showMap(chapter);
    for (int number = 1; UiDuplicateStageItem * stage : stages) {
        stage->setStageData(chapter, number++);
        if (stage->isNextFight() && !hasTarget) {
            fightMarker->getBoundNode()->setPosition(stage->getBoundNode()->getPosition());
            fightMarker->play("animation_fight", true);
        }
    }
}

void UiDuplicateMapPanel::showMap(int chapter)
{
    const DuplicateConfig* config = findChapterConfig(chapter);
    // A chapter without a config keeps the present picture, since file then equals mapFile.
    std::string file = config ? formatted("image/duplicateMap/%s.png", config->map) : mapFile;
    if (file == mapFile)
        return;
    // The image takes the new picture before the old one is unloaded, and mapFile must still name
    // the old one in unloadMap, so it is assigned last.
    showFile(imgMap, file);
    unloadMap();
    mapFile = std::move(file);
}

void UiDuplicateMapPanel::unloadMap()
{
    if (!mapFile.empty())
        ResourceManager::getInstance()->unLoadImage(mapFile);
}

void UiDuplicateMapPanel::showPreviewPanel() { openPanel(kUiDuplicatePreviewPanel); }

void UiDuplicateMapPanel::onStageClicked(UiDuplicateStageItem* stage)
{
    // Stage numbers start at 1; a cleared item has 0 and must not become the current stage.
    if (stage->getStageId() < 1)
        return stage->clear();
    campaign().currentStage = stage->getStageId();
    showPreviewPanel();
    playSound(kClickSound);
}
