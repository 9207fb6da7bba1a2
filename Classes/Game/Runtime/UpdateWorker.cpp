// What the update engine does on its worker thread. It tells the main thread everything, in order, and touches no other
// part of the game.

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/UpdateEngine.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/file/ZipReader.h"
#include "engine/loop/Scheduler.h"
#include "engine/store/Settings.h"

#include <algorithm>
#include <curl/curl.h>
#include <filesystem>
#include <fstream>
#include <memory>
#include <openssl/evp.h>
#include <utility>
#include <vector>

using namespace engine;
using ErrorCode = UpdateEngineDelegate::ErrorCode;

// What went wrong while an archive was unpacked.
enum UncompressDetail {
    kNotAnArchive = 1,
    kNoDirectory,
    kNoEntryInformation,
    kCannotOpenEntry,
    kCannotCreateFile,
    kCannotReadEntry,
    kCannotMoveOn,
    kNoEntries,
    kCannotWriteFile,
};

void UpdateEngine::onMainThread(std::function<void()> work)
{
    Scheduler::performOnMainThread([life = std::weak_ptr(life), work = std::move(work)] {
        if (!life.expired())
            work();
    });
}

void UpdateEngine::downloadAndUncompress()
{
    bool whole = !needSplitPackage || fetchSplitPackage();
    while (whole && !updateQueue.empty()) {
        const UpdateItem item = updateQueue.front();
        whole = fetchPatch(item);
        if (!whole)
            break;
        updateQueue.pop_front();
        ++doneCount;
        Scheduler::performOnMainThread([version = item.version, archive = tempPath + item.archiveName] {
            settings::setInt("localVersion", version);
            settings::flush();
            LoginProcessor::sharedLoginProcessor()->hasNewFiles = true;
            files::removeFile(archive);
        });
    }
    onMainThread([this, whole] { finishRun(!whole); });
}

static std::string partName(int number) { return "data2_part_" + std::to_string(number) + ".pkg"; }

bool UpdateEngine::fetchSplitPackage()
{
    files::makeDirectories(storagePath + "res");
    for (int part = 1; part <= kParts; ++part) {
        fileIdx = part;
        const std::string& digest = partMd5[size_t(part - 1)];
        const std::string local = storagePath + "res/" + partName(part);
        if (isMD5Match(local, digest))
            continue; // from an earlier run
        if (!downloadAndChenckMD5(splitPackageUrl + partName(part), local, digest)) {
            files::removeFile(local);
            return false;
        }
    }
    return joinParts();
}

bool UpdateEngine::joinParts()
{
    const std::string joined = storagePath + "res/data2.pkg";
    files::Writer writer(joined);
    for (int part = 1; part <= kParts; ++part)
        if (!files::append(storagePath + "res/" + partName(part), writer))
            return false;
    if (!writer.commit())
        return false;
    // The next start must not take the app's own package of this name for the newer one.
    settings::setInt(kJoinedPackageSize, int(files::size(joined)));
    Scheduler::performOnMainThread([] { LoginProcessor::sharedLoginProcessor()->hasNewFiles = true; });
    return true;
}

bool UpdateEngine::fetchPatch(const UpdateItem& item)
{
    char progress[64];
    snprintf(progress, sizeof(progress), "%d/%d %s", doneCount, totalCount, item.archiveName.c_str());
    onMainThread([this, text = std::string(progress)] {
        if (delegate)
            delegate->onDownload(text);
    });
    const std::string archive = tempPath + item.archiveName;
    if (!downLoad(packageUrl + item.archiveName, archive, kPatch, true)) {
        reportError(ErrorCode::DOWNLOAD_ERROR);
        return false;
    }
    // Everything is made ready beside the old files, which stay until the new package has passed its check.
    const std::string folder = tempPath + "unpacked/";
    const std::string package = "res/" + item.targetName;
    files::removeFolder(folder);
    int detail = 0;
    if (uncompress(archive, folder, detail))
        onMainThread([this] {
            if (delegate)
                delegate->onUncompressEnd();
        });
    else {
        files::removeFolder(folder);
        files::makeDirectories(folder + "res");
        if (item.targetName.empty() || !downLoad(packageUrl + item.targetName, folder + package, kPatch, true)) {
            reportError(ErrorCode::UNCOMPRESS_ERROR, detail);
            return false;
        }
    }
    detail = checkPackage(folder + package, item.md5);
    if (detail) {
        files::removeFolder(folder);
        reportError(ErrorCode::MD5_ERROR, detail);
        return false;
    }
    const bool installed = install(folder, package);
    files::removeFolder(folder);
    if (!installed)
        reportError(ErrorCode::UNCOMPRESS_ERROR, kCannotCreateFile);
    return installed;
}

