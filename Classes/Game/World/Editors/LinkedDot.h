#pragma once

#include "Game/World/Editors/EditorDot.h"

/// A dot with lines to cities and to other dots. Outside the drag mode a drag from it aims a new link.
class LinkedDot : public EditorDot {
public:
    static constexpr size_t kMaxLinks = 5;

    // Each ignores what is linked already, and what finds no room.
    virtual void addCity(const City* city);
    void addDot(LinkedDot* dot);
    void removeConnected(const LinkedDot* dot);
    void clearCity();
    /// Both ways.
    void clearDot();

    const std::vector<int>& getCityIds() const { return cityIds; }
    const std::vector<LinkedDot*>& getLinks() const { return links; }
    bool hasCity(int cityId) const;
    bool getEdgePoint() const { return isEdgePoint; }
    void setEdgePoint(bool value);

    void refresh() override;
    void clear() override;

protected:
    void bindLinked(size_t citySlots);
    engine::Color getSquareColor() const override;
    void onDragged(engine::Vec2 point, bool isReleased) override;
    /// Links the dot at which a drag has ended. False when that is refused: the rubber band stays to show it.
    virtual bool linkDotAt(int /*x*/, int /*y*/) { return true; }

    engine::Text* txtName = nullptr;

private:
    void moveWithLines(engine::Vec2 point);

    std::vector<int> cityIds; // the graph may be gone before the dot
    std::vector<LinkedDot*> links;
    std::vector<engine::DrawNode*> cityLines, linkLines; // one for each slot
    engine::DrawNode* rubberBand = nullptr;
    bool isEdgePoint = false;
};

/// The first of the dots, with the chains that hang on two of its links. A ring has one dot at both ends.
std::vector<const LinkedDot*> orderAlongLinks(const std::vector<const LinkedDot*>& dots);

/// An editor whose numbered dots outline the territories of cities.
class LinkedDotEditor : public MapEditor {
public:
    const std::vector<LinkedDot*>& getDots() const { return dots; }
    LinkedDot* getDot(int x, int y) const { return findDotNear(dots, x, y); }
    LinkedDot* getDotByItemIndex(int number) const { return findDotByNumber(dots, number); }

    bool isRangeShown() const { return rangeShown; }
    void drawCityRange(bool show);
    void drawACityRange(int cityId);

protected:
    template <class Dot> Dot* appendDot(engine::Vec2 position)
    {
        Dot* dot = createDot<Dot>(position);
        dots.push_back(dot);
        dot->setItemIndex(static_cast<int>(dots.size()));
        dot->refresh();
        return dot;
    }
    void onUnload() override;

    std::vector<LinkedDot*> dots; // the map owns them

private:
    std::vector<engine::DrawNode*> ranges;
    bool rangeShown = false;
};
