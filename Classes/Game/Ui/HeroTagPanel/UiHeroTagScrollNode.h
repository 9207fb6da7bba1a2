#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A slot of the wheel. Its "animation0" lights it, its "animation1" dims it, in the frames of the wheel's own.
class UiHeroTagScrollItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroTagPanel/heroTagScrollItem.csb";

    void onInit() override;
    void setTagId(int id); // hidden for one that the table lacks
    std::function<void(int tagId)> onTapped;

private:
    engine::Text* txtName = nullptr;
    int tagId = -1;
};

/// The wheel of all tags, with the selected one in its middle. It moves no node: the way from one tag to the next is an
/// animation of its layout, and after each step the slots are filled anew.
class UiHeroTagScrollNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroTagPanel/heroTagScrollNode.csb";

    void onInit() override;
    void setSelectedTag(int tag);
    void scrollToTag(int tag);

private:
    struct Frames {
        int start = 0;
        int end = 0;
        int at(float share) const { return static_cast<int>(static_cast<float>(start) + share * (end - start)); }
    };

    void showCount();
    void showShortName();
    void setItemTagID(int slot, int tag) { slots[slot]->setTagId(tag); }
    void onTouched(const engine::Widget* area, engine::TouchPhase phase);
    void updateSpeed(float dt);

    void breathe(float dt);
    bool coast(float dt);
    bool advance(float dt);
    void nextItem(int step) const;
    void stop();
    void showPose();

    std::array<UiHeroTagScrollItem*, 9> slots {};
    engine::BitmapText* fntInitial = nullptr;
    engine::BitmapText* fntRest = nullptr;
    Frames forward;
    Frames backward;

    int selectedTag = -1;
    int targetTag = -1; // of a roll
    float speed = 0; // tags a second, towards the higher ids
    float progress = 0; // of the present step, -1 to 1
    bool isHeld = false;
    float fingerY = 0;
    float sampledY = 0;
};
