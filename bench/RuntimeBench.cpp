/*
 * Times four parts of the game's runtime by themselves: message posting, word masking, receiving
 * from a socket and looking up files in a package. The functions build their data before the state
 * loop, so the timing covers the loop's body alone. The server is a socket in this same process,
 * and the random text comes from a generator with its default seed.
 */
#include "Game/Runtime/Client.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/SensetiveMsg.h"
#include "Game/Runtime/SqliteWrapper.h"
#include "engine/base/Utf8.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <deque>
#include <netinet/in.h>
#include <random>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

/// Three screens that listen to each of the game's messages: a post calls three observers, whatever the others do.
void postMessage(benchmark::State& state)
{
    struct Screen : engine::Ref {
        void onMessage() { ++calls; }
        int calls = 0;
    };
    MessageCenter::purgeMessageCenter();
    MessageCenter* center = MessageCenter::sharedMessageCenter();
    std::deque<Screen> screens(3);
    // With 600 types this registers 1,800 observers, of which a post of type 0 concerns three.
    for (int type = 0; type < state.range(0); ++type)
        for (Screen& screen : screens)
            center->addObserver(&screen, &Screen::onMessage, Message<> { type });
    for (auto _ : state)
        center->postMessage(0);
    MessageCenter::purgeMessageCenter();
}
BENCHMARK(postMessage)->Arg(1)->Arg(600);

/// A chat line of 60 characters against 10,000 words of 2 to 6.
void maskWords(benchmark::State& state)
{
    std::mt19937 random;
    // The length counts characters, not bytes: code points from 0x4E00 to 0x59B7 take three bytes
    // each in UTF-8.
    const auto text = [&random](int length) {
        std::string characters;
        for (int i = 0; i < length; ++i)
            engine::appendCharacter(characters, 0x4E00 + random() % 3'000);
        return characters;
    };
    SensetiveMsg words;
    for (int i = 0; i < 10'000; ++i)
        words.addWord(text(2 + i % 5));
    const std::string line = text(60);
    for (auto _ : state)
        benchmark::DoNotOptimize(words.filter(line, '*'));
}
BENCHMARK(maskWords);

/// Records of 1 KB from a server that sends as fast as 50 MB/s allow.
void receiveRecords(benchmark::State& state)
{
    static constexpr unsigned kRecord = 1'022; // 1,024 with its length
    static constexpr int kRecordsPerTurn = 512;
    const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    // Port 0 lets the system choose a free one, and getsockname reads it back for ConnectTo.
    sockaddr_in address { .sin_family = AF_INET, .sin_addr = { htonl(INADDR_LOOPBACK) } };
    socklen_t size = sizeof(address);
    ::bind(listener, reinterpret_cast<const sockaddr*>(&address), size);
    ::listen(listener, 1);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);

    IClient* created = nullptr;
    CreateClient(created, 1, 1 << 20, 2 << 20);
    const ClientPtr client(created);
    client->Startup();
    client->ConnectTo("127.0.0.1", ntohs(address.sin_port), false);
    const int server = ::accept(listener, nullptr, nullptr);

    // A frame is its length, low byte first, then the body: 1,022 is 0x3FE, so FE 03 and 1,022
    // bytes. 512 of them make 524,288 bytes a turn.
    std::string frames;
    for (int i = 0; i < kRecordsPerTurn; ++i)
        frames += std::string { static_cast<char>(kRecord & 0xFF), static_cast<char>(kRecord >> 8) }
            + std::string(kRecord, 'x');
    char buffer[65'535];
    for (auto _ : state) {
        // A blocking send of half a megabyte may wait until the client has read some of it, so it
        // can't share the thread that takes the records.
        std::thread sender([&] { ::send(server, frames.data(), frames.size(), MSG_NOSIGNAL); });
        unsigned length = 0;
        for (int received = 0; received < kRecordsPerTurn;) {
            if (client->GetPackFromServer(0, buffer, length))
                ++received;
            else
                std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        sender.join();
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(frames.size()));
    ::close(server);
    ::close(listener);
}
// The sender and the sleeps are no processor time of this thread, so the wall clock has to tell
// the speed.
BENCHMARK(receiveRecords)->UseRealTime();

/// With its index a package of thirty times the files answers about as fast.
void findFileInPackage(benchmark::State& state)
{
    const TemporaryFolder folder;
    engine::files::write(folder.path + "bench.pkg", "");
    SqliteWrapper package;
    package.open(folder.path + "bench.pkg");
    const auto name = [](int64_t i) { return "image/hero/" + std::to_string(i) + ".png"; };
    for (int i = 0; i < state.range(0); ++i)
        package.insert(name(i), "content");
    package.createIndex();
    // The numbers wrap round at the count of files, so each name asked for is one that was
    // inserted.
    int64_t next = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(package.exist(name(next++ % state.range(0))));
}
BENCHMARK(findFileInPackage)->Arg(100)->Arg(3'000);

} // namespace
