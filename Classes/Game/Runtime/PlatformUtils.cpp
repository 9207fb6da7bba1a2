/*
 * Passes requests from the game to the platform's own code and returns what it answers. Nearly all
 * functions forward their arguments to a method that is named by text, so a renamed class or
 * method is not noticed when this is compiled. The exception is the payment receipt, which goes to
 * the game server as a fixed binary record through Net.
 */
#include "Game/Runtime/PlatformUtils.h"

#include "Game/Runtime/Net.h"
#include "engine/base/Utf8.h"
#include "engine/device/Shell.h"

#include <cstddef>

namespace shell = engine::shell;

std::string PlatformUtils::getVersionName() { return shell::callText("AppActivity", "getVersionName"); }
int PlatformUtils::getVersionCode() { return shell::callInt("AppActivity", "getVersionCode"); }
std::string PlatformUtils::getOaidCode() { return shell::callText("JniGameLogic", "GetOaid"); }

void PlatformUtils::showUpdateAppDialog(const std::string& text)
{
    shell::call("JniGameLogic", "onUpdateAppDialog", { text });
}

bool PlatformUtils::showQQGropDialog(const std::string& group, const std::string& key)
{
    shell::call("JniGameLogic", "showQQGrop", { group, key });
    // True says only that the call was made, not that a dialog appeared.
    return true;
}

void PlatformUtils::OpenWebUrl(const std::string& address) { shell::call("JniGameLogic", "openUrl", { address }); }
void PlatformUtils::exitGame() { shell::call("JniGameLogic", "exitGame"); }
void PlatformUtils::registerThirdPartySdks() { shell::call("JniGameLogic", "registerThirdPartySdk"); }
void PlatformUtils::initQuickSdk() { shell::call("JniGameLogic", "initQuickSdk"); }
void PlatformUtils::quickSdkLoginSuccess() { shell::call("JniGameLogic", "quickSdkLoginSuccess"); }

void PlatformUtils::payWechat(const std::string& first, const std::string& second, const std::string& third,
    const std::string& fourth, const std::string& fifth, const std::string& sixth)
{
    shell::call("JniGameLogic", "onPayWechat", { first, second, third, fourth, fifth, sixth });
}

void PlatformUtils::douyinregister(const std::string& text)
{
    shell::call("JniGameLogic", "douyin_register", { text });
}

void PlatformUtils::douyinsignin(const std::string& text, int number)
{
    shell::call("JniGameLogic", "douyin_signin", { text, number });
}

void PlatformUtils::buglyReport(const std::string& title, const std::string& text)
{
    shell::call("AppActivity", "buglyReport", { title, text });
}

void PlatformUtils::buglyCrash() { shell::call("AppActivity", "buglyCrash"); }

#pragma pack(push, 4)
// The layout is what the server receives, so order and packing must stay. `first` comes after
// `third` here, although it is the first parameter of the sending function. With 4-byte packing it
// starts at offset 12 and the receipt at 20, 532 bytes in all; aligned to 8 bytes, it would move
// to 16 and the record would grow to 536.
struct RequestSdkReceipt {
    int32_t id = 198;
    int32_t second;
    int32_t third;
    int64_t first;
    char receipt[512]; // a full field has no terminator
};
#pragma pack(pop)
static_assert(sizeof(RequestSdkReceipt) == 532 && offsetof(RequestSdkReceipt, receipt) == 20);

void PlatformUtils::sendThirdPartySdkReceiptData(int64_t first, int second, int third, const std::string& receipt)
{
    // `id` keeps its default, and `receipt`, which is not named here, is filled with zeros.
    RequestSdkReceipt request { .second = second, .third = third, .first = first };
    // Copies at most 512 bytes and adds no terminator: a longer receipt is cut, a shorter one is
    // followed by the zeros from above.
    receipt.copy(request.receipt, sizeof(request.receipt));
    // Without a connection the record is dropped, and the caller is not told.
    Net::sharedNet()->sendPackToServer(&request, sizeof(request));
}

int PlatformUtils::numWordsByUTF8FromASCii(const std::string& text) { return int(engine::countCharacters(text)); }
