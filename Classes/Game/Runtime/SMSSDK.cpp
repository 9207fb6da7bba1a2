/*
 * Hands code requests to the installed service and turns its answers into bus messages. Requests
 * go through `current`, so setService() has to come first. Answers return through the
 * SMSSDKCallBack installed there, and postResult() moves them to the main thread.
 */
#include "Game/Runtime/SMSSDK.h"

#include "Game/Runtime/Post.h"
#include "engine/loop/Scheduler.h"

static smssdk::Service* current = nullptr;

bool SMSSDK::getCode(int kind, const std::string& phone, const std::string& zone, const std::string& templateCode)
{
    if (current)
        current->getCode(kind, phone, zone, templateCode);
    return current;
}

void SMSSDK::commitCode(const std::string& phone, const std::string& zone, const std::string& code)
{
    if (current)
        current->commitCode(phone, zone, code);
}

namespace smssdk {

static void postResult(SMSSDKActionType action, int succeeded)
{
    // An unknown action would otherwise be posted as kCodeChecked.
    if (action != SMSSDKActionType::GetCode && action != SMSSDKActionType::CommitCode)
        return;
    const Message<int> message = action == SMSSDKActionType::GetCode ? kCodeSent : kCodeChecked;
    // The pointer leads to the lambda's own copy, since postResult() may have returned by then.
    engine::Scheduler::performOnMainThread([=] { post(message, &succeeded); });
}

SMSSDKCallBack* SMSSDKCallBack::getInstance()
{
    static SMSSDKCallBack _inst;
    return &_inst;
}

void SMSSDKCallBack::onComplete(SMSSDKActionType action, const std::string&) { postResult(action, 1); }
void SMSSDKCallBack::onError(SMSSDKActionType action, const std::string&) { postResult(action, 0); }

void setService(Service* service)
{
    current = service;
    if (service)
        service->setHandler(SMSSDKCallBack::getInstance());
}

} // namespace smssdk
