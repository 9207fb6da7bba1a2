#pragma once

#include <cstdint>
#include <string>

/// What the application shell does for the game: its dialogs, the system browser, outside SDKs, version and ids.
class PlatformUtils {
public:
    static std::string getVersionName();
    static int getVersionCode();
    static std::string getOaidCode(); // the advertising id, may be empty
    static void showUpdateAppDialog(const std::string& text);
    static bool showQQGropDialog(const std::string& group, const std::string& key);
    static void OpenWebUrl(const std::string& address);
    static void exitGame();

    static void registerThirdPartySdks();
    static void initQuickSdk();
    static void quickSdkLoginSuccess();
    /// The order as the server's answer gives it.
    static void payWechat(const std::string& first, const std::string& second, const std::string& third,
        const std::string& fourth, const std::string& fifth, const std::string& sixth);
    static void douyinregister(const std::string& text);
    static void douyinsignin(const std::string& text, int number);
    static void buglyReport(const std::string& title, const std::string& text);
    static void buglyCrash();
    static void sendThirdPartySdkReceiptData(int64_t first, int second, int third, const std::string& receipt);

    // Other platforms have more to do here.
    static bool isNetReachable() { return true; }
    static std::string getIpAddress() { return {}; }
    static int getIOSVersion() { return 0; }
    static bool copyTextToPaste(const std::string&) { return false; } // whether it has copied
    static void clearHeartBeatAction() { }
    static void gameComment() { }
    static std::string regexString(const std::string& text) { return text; }
    static std::string regexStringWithFormat(const std::string& text, const std::string&, const std::string&)
    {
        return text;
    }
    static int numWordsByUTF8FromASCii(const std::string& text);
};
