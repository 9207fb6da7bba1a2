#pragma once

#include <cstdint>
#include <random>

/// The 32-bit Mersenne Twister. The game draws from one of them through HelperUtils::Random.
class CRandomMersenne {
public:
    explicit CRandomMersenne(int seed) { RandomInit(seed); }
    void Init0(int seed);
    void RandomInit(int seed);
    void RandomInitByArray(const int* seeds, int count);
    uint32_t BRandom();
    double Random(); // from 0, below 1
    int IRandom(int min, int max); // both included; the lowest int when max < min
    int IRandomX(int min, int max); // the same, each value exactly as often

private:
    std::mt19937 twister;
    uint32_t lastInterval = 0;
    uint32_t rejectAbove = 0;
};

/// Multiply with carry.
class CRandomMother {
public:
    explicit CRandomMother(int seed) { RandomInit(seed); }
    void RandomInit(int seed);
    uint32_t BRandom();
    double Random();
    int IRandom(int min, int max);

private:
    uint32_t x[5]; // the last is the carry
};

extern int g_nSeed;
extern CRandomMersenne g_RandomGener; // main thread only
