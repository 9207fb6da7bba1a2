#include "host/Client.h"

int main(int argc, char** argv)
{
    int exitCode = 0;
    const std::optional<Options> options = readOptions(argc, argv, exitCode);
    return options ? runClient(*options) : exitCode;
}
