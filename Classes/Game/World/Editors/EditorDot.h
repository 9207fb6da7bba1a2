#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/World/Editors/MapEditor.h"

/// A square on an editor's map, which a tap selects and a drag moves. Its position is in the map's units.
class EditorDot : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarEditDot.csb";

    template <class Dot> static Dot* create(MapEditor& editor)
    {
        auto* dot = new Dot;
        dot->editor = &editor;
        dot->init(Dot::kLayout);
        dot->autorelease();
        return dot;
    }

    using UiComponent::setPosition;
    void setPosition(engine::Vec2 position) override;
    // Cut toward zero, as the tables hold them.
    int getX() const { return static_cast<int>(getPositionX()); }
    int getY() const { return static_cast<int>(getPositionY()); }

    bool isSelected() const { return selected; }
    virtual void setSelected(bool value);
    /// Draws again what depends on its number, its place and its links.
    virtual void refresh() { }
    /// Takes its lines off the map.
    virtual void clear() { }

protected:
    void bindSquare(float scale);
    void addPositionLabel();
    void paint();
    virtual engine::Color getSquareColor() const = 0;
    virtual void onClicked();
    /// The finger has moved to this point of the map, or left it there.
    virtual void onDragged(engine::Vec2 point, bool isReleased);

    MapEditor* editor = nullptr;
    engine::Layout* bg = nullptr;
    engine::Label* positionLabel = nullptr;

private:
    bool selected = false;
};

/// The first that is within reach of the point, or null.
template <class Dot> Dot* findDotNear(const std::vector<Dot*>& dots, int x, int y)
{
    const engine::Vec2 point { static_cast<float>(x), static_cast<float>(y) };
    for (Dot* dot : dots)
        if (dot->getPosition().distance(point) <= MapEditor::kDotReach)
            return dot;
    return nullptr;
}

/// Of a list that is numbered from 1; null for any other number.
template <class Dot> Dot* findDotByNumber(const std::vector<Dot*>& dots, int number)
{
    return number >= 1 && number <= std::ssize(dots) ? dots[number - 1] : nullptr;
}

template <class Dot> void renumber(const std::vector<Dot*>& dots)
{
    for (int number = 1; Dot * dot : dots) {
        dot->setItemIndex(number++);
        dot->refresh();
    }
}