/// The digest of a whole file as 32 lower-case digits; empty when it cannot be read.
static std::string digestOfFile(const std::string& path)
{
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    std::ifstream file(path, std::ios::binary);
    if (!file || EVP_DigestInit_ex(context.get(), EVP_md5(), nullptr) != 1)
        return {};
    std::vector<char> buffer(1 << 18);
    while (file) {
        file.read(buffer.data(), std::streamsize(buffer.size()));
        EVP_DigestUpdate(context.get(), buffer.data(), size_t(file.gcount()));
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!file.eof() || EVP_DigestFinal_ex(context.get(), digest, &length) != 1)
        return {};
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        constexpr char kDigits[] = "0123456789abcdef";
        text += kDigits[digest[i] >> 4];
        text += kDigits[digest[i] & 15];
    }
    return text;
}

bool UpdateEngine::isMD5Match(const std::string& path, const std::string& md5)
{
    return !md5.empty() && files::size(path) > 0 && digestOfFile(path) == md5;
}

int UpdateEngine::checkPackage(const std::string& path, const std::string& md5) const
{
    constexpr int kEmpty = 1, kShortRead = 2, kDiffers = 3, kMissing = 4;
    // The package brings scripts. Without a digest only a server that proved its name is good enough.
    if (md5.empty())
        return packageUrl.starts_with("https://") ? 0 : kDiffers;
    const int64_t size = files::size(path);
    if (size <= 0)
        return size < 0 ? kMissing : kEmpty;
    const std::string digest = digestOfFile(path);
    return digest.empty() ? kShortRead : digest == md5 ? 0 : kDiffers;
}

bool UpdateEngine::downloadAndChenckMD5(const std::string& url, const std::string& path, const std::string& md5)
{
    return downLoad(url, path, kPart, false) && isMD5Match(path, md5);
}

static size_t writePiece(char* bytes, size_t size, size_t count, void* file)
{
    return static_cast<files::Writer*>(file)->write({ bytes, size * count }) ? size * count : 0;
}

bool UpdateEngine::downLoad(const std::string& url, const std::string& path, TransferKind kind, bool report)
{
    files::Writer file(path);
    if (!file.isOpen()) {
        if (report)
            reportError(ErrorCode::CREATE_FILE_ERROR);
        return false;
    }
    curl_easy_setopt(transfer, CURLOPT_URL, url.c_str());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_FAILONERROR, 1L); // a page that says "404" is no package
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_CONNECTTIMEOUT, 15L);
    curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_LIMIT, 1L); // a server that went silent ends the run
    curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, writePiece);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, &file);
    curl_easy_setopt(transfer, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(transfer, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(transfer, CURLOPT_XFERINFOFUNCTION, kind == kPatch ? updateProgressFunc1 : updateProgressFunc);
    CURLcode result = curl_easy_perform(transfer);
    long status = 0;
    curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &status);
    if (result == CURLE_OK && status >= 300) // a page that says "moved" is no package either
        result = CURLE_HTTP_RETURNED_ERROR;
    if (result == CURLE_OK && !file.commit())
        result = CURLE_WRITE_ERROR;
    if (result == CURLE_OK)
        return true;
    log("UpdateEngine: %s: %s", url.c_str(), curl_easy_strerror(result));
    if (report)
        reportError(ErrorCode::NETWORK_ERROR, kind + 10 * result);
    return false;
}

int UpdateEngine::updateProgressFunc1(void* engine, int64_t total, int64_t now, int64_t, int64_t)
{
    static_cast<UpdateEngine*>(engine)->reportProgress(kPatch, total, now);
    return static_cast<UpdateEngine*>(engine)->isEnding;
}

