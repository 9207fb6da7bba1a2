#include "host/Options.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <filesystem>

static constexpr const char* kHelp = R"(Starts the sample game with a server beside it.

  --offscreen          no window: the processor draws, the clock is stepped as fast as it goes. A new player walks to
                       the home city by himself; a picture of each screen stays in road/, in the folder given
                       or beside the program
  --size WxH           of the window, 1334x750 unless given
  --seconds N          play for N seconds, then end
  --picture FILE       save the last frame as a PNG
  --open KIND[:NAME]   log in as `player` and open the panel of this number, filled by its sample opening
  --stage N            log in as `player` and go to this stage (2 home city, 5 world map, ...)
  --gateway HOST:PORT  play on another server. There --open and --stage log in the folder's last account
  --folder DIR         keep settings and downloads there
  --layout PATH        show one layout file of the sample: --layout ui/gallery.csb
  --animation NAME     ... playing this animation
  --frame N            ... standing at this frame
  --cells              show every shared cell with records of the sample; --frame 1: their second page

In the window the mouse is the finger, and Escape the phone's back key. The exit code is 1 when something that was asked
for could not be done or a layout has faults, and 2 for a wrong option.
)";

static constexpr int kLargestSide = 8192; // that the drivers draw
static constexpr int kLargestNumber = 1'000'000;

/// All of the text is a number between these two.
template <class Number> static bool read(std::string_view text, Number least, Number most, Number& number)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && number >= least && number <= most;
}

template <class Number> static bool read(std::string_view text, std::optional<Number>& number)
{
    return read(text, Number(0), Number(kLargestNumber), number.emplace());
}

static bool readSize(std::string_view text, Options& options)
{
    const size_t x = text.find('x');
    return x != text.npos && read(text.substr(0, x), 1, kLargestSide, options.width)
        && read(text.substr(x + 1), 1, kLargestSide, options.height);
}

static bool readOpening(std::string_view text, Options& options)
{
    const size_t colon = text.find(':');
    options.openingName = colon == text.npos ? "" : text.substr(colon + 1);
    return read(text.substr(0, colon), options.openKind);
}

static bool readGateway(std::string_view text, Options& options)
{
    options.gateway = text;
    const size_t colon = text.rfind(':');
    int port = 0;
    return !text.empty() && (colon == text.npos || (colon > 0 && read(text.substr(colon + 1), 1, 65'535, port)));
}

template <std::string Options::* member> static bool readText(std::string_view text, Options& options)
{
    options.*member = text;
    return !text.empty();
}

static bool readFolder(std::string_view text, Options& options)
{
    std::error_code error;
    options.folder = std::filesystem::absolute(text, error); // the game looks for others among its resources
    return !text.empty();
}

template <auto member> static bool readNumber(std::string_view text, Options& options)
{
    return read(text, options.*member);
}

static constexpr struct WithValue {
    std::string_view name;
    const char* expected;
    bool (*read)(std::string_view text, Options& options);
} kWithValue[] = {
    { "--size", "WIDTHxHEIGHT, each from 1 to 8192", &readSize },
    { "--seconds", "a number of seconds", &readNumber<&Options::seconds> },
    { "--picture", "a file", &readText<&Options::picture> },
    { "--open", "the number of a panel", &readOpening },
    { "--stage", "the number of a stage", &readNumber<&Options::stage> },
    { "--gateway", "HOST:PORT, with a port from 1 to 65535", &readGateway },
    { "--folder", "a folder", &readFolder },
    { "--layout", "the path of a layout", &readText<&Options::layout> },
    { "--animation", "the name of an animation", &readText<&Options::animation> },
    { "--frame", "the number of a frame", &readNumber<&Options::frame> },
};

std::optional<Options> readOptions(int argc, const char* const* argv, int& exitCode)
{
    Options options;
    exitCode = 0;
    for (int i = 1; i < argc; ++i) {
        const std::string name = argv[i];
        if (name == "--help" || name == "-h") {
            std::fputs(kHelp, stdout);
            return std::nullopt;
        }
        if (name == "--offscreen" || name == "--cells") {
            (name == "--cells" ? options.cells : options.offscreen) = true;
            continue;
        }
        const auto* option = std::ranges::find(kWithValue, name, &WithValue::name);
        if (option == std::end(kWithValue))
            std::fprintf(stderr, "%s: unknown option\n\n%s", name.c_str(), kHelp);
        else if (++i == argc || !option->read(argv[i], options))
            std::fprintf(stderr, "%s needs %s\n", name.c_str(), option->expected);
        else
            continue;
        exitCode = 2;
        return std::nullopt;
    }
    return options;
}
