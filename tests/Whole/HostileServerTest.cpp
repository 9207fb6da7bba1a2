#include "Game/Framework/GameManager.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "engine/base/Log.h"
#include "sample/openings/Opening.h"
#include "tests/Whole/Monkey.h"

#include <cctype>

namespace {

constexpr unsigned kShares = 16; // of the panels; a seed takes one

/// Every panel is open while it hears the server's real records, with any numbers and with texts that fill their
/// fields.
struct HostileServerTest : testing::WithParamInterface<unsigned>, Monkey {
    HostileServerTest()
        : Monkey(GetParam())
    {
        server->onAnswer = [this](std::string& record) {
            heard[sample::Request(record).id()] = record;
            if (isHostile)
                spoil(record);
            return sample::DirectServer::Fate::Arrives;
        };
    }

    void spoilNumber(char* word)
    {
        static constexpr int32_t kNumbers[]
            = { 0, -1, 1, 2, 3, 5, 9, 14, 101, 1000, 70'000, -70'000, INT32_MAX, INT32_MIN };
        std::memcpy(word, &kNumbers[roll(std::size(kNumbers))], sizeof(int32_t));
    }

    static void fillText(std::string& record, size_t start)
    {
        static constexpr std::string_view kFilling = "%s<br>%n\xE5\xA4";
        const size_t end = record.find('\0', start);
        for (size_t place = end;
            place < record.size() && record[place] == '\0' && (place == end || (place - start) % 32 != 0); ++place)
            record[place] = kFilling[place % kFilling.size()];
    }

    /// It keeps its id and its length, so that its handler takes it.
    void spoil(std::string& record)
    {
        const int oneIn = 2 << roll(5);
        for (size_t place = sizeof(int32_t); place + sizeof(int32_t) <= record.size(); place += sizeof(int32_t)) {
            const auto isLetter
                = [&](size_t offset) { return std::isalpha(static_cast<unsigned char>(record[place + offset])) != 0; };
            if (isLetter(0) && isLetter(1) && isLetter(2) && roll(2) == 0)
                fillText(record, place);
            else if (roll(place == sizeof(int32_t) ? 8 * oneIn : oneIn) == 0) // the first is often the count
                spoilNumber(&record[place]);
        }
    }

    /// All that has come so far, the last of each kind, but what ends the session or changes the stage.
    void hearAllAgain()
    {
        const int stage = GameManager::getInstance()->getcurrStage();
        for (auto [id, record] : std::map(heard)) {
            static constexpr int kLastOfLogin = 3;
            if (id <= kLastOfLogin || id == kLastOfLoading || !isInStage(stage))
                continue;
            spoil(record);
            note("record " + std::to_string(id));
            ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(
                record.data(), static_cast<unsigned>(record.size()));
        }
        step(1.1); // the countdowns read them too
    }

    void attack(const sample::Opening& opening)
    {
        note("panel " + std::to_string(opening.kind) + " " + opening.name);
        const auto open = [&opening] { opening.open ? opening.open() : void(openPanel(opening.kind)); };
        isHostile = false;
        restartClient();
        if (!isInStage(opening.stage))
            goToStage(opening.stage);
        if (opening.prepare) {
            opening.prepare();
            settle();
        }
        open();
        settle();
        engine::setLogObserver(nullptr); // pictures and texts for such numbers are missing, of course
        isHostile = true;
        for (int round = 0; round < 2; ++round) {
            hearAllAgain();
            for (int gestures = 0; gestures < 4; ++gestures)
                gesture();
            closeWindows();
            if (!opening.open && isInStage(opening.stage)) // the others' openings count on the sample's own data
                open();
            step(0.3);
        }
    }

    static constexpr int kLastOfLoading = 75; // it takes the player to his city
    std::map<int, std::string> heard; // by id
    bool isHostile = false;
};

TEST_P(HostileServerTest, NoRecordCrashesAPanel)
{
    for (int kind = static_cast<int>(GetParam() % kShares); kind < kUiKindCount; kind += kShares)
        for (const sample::Opening& opening : sample::openingsOf(kind))
            attack(opening);
}

INSTANTIATE_TEST_SUITE_P(
    Seeds, HostileServerTest, testing::ValuesIn(Monkey::seeds(kShares)), testing::PrintToStringParamName());

} // namespace