int UpdateEngine::updateProgressFunc(void* engine, int64_t total, int64_t now, int64_t, int64_t)
{
    static_cast<UpdateEngine*>(engine)->reportProgress(kPart, total, now);
    return static_cast<UpdateEngine*>(engine)->isEnding;
}

void UpdateEngine::reportProgress(TransferKind kind, int64_t total, int64_t now)
{
    const int percent = total > 0 ? int(double(now) / double(total) * 100) : 0;
    if (percent == std::exchange(lastPercent[kind], percent))
        return;
    onMainThread([=, this, part = fileIdx.load()] {
        if (delegate)
            delegate->onProgress(percent, float(now), float(total), part, kParts, kind);
    });
}

void UpdateEngine::reportError(ErrorCode code, int detail)
{
    onMainThread([=, this] {
        if (detail)
            errDetailCode = detail;
        if (delegate)
            delegate->onError(code);
    });
}

/// Where an entry may go below the writable folder; empty for one that leads out of it, to the saved settings, or to
/// the files of the update itself.
static std::string allowedName(const std::string& entry)
{
    constexpr size_t kLongestName = 511; // which also limits how deep the folders lie
    if (entry.size() > kLongestName || entry.find('\0') != std::string::npos)
        return {};
    const std::filesystem::path path = std::filesystem::path(entry).lexically_normal();
    if (path.empty() || path.is_absolute() || *path.begin() == ".." || *path.begin() == UpdateEngine::kTempFolder
        || settings::ownsFile(path.native()))
        return {};
    return entry.ends_with('/') ? path / "" : path;
}

/// Writes the entry where the archive stands; 0 when all went well.
static int unpackEntry(ZipReader& zip, const std::string& path)
{
    files::makeDirectories(path.substr(0, path.rfind('/')));
    if (!zip.openEntry())
        return kCannotOpenEntry;
    files::Writer file(path);
    if (!file.isOpen())
        return kCannotCreateFile;
    std::vector<char> buffer(1 << 18);
    int part = 0;
    while ((part = zip.read(buffer.data(), unsigned(buffer.size()))) > 0)
        if (!file.write({ buffer.data(), size_t(part) }))
            return kCannotWriteFile;
    if (part < 0 || !zip.closeEntry())
        return kCannotReadEntry;
    return file.commit() ? 0 : kCannotWriteFile;
}

bool UpdateEngine::uncompress(const std::string& archivePath, const std::string& folder, int& detail)
{
    const auto fail = [&](int reason) {
        detail = reason;
        log("UpdateEngine: cannot unpack %s (%d)", archivePath.c_str(), reason);
        return false;
    };
    const std::string archive = files::read(archivePath);
    ZipReader zip(archive);
    if (!zip.isOpen())
        return fail(kNotAnArchive);
    const std::optional<uint64_t> count = zip.entryCount();
    if (!count)
        return fail(kNoDirectory);
    if (*count == 0)
        return fail(kNoEntries);
    for (uint64_t i = 0; i < *count; ++i) {
        if (i > 0 && !zip.next())
            return fail(kCannotMoveOn);
        const std::optional<ZipReader::Entry> entry = zip.entry();
        if (!entry)
            return fail(kNoEntryInformation);
        const std::string name = allowedName(entry->name);
        if (name.empty())
            return fail(kCannotCreateFile);
        const std::string path = folder + name;
        if (path.ends_with('/'))
            files::makeDirectories(path);
        else if (const int reason = unpackEntry(zip, path))
            return fail(reason);
    }
    return true;
}

/// Moves the new files over the old ones, the package last: whatever stops this leaves the old package.
bool UpdateEngine::install(const std::string& folder, const std::string& package) const
{
    std::vector<std::string> names;
    std::error_code error;
    // By hand: the ++ of a loop over the range throws when a folder cannot be opened.
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
        entry.increment(error))
        if (!files::folderExists(entry->path()))
            names.push_back(entry->path().lexically_relative(folder).string());
    if (error)
        return false;
    std::stable_partition(names.begin(), names.end(), [&](const std::string& name) { return name != package; });
    for (const std::string& name : names) {
        const std::string target = storagePath + name;
        if (!files::makeDirectories(target.substr(0, target.rfind('/'))) || !files::rename(folder + name, target))
            return false;
    }
    return true;
}
