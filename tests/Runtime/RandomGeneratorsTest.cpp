/*
 * Compares the twister with the standard library's generator and checks the ranges that both
 * generators draw from.
 */
#include "Game/Runtime/RandomGenerators.h"

#include <gtest/gtest.h>
#include <limits>
#include <random>

TEST(RandomGenerators, TheTwisterGivesThePublishedNumbers)
{
    CRandomMersenne twister(0);
    twister.Init0(5489);
    std::mt19937 reference; // its default seed is 5489
    // The twister's state has 624 words, so 1500 draws also cover its refill.
    for (int i = 0; i < 1500; ++i)
        ASSERT_EQ(twister.BRandom(), reference());

    const int seeds[] = { 0x123, 0x234, 0x345, 0x456 };
    twister.RandomInitByArray(seeds, 4);
    EXPECT_EQ(twister.BRandom(), 782634401u);
}

TEST(RandomGenerators, RangesIncludeBothEnds)
{
    CRandomMersenne twister(7);
    CRandomMother mother(7);
    int seen[10] {};
    for (int i = 0; i < 10000; ++i) {
        ++seen[twister.IRandom(0, 9)];
        ++seen[twister.IRandomX(0, 9)];
        ++seen[mother.IRandom(0, 9)];
    }
    // 10000 rounds of three draws spread over ten digits: about 3000 each.
    for (const int count : seen)
        EXPECT_NEAR(count, 3000, 400);
    EXPECT_EQ(twister.IRandom(5, 5), 5);
    EXPECT_EQ(twister.IRandom(6, 5), std::numeric_limits<int>::min());
    // This range holds 2^32 values, a count that wraps to 0 in 32 bits.
    twister.IRandomX(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()); // no division by 0
}
