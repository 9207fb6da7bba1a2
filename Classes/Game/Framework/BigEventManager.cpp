/*
 * Creates each of the two notice queues on first use and releases it on purge.
 */
#include "Game/Framework/BigEventManager.h"

static BigEventManager* published = nullptr;
static BigEventConfirmManager* confirming = nullptr;

template <class Queue> static Queue* getQueue(Queue*& instance)
{
    if (!instance)
        instance = new Queue;
    return instance;
}

template <class Queue> static void purgeQueue(Queue*& instance)
{
    // The pointer is cleared before the release, so getInstance can't return a queue that is going
    // away; a purge without a queue does nothing.
    if (Queue* gone = std::exchange(instance, nullptr))
        gone->release();
}

BigEventManager* BigEventManager::getInstance() { return getQueue(published); }
void BigEventManager::purgeInstance() { purgeQueue(published); }
BigEventConfirmManager* BigEventConfirmManager::getInstance() { return getQueue(confirming); }
void BigEventConfirmManager::purgeInstance() { purgeQueue(confirming); }
