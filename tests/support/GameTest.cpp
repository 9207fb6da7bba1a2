/*
 * Puts a recording client and a hand-moved clock under the game's singletons. Requests end up as
 * byte strings in the fixture's list; answers are queued at the client, and Net's message loop
 * fetches them from there. Posts on the bus are noted by number and shown to the looker for that
 * number. startAnew() builds this state and the destructor takes it down; both purge the
 * singletons first, because the old ones still refer to the former client and observer.
 */
#include "tests/support/GameTest.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Framework/ForgetPlayer.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Net.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Runtime/RandomGenerators.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Runtime/TvWechatPaySdk.h"
#include "Game/Ui/Common/Boxes/UiMessageBoxConsumeGoldPanel.h"
#include "tests/support/TemporaryFolder.h"

#include <deque>

static constexpr int64_t kStartOfClock = 1'709'611'200'000;
// A double, so that fractions add up and rounding happens on reading only. Sixty steps of 1/60 s
// make 1000 ms; rounded to 17 ms at each step they would make 1020.
static double milliseconds = kStartOfClock;

/// A server that answers what the test says and writes down what it hears.
class RecordingClient final : public IClient {
public:
    explicit RecordingClient(std::vector<std::string>& requests)
        : sent(requests)
    {
    }
    bool Startup() override { return true; }
    bool Cleanup() override { return true; }
    int Shutdown() override { return 0; }
    // The object ends itself here, so it has to come from new.
    void Release() override { delete this; }
    int ConnectTo(const char*, unsigned short, bool) override
    {
        slot = (slot + 1) % static_cast<int>(Net::kSlots); // the old connection may still be open
        // The callback hears of the connection before the caller gets the slot number back.
        // RegisterMsgFilter() must have been called by then.
        notify(user, static_cast<unsigned long>(slot), kConnected);
        return slot;
    }
    int Disconnect(unsigned which) override
    {
        if (notify)
            notify(user, which, kDisconnected);
        return 0;
    }
    void RegisterMsgFilter(void* userData, Callback callback) override
    {
        user = userData;
        notify = callback;
    }
    int SendPackToServer(unsigned, const void* record, unsigned length) override
    {
        sent.emplace_back(static_cast<const char*>(record), length);
        return 0;
    }
    void* GetPackFromServer(unsigned, void* buffer, unsigned& length) override
    {
        if (incoming.empty())
            return nullptr;
        // Moved out before pop_front() destroys its place. One call hands over one record, the
        // oldest; null says that the queue is empty.
        const std::string record = std::move(incoming.front());
        incoming.pop_front();
        length = static_cast<unsigned>(record.size());
        return std::memcpy(buffer, record.data(), record.size());
    }

    std::deque<std::string> incoming;
    int slot = -1; // of the last connection

private:
    std::vector<std::string>& sent;
    void* user = nullptr;
    Callback notify = nullptr;
};

static int idOf(const std::string& record)
{
    // A record shorter than four bytes overwrites only a part of this, and an empty one leaves -1.
    int32_t id = -1;
    std::memcpy(&id, record.data(), std::min(sizeof(id), record.size()));
    return id;
}

static void purgeSingletons()
{
    forgetPlayer();
    QuickSDKManager::purge();
    TvWechatPaySdk::purge();
    ProtocolDispatcher::purgeProtocolDispatcher();
    Net::purgeNet();
    User::purgeManager();
    UiMessageBoxConsumeGoldPanel::resetShouldShowTodayFlag();
    MessageCenter::purgeMessageCenter();
}

/// A folder that is searched first while it lives.
struct GameTest::OwnTables {
    TemporaryFolder folder;
    std::vector<std::string> searchPaths = engine::files::searchPaths();

