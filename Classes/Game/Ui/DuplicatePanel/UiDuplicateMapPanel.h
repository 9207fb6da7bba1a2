/*
 * Declares the page, which is filled again for another chapter rather than rebuilt, so its stage
 * items and map picture change with each page index.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

class UiDuplicateAnimations;
class UiDuplicateStageItem;

/// A page of the campaign: the map of one chapter with its ten stages.
class UiDuplicateMapPanel : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateMapPanel.csb";

    ~UiDuplicateMapPanel() override;
    void onInit() override;
    void fitTo(engine::Size view);
    void updateMapInfoByIdx(int pageIndex);
    static void showPreviewPanel();

private:
    void showMap(int chapter);
    void unloadMap();
    static void onStageClicked(UiDuplicateStageItem* stage);

    std::array<UiDuplicateStageItem*, 10> stages {};
    UiDuplicateAnimations* fightMarker = nullptr;
    engine::ImageView* imgMap = nullptr;
    // Path of the picture now shown, empty before the first; it is unloaded when replaced or when
    // the page is destroyed.
    std::string mapFile;
};
