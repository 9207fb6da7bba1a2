/*
 * Checks that useSample leaves the folder it is given open to its owner in every way and to nobody
 * else.
 */
#include "host/Sample.h"

#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

TEST(Sample, TheFolderThatItMakesIsThePlayersAlone)
{
    const TemporaryFolder folder;
    useSample(folder.path + "player");
    EXPECT_EQ(std::filesystem::status(folder.path + "player").permissions(), std::filesystem::perms::owner_all);
}

} // namespace
