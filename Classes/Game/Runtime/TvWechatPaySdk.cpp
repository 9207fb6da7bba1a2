#include "Game/Runtime/TvWechatPaySdk.h"

engine::RefPtr<TvWechatPaySdk> TvWechatPaySdk::_instance;

TvWechatPaySdk* TvWechatPaySdk::getInstance()
{
    if (!_instance)
        _instance = engine::make<TvWechatPaySdk>();
    return _instance;
}

void TvWechatPaySdk::purge() { _instance = nullptr; }
