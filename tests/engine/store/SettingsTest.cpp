#include "engine/store/Settings.h"
#include "engine/file/Files.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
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
    EXPECT_EQ(files::read(settings::path()).find("correct horse"), std::string::npos);
    settings::setText("copied", settings::getText("password"));
    EXPECT_EQ(settings::getSecret("copied"), "") << "a secret answers only to its own name";
    settings::setText("password", "short");
    EXPECT_EQ(settings::getSecret("password"), "");
}

TEST(Settings, TakeWritesFromManyThreads)
{
    TemporaryFolder folder;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([thread] {
            for (int i = 0; i < 50; ++i)
                settings::setInt("key" + std::to_string(thread), i);
        });
    for (std::thread& thread : threads)
        thread.join();
    for (int thread = 0; thread < 4; ++thread)
        EXPECT_EQ(settings::getInt("key" + std::to_string(thread)), 49);
}

} // namespace
