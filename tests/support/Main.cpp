#include "engine/base/Log.h"
#include "engine/base/Ref.h"

#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

/// Ends each test like a frame, and shows its log only when it has failed.
class EachTest final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        file = open_memstream(&text, &length);
        engine::setLogFile(file);
    }
    void OnTestEnd(const testing::TestInfo& test) override
    {
        engine::drainAutoreleasePool();
        engine::setLogFile(stderr);
        std::fclose(file);
        if (test.result()->Failed())
            std::fwrite(text, 1, length, stderr);
        std::free(text);
    }

    std::FILE* file = nullptr;
    char* text = nullptr;
    size_t length = 0;
};

int main(int argc, char** argv)
{
    setenv("TZ", "GAME-8", 1); // on a device in the game's time zone, wherever this machine stands
    tzset();
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new EachTest);
    return RUN_ALL_TESTS();
}
