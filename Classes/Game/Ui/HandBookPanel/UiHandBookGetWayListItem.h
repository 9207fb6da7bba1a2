#pragma once

#include "Game/Data/DropStages.h"
#include "Game/Framework/UiComponent.h"

/// One place where souls or pieces can be had. A tap leads there.
class UiHandBookGetWayListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookGetWayListItem.csb";
    enum Status { kOpenStage = 0, kNoStage = 1, kLockedStage = 2, kExhaustedStage = 3 };

    void onInit() override;
    /// The text is for an entry that names no stage.
    void setInfo(const DropPieceDuplicateInfo& drop, const std::string& text);
    void setDropStation(int station); // a shop, from 1
    void setDrawCardStation();
    int getStatus() const { return status; }

private:
    void showStage(int chapter, int stage);
    void showStation(const std::string& name);

    RichTextEx* txtStage = nullptr;
    engine::Text* txtStation = nullptr;
    engine::Button* button = nullptr;
    engine::Node* nodeStage = nullptr;
    engine::Node* nodeStation = nullptr;
    Status status = kOpenStage;
    std::function<void()> lead;
};
