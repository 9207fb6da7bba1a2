#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/picture/Image.h"

/// A black picture with a soft hole, made in memory. Its row 0 is the lowest on the screen.
class NewGuideBibleFog : public engine::Ref {
public:
    using Polygon = std::span<const engine::Vec2>;

    static NewGuideBibleFog* create(int width, int height);
    ~NewGuideBibleFog() override;
    void initWithWidthAndHeight(int width, int height);

    void setBlurRadius(int radius); // below 1: no blur
    void clear();
    void setMask(Polygon polygon);
    void blur();
    /// Brings the pixels into the sprite, which the first call makes.
    void flush();
    engine::Sprite* getSprite() const { return sprite; } // null for a picture without pixels

    std::span<const float> getKernel() const { return kernel; }
    uint8_t getAlpha(int x, int y) const { return image.pixels[alphaAt(x, y)]; }

private:
    struct Edge {
        float multiple; // x is y times this, plus the constant
        float constant;
    };

    NewGuideBibleFog();
    size_t alphaAt(int x, int y) const { return (static_cast<size_t>(y) * image.width + x) * 4 + 3; }
    void preparePolys(Polygon polygon);
    bool isPointInPoly(engine::Vec2 point, Polygon polygon) const;
    void blurLine(std::span<uint8_t> line) const;
    void blurLines(int count, int lineStep, int length, int pixelStep);

    engine::Image image;
    std::vector<float> kernel;
    std::vector<Edge> edges;
    engine::Vec2 lowest, highest; // of the polygon
    engine::RefPtr<engine::Sprite> sprite;
};
