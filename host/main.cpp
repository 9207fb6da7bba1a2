#include "host/Client.h"
#include "host/Films.h"
#include "host/Shell.h"
#include "host/StandIns.h"

int main(int argc, char** argv)
{
    int exitCode = 0;
    const std::optional<Options> options = readOptions(argc, argv, exitCode);
    if (!options)
        return exitCode;
    installStandIns(options->gateway);
    startShell();
    engine::setFilmOpener(openFilm);
    return runClient(*options);
}
