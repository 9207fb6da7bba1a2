#pragma once

#include "Geography.h"

#include <cstdint>
#include <span>

/// A strip across the whole world, in numbers of kPalette; its first row is the upper one.
struct Band {
    static constexpr int kHeight = 256;
    int bottom = 0;
    std::vector<uint8_t> pixels = std::vector<uint8_t>(size_t { kWorldWidth } * kHeight);
};

/// Few flat colours keep 1,850 tiles small. 0xRRGGBB.
extern const std::span<const uint32_t> kPalette;

/// Plains, lakes, woods and hills around what the tables put on a map. The same tables give the same land.
class Land {
public:
    explicit Land(Geography tables);
    void paint(Band& band) const;

private:
    /// A smooth value all over the world, kept at the corners of a coarse grid.
    struct Field {
        static constexpr int kStep = 16;
        static constexpr int kColumns = kWorldWidth / kStep + 1;
        static constexpr int kRows = kWorldHeight / kStep + 1;

        template <class Value> void fill(Value valueAt);
        float near(engine::Vec2 point) const;
        void readRow(int y, std::vector<float>& row) const;

        std::vector<float> values = std::vector<float>(size_t { kColumns } * kRows);
    };
    struct Plant {
        enum Kind { Tuft, Tree, Fir, Hill } kind;
        engine::Vec2 foot;
        float size;
    };

    void measureRoom();
    float wetnessAt(engine::Vec2 point) const;
    void scatter(Plant::Kind kind, float spacing, float size, float neededRoom, float rarity);
    void paintGround(Band& band) const;
    static void paintPlant(Band& band, const Plant& plant);

    Geography map;
    Field room; // the distance to the nearest road, city or point
    Field wetness; // water above 0
    Field lushness; // 0 to 1
    std::vector<Plant> plants; // from the back to the front
};
