/*
 * Keeps a dot's links to cities and to other dots, draws them as lines, and chains the dots of one
 * city into the outline of its territory. Changes to the lists end in refresh(), which draws the
 * lines anew from them. addDot() writes one side only, so a mutual link takes a call on each dot.
 * The links are bare pointers: clearDot() has to run before a dot with mutual links is destroyed.
 */
#include "Game/World/Editors/LinkedDot.h"

#include "Game/Framework/UiWidgets.h"
#include "Game/World/CountryManager.h"
#include "engine/draw/DrawNode.h"
#include "engine/widget/Text.h"

#include <unordered_set>

using engine::DrawNode;
using engine::Vec2;

void LinkedDot::bindLinked(size_t citySlots)
{
    bind(txtName, "txt_name");
    addPositionLabel();
    bindSquare(4);
    // The lines are children of the map, not of the dot, so they are drawn in map units and stay
    // until clear() removes them.
    const auto addLine = [this] { return addDrawNode(editor->getMapLayout(), 3, MapEditor::kLineZ); };
    std::generate_n(std::back_inserter(linkLines), kMaxLinks, addLine);
    // The number of nodes made here is also the limit that addCity() checks.
    std::generate_n(std::back_inserter(cityLines), citySlots, addLine);
    rubberBand = addLine();
}

// --- Links ---

bool LinkedDot::hasCity(int cityId) const { return std::ranges::count(cityIds, cityId) > 0; }

void LinkedDot::addCity(const City* city)
{
    if (!city || hasCity(city->id) || cityIds.size() >= cityLines.size())
        return;
    cityIds.push_back(city->id);
    refresh();
}

void LinkedDot::addDot(LinkedDot* dot)
{
    if (!dot || dot == this || std::ranges::count(links, dot) > 0 || links.size() >= kMaxLinks)
        return;
    links.push_back(dot);
    refresh();
}

void LinkedDot::removeConnected(const LinkedDot* dot)
{
    if (std::erase(links, dot) > 0)
        refresh();
}

void LinkedDot::clearCity()
{
    cityIds.clear();
    refresh();
}

void LinkedDot::clearDot()
{
    // Each neighbour drops its own link to this dot and redraws; one that never linked back is
    // left as it is.
    for (LinkedDot* other : std::exchange(links, {}))
        other->removeConnected(this);
    refresh();
}

// --- Its look ---

void LinkedDot::setEdgePoint(bool value)
{
    isEdgePoint = value;
    paint();
}

engine::Color LinkedDot::getSquareColor() const
{
    return isSelected() ? ink::kGreen : isEdgePoint ? ink::kRed : ink::kBlue;
}

void LinkedDot::refresh()
{
    setText(txtName, getItemIndex());
    // Runs over the line nodes, not over the links, so that a slot whose link has gone is wiped
    // too. After clear() there are no nodes left to draw on.
    for (size_t slot = 0; slot < cityLines.size(); ++slot) {
        cityLines[slot]->clear();
        if (const City* city = slot < cityIds.size() ? MapEditor::getCityById(cityIds[slot]) : nullptr)
            cityLines[slot]->drawLine(getPosition(), city->getPosition(), ink::kBlue);
    }
    for (size_t slot = 0; slot < linkLines.size(); ++slot) {
        linkLines[slot]->clear();
        if (slot < links.size())
            linkLines[slot]->drawLine(getPosition(), links[slot]->getPosition(), ink::kGreen);
    }
}

void LinkedDot::clear()
{
    for (auto* lines : { &cityLines, &linkLines })
        for (DrawNode* line : std::exchange(*lines, {}))
            line->removeFromParent();
    if (rubberBand)
        std::exchange(rubberBand, nullptr)->removeFromParent();
}

// --- The finger ---

void LinkedDot::onDragged(Vec2 point, bool isReleased)
{
    // Comes before either branch, so that a release frees the camera in both modes.
    editor->setAiming(!editor->isDragMode() && !isReleased);
    if (editor->isDragMode())
        return moveWithLines(point);
    if (!isReleased) {
        rubberBand->clear();
        return rubberBand->drawLine(getPosition(), point, ink::kYellow);
    }
    const int x = static_cast<int>(point.x), y = static_cast<int>(point.y);
    // A city within reach is linked even if linkDotAt() then refuses the dot.
    addCity(MapEditor::getCity(x, y));
    if (linkDotAt(x, y))
        rubberBand->clear();
}

void LinkedDot::moveWithLines(Vec2 point)
{
    setPosition(point);
    refresh();
    // The neighbours draw their own lines to this dot, which would otherwise still end at its old
    // place.
    for (LinkedDot* other : links)
        other->refresh();
}

// --- Territories ---

std::vector<const LinkedDot*> orderAlongLinks(const std::vector<const LinkedDot*>& dots)
{
    if (dots.empty())
        return {};
    std::unordered_set<const LinkedDot*> unvisited(dots.begin() + 1, dots.end());
    const auto openLinksOf = [&](const LinkedDot* dot) {
        std::vector<const LinkedDot*> open;
        std::ranges::copy_if(
            dot->getLinks(), std::back_inserter(open), [&](auto* link) { return unvisited.contains(link); });
        open.resize(2); // null where there is none
        return open;
    };
    std::vector<const LinkedDot*> order;
    const auto follow = [&](const LinkedDot* dot) {
        for (; dot; dot = openLinksOf(dot)[0]) {
            unvisited.erase(dot);
            order.push_back(dot);
        }
    };
    // Both neighbours are picked before the first walk uses up dots. In a chain A-B-C that starts
    // from B, the walk from A gives A, B is added, and C follows. In a ring 1-2-3 the first walk
    // takes 2 and 3, the reversal gives 3, 2, then come 1 and 3 again, which closes the outline.
    // Dots that neither walk reaches are left out.
    const std::vector<const LinkedDot*> neighbours = openLinksOf(dots.front());
    follow(neighbours[0]);
    std::ranges::reverse(order);
    order.push_back(dots.front());
    follow(neighbours[1]);
    return order;
}

void LinkedDotEditor::drawCityRange(bool show)
{
    // Outlines already shown are not brought up to date by a second call with true; that takes a
    // call with false in between.
    if (std::exchange(rangeShown, show) == show)
        return;
    for (DrawNode* range : std::exchange(ranges, {}))
        range->removeFromParent();
    if (show)
        for (const City* city : CountryManager::getInstance()->getCities())
            drawACityRange(city->id);
}

void LinkedDotEditor::drawACityRange(int cityId)
{
    if (!getMapLayout() || !getCityById(cityId))
        return;
    DrawNode* range = ranges.emplace_back(addDrawNode(getMapLayout(), 2, kLabelZ));
    range->setTag(cityId);
    std::vector<const LinkedDot*> border;
    std::ranges::copy_if(dots, std::back_inserter(border), [&](const LinkedDot* dot) { return dot->hasCity(cityId); });
    std::vector<Vec2> corners;
    for (const LinkedDot* dot : orderAlongLinks(border))
        corners.push_back(dot->getPosition());
    if (!corners.empty())
        range->drawPolygon(corners, ink::kRed, 2, ink::kBlue);
}

void LinkedDotEditor::onUnload()
{
    dots.clear();
    ranges.clear();
}
