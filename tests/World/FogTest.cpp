/*
 * Checks the two things done to the fog sheet, cutting out polygons and blurring, against slower
 * calculations made pixel by pixel. A full sheet has alpha 200, and setMask() sets the pixels
 * inside a polygon to 0. The fixture writes the table of start values before it calls clear(),
 * which fills the sheet.
 */
#include "Game/World/CountryWarFog.h"
#include "tests/support/GameTest.h"

using engine::Vec2;

namespace {

struct FogTest : GameTest {
    static constexpr int kSide = 32;
    engine::RefPtr<CountryWarFog> fog = CountryWarFog::create(kSide, kSide);

    FogTest()
    {
        std::string rows = "Type,Value\n";
        for (int type = 1; type <= 19; ++type)
            rows += std::to_string(type) + ",456\n"; // its low byte is 200
        table("clientinitvalue.csv", rows);
        fog->clear();
    }
};

} // namespace

TEST_F(FogTest, ClearsThePixelsInsideAPolygon)
{
    // Pixels on the left and top edge are outside, those on the right and bottom edge inside: the
    // square from 10 to 20 takes 11 to 20 both ways, which makes 100. The triangle takes x and y
    // from 1 with a sum of at most 8, so 7 + 6 + 5 + 4 + 3 + 2 + 1 = 28.
    const struct {
        std::vector<Vec2> polygon;
        int cleared;
    } cases[] = {
        { { { 10, 10 }, { 20, 10 }, { 20, 20 }, { 10, 20 } }, 100 },
        { { { -5, -5 }, { 50, -5 }, { 50, 3 }, { -5, 3 } }, 4 * kSide }, // beyond the sheet
        { { { 0, 0 }, { 9, 0 }, { 9, 9 }, { 6, 9 }, { 6, 3 }, { 3, 3 }, { 3, 9 }, { 0, 9 } }, 81 - 18 }, // a U
        { { { 0.5f, 0.25f }, { 8.5f, 0.25f }, { 0.5f, 8.25f } }, 28 },
        { { { 4, 4 } }, 0 },
        { {}, 0 },
    };
    for (const auto& [polygon, cleared] : cases) {
        fog->clear();
        fog->setMask(polygon);
        int count = 0;
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                const bool isInside = fog->isPointInPoly({ static_cast<float>(x), static_cast<float>(y) }, polygon);
                ASSERT_EQ(fog->getAlpha(x, y), isInside ? 0 : 200) << x << ", " << y;
                count += isInside;
            }
        EXPECT_EQ(count, cleared);
    }
    // The last case cut nothing out, so the sheet is still full here.
    fog->setMask(cases[0].polygon);
    EXPECT_EQ(fog->getAlpha(10, 15), 200);
    EXPECT_EQ(fog->getAlpha(20, 20), 0);
}

// The sheet blurs all lines side by side; pixel after pixel must give the same.
TEST_F(FogTest, BlursInPlaceAndDropsTheFractionAfterEachTap)
{
    static constexpr int kRadius = 3; // sigma 1
    fog->setMask(std::vector<Vec2> { { 3, 5 }, { 25, 9 }, { 12, 28 } });
    int expected[kSide][kSide];
    for (int i = 0; i < kSide * kSide; ++i)
        expected[i / kSide][i % kSide] = fog->getAlpha(i % kSide, i / kSide);
    const float weights[] = { 0.39905028f, 0.24203623f, 0.054005582f, 0.0044330484f };
    for (const bool isAcross : { true, false })
        for (int line = 0; line < kSide; ++line)
            for (int place = 0; place < kSide; ++place) {
                // A reference, so a result is stored at once and the next pixels of the line read
                // neighbours that are already blurred.
                const auto pixel = [&](int at) -> int& { return isAcross ? expected[line][at] : expected[at][line]; };
                int sum = 0;
                for (int tap = -kRadius; tap <= kRadius; ++tap)
                    sum = static_cast<int>(weights[std::abs(tap)] * pixel(std::clamp(place + tap, 0, kSide - 1)) + sum);
                pixel(place) = sum;
            }

    fog->setBlurRadius(kRadius);
    fog->blur();
    for (int i = 0; i < kSide * kSide; ++i)
        ASSERT_EQ(fog->getAlpha(i % kSide, i / kSide), expected[i / kSide][i % kSide]) << i;
    EXPECT_LT(fog->getAlpha(31, 31), 200);
}
