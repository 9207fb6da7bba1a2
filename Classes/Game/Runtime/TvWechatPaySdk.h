#pragma once

#include "Game/Runtime/PaymentDelivery.h"

/// Payments through WeChat. The shell makes them; this sees to their delivery from the first success on.
class TvWechatPaySdk : public PaymentDelivery {
public:
    static TvWechatPaySdk* getInstance();
    static void purge();
    using PaymentDelivery::init;

private:
    static TvWechatPaySdk* _instance; // lives to the end of the process
};
