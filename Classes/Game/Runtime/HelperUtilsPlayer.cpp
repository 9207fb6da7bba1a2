/*
 * Holds helpers around the player and the device: settings kept for each player, version texts,
 * error reports, a checksum and file transfer over FTP. Settings go through a key that begins with
 * the current player's id, so the role has to be loaded before they are read or written. Both
 * transfers share one function that sets up the curl handle, lets the caller add its own options
 * and then blocks until curl is done.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/PlatformUtils.h"
#include "engine/store/Settings.h"

#include <cstdio>
#include <curl/curl.h>
#include <filesystem>
#include <functional>
#include <memory>

// Player 42 and the name "music" give "42:music", so players on the same device do not overwrite
// each other.
static std::string keyOfPlayer(const char* name) { return std::to_string(player().role.playerId) + ":" + name; }

int HelperUtils::getDefualtDataByPlayer(const char* name, int fallback)
{
    return engine::settings::getInt(keyOfPlayer(name), fallback);
}

void HelperUtils::setDefualtDataByPlayer(const char* name, int value)
{
    engine::settings::setInt(keyOfPlayer(name), value);
    // Written out at once, so the value does not depend on the game being closed in an orderly
    // way.
    engine::settings::flush();
}

std::string HelperUtils::getGameVersion()
{
    return "V" + PlatformUtils::getVersionName() + "." + engine::settings::getText("localVersion", "0");
}

int HelperUtils::getVersionCode() { return PlatformUtils::getVersionCode(); }

std::string HelperUtils::getOaidCode() { return PlatformUtils::getOaidCode(); }

void HelperUtils::reportCustomErrorToBugly(const std::string& title, const std::string& message)
{
    PlatformUtils::buglyReport(title, message);
}

void HelperUtils::crashBugly() { PlatformUtils::buglyCrash(); }

long HelperUtils::cal_crc(long value)
{
    static constexpr uint32_t kFeedback = 0x1021, kStart = 0xffff; // the gateway has the same
    uint32_t check = kStart;
    // The checksum runs over the decimal characters, not over the bytes of the number, so a minus
    // sign counts too.
    for (const char digit : std::to_string(value))
        for (int mask = 128; mask > 0; mask /= 2) {
            // Bit 15 decides, but the register is 32 bits wide and is not cut back, so higher bits
            // stay in the result.
            const bool isHigh = check & 0x8000;
            check <<= 1;
            if (isHigh)
                check ^= kFeedback;
            // The character 7 has the code 55, so it passes for the masks 32 down to 1, which is
            // six times.
            if (static_cast<unsigned char>(digit) >= mask) // not a test of the mask's bit: the gateway does the same
                check ^= kFeedback;
        }
    // Going through 32 bits gives the same result whether long has 32 or 64 bits.
    return static_cast<int32_t>(check);
}

// --- Files on FTP servers ---

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

static bool transfer(const std::string& url, const std::function<void(CURL*)>& configure)
{
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle(curl_easy_init(), curl_easy_cleanup);
    if (!handle)
        return false;
    curl_easy_setopt(handle.get(), CURLOPT_URL, url.c_str());
    // Any other scheme in the address makes the transfer fail.
    curl_easy_setopt(handle.get(), CURLOPT_PROTOCOLS_STR, "ftp,ftps");
    // Keeps curl from using signals for timeouts, which do not go well with several threads.
    curl_easy_setopt(handle.get(), CURLOPT_NOSIGNAL, 1L);
    configure(handle.get());
    return curl_easy_perform(handle.get()) == CURLE_OK;
}

bool HelperUtils::sendFileToFtp(const std::string& localPath, const std::string& url)
{
    std::error_code error;
    // This form reports a missing file through error instead of throwing.
    const auto size = std::filesystem::file_size(localPath, error);
    const File file(std::fopen(localPath.c_str(), "rb"), std::fclose);
    if (url.empty() || !file || error || size == 0)
        return false;
    // With no read function set, curl reads from the FILE itself. The size needs the cast because
    // the option is passed as a variable argument, which is not converted.
    return transfer(url, [&](CURL* handle) {
        curl_easy_setopt(handle, CURLOPT_UPLOAD, 1L);
        curl_easy_setopt(handle, CURLOPT_READDATA, file.get());
        curl_easy_setopt(handle, CURLOPT_INFILESIZE_LARGE, static_cast<curl_off_t>(size));
    });
}

bool HelperUtils::downLoadFileFromFtp(const std::string& localPath, const std::string& url)
{
    if (localPath.empty() || url.empty())
        return false;
    // Opening empties an existing file before the transfer starts, so after a false result its old
    // content is gone and the new one may be partial.
    const File file(std::fopen(localPath.c_str(), "wb"), std::fclose);
    return file && transfer(url, [&](CURL* handle) { curl_easy_setopt(handle, CURLOPT_WRITEDATA, file.get()); });
}
