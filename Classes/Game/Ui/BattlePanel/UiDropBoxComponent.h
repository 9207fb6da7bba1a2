#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <map>

struct S2CTreasureBoxAward;
class AnimationNode;
class UiAwardItem;

/// The treasure boxes that fall onto the board. A tap picks one; a second after its fall it is picked anyway.
class UiDropBoxComponent : public engine::Ref {
public:
    UiDropBoxComponent();
    ~UiDropBoxComponent() override;
    bool init();

    void createBox(int boxId);
    void createBoxAward(int boxId, int type, int awardId, int count);
    void removeBox(int boxId);

private:
    struct Award {
        engine::RefPtr<AnimationNode> node;
        engine::RefPtr<UiAwardItem> cell;
    };

    void onBoxDrop(int boxId);
    void onBoxFlush(int boxId);
    void onBoxRemove(int boxId);
    void onBoxAward(const S2CTreasureBoxAward& given);

    std::map<int, engine::RefPtr<AnimationNode>> boxes; // by their id
    std::vector<Award> awards;
};

/// A treasure box as the part of a panel.
class UiBattleWatchDropBox : public UiBindComponent {
public:
    void onInit() override;
    void onShow() override;
    void refresh() { }

    engine::BitmapText* txtCount = nullptr;
    engine::Widget* layoutTouch = nullptr;
};
