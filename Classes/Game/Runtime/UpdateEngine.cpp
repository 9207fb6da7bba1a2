#include "Game/Runtime/UpdateEngine.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "engine/base/Utf8.h"
#include "engine/file/Files.h"
#include "engine/store/Settings.h"

#include <curl/curl.h>

using namespace engine;

static std::string withSlash(std::string folder)
{
    if (!folder.ends_with('/'))
        folder += '/';
    return folder;
}

UpdateEngine* UpdateEngine::create(const char* packageUrl, const char* versionFile, const char* storagePath)
{
    return make<UpdateEngine>(packageUrl, versionFile, storagePath);
}

bool UpdateEngine::init(const char* url, const char* file, const char* folder)
{
    curl_global_init(CURL_GLOBAL_ALL);
    packageUrl = url;
    versionFile = file;
    storagePath = folder;
    return Node::init();
}

UpdateEngine::~UpdateEngine()
{
    isEnding = true; // the transfer asks for it at least once a second
    if (worker.joinable())
        worker.join();
    curl_easy_cleanup(transfer);
    curl_global_cleanup();
}

int UpdateEngine::getLocalResVersion() { return settings::getInt("localVersion"); }

bool UpdateEngine::checkUpdate()
{
    updateQueue.clear();
    if (packageUrl.empty())
        return false;
    if (!transfer)
        transfer = curl_easy_init();
    tempPath = withSlash(files::writablePath()) + kTempFolder + "/";
    storagePath = withSlash(storagePath);
    files::removeFolder(tempPath); // a run that was killed has left its archive there
    if (!transfer || !files::makeDirectories(tempPath) || !files::makeDirectories(storagePath))
        return false;

    totalCount = 0;
    checkSplitPackage();
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    if (PlatformUtils::getVersionCode() >= login.patchAppVersion && getLocalResVersion() < login.patchVersion) {
        updateQueue.push_back({ login.patchVersion, "patch_" + std::to_string(login.patchVersion) + ".zip", "patch.pkg",
            std::string(fieldText(login.patchDigest)), login.patchSize });
        ++totalCount;
    }
    if (updateQueue.empty() && !needSplitPackage && delegate)
        delegate->onSuccess();
    return true;
}

/// The large package comes in parts from another server, when the options name one.
void UpdateEngine::checkSplitPackage()
{
    needSplitPackage = false;
    partMd5.fill({});
    fileIdx = 0;
    splitPackageUrl = GameOptions::GetInst()->googleCDNResourceURL;
    if (splitPackageUrl.empty())
        return;
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    std::string_view list = fieldText(login.dataPackageList);
    for (std::string& digest : partMd5) {
        digest = list.substr(0, list.find(','));
        list.remove_prefix(std::min(digest.size() + 1, list.size()));
    }
    // An older one stays until the newer is whole.
    const std::string found = files::fullPath("data2.pkg");
    needSplitPackage
        = found.empty() || (login.dataPackageSize >= 1 && float(files::size(found)) != login.dataPackageSize);
}

void UpdateEngine::update()
{
    if (busy || packageUrl.empty())
        return;
    busy = true;
    if (!checkUpdate()) {
        busy = false;
        curl_easy_cleanup(std::exchange(transfer, nullptr));
        return;
    }
    if (!needSplitPackage && updateQueue.empty())
        return;
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    const double megabytes
        = needSplitPackage ? double(login.dataPackageSize) / 1000 / 1000 : double(updateQueue.front().size);
    constexpr int kNewVersionTips = 415;
    showMessageBoxWithText(
        0, formatText(kNewVersionTips, megabytes), [self = WeakPtr<UpdateEngine>(this)](auto*, int button) {
            if (button != 0 || !self)
                return;
            if (auto* panel = dynamic_cast<UiLoginPanel*>(UiManager::getInstance()->getUi(0)))
                panel->checkUpdateRes();
            self->startDownload();
        });
}

void UpdateEngine::startDownload()
{
    if (updateQueue.empty() && !needSplitPackage) {
        curl_easy_cleanup(std::exchange(transfer, nullptr));
        return;
    }
    if (delegate)
        delegate->onStartDownload();
    doneCount = 0;
    worker = std::thread(&UpdateEngine::downloadAndUncompress, this);
}

void UpdateEngine::finishRun(bool failed)
{
    worker.join();
    curl_easy_cleanup(std::exchange(transfer, nullptr));
    // Resources newer than the app are good enough to go on with.
    if (failed && getLocalResVersion() <= PlatformUtils::getVersionCode())
        busy = false;
    else if (delegate)
        delegate->onSuccess();
}
