#include "Game/Runtime/DBFileSystem.h"
#include "host/DatedTables.h"
#include "host/Sample.h"
#include "sample/server/Server.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <unistd.h>

/// The stand-in server alone: server [PORT], which takes the next port too. Play on it with ./play --gateway
/// 127.0.0.1:PORT
int main(int argc, char** argv)
{
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr); // before the server's thread starts

    DBFileSystem* packages = DBFileSystem::getInstance();
    const std::string dated = std::filesystem::temp_directory_path() / ("dated" + std::to_string(getpid()) + ".pkg");
    if (!packages->openDB(sampleFolder() + "res_release_ad/predata.pkg") || !writeDatedTables(dated, std::time(nullptr))
        || !packages->openDB(dated)) {
        std::fputs("The sample's tables can't be opened\n", stderr);
        return 1;
    }
    std::remove(dated.c_str()); // it stays readable while it is open
    packages->setEnable(true);
    const sample::Server server(argc > 1 ? static_cast<unsigned short>(std::atoi(argv[1])) : 0);
    if (server.getGatewayPort() == 0 || server.getGamePort() == 0)
        return 1;
    std::printf("127.0.0.1:%d\n", server.getGatewayPort());
    std::fflush(stdout);
    int ending = 0;
    sigwait(&endings, &ending);
}
