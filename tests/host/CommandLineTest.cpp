/*
 * Feeds argument lists to readOptions() and checks both outcomes: a refusal with a message and
 * exit code 2, or the parsed options.
 */
#include "host/Options.h"

#include <filesystem>
#include <gtest/gtest.h>

TEST(CommandLine, RefusesWhatIsNoValue)
{
    // Besides malformed values there are an unknown name, a port above 65535 and, last, an option
    // where a value should follow.
    static constexpr const char* kWrong[][2] = { { "--open", "abc" }, { "--open", "-1" }, { "--seconds", "x" },
        { "--seconds", "nan" }, { "--stage", "5x" }, { "--gateway", "host:abc" }, { "--gateway", "host:70000" },
        { "--size", "99999x99999" }, { "--size", "800" }, { "--sise", "800x600" }, { "--offscreen", "--open" } };
    for (const auto& [name, value] : kWrong) {
        const char* arguments[] = { "client", name, value };
        int code = 0;
        // Capturing ends with GetCapturedStderr(), so it starts anew for each pair.
        testing::internal::CaptureStderr();
        EXPECT_FALSE(readOptions(3, arguments, code)) << name << " " << value;
        EXPECT_NE(testing::internal::GetCapturedStderr(), "");
        EXPECT_EQ(code, 2);
    }
}

TEST(CommandLine, ReadsValues)
{
    const char* arguments[]
        = { "client", "--open", "39:Battle", "--seconds", "0.5", "--size", "1024x768", "--folder", "own" };
    int code = 0;
    const std::optional<Options> options = readOptions(std::size(arguments), arguments, code);
    // Stops here on failure, as the lines below dereference the result.
    ASSERT_TRUE(options);
    EXPECT_EQ(options->openKind, 39);
    EXPECT_EQ(options->openingName, "Battle");
    EXPECT_EQ(options->seconds, 0.5f);
    EXPECT_EQ(options->height, 768);
    // A relative folder is resolved against the working directory.
    EXPECT_EQ(options->folder, std::filesystem::current_path() / "own");
}
