#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/picture/Image.h"

#include <span>

/// One coarse sheet of fog: black pixels, row 0 at the bottom, with holes cut into them and blurred.
/// blur() may run on another thread while nobody else touches the pixels; all else belongs to the main thread.
class CountryWarFog : public engine::Ref {
public:
    static engine::RefPtr<CountryWarFog> create(int width, int height);
    void initWithWidthAndHeight(int width, int height);
    ~CountryWarFog() override;

    void setBlurRadius(int radius); // in pixels
    /// Fog everywhere.
    void clear();
    /// No fog inside a polygon of pixel coordinates.
    void setMask(std::span<const engine::Vec2> polygon);
    void preparePolys(std::span<const engine::Vec2> polygon);
    /// For the polygon that was prepared last.
    bool isPointInPoly(engine::Vec2 point, std::span<const engine::Vec2> polygon) const;
    void blur();
    /// Brings the pixels to the sprite, which the first call makes.
    void flush();
    engine::Sprite* getSprite() const { return sprite; }
    int getAlpha(int x, int y) const { return image.pixels[alphaIndex(x, y)]; }
    void drawDashLine(engine::Vec2, engine::Vec2) { }

private:
    /// The line x = y * slope + constant, from the vertex before to a vertex.
    struct Edge {
        float slope;
        float constant;
    };
    static constexpr int kBytesPerPixel = 4;

    CountryWarFog();
    size_t alphaIndex(int x, int y) const { return (static_cast<size_t>(y) * image.width + x) * kBytesPerPixel + 3; }
    /// Where the prepared polygon crosses a height, from left to right.
    void findCrossings(float y, std::span<const engine::Vec2> polygon, std::vector<float>& crossings) const;

    engine::Image image;
    std::vector<Edge> edges;
    engine::Rect polygonBox;
    std::vector<float> kernel { 1 };
    engine::RefPtr<engine::Sprite> sprite;
};
