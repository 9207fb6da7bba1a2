#include "Game/Runtime/TvWechatPaySdk.h"

TvWechatPaySdk* TvWechatPaySdk::_instance = nullptr;

TvWechatPaySdk* TvWechatPaySdk::getInstance()
{
    if (!_instance) {
        _instance = engine::make<TvWechatPaySdk>();
        _instance->retain();
    }
    return _instance;
}

void TvWechatPaySdk::purge()
{
    if (TvWechatPaySdk* old = std::exchange(_instance, nullptr))
        old->release();
}
