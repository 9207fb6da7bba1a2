#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroCardItem;

/// The card of a hero who has just come, with a light behind those of the highest star.
class UiHeroCardShowItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/drawCardPanel/drawCardShowCard.csb";
    static constexpr const char* kSmallLayout = "ui/drawCardPanel/drawCardShowCardSmall.csb";

    void onInit() override;
    // One of the two comes before the first hero.
    void constructBigHeroCardItem();
    void constructSmallHeroCardItem();

    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    void show(bool hasCard) { background->setVisible(hasCard); }
    void setClickedEvent(std::function<void(UiHeroCardShowItem*)> callback);

private:
    UiHeroCardItem* card = nullptr;
    std::array<engine::Node*, 2> shine {};
    engine::Node* background = nullptr;
    engine::Widget* touchArea = nullptr;
    int heroId = -1;
    std::function<void(UiHeroCardShowItem*)> onClick;
};
