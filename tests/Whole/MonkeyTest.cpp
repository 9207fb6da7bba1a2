/*
 * Lets the monkey loose on a sample server, one run for each seed. The seed picks the account and
 * the place where he starts; then walk() alternates gestures with rare mishaps, while fateOf()
 * decides how the server's answers travel. After each of the first walks he goes home, and what
 * the client holds is compared with the server, word by word. Only the last walk loses or doubles
 * answers, because after that the two sides need not agree and nothing is compared any more.
 */
#include "tests/Whole/Monkey.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "engine/loop/Director.h"
#include "sample/server/Buildings.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "sample/server/Props.h"

#include <algorithm>
#include <array>
#include <bit>

namespace {

using Fate = sample::DirectServer::Fate;

/// The server is honest, but the line and the phone are not kind.
struct MonkeyTest : testing::WithParamInterface<unsigned>, Monkey {
    static constexpr int kWalks = 2, kSteps = 150;

    // Of seeds 0 to 10 only 7 plays a newcomer, who skips begin() and starts where his login
    // leaves him.
    MonkeyTest()
        : Monkey(GetParam(), GetParam() % 8 == 7 ? Account::Newcomer : Account::Player)
    {
        server->onAnswer = [this](std::string& record) { return fateOf(record); };
    }

    // While lateFrames runs down, the answer is IsLate and no dice are rolled. Otherwise one roll
    // of 400 decides: 0 loses the record, 1 doubles it, 2 sets a new delay of 0 to 119. Until
    // losesRecords is set, 0 and 1 let the record through without a note.
    Fate fateOf(const std::string& record)
    {
        if (lateFrames > 0) {
            --lateFrames;
            return Fate::IsLate;
        }
        const int luck = roll(400);
        if (luck < 2 && !losesRecords)
            return Fate::Arrives;
        if (luck < 3)
            note((luck == 0          ? "lost: "
                         : luck == 1 ? "twice: "
                                     : "late: ")
                + std::to_string(sample::Request(record).id()));
        lateFrames = luck == 2 ? roll(120) : 0;
        return luck == 0 ? Fate::IsLost : luck == 1 ? Fate::ComesTwice : Fate::Arrives;
    }

    void mishap()
    {
        const int choice = roll(4);
        // A power of two from 1 to 65536 seconds, about 18 hours, so short and long jumps are
        // equally likely. In the background it is cut below ten minutes: 1024 becomes 424.
        const int seconds = 1 << roll(17);
        if (choice == 0) {
            note("the connection is cut");
            server->cutAll();
        } else if (choice == 1) {
            note("the clock jumps by " + std::to_string(seconds));
            GameTest::step(seconds);
        } else {
            note("in the background for " + std::to_string(seconds % 600));
            engine::Director::getInstance()->stopAnimation();
            GameTest::step(seconds % 600);
            engine::Director::getInstance()->startAnimation();
        }
    }

    static void attackSlot(MonkeyTest& monkey)
    {
        monkey.enterMap();
        war().requestSlotDefenseList(202, 2);
        battle().requestCaptureDispatchFinish(1);
    }

    /// On a map, in the contest's hall, at home, or before the result of a battle.
    void begin()
    {
        static constexpr struct {
            void (*reach)(MonkeyTest& monkey);
            int result = 0;
            bool isLost = false;
        } kPlaces[] = {
            { [](MonkeyTest& monkey) { monkey.enterMap(); } },
            { [](MonkeyTest&) { campaign().requestEnterDuplicate(); }, kUiDuplicateResultFailPanel, true },
            { [](MonkeyTest&) { campaign().requestEnterDuplicate(); }, kUiDuplicateResultSuccessPanel },
            { [](MonkeyTest& monkey) { monkey.tap("node_building_contend"); } },
            { [](MonkeyTest& monkey) { monkey.enterVersusMap(); } },
            { &attackSlot, kUiCaptureBattleResultSequencePanel },
            { &attackSlot, kUiCaptureBattleResultSequencePanel, true },
            { [](MonkeyTest&) {} },
            { [](MonkeyTest&) { arena().requestChallenge(0); }, kUiPvpBattleResultPanel },
            { [](MonkeyTest& monkey) {
                 monkey.enterMap();
                 battle().requestBanditDispatchFinish(war().banditPoints.begin()->banditId, 1);
             },
                kUiCaptureBattleResultPanel },
            { [](MonkeyTest& monkey) {
                 monkey.enterMap();
                 war().requestWatcherEnterCaptureBattle(202, 2);
             },
                kUiWatchBattleResultPanel },
        };
        // The table is static and cannot capture the test, so each row gets it as an argument.
        // Seed 12 takes row 1: it enters the duplicate, starts the fight, gives up and waits for
        // the panel of the defeat. A row whose result is 0 has no fight to wait for.
        const auto& [reach, result, isLost] = kPlaces[GetParam() % std::size(kPlaces)];
        reach(*this);
        if (isLost) {
            startFight();
            player().find<sample::Battles>()->giveUp(true);
            waitForPanel(result);
        } else if (result != 0)
            fightUntil(result);
    }

