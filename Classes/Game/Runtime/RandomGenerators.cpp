/*
 * Provides two pseudo-random generators, a Mersenne twister and a multiply-with-carry generator,
 * plus the shared twister behind HelperUtils::Random(). In both, BRandom() yields 32 raw bits and
 * the other draws scale them to a fraction or an inclusive range. A seed fixes the whole sequence,
 * so the constants, the discarded draws and the number of draws per call are all part of the
 * result.
 */
#include "Game/Runtime/RandomGenerators.h"

#include "Game/Runtime/HelperUtils.h"

#include <algorithm>
#include <ctime>
#include <limits>
#include <span>

// Returned when max is below min. It is also a legitimate draw from a range that starts at the
// smallest int.
static constexpr int kError = std::numeric_limits<int>::min();
// 2 to the power -32: scales a 32-bit word to at least 0 and below 1.
static constexpr double kUnit = 1.0 / 4294967296.0;

// Must stay above the generator, which reads it during static initialization in order of
// definition.
int g_nSeed = static_cast<int>(std::time(nullptr));
CRandomMersenne g_RandomGener(g_nSeed);

int HelperUtils::Random(int min, int max) { return g_RandomGener.IRandom(min, max); }

void CRandomMersenne::Init0(int seed) { twister.seed(static_cast<uint32_t>(seed)); }

void CRandomMersenne::RandomInit(int seed)
{
    Init0(seed);
    twister.discard(37);
}

namespace {

/// The twister's own way to take an array as its seed; that of std::seed_seq is another.
struct ArraySeed {
    using result_type = uint32_t;
    void generate(uint32_t* state, const uint32_t*) const
    {
        static constexpr uint32_t kWords = std::mt19937::state_size;
        state[0] = 19650218;
        for (uint32_t i = 1; i < kWords; ++i)
            state[i] = 1812433253u * (state[i - 1] ^ (state[i - 1] >> 30)) + i;
        uint32_t i = 1;
        const auto mix = [state, &i](uint32_t factor, uint32_t added) {
            state[i] = (state[i] ^ ((state[i - 1] ^ (state[i - 1] >> 30)) * factor)) + added;
            // After the last word the chain continues at word 1, with word 0 standing in as its
            // predecessor.
            if (++i == kWords) {
                state[0] = state[kWords - 1];
                i = 1;
            }
        };
        const auto count = static_cast<uint32_t>(seeds.size());
        // Runs at least once over the state and once over the seeds: three seeds repeat, and more
        // than 624 are still all used.
        for (uint32_t k = 0; k < std::max(kWords, count); ++k)
            mix(1664525u, static_cast<uint32_t>(seeds[k % count]) + k % count);
        for (uint32_t k = 1; k < kWords; ++k)
            mix(1566083941u, 0 - i);
        // One bit is set whatever the seeds were, so the state cannot be all zero, from which the
        // twister would yield zeros forever.
        state[0] = 0x80000000u;
    }
    std::span<const int> seeds;
};

} // namespace

void CRandomMersenne::RandomInitByArray(const int* seeds, int count)
{
    // Gives an empty array a defined state too; its pointer is not read.
    Init0(19650218);
    if (count <= 0)
        return;
    ArraySeed seed { { seeds, static_cast<size_t>(count) } };
    twister.seed(seed);
    twister.discard(625);
}

uint32_t CRandomMersenne::BRandom() { return static_cast<uint32_t>(twister()); }

double CRandomMersenne::Random() { return BRandom() * kUnit; }

int CRandomMersenne::IRandom(int min, int max)
{
    if (max <= min)
        return max == min ? min : kError;
    // In double, since the width of a large range overflows int. For 1 to 6, a fraction of 0.5
    // gives 0.5 * 6 + 1 = 4.
    const double interval = static_cast<double>(max) - min + 1;
    return std::min(static_cast<int>(Random() * interval + min), max);
}

int CRandomMersenne::IRandomX(int min, int max)
{
    if (max <= min)
        return max == min ? min : kError;
    const uint32_t interval = static_cast<uint32_t>(max) - static_cast<uint32_t>(min) + 1;
    if (interval == 0)
        return static_cast<int>(BRandom()); // the whole range
    if (interval != lastInterval) {
        // Low words above the largest multiple of the interval are redrawn, so every result is
        // equally likely. For 6 the limit is 4294967291, and the four values above it are
        // rejected.
        rejectAbove = static_cast<uint32_t>((uint64_t { 1 } << 32) / interval * interval - 1);
        lastInterval = interval;
    }
    uint64_t product;
    do
        product = uint64_t { interval } * BRandom();
    while (static_cast<uint32_t>(product) > rejectAbove);
    return static_cast<int>(static_cast<uint32_t>(min) + static_cast<uint32_t>(product >> 32));
}

void CRandomMother::RandomInit(int seed)
{
    uint32_t value = static_cast<uint32_t>(seed);
    for (uint32_t& word : x)
        word = value = value * 29943829u - 1;
    for (int i = 0; i < 19; ++i)
        BRandom();
}

uint32_t CRandomMother::BRandom()
{
    // The low half becomes the new word and the high half the carry in x[4]. The factors add up to
    // far less than 2 to the power 32, so the sum fits 64 bits.
    const uint64_t sum = uint64_t { 2111111111 } * x[3] + uint64_t { 1492 } * x[2] + uint64_t { 1776 } * x[1]
        + uint64_t { 5115 } * x[0] + x[4];
    x[3] = x[2];
    x[2] = x[1];
    x[1] = x[0];
    x[4] = static_cast<uint32_t>(sum >> 32);
    x[0] = static_cast<uint32_t>(sum);
    return x[0];
}

double CRandomMother::Random() { return BRandom() * kUnit; }

int CRandomMother::IRandom(int min, int max)
{
    if (max <= min)
        return max == min ? min : kError;
    // The 64-bit 1 lets the full int range count as 2 to the power 32 and not wrap to 0, so it
    // needs no case of its own.
    const uint64_t interval = static_cast<uint32_t>(max) - static_cast<uint32_t>(min) + uint64_t { 1 };
    return static_cast<int>(static_cast<uint32_t>(min) + static_cast<uint32_t>((interval * BRandom()) >> 32));
}
