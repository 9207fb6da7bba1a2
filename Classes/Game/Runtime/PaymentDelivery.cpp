/*
 * Asks the game server again and again to hand over paid orders. A payment message starts a series
 * of requests with growing pauses, while a separate repeating timer asks at longer intervals,
 * whether or not a payment was made. Answers arrive over the message bus and end the order, either
 * on success or after enough refusals. A logout closes the connection and leads back to the login
 * stage.
 */
#include "Game/Runtime/PaymentDelivery.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Net.h"
#include "Game/Ui/Common/Overlays/OnPayingInst.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "engine/action/Action.h"
#include "engine/base/Log.h"

#include <algorithm>

static constexpr int kMostRequests = 6;

bool PaymentDelivery::init()
{
    if (!Node::init())
        return false;
    onEnter(); // no parent will ever do it
    MessageCenter* bus = MessageCenter::sharedMessageCenter();
    bus->addObserver(this, &PaymentDelivery::thirdPartySdkPaySuccess, kOutsidePaymentMade);
    bus->addObserver(this, &PaymentDelivery::thirdPartySdkRechargeVerifyResult, kReceiptAnswered);
    bus->addObserver(this, &PaymentDelivery::thirdPartySdkLoginOut, kChannelLoggedOut);
    runAction(engine::repeatForever(
        engine::sequence(engine::delay(kCheckInterval), engine::call([this] { checkDelivery(); }))));
    return true;
}

PaymentDelivery::~PaymentDelivery() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

void PaymentDelivery::checkDelivery()
{
    const UiTemplate* shop = UiManager::getInstance()->getUi(kUiShopPanel);
    const int now = serverNow();
    const GameManager& game = *GameManager::getInstance();
    // An open shop panel, an interval that is not over, or any stage but these two makes the timer
    // skip its turn.
    if ((shop && shop->isOpen()) || now < nextCheckTime
        || !(game.isInStage(kManorStage) || game.isInStage(kCountryWarStage)))
        return;
    mall().requestThirdPartyManualReceive();
    ++checkCount;
    // The wait grows with each request: 10 after the first, 20 after the second, 30 after the
    // third. A new payment sets it back to zero.
    nextCheckTime = now + 10 * checkCount;
}

void PaymentDelivery::thirdPartySdkPaySuccess(const char* order)
{
    constexpr int kPaying = 1;
    // The loading display stays until an answer arrives, the requests run out, the player is gone
    // or no order came about.
    OnPayingInst::GetInst()->AddLoading(kPaying);
    mall().onOrderPaid();
    orderNo = order ? order : "";
    payVerifyTimes = failCount = nextCheckTime = checkCount = 0;
    paying = true;
    runAction(engine::sequence(engine::delay(1), engine::call([this] { thirdPartyCheckVerify(); })));
}

// Each call schedules the next one, with a pause as long as the number of requests so far. Counted
// from the payment, requests go out after 1, 2, 4, 7, 11 and 16 seconds, and the call at 22
// seconds ends the series.
void PaymentDelivery::thirdPartyCheckVerify()
{
    if (payVerifyTimes >= kMostRequests) {
        OnPayingInst::GetInst()->DelLoading();
        return;
    }
    if (player().role.playerId != 0) {
        ++payVerifyTimes;
        mall().requestThirdPartyManualReceive();
    } else { // he has left the game, and the gateway delivers nothing
        OnPayingInst::GetInst()->DelLoading();
    }
    // Without a player the count stands still, so the series goes on at the same pace until one is
    // there; max() keeps the pause at 1 second when nothing was sent yet.
    const auto pause = static_cast<float>(std::max(payVerifyTimes, 1));
    runAction(engine::sequence(engine::delay(pause), engine::call([this] { thirdPartyCheckVerify(); })));
}

void PaymentDelivery::thirdPartySdkRechargeVerifyResult(const S2CCommonResult* answer)
{
    OnPayingInst::GetInst()->DelLoading();
    if (!answer)
        return;
    const int result = answer->value;
    if (result == 0)
        engine::log("order %s was delivered", orderNo.c_str());
    else {
        // The first five refusals pass silently, as a later request may still succeed. The sixth
        // gives the order up, with a message box only for the results listed below.
        if (++failCount < kMostRequests)
            return;
        constexpr int kShownResults[] = { 2, 6, 8, 9 };
        constexpr int kNotDelivered = 617;
        if (std::ranges::count(kShownResults, result))
            showMessageBox(0, kNotDelivered, nullptr, nullptr);
    }
    orderNo.clear();
    paying = false;
}

void PaymentDelivery::thirdPartySdkLoginOut()
{
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    returnToLogin(this);
}

void PaymentDelivery::thirdPartyPayResultNoOrder() { OnPayingInst::GetInst()->DelLoading(); }

void PaymentDelivery::returnToLogin(engine::Node* clock)
{
    Net::sharedNet()->close();
    // Without a node to run the delay, just the connection is closed and the stage stays.
    if (!clock)
        return;
    // The action belongs to `clock`, so that node has to live and run until the delay is over.
    clock->runAction(engine::sequence(engine::delay(0.2f), engine::call([] {
        const int32_t loginStage = kLoginStage;
        GameManager::getInstance()->startStage(kLoadStage, &loginStage, -1, -1);
    })));
}
