/*
 * Runs the updater against a local HTTP server and a temporary folder, from the check through
 * download, unpacking and digest test to the installed package. The login singleton announces what
 * is due, the server holds the answers, and the panel collects the callbacks as words that the
 * tests compare in order. One path fetches a patch archive, the other joins a large package from
 * twenty parts. After a failure the tests look at the disk too, because the old package has to
 * survive.
 */
#include "Game/Runtime/UpdateEngine.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/LoginProcessor.h"
#include "engine/loop/Director.h"
#include "engine/store/Settings.h"
#include "tests/support/HttpServer.h"
#include "tests/support/Package.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ZipFile.h"

#include <chrono>
#include <gmock/gmock.h>

namespace {

using namespace engine;
using namespace std::chrono_literals;

/// Writes down what the panel would show.
struct Panel : UpdateEngineDelegate {
    // Has to be set before a run, since onError asks the engine for the detail code.
    UpdateEngine* engine = nullptr;
    std::vector<std::string> heard;
    void onStartDownload() override { heard.push_back("start"); }
    void onDownload(const std::string& what) override { heard.push_back(what); }
    void onError(ErrorCode code) override
    {
        // Code and detail are joined as "error 5/3", so one comparison covers both.
        heard.push_back("error " + std::to_string(code) + "/" + std::to_string(engine->getErrDetailCode()));
    }
    void onProgress(int percent, float, float, int, int count, int) override
    {
        highest = std::max(highest, percent);
        // The count is 20 for a single patch archive as well as for the package in parts.
        EXPECT_EQ(count, 20);
    }
    void onSuccess() override { heard.push_back("success"); }
    void onUncompressEnd() override { heard.push_back("unpacked"); }
    int highest = 0;
};

// Each test starts with an old package on disk, local version 0 and version 3 announced, so a
// patch is due unless the test changes the login data.
struct UpdateEngineTest : testing::Test {
    static constexpr const char* kOldPackage = "the old package";
    // 300,003 bytes of nearly one letter: the archive becomes small, the unpacked file does not.
    const std::string package = std::string(300'000, 'p') + "new";

    TemporaryFolder folder;
    HttpServer server;
    Panel panel;
    RefPtr<UpdateEngine> updater;
    // A singleton that outlives the test, which is why TearDown puts back the fields that would
    // make an update due.
    LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();

    void SetUp() override
    {
        files::makeDirectories(folder.path + "res");
        files::write(installed(), kOldPackage);
        files::setSearchPaths({ folder.path + "res" });
        login.patchVersion = 3;
        login.patchAppVersion = 0;
        // The digest is that of the unpacked package, not of the archive around it.
        announce(md5Of(package));
        updater = UpdateEngine::create(server.url().c_str(), "", folder.path.c_str());
        // The panel is a member declared before the updater, so it is still alive when the updater
        // is destroyed.
        updater->delegate = &panel;
        panel.engine = updater;
    }
    void TearDown() override
    {
        // The updater goes first: its worker ends with it, while the Director and the login data
        // are still there.
        updater = nullptr;
        login.patchVersion = 0;
        login.hasNewFiles = false;
        GameOptions::GetInst()->googleCDNResourceURL.clear();
        Director::purgeInstance();
    }

    std::string installed() const { return folder.path + "res/patch.pkg"; }
    void announce(const std::string& digest)
    {
        // std::string::copy writes no terminator, so the zeros end a digest that is shorter than
        // the array. They also wipe the digest announced before.
        std::fill(std::begin(login.patchDigest), std::end(login.patchDigest), '\0');
        digest.copy(login.patchDigest, sizeof(login.patchDigest));
    }
    void serveArchive(const std::vector<std::pair<std::string, std::string>>& entries)
    {
        // The 3 in the name is the announced patch version.
        server.answers["patch_3.zip"].body = makeZip(folder.path, entries);
    }

    /// What the panel hears from the player's OK to the end of the run.
    const std::vector<std::string>& run()
    {
        // The returned list is the panel's own and is emptied here, so a result must be compared
        // before the next run.
        panel.heard.clear();
        EXPECT_TRUE(updater->checkUpdate());
        updater->startDownload();
        // A run that hangs is given up after 20 seconds and then fails on the missing words
        // instead of blocking the whole suite.
        const auto end = std::chrono::steady_clock::now() + 20s;
        while (updater->isDownloading() && std::chrono::steady_clock::now() < end) {
            // The Director is stepped while the worker runs, so that whatever is queued for the
            // main thread gets its turn.
            Director::getInstance()->step(0);
            std::this_thread::sleep_for(1ms);
        }
        return panel.heard;
    }
};

TEST_F(UpdateEngineTest, AGoodPatchTakesTheOldOnesPlace)
{
    // What a run leaves behind that was killed in the middle.
    files::makeDirectories(folder.path + "download_temp/unpacked/res/old");
    for (const char* half : { "download_temp/patch_3.zip.part", "download_temp/unpacked/res/patch.pkg.part",
             "download_temp/unpacked/res/old/file", "res/patch.pkg.part" })
        files::write(folder.path + half, "half");
    // The archive holds a folder entry and an empty file besides the package, and both kinds must
    // unpack.
    serveArchive({ { "res/", "" }, { "res/patch.pkg", package }, { "res/new/empty.txt", "" } });
    EXPECT_THAT(run(), testing::ElementsAre("start", "0/1 patch_3.zip", "unpacked", "success"));
    EXPECT_EQ(panel.highest, 100);
    EXPECT_EQ(files::read(installed()), package);
    EXPECT_TRUE(files::exists(folder.path + "res/new/empty.txt"));
    EXPECT_FALSE(files::exists(folder.path + "download_temp/patch_3.zip"));
    EXPECT_FALSE(files::folderExists(folder.path + "download_temp/unpacked"));
    EXPECT_EQ(UpdateEngine::getLocalResVersion(), 3);
    EXPECT_TRUE(login.hasNewFiles);

    files::write(folder.path + "download_temp/patch_3.zip", "left by a run that was killed after its work");
    panel.heard.clear();
    // Local and announced version are both 3 now. The check answers with success at once, without
    // a download, and still clears away the stray archive.
    EXPECT_TRUE(updater->checkUpdate());
    EXPECT_THAT(panel.heard, testing::ElementsAre("success")) << "nothing newer";
    EXPECT_FALSE(files::exists(folder.path + "download_temp/patch_3.zip"));
}

TEST_F(UpdateEngineTest, EndsItsDownloadWhenTheGameIsClosed)
{
    // After 1000 bytes the server sends no more, which keeps the worker in the middle of its
    // transfer.
    server.answers["patch_3.zip"] = { .body = package, .sent = 1000, .fallsSilent = true };
    EXPECT_TRUE(updater->checkUpdate());
    updater->startDownload();
    const std::string half = folder.path + "download_temp/patch_3.zip.part";
    for (const auto end = std::chrono::steady_clock::now() + 20s;
        files::size(half) <= 0 && std::chrono::steady_clock::now() < end;)
        std::this_thread::sleep_for(1ms);
    EXPECT_GT(files::size(half), 0);
    // The pool may still hold a reference from create(). Without draining it, clearing the pointer
    // need not destroy the updater.
    drainAutoreleasePool();
    updater = nullptr;
    EXPECT_LT(files::size(half), 0) << "the worker has put its file away";
    // Gives callbacks that were queued before the destruction a chance to run; none may reach the
    // panel.
    Director::getInstance()->step(0);
    EXPECT_THAT(panel.heard, testing::ElementsAre("start")) << "nobody is left to tell";
}

TEST_F(UpdateEngineTest, EachFailureLeavesTheOldPackageAndTheNextRunWorks)
{
    const auto archive = [&](const std::string& name) { return makeZip(folder.path, { { name, package } }); };
    const std::string good = archive("res/patch.pkg");
    std::string deep;
    // Ends at 3000 characters, which is 1500 folders inside each other.
    while (deep.size() < 3000)
        deep += "a/";
    struct Case {
        const char* what;
        HttpServer::Answer answer;
        std::vector<std::string> errors;
    };
    // A failed transfer gives error 0 with its detail and then error 3 with the same one. When an
    // archive arrives but cannot be unpacked, the plain patch.pkg is tried next. It is not served
    // here, so 0/221 comes first, the same detail as for a 404, followed by the unpacking error 4.
    // A package that unpacks but fails its test ends with error 5 and no second attempt.
    const Case cases[] = {
        { "another digest", { makeZip(folder.path, { { "res/patch.pkg", "forged" } }) }, { "unpacked", "error 5/3" } },
        { "no package inside", { archive("res/other.pkg") }, { "unpacked", "error 5/4" } },
        { "empty package", { makeZip(folder.path, { { "res/patch.pkg", "" } }) }, { "unpacked", "error 5/1" } },
        { "cut transfer", { good, 200, good.size() / 2 }, { "error 0/181", "error 3/181" } },
        { "not found", { good, 404 }, { "error 0/221", "error 3/221" } },
        { "moved", { good, 302 }, { "error 0/221", "error 3/221" } },
        { "the saved settings", { archive("res/../settings.db") }, { "error 0/221", "error 4/5" } },
        { "their journal", { archive("./settings.db-wal") }, { "error 0/221", "error 4/5" } },
        { "their key", { archive(".settings.key") }, { "error 0/221", "error 4/5" } },
        { "the checked package", { archive("download_temp/unpacked/res/patch.pkg") }, { "error 0/221", "error 4/5" } },
        { "folders without end", { archive(deep + "x") }, { "error 0/221", "error 4/5" } },
        { "no archive", { "hello" }, { "error 0/221", "error 4/1" } },
        { "leaves the folder", { archive("../../escaped") }, { "error 0/221", "error 4/5" } },
        { "absolute name", { archive("/tmp/game-test-escaped") }, { "error 0/221", "error 4/5" } },
    };
    // All cases share one updater and one folder, so each run also shows that the failure before
    // it left nothing in the way. The local version has to stay 0, or the next patch would no
    // longer count as newer.
    for (const Case& one : cases) {
        server.answers["patch_3.zip"] = one.answer;
        std::vector<std::string> expected { "start", "0/1 patch_3.zip" };
        expected.insert(expected.end(), one.errors.begin(), one.errors.end());
        EXPECT_EQ(run(), expected) << one.what;
        EXPECT_EQ(files::read(installed()), kOldPackage) << one.what;
        EXPECT_EQ(UpdateEngine::getLocalResVersion(), 0) << one.what;
    }
    EXPECT_FALSE(files::exists(folder.path + "../escaped"));
    EXPECT_FALSE(files::exists("/tmp/game-test-escaped"));
    server.answers["patch_3.zip"] = { good };
    // The same updater succeeds after the whole row of failures.
    EXPECT_EQ(run().back(), "success");
    EXPECT_EQ(files::read(installed()), package);
}

TEST_F(UpdateEngineTest, AFolderThatCannotBeWrittenFails)
{
    serveArchive({ { "res/patch.pkg", package } });
    // With a plain file named "res" no folder of that name can be made, so a sound archive fails
    // on the disk and the version stays unrecorded.
    files::removeFolder(folder.path + "res");
    files::write(folder.path + "res", "a file stands where the folder should be");
    EXPECT_EQ(run().back(), "error 4/5");
    EXPECT_EQ(UpdateEngine::getLocalResVersion(), 0);
}

TEST_F(UpdateEngineTest, ThePlainPackageStandsInForABrokenArchive)
{
    server.answers["patch_3.zip"].body = "no archive";
    server.answers["patch.pkg"].body = package;
    // The broken archive leaves no error behind once the plain package has arrived, and "unpacked"
    // is missing because nothing was unpacked.
    EXPECT_THAT(run(), testing::ElementsAre("start", "0/1 patch_3.zip", "success"));
    EXPECT_EQ(files::read(installed()), package);
}

TEST_F(UpdateEngineTest, AnUncheckedPackageIsNotTakenFromAnUncheckedServer)
{
    serveArchive({ { "res/patch.pkg", package } });
    announce("");
    // The archive is whole, but without a digest to compare with, the run ends like one with a
    // wrong digest.
    EXPECT_EQ(run().back(), "error 5/3");
    EXPECT_EQ(files::read(installed()), kOldPackage);
}

TEST_F(UpdateEngineTest, AnOlderAppTakesNoNewerPatch)
{
    // The patch asks for an app version far above the running one. The check reports success and
    // sends no request at all.
    login.patchAppVersion = 1'000'000;
    EXPECT_TRUE(updater->checkUpdate());
    EXPECT_THAT(panel.heard, testing::ElementsAre("success"));
    EXPECT_TRUE(server.asked().empty());
}

TEST_F(UpdateEngineTest, TheLargePackageIsJoinedFromItsParts)
{
    // With no patch announced, the package in parts is what remains to be fetched.
    login.patchVersion = 0;
    GameOptions::GetInst()->googleCDNResourceURL = server.url();
    std::string whole;
    std::string digests;
    for (int part = 1; part <= 20; ++part) {
        // Every part has its own length and letter, so a missing, doubled or swapped part changes
        // the whole. The lengths add up to 1000 * 210 = 210,000 bytes.
        const std::string content(size_t(1000 * part), char('a' + part));
        server.answers["data2_part_" + std::to_string(part) + ".pkg"].body = content;
        // The digests stand in the order of the parts, with commas between them.
        digests += (part > 1 ? "," : "") + md5Of(content);
        whole += content;
    }
    digests.copy(login.dataPackageList, sizeof(login.dataPackageList));
    login.dataPackageSize = float(whole.size());

    const HttpServer::Answer seventh = server.answers["data2_part_7.pkg"];
    server.answers["data2_part_7.pkg"].body = "damaged";
    EXPECT_THAT(run(), testing::ElementsAre("start")) << "the login hears nothing of a failed part";
    EXPECT_FALSE(files::exists("data2.pkg"));
    // The parts are asked for one after another, and the run stops at the seventh.
    EXPECT_EQ(server.asked().size(), 7u);

    server.answers["data2_part_7.pkg"] = seventh;
    EXPECT_THAT(run(), testing::ElementsAre("start", "success"));
    // Parts 1 to 6 are kept, so the second run asks for 7 to 20, which is 14 requests.
    EXPECT_EQ(server.asked().size(), 7u + 14u) << "parts that had come are not fetched again";
    EXPECT_EQ(files::read("data2.pkg"), whole);
    EXPECT_EQ(settings::getInt(UpdateEngine::kJoinedPackageSize), int(whole.size()));
    EXPECT_TRUE(login.hasNewFiles);

    panel.heard.clear();
    // Nothing is due while the announced size equals the saved one; the larger size below makes
    // the package due again.
    EXPECT_TRUE(updater->checkUpdate());
    EXPECT_THAT(panel.heard, testing::ElementsAre("success"));

    login.dataPackageSize += 1000;
    // Spoils the first digest, so the run already fails at the first part.
    login.dataPackageList[0] = '?';
    EXPECT_THAT(run(), testing::ElementsAre("start"));
    EXPECT_EQ(files::read("data2.pkg"), whole) << "the old one stays until the newer is whole";
}

} // namespace
