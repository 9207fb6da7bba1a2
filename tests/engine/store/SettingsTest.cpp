/*
 * Checks that settings survive what can befall the file beneath them: an abrupt end, damage, a
 * lost key, a failed group of writes and a full disk. Values live in an SQLite database under the
 * writable path, with a write-ahead log beside it, so changing that path changes the store in use.
 * Where a test must see what truly reached the disk, it calls closeStore first, because a read may
 * otherwise be answered from memory.
 */
#include "engine/store/Settings.h"
#include "engine/file/Files.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/UnreadableKey.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <thread>

namespace {

using namespace engine;

TEST(Settings, ReadAsAnyTypeAndOutliveTheProgram)
{
    TemporaryFolder folder;
    EXPECT_FALSE(settings::exists());
    EXPECT_EQ(settings::getInt("level", 7), 7);
    EXPECT_EQ(settings::getText("name", "nobody"), "nobody");
    settings::setInt("level", 12);
    settings::setFloat("volume", 0.5f);
    settings::setBool("music", true);
    // An empty text is a value of its own: the later read gives it back instead of the default.
    settings::setText("name", "");
    settings::flush();
    EXPECT_TRUE(settings::exists());

    files::setWritablePath(folder.path + "other player/");
    EXPECT_EQ(settings::getInt("level", 1), 1) << "another folder holds other settings";
    files::setWritablePath(folder.path);
    EXPECT_EQ(settings::getText("level"), "12");
    EXPECT_EQ(settings::getFloat("volume"), 0.5f);
    EXPECT_TRUE(settings::getBool("music"));
    EXPECT_EQ(settings::getText("name", "nobody"), "");
    settings::remove("level");
    EXPECT_EQ(settings::getInt("level", 7), 7);
}

TEST(Settings, KeepPasswordsUnreadable)
{
    TemporaryFolder folder;
    ASSERT_TRUE(settings::setSecret("password", "correct horse"));
    settings::flush();
    EXPECT_EQ(settings::getSecret("password"), "correct horse");
    for (const char* ending : { "", "-wal" })
        EXPECT_EQ(files::read(settings::path() + ending).find("correct horse"), std::string::npos);
    settings::setText("copied", settings::getText("password"));
    EXPECT_EQ(settings::getSecret("copied"), "") << "a secret answers only to its own name";
    settings::setText("password", "short");
    EXPECT_EQ(settings::getSecret("password"), "");
}

TEST(Settings, LoseNothingWhenTheProgramIsKilledAndWaitForNoDisk)
{
    TemporaryFolder folder;
    settings::setInt("level", 1);
    const std::string file = files::read(settings::path());
    // This goes to the log, so the main file must stay as it was byte for byte, even after the
    // flush.
    settings::setInt("level", 2);
    settings::flush();
    EXPECT_TRUE(files::read(settings::path()) == file) << "to bring the log into the file takes three syncs";

    TemporaryFolder next; // what a killed program leaves
    for (const char* ending : { "", "-wal" })
        files::copy(folder.path + "settings.db" + ending, settings::path() + ending);
    // The main file has not changed since level was 1, so the 2 can only come from the log.
    EXPECT_EQ(settings::getInt("level"), 2);
}

/// As if the program had ended.
void closeStore(const TemporaryFolder& folder)
{
    // Another path makes the store let go of this folder's files. Afterwards they can be read or
    // replaced directly, and the next access opens them anew.
    files::setWritablePath(folder.path + "elsewhere/");
    settings::flush();
    files::setWritablePath(folder.path);
}

TEST(Settings, BeginAnewBesideADamagedFile)
{
    for (const size_t damagedFrom : { 0U, 4096U, 8192U }) { // the head, the table, its index
        SCOPED_TRACE(damagedFrom);
        TemporaryFolder folder;
        settings::setInt("level", 12);
        closeStore(folder);
        std::string damaged = files::read(settings::path());
        // Without a byte beyond this offset, replace would throw or lengthen the file instead of
        // damaging it.
        ASSERT_GT(damaged.size(), damagedFrom);
        damaged.replace(damagedFrom, 4096, 4096, 'x');
        files::write(settings::path(), damaged);

        settings::setInt("level", 13);
        closeStore(folder);
        EXPECT_EQ(settings::getInt("level"), 13);
        EXPECT_EQ(files::read(settings::path() + ".damaged"), damaged);
    }
}

TEST(Settings, ReplaceAKeyThatIsLostButNoneThatCannotBeRead)
{
    TemporaryFolder folder;
    ASSERT_TRUE(settings::setSecret("password", "correct horse"));
    {
        const UnreadableKey away(folder);
        EXPECT_EQ(settings::getSecret("password"), "");
        // A key that merely cannot be read must not be replaced, or the old secret would be lost
        // for good; even an empty secret is refused.
        EXPECT_FALSE(settings::setSecret("password", ""));
    }
    EXPECT_EQ(settings::getSecret("password"), "correct horse");

    files::write(folder.path + ".settings.key", "cut short");
    EXPECT_EQ(settings::getSecret("password"), "");
    EXPECT_TRUE(settings::setSecret("password", "battery staple"));
    EXPECT_EQ(settings::getSecret("password"), "battery staple");
}

TEST(Settings, KeepAllThatBelongsTogetherOrNothing)
{
    TemporaryFolder folder;
    const auto write = [](int level) {
        return settings::writeTogether([level] {
            settings::setInt("level", level);
            // The inner group joins the outer one. Its result is ignored here, yet its failure
            // must still undo level, written before it, and points, written after.
            settings::writeTogether([level] { settings::setSecret("password", std::to_string(level)); });
            settings::setInt("points", level);
        });
    };
    EXPECT_TRUE(write(1));
    {
        const UnreadableKey away(folder);
        EXPECT_FALSE(write(2));
    }
    EXPECT_EQ(settings::getInt("level"), 1);
    EXPECT_EQ(settings::getInt("points"), 1);
    EXPECT_EQ(settings::getSecret("password"), "1");
    EXPECT_TRUE(write(3));
    closeStore(folder);
    EXPECT_EQ(settings::getInt("points"), 3);
}

TEST(Settings, KeepNothingThatFollowsAFailure)
{
    TemporaryFolder folder;
    settings::setInt("level", 1);
    sqlite3* store = nullptr;
    ASSERT_EQ(sqlite3_open(settings::path().c_str(), &store), SQLITE_OK);
    // The trigger ends the whole transaction at the key 'full', so the writes after it would each
    // be kept on their own unless the store holds them back.
    sqlite3_exec(store, // as SQLite itself may do on a full disk
        "CREATE TRIGGER Full BEFORE INSERT ON Settings WHEN NEW.Key = 'full'"
        " BEGIN SELECT RAISE(ROLLBACK, 'full'); END",
        nullptr, nullptr, nullptr);
    sqlite3_close(store);
    EXPECT_FALSE(settings::writeTogether([] {
        settings::setInt("full", 2);
        settings::setInt("level", 2);
        settings::remove("level");
    }));
    closeStore(folder);
    EXPECT_EQ(settings::getInt("level"), 1);
    settings::setInt("level", 3);
    EXPECT_EQ(settings::getInt("level"), 3);
}

/// No file can grow while it lives.
struct FullDisk {
    // Growing a file past the limit raises SIGXFSZ, which would end the program; ignored, it lets
    // the write fail with an error.
    FullDisk()
    {
        ::signal(SIGXFSZ, SIG_IGN);
        ::getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit falls to 0; the hard one stays, so the destructor can raise it
        // again.
        const rlimit none { 0, before.rlim_max };
        ::setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { ::setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before {};
};

TEST(Settings, AreFoundOnAFullDiskAndHoldWhatItDoesNotTake)
{
    TemporaryFolder folder;
    settings::setInt("account", 7);
    settings::setInt("consent", 0);
    // Closed first, so that the read below must open the store while no file can grow.
    closeStore(folder);
    {
        const FullDisk disk;
        EXPECT_EQ(settings::getInt("account"), 7) << "he was asked for an account that he has";
        settings::setInt("consent", 1);
        EXPECT_FALSE(settings::writeTogether([] {
            settings::setInt("guest", 8);
            settings::setInt("guests", 1);
        }));
    }
    for (const char* held : { "consent", "guests" })
        EXPECT_EQ(settings::getInt(held), 1) << held;
    settings::setInt("later", 1); // there is room again
    closeStore(folder);
    EXPECT_EQ(settings::getInt("later"), 1);
    // The 1 was held in memory only and went with the closed store, so the disk still has 0.
    EXPECT_EQ(settings::getInt("consent"), 0);
    EXPECT_EQ(settings::getInt("guest"), 0);
}

TEST(Settings, TakeWritesFromManyThreads)
{
    TemporaryFolder folder;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([thread] {
            // Each thread has a key of its own, so its last value, 49, is certain however the
            // threads mix.
            for (int i = 0; i < 50; ++i)
                settings::setInt("key" + std::to_string(thread), i);
        });
    for (std::thread& thread : threads)
        thread.join();
    for (int thread = 0; thread < 4; ++thread)
        EXPECT_EQ(settings::getInt("key" + std::to_string(thread)), 49);
}

} // namespace
