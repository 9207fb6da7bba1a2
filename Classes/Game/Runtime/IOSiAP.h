#pragma once

#include <string>
#include <vector>

enum class IOSiAPPaymentEvent { Purchasing, Purchased, Failed, Restored, Removed };

/// Pages with products hear of the store through this.
class IOSiAPDelegate {
public:
    virtual ~IOSiAPDelegate() = default;
    virtual void onRequestProductsFinish() = 0;
    virtual void onRequestProductsError(int code) = 0;
    virtual void onPaymentEvent(std::string& productId, IOSiAPPaymentEvent event, int quantity) = 0;
    virtual void onPaymentError(int quantity) = 0;
};

/// The store of another platform. Here there is nothing to buy, and nothing waits.
class IOSiAP {
public:
    static IOSiAP* getInstance()
    {
        static IOSiAP _inst;
        return &_inst;
    }

    void requestProducts(const std::vector<std::string>&) { }
    void requestProducts() { }
    bool paymentWithProduct(const std::string&, int) { return false; }
    void finishTrasaction(const std::string&) { }
    void finishAllTrasaction() { }
    void recieveRechargeManual() { }
    void tryRestoreBuying(bool) { }
    bool tryBuySameProduct() { return false; }
    void startIapControllerTimer() { }
    void stopIapControllerTimer() { }
    bool isWaittingBuy() const { return false; }
    void tryBuyWaittingProduct() { }

    IOSiAPDelegate* delegate = nullptr; // the page that shows products; it clears this when it goes
};

inline int iOSProductByIdentifier(const std::string&) { return -1; }
