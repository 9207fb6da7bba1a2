#include "host/Options.h"

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>

static constexpr const char* kHelp = R"(Starts the sample game with a server beside it.

  --offscreen          no window: the processor draws, the clock is stepped as fast as it goes. A new player walks to
                       the home city by himself; a picture of each screen stays in road/ beside the program
  --size WxH           of the window, 1334x750 unless given
  --seconds N          play for N seconds, then end
  --picture FILE       save the last frame as a PNG
  --open KIND          log in, enter the game and open the panel of this number
  --stage N            log in and go to this stage (2 home city, 5 world map, ...)
  --gateway HOST:PORT  play on another server
  --folder DIR         keep settings and downloads there
  --layout PATH        show one layout file of the sample: --layout ui/gallery.csb
  --cells              show every shared cell with records of the sample; --frame 1: their second page
  --animation NAME     ... playing this animation
  --frame N            ... standing at this frame

In the window the mouse is the finger, and Escape the phone's back key.
)";

std::optional<Options> readOptions(int argc, char** argv, int& exitCode)
{
    Options options;
    const auto number = [](const char* text) { return std::atoi(text); };
    const std::map<std::string, std::function<void(const char*)>> withValue {
        { "--size",
            [&](const char* text) {
                if (std::sscanf(text, "%dx%d", &options.width, &options.height) != 2)
                    options.width = 0;
            } },
        { "--seconds", [&](const char* text) { options.seconds = static_cast<float>(std::atof(text)); } },
        { "--picture", [&](const char* text) { options.picture = text; } },
        { "--open", [&](const char* text) { options.openKind = number(text); } },
        { "--stage", [&](const char* text) { options.stage = number(text); } },
        { "--gateway", [&](const char* text) { options.gateway = text; } },
        { "--folder", [&](const char* text) { options.folder = text; } },
        { "--layout", [&](const char* text) { options.layout = text; } },
        { "--animation", [&](const char* text) { options.animation = text; } },
        { "--frame", [&](const char* text) { options.frame = number(text); } },
    };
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
        const auto option = withValue.find(name);
        if (option == withValue.end() || i + 1 == argc) {
            std::fprintf(stderr, "%s: unknown option, or its value is missing\n\n%s", name.c_str(), kHelp);
            exitCode = 2;
            return std::nullopt;
        }
        option->second(argv[++i]);
    }
    if (options.width < 1 || options.height < 1) {
        std::fputs("--size: WIDTHxHEIGHT, both above 0\n", stderr);
        exitCode = 2;
        return std::nullopt;
    }
    return options;
}