    OwnTables()
    {
        std::vector<std::string> paths = searchPaths;
        paths.insert(paths.begin(), folder.path);
        engine::files::setSearchPaths(paths);
        engine::files::makeDirectories(folder.path + "config");
    }
    ~OwnTables()
    {
        // The manager goes before the old search paths return, so tables read from this folder do
        // not outlive it.
        ConfigManager::purgeConfigManager();
        engine::files::setSearchPaths(searchPaths);
    }
};

void GameTest::table(const std::string& file, std::string_view content)
{
    // Folder and init() come with the first table only. Later ones are written beside it, and the
    // reload reads them together.
    if (!tables) {
        tables = std::make_unique<OwnTables>();
        ConfigManager::sharedConfigManager()->init();
    }
    engine::files::write(tables->folder.path + "config/" + file, content);
    ConfigManager::sharedConfigManager()->reload();
}

GameTest::GameTest() { startAnew(); }

void GameTest::startAnew()
{
    purgeSingletons();
    // A plain pointer to look in with; ClientPtr takes the ownership below. It is set after the
    // purge, which took the former client along with Net.
    connection = new RecordingClient(requests);
    // The same seed each time, so chance repeats itself from run to run.
    g_RandomGener.RandomInit(1);
    milliseconds = kStartOfClock;
    TimeUtils::setClock([] { return static_cast<int64_t>(std::llround(milliseconds)); });
    MessageCenter::sharedMessageCenter()->setPostObserver([this](int message, const void* data) {
        posts.push_back(message);
        if (const auto looker = lookers.find(message); looker != lookers.end())
            looker->second(data);
    });
    Net::sharedNet()->setClient(ClientPtr(connection));
    // Comes after setClient(), so the connection is made by the recording client, which ignores
    // address and port.
    Net::sharedNet()->open("recorded", 1, false);
}

GameTest::~GameTest()
{
    // Must run in the body, while requests, posts and lookers still live: the client and the post
    // observer refer to them. The clock is given back last, so purging still sees the test's time.
    purgeSingletons();
    engine::drainAutoreleasePool();
    TimeUtils::setClock(nullptr);
}

void GameTest::receive(int id, std::initializer_list<int32_t> words)
{
    std::vector<int32_t> record { id };
    record.insert(record.end(), words);
    receiveBytes({ reinterpret_cast<const char*>(record.data()), record.size() * sizeof(int32_t) });
}

void GameTest::receiveBytes(std::string_view record)
{
    if (!connection) { // past the test's server
        // The copy lasts until the dispatch returns; a handler must not keep pointers into it.
        ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(
            std::string(record).data(), static_cast<unsigned>(record.size()));
        return;
    }
    connection->incoming.emplace_back(record);
    Net::sharedNet()->messageLoop();
}

const std::string* GameTest::lastSent(int id) const
{
    // Searches from the back, so the latest request wins. The pointer holds until the next request
    // is recorded or forget() is called.
    const auto found = std::find_if(
        requests.rbegin(), requests.rend(), [id](const std::string& record) { return idOf(record) == id; });
    return found == requests.rend() ? nullptr : &*found;
}

std::vector<int> GameTest::sentIds() const
{
    std::vector<int> ids;
    for (const std::string& record : allSent())
        ids.push_back(idOf(record));
    return ids;
}

int GameTest::sentCount(int id) const { return static_cast<int>(std::ranges::count(requests, id, idOf)); }

const std::vector<std::string>& GameTest::allSent() const { return requests; }

int GameTest::posted(int message) const { return static_cast<int>(std::ranges::count(posts, message)); }

void GameTest::useSockets()
{
    // Purging Net drops the recording client, so the pointer is cleared with it. receiveBytes()
    // then goes straight to the dispatcher, and loseConnection() can no longer be used.
    Net::purgeNet();
    connection = nullptr;
}

void GameTest::forget()
{
    // Lookers, tables and the clock stay as they are.
    requests.clear();
    posts.clear();
}

void GameTest::step(double seconds) { milliseconds += seconds * 1000; }

void GameTest::loseConnection() { connection->Disconnect(static_cast<unsigned>(connection->slot)); }
