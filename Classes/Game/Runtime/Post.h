#pragma once

#include "Game/Runtime/MessageCenter.h"

/// Announces something on the message bus. The payload is valid only during the call; it may be null.
inline void post(Message<> message) { MessageCenter::sharedMessageCenter()->postMessage(message); }
template <class Payload> void post(Message<Payload> message, const std::type_identity_t<Payload>* payload)
{
    MessageCenter::sharedMessageCenter()->postMessage(message, payload);
}