    void walk()
    {
        for (int steps = 0; steps < kSteps && !HasFailure(); ++steps) {
            if (roll(100) == 0)
                mishap();
            gesture();
            returnToGame();
            // Checked after each step and not once at the end, so that the cause is still among
            // the last steps that get printed.
            checkTroops("a step");
            checkLog("a step");
        }
    }

    // Compares whole 32-bit words up to size, which leaves out a tail that the server does not
    // tell. The first word names the record in the message. A record whose size is no multiple of
    // four does not compile, since bit_cast needs equal sizes.
    template <class Record>
    static void compare(const char* what, const Record& held, const Record& shown, size_t size = sizeof(Record))
    {
        using Words = std::array<int32_t, sizeof(Record) / sizeof(int32_t)>;
        const auto there = std::bit_cast<Words>(held), here = std::bit_cast<Words>(shown);
        for (size_t word = 0; word < size / sizeof(int32_t); ++word)
            EXPECT_EQ(there[word], here[word]) << what << " " << there[0] << ", word " << word;
    }
    template <class Entry, int Capacity>
    static void compareAll(const char* what, sample::Bag<Entry>& held, const EntryList<Entry, Capacity>& shown,
        size_t size = sizeof(Entry))
    {
        // The loop below steps through both lists side by side, so a shorter copy would be read
        // past its end. Both must also be in the same order.
        ASSERT_EQ(static_cast<int>(held.size()), shown.getCount()) << what;
        const Entry* copy = shown.begin();
        for (const Entry& entry : held)
            compare(what, entry, *copy++, size);
    }
    /// The server's and the client's, once all is told.
    void comparePossessions()
    {
        settle();
        while (!server->isQuiet())
            runFrame(0);
        compare("player", player().attributes, ::player().attributes);
        compareAll("item", player().find<sample::Items>()->all(), itemBag().items);
        compareAll("prop", player().find<sample::Props>()->all(), propBag().props);
        constexpr size_t kTold = offsetof(HeroEntry, isFollower); // the client works out the rest
        compareAll("hero", player().find<sample::Heroes>()->all(), heroBag().heroList, kTold);

        // The second half checks the client against itself: it keeps what single messages have
        // made of its lists, has the server tell them again as a whole, and expects the same
        // words. A change that the client applied wrongly shows up as a difference here.
        const auto followed = listFollowed();
        const DTOHeroMission team = user().getMission(0);
        player().find<sample::Heroes>()->enter();
        player().find<sample::Buildings>()->enter();
        player().works.enter();
        heroBag().requestAllSouls();
        itemBag().requestAllPieces();
        user().isReconnected = true; // else they lead home, as after a login
        ::player().requestMissionData();
        while (!server->isQuiet())
            runFrame(0); // no time passes, in which a work could end
        for (const auto& [name, words] : listFollowed())
            EXPECT_EQ(words, followed.at(name)) << name;
        EXPECT_TRUE(user().isMissionEqual(0, team));
    }

    // Takes entries that lie in one piece and consist of whole 32-bit words: the count of words is
    // rounded down, yet all bytes are copied.
    template <class Entries> static std::vector<int32_t> wordsOf(const Entries& entries)
    {
        const auto bytes = std::as_bytes(std::span(entries.begin(), entries.end()));
        std::vector<int32_t> words(bytes.size() / sizeof(int32_t));
        std::ranges::copy(bytes, std::as_writable_bytes(std::span(words)).begin());
        return words;
    }
    /// What the client changes by single messages: told anew as a whole, it must be the same.
    static std::map<std::string, std::vector<int32_t>> listFollowed()
    {
        return {
            { "souls", wordsOf(heroBag().soulList) },
            { "pieces", wordsOf(itemBag().pieces) },
            { "groups", wordsOf(std::span(heroBag().heroGroupList.groups)) },
            { "buildings", wordsOf(std::span(homeCity().buildings, homeCity().buildingCount)) },
            { "works", wordsOf(guild().works) },
        };
    }

    int lateFrames = 0;
    bool losesRecords = false; // then client and server may well hold different things
};

TEST_P(MonkeyTest, EachWalkLeadsHomeAndNothingCrashesOrLeaks)
{
    if (account == Account::Player)
        begin();
    for (int walks = 0; walks < kWalks && !HasFailure(); ++walks) {
        walk();
        goHome();
        comparePossessions();
    }
    // Set after the last comparison, as a lost answer would make the next one fail. If something
    // has failed already, this walk ends before its first step.
    losesRecords = true;
    walk();
}

// Eleven seeds, as many as kPlaces has rows, so the usual run uses each row's number once. A new
// row needs a higher count here.
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::ValuesIn(Monkey::seeds(11)), testing::PrintToStringParamName());

} // namespace
