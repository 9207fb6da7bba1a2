#pragma once

#include "Game/World/RoadFounder.h"
#include "engine/Forward.h"

// What the small pictures of the whole world have in common. A `ratio` is such a picture's size over the world's.

engine::Vec2 ratioToWorld(engine::Size picture); // 0 while no map is loaded
inline engine::Vec2 toOverview(engine::Vec2 world, engine::Vec2 ratio)
{
    return { world.x * ratio.x, world.y * ratio.y };
}
/// The same without a loaded map: 0 the world, 1 the versus map.
engine::Vec2 ratioToStage(engine::Size picture, int stageType);
engine::Vec2 toWorld(engine::Vec2 overview, engine::Vec2 ratio);

/// The rectangle that shows what the camera sees: its size, and its place.
void drawViewFrame(engine::DrawNode* frame, engine::Vec2 ratio, engine::Color color);
void placeViewFrame(engine::Node* frame, engine::Vec2 ratio);

/// Tells the graph who holds the cities. Only the world map keeps that up to date afterwards.
void updateCityGraph();
std::vector<Outline> outlinesOfCamp(int camp);
/// A frame, stretched between the places of a road's two cities.
engine::Node* makeRoadLine(const char* picture, const RoadConfig& road, engine::Vec2 from, engine::Vec2 to);

/// A camp's territory, added to what the node has: the grey line around it, and the land of its cities.
void drawTerritoryOutlines(engine::DrawNode* node, const std::vector<Outline>& outlines, engine::Vec2 ratio);
void drawTerritoryArea(engine::DrawNode* node, int camp, engine::Vec2 ratio, uint8_t alpha = 128);

/// What is fought over blinks once a second.
void showUnrest(engine::Node* mark, bool isFoughtOver, int actionTag);
/// A tap on an overview: whatever moved the camera ends, and it glides there.
void stopCamera();
void sendCameraTo(engine::Vec2 world);
