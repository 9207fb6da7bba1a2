/*
 * Answers the requests for two kinds of message board, each a list of letters in a map, one keyed
 * by guild and the other by camp. The request's id alone chooses the board, through boardOf(), so
 * one set of handlers serves both. enter() puts the first letters on the boards, and write() and
 * remove() change them afterwards. Letters of all boards draw their ids from one counter, and each
 * board runs from its oldest letter to its newest.
 */
#include "Game/Protocol/GuildRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// The message boards: requests 287 to 289 are the guild's, 290 to 292 the nation's.
struct Boards : Feature {
    using Feature::Feature;
    void enter() override;

    void sendLetters(const Request& request);
    void write(const Request& request);
    void remove(const Request& request);

    using Letters = std::vector<GuildLetterEntry>;
    Letters& boardOf(const Request& request);
    void add(Letters& board, const Person& sender, const char* text, int hoursAgo);

    std::map<int, Letters> guildBoards; // by guild
    std::map<int, Letters> nationBoards; // by camp
    int lastLetter = 0;
};

static constexpr Answer<Boards> kAnswers[] = {
    { 287, &Boards::sendLetters },
    { 288, &Boards::write },
    { 289, &Boards::remove },
    { 290, &Boards::sendLetters },
    { 291, &Boards::write },
    { 292, &Boards::remove },
};
static const RegisterFeature<Boards> kRegistration(kAnswers);

static constexpr size_t kMostLetters = 30;

// Rests on the numbering in kAnswers: 287 to 289 fall below the limit, 290 to 292 don't. A new
// request must keep to its side of 290.
static bool isOfGuild(const Request& request) { return request.id() < 290; }

void Boards::enter()
{
    // The counter leaves 0 with the first letter, so entering again doesn't put the same greetings
    // up twice.
    if (lastLetter > 0)
        return;
    const std::vector<const Person*> people = peopleOf(player.role.camp); // the first are also in the first guild
    Letters &guild = guildBoards[1], &nation = nationBoards[player.role.camp];
    // Added from the oldest to the newest, since write() takes the front letter for the oldest.
    // Three people are read here, so peopleOf() has to give at least three.
    add(guild, *people[0], "Welcome to all who came this week.", 50);
    add(guild, *people[1], "Who has wood to spare?", 26);
    add(guild, *people[2], "We ride at dusk. Bring archers.", 3);
    add(nation, *people[0], "One more canton, and we are a duchy.", 30);
    add(nation, *people[1], "The seat of the north is vacant. Who dares?", 9);
    add(nation, *people[2], "All spare troops to the border, please.", 1);
}

void Boards::add(Letters& board, const Person& sender, const char* text, int hoursAgo)
{
    board.push_back({ .letterId = ++lastLetter,
        .senderPortrait = sender.portrait,
        .senderOfficialType = postTypeOf(player, sender.id),
        .time = player.now() - hoursAgo * 3600 });
    setField(board.back().senderName, sender.name);
    setField(board.back().text, text);
}

Boards::Letters& Boards::boardOf(const Request& request)
{
    // A board that doesn't exist yet is created empty here, so asking for it sends an empty list.
    return isOfGuild(request) ? guildBoards[player.attributes.guildId] : nationBoards[player.role.camp];
}

void Boards::sendLetters(const Request& request) { player.sendList(isOfGuild(request) ? 253 : 255, boardOf(request)); }

void Boards::write(const Request& request)
{
    const auto asked = request.as<RequestLetter>();
    GuildLetterEntry letter { .letterId = ++lastLetter,
        .senderPortrait = player.role.portraitId,
        .senderOfficialType = player.attributes.officialType,
        .time = player.now() };
    setField(letter.senderName, engine::fieldText(player.role.name));
    setField(letter.text, engine::fieldText(asked.text));
    Letters& board = boardOf(request);
    // Each call adds one letter, so the size can't jump past the limit and an equality test is
    // enough. With 30 letters the oldest goes and the new one makes 30 again.
    if (board.size() == kMostLetters)
        board.erase(board.begin());
    board.push_back(letter);
    player.send(S2CGuildLetter { .id = isOfGuild(request) ? 252 : 254, .letter = letter });
    accept(request); // who sees the new letter asks for the list
}

void Boards::remove(const Request& request)
{
    const int id = request.word(1);
    // Ids are unique across the boards, so at most one letter goes. An id that isn't on this board
    // erases nothing and is refused.
    if (std::erase_if(boardOf(request), [id](const GuildLetterEntry& letter) { return letter.letterId == id; }) == 0)
        return refuse(request);
    accept(request);
    sendLetters(request);
}

} // namespace sample
