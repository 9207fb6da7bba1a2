#pragma once

#include "Game/Framework/UiComponent.h"

/// A choice in a list of players; whoever makes it names its layout.
class UiCreatePlayerItem : public UiComponent {
public:
    void onInit() override;
    void setSelected(bool selected);
    void setPlayerIndex(int index) { playerIndex = index; }
    virtual int getPlayerIndex() const { return playerIndex; }

private:
    engine::Node* selectedSprite = nullptr;
    engine::Node* mask = nullptr;
    int playerIndex = -1;
    bool isSelected = false;
};
