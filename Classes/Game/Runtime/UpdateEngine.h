#pragma once

#include "engine/scene/Node.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <thread>

using CURL = void;

/// How far an update is; every call comes on the main thread.
class UpdateEngineDelegate {
public:
    enum ErrorCode {
        NETWORK_ERROR = 0, // detail: transfer kind + 10 × libcurl's result
        CREATE_FILE_ERROR = 1,
        DOWNLOAD_ERROR = 3, // follows one of the above
        UNCOMPRESS_ERROR = 4,
        MD5_ERROR = 5, // detail: 1 empty, 2 short read, 3 another digest, 4 no package
    };

    virtual void onStartDownload() = 0;
    virtual void onDownload(const std::string& what) = 0;
    virtual void onError(ErrorCode code) = 0;
    /// `kind`: 1 a patch, 2 a part of the large package.
    virtual void onProgress(int percent, float now, float total, int fileIndex, int fileCount, int kind) = 0;
    virtual void onSuccess() = 0;
    virtual void onUncompressEnd() = 0;

protected:
    ~UpdateEngineDelegate() = default;
};

/// Brings the resources up to date before the player enters a game server: asks, downloads, checks, then puts the new
/// files in place. Whatever fails leaves the old ones. It ends its download when it goes.
class UpdateEngine : public engine::Node {
public:
    static UpdateEngine* create(const char* packageUrl, const char* versionFile, const char* storagePath);
    ~UpdateEngine() override;
    bool init(const char* packageUrl, const char* versionFile, const char* storagePath);
    using Node::init;

    /// Prepares a run and queues what is to be fetched. False when it cannot.
    virtual bool checkUpdate();
    /// Checks, and asks the player when there is something to fetch.
    virtual void update();
    using Node::update;
    void startDownload();
    bool isDownloading() const { return worker.joinable(); }

    int getErrDetailCode() const { return errDetailCode; }
    int getDownLoadFileIdx() const { return fileIdx; }
    static int getLocalResVersion();
    /// The setting that holds the size of the "data2.pkg" that an update has put together.
    static constexpr const char* kJoinedPackageSize = "joinedPackageSize";
    static constexpr const char* kTempFolder = "download_temp"; // in the writable folder

    UpdateEngineDelegate* delegate = nullptr; // clears this when it goes

private:
    static constexpr int kParts = 20;
    enum TransferKind { kPatch = 1, kPart = 2 };

    struct UpdateItem {
        int version;
        std::string archiveName;
        std::string targetName; // the package that the archive must yield
        std::string md5;
        float size;
    };

    void checkSplitPackage();
    void finishRun(bool failed);

    // On the worker, which alone uses the fields below while a run goes on.
    void downloadAndUncompress();
    bool fetchSplitPackage();
    bool joinParts();
    bool fetchPatch(const UpdateItem& item);
    bool downLoad(const std::string& url, const std::string& path, TransferKind kind, bool report);
    bool downloadAndChenckMD5(const std::string& url, const std::string& path, const std::string& md5);
    static bool isMD5Match(const std::string& path, const std::string& md5);
    int checkPackage(const std::string& path, const std::string& md5) const; // a detail of MD5_ERROR, 0 when good
    static bool uncompress(const std::string& archivePath, const std::string& folder, int& detail);
    bool install(const std::string& folder, const std::string& package) const;
    void onMainThread(std::function<void()> work);
    static int updateProgressFunc1(void* engine, int64_t total, int64_t now, int64_t, int64_t);
    static int updateProgressFunc(void* engine, int64_t total, int64_t now, int64_t, int64_t);
    void reportProgress(TransferKind kind, int64_t total, int64_t now);
    void reportError(UpdateEngineDelegate::ErrorCode code, int detail = 0); // 0 keeps the last detail

    std::string packageUrl;
    std::string splitPackageUrl; // empty: the large package never comes in parts
    std::string versionFile;
    std::string storagePath;
    std::string tempPath;
    int doneCount = 0;
    int totalCount = 0;
    std::deque<UpdateItem> updateQueue;
    CURL* transfer = nullptr;
    bool busy = false;
    int errDetailCode = 0; // main thread only
    bool needSplitPackage = false;
    std::array<std::string, kParts> partMd5;
    std::atomic<int> fileIdx = 0;
    int lastPercent[3] = {}; // by transfer kind
    std::thread worker;
    std::atomic<bool> isEnding = false;
    std::shared_ptr<bool> life = std::make_shared<bool>(); // what the worker tells is heard only while it lasts
};
