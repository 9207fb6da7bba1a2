#pragma once

#include "Game/Runtime/MessageCenter.h"

/// Announces something on the message bus. The payload is valid only during the call.
inline void post(int message, const void* payload = nullptr)
{
    MessageCenter::sharedMessageCenter()->postMessage(message, payload);
}
