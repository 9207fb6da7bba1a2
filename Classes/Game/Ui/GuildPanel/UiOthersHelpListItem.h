#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

struct GuildWorkEntry;

/// A work that the guild can shorten. It reads its entry from the handler each time that it draws.
class UiOthersHelpListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/helpPanel/othersHelpListSingleItem.csb";

    void onInit() override;
    /// Among the player's own works, or among those of the others.
    void setHelpIndex(bool isSelf, int index);

private:
    const GuildWorkEntry* findWork() const;
    void refreshUi();
    void help() const;

    engine::Text* txtOwner = nullptr;
    RichTextEx* txtWork = nullptr;
    engine::Text* txtHelps = nullptr;
    engine::Text* txtTimeSaved = nullptr;
    engine::LoadingBar* barHelps = nullptr;
    engine::ImageView* imgHead = nullptr;
    bool isOwn = false;
    int workIndex = -1;
};

class UiOthersHelpListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/helpPanel/othersHelpListItem.csb";
    static constexpr int kSlots = 2;

    void onInit() override;
    UiOthersHelpListSingleItem* getItem(int slot) const { return slot >= 0 && slot < kSlots ? slots[slot] : nullptr; }

private:
    std::array<UiOthersHelpListSingleItem*, kSlots> slots {};
};
