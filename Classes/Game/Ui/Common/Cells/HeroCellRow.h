#pragma once

#include "Game/Framework/CallCopy.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/UiCellRow.h"

class UiHeroRectangeItem;
struct HeroEntry;

/// A portrait with the hero's name, and his level where the cell binds one.
class NamedHeroCell : public UiBindComponent {
protected:
    void bindHero();
    void showCaption(int heroType, int level);
    /// Null, and no change, for a hero whom the player does not have.
    const HeroEntry* showOwnHero(int heroId);

    UiHeroRectangeItem* head = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
};

template <class Cell> class ClickableHeroCell : public NamedHeroCell {
public:
    void setClickedEvent(std::function<void(Cell*)> callback) { onClick = std::move(callback); }

protected:
    engine::Widget* bindChoice(std::string_view name, int sound)
    {
        return bindTouchArea(name, [this] { callCopy(onClick, static_cast<Cell*>(this)); }, sound);
    }

private:
    std::function<void(Cell*)> onClick;
};

/// A row of a grid of heroes. Each class of it names its layout.
template <class Cell, size_t Count> class HeroCellRow : public UiCellRow<Cell, Count> { };
