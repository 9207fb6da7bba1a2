/*
 * Holds the fortune tree's levels as the server last sent them; requests change nothing locally,
 * and screens learn of new levels through the message posted on arrival.
 */
#include "Game/Protocol/FortuneProcessor.h"

#include "Game/Runtime/Post.h"

const Incoming<FortuneProcessor> FortuneProcessor::kIncoming[] = {
    { 199, &FortuneProcessor::processFortuneTreeList },
};

FortuneProcessor* FortuneProcessor::sharedFortuneProcessor() { return shared(); }

int FortuneProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void FortuneProcessor::clear()
{
    unregisterIncoming(kIncoming);
    // init runs this too, so levels read as 0 until a list arrives.
    fortuneTree = {};
}

void FortuneProcessor::requestFortuneTreeList() { sendWords(224, 0); }

void FortuneProcessor::requestFortuneTreeEntryActivate(int fortuneId) { sendWords(225, fortuneId); }

void FortuneProcessor::requestFortuneTreeReset() { sendWords(226, 0); }

int FortuneProcessor::getLevel(int fortuneId) const
{
    // Ids count from 1: id 1 reads levels[0], while id 0 or one past the end gives level 0.
    const int index = fortuneId - 1;
    return index >= 0 && index < static_cast<int>(std::size(fortuneTree.levels)) ? fortuneTree.levels[index] : 0;
}

void FortuneProcessor::processFortuneTreeList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CFortuneTree>(record, length)) {
        fortuneTree = *arrived;
        post(kFortuneTreeArrived);
    }
}
