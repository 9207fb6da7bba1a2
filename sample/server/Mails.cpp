/*
 * Keeps a player's mailbox: it fills the box on his first visit, takes in letters and reports from
 * other features, and answers requests to list, read, empty, delete and write mails. New mail goes
 * through Mails::add, which returns the stored record so that the caller can still set its time,
 * attachments or report. The unread counts are worked out from the mails themselves, so whoever
 * changes the box calls countUnread afterwards. Attachments leave a mail through takeOut, which
 * marks it handled in the same step, so that they are given once.
 */
#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/MailPanel/MailRules.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Letters.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"

#include <map>
#include <utility>

namespace sample {

using engine::fieldText;

/// The mailbox.
struct Mails : Feature {
    using Feature::Feature;
    void enter() override;

    void sendList(const Request& request) { sendKind(request.word(1)); }
    void read(const Request& request);
    void receive(const Request& request);
    void receiveAll(const Request& request);
    void remove(const Request& request);
    void write(const Request& request);

    void fill();
    // The reference points into a std::map, so it stays good while other mails come and go.
    // Nothing is sent here: the caller completes the mail and then calls countUnread.
    MailItem& add(int kind, std::string_view title, std::string_view sender, std::string_view content);
    void sendKind(int kind);
    std::vector<AwardTriple> takeOut(MailItem& mail);
    void countUnread();

    std::map<int, MailItem, std::greater<>> mails; // the newest first
    bool isFilled = false;
};

static constexpr Answer<Mails> kAnswers[] = {
    { 55, &Mails::sendList },
    { 56, &Mails::read },
    { 57, &Mails::receive },
    { 58, &Mails::remove },
    { 59, &Mails::receiveAll },
    { 60, &Mails::write },
    { 398, &Mails::write },
};
static const RegisterFeature<Mails> kRegistration(kAnswers);

// For a veteran hoursAgo is taken off the present time; for a new player it decides whether he
// gets the letter. Unused attachments stay zero, and a zero type marks an empty slot.
struct Letter {
    MailKind kind;
    int hoursAgo;
    const char* title;
    const char* sender; // null for the first of his country
    const char* content;
    AwardTriple attachments[3] = {};
};

// Within a kind the oldest letter stands first, because ids rise in the order of adding and the
// box is listed from the highest id down.
static constexpr Letter kLetters[] = {
    { kSystemMail, 150, "The gates are open", "The steward",
        "The roads are safe again, and the first traders have come." },
    { kSystemMail, 125, "A good harvest", "The steward", "The barns are full. The farmers thank you." },
    { kSystemMail, 100, "Bandits on the roads", "The steward",
        "Bandits were seen near the border. Send no convoy alone." },
    { kSystemMail, 75, "The college reports", "The scholar", "A new subject can be studied." },
    { kSystemMail, 52, "Your rank in the arena", "The herald", "You have held your place for another day." },
    { kSystemMail, 30, "For your patience", "The steward", "The realm was closed for an hour.", { coin(5'000) } },
    { kSystemMail, 8, "The season", "The herald",
        "<color=255,217,122>The war of the countries rests from two to ten.</><br><br>"
        "<color=140,196,255>Cities</><br>Each city that your country holds at dusk brings it points.<br>"
        "A capital counts three times.<br><br>"
        "<color=140,196,255>Marches</><br>Troops need forage on the road.<br>The wounded return to your "
        "hospital.<br><br>"
        "<color=140,196,255>Gathering</><br>Forests, quarries and mines lie along the roads.<br>"
        "Whoever gathers there may be attacked.<br><br>"
        "<color=143,220,124>The awards come by mail when the season ends.</>" },
    { kSystemMail, 1, "Welcome", "The steward", "A few things for a good start. Use them well.",
        { gold(100), prop(1021, 5), money(kWood, 2'000) } },
    { kCountryMail, 3, "To all lords", nullptr, "Gather at our capital before the gates open." },
    { kGmMail, 20, "Thank you", "The game master", "Your report has helped us." },
};

// Letters up to this age go to new players: the welcome (1 hour) and the call to the capital (3
// hours) pass, the season's letter (8 hours) does not.
static constexpr int kHoursOfWelcome = 3;

struct Battle {
    int hoursAgo;
    const char* title; // ends in the game's word for the result
    const char* content;
    int result;
    int kind;
    const Person& enemy;
    AwardSlots awards = {};
};

static constexpr Battle kBattles[] = {
    { 60, "Your convoy: Lost", "Robbers waited at the ford.", 1, 5, kPeople[7], { { 1 }, { 2 }, { 800 } } },
    { 26, "Held the quarry: Won", "The garrison stood firm.", 0, 2, kPeople[6], { { 1 }, { 13 }, { 8 } } },
    { 5, "At the old mine: Lost", "The defenders were too many.", 1, 1, kPeople[11] },
    { 2, "Thornseat: Won", "Your troop has taken the gate.", 0, 0, kPeople[4], { { 1, 1 }, { 13, 2 }, { 20, 1'500 } } },
};

/// Into the places of one side.
static void putHeroes(const Team& team, int32_t (&types)[5], int32_t (&levels)[5], int32_t (&grades)[5])
{
    for (size_t i = 0; i < std::min(team.size(), std::size(types)); ++i) {
        types[i] = team[i].heroType;
        levels[i] = team[i].level;
        grades[i] = team[i].grade;
    }
}

static int soldiersOf(const Team& team)
{
    int soldiers = 0;
    for (const DeployHeroItem& troop : team)
        soldiers += troop.maxLife;
    return soldiers;
}

// Makes up a report from the player's present troops and the enemy's team, as no fight took place.
// The losses follow from the result: the winner has a twelfth of his soldiers injured, the loser a
// fifth. With 1200 on both sides, a victory reads 100 own and 240 enemy injured, a defeat the
// reverse.
static MailDetailCapture reportOf(const Battle& battle, const Player& player)
{
    const RoleBlock& own = player.role;
    const Team team = troopsOf(player, {}), enemies = Battles::teamOf(battle.enemy);
    const int soldiers = soldiersOf(team), enemySoldiers = soldiersOf(enemies);
    const bool isWon = battle.result == 0;
    MailDetailCapture report { .result = battle.result,
        .battleKind = battle.kind,
        .ownPortrait = own.portraitId,
        .enemyPortrait = battle.enemy.portrait,
        .ownCountry = own.camp,
        .enemyCountry = battle.enemy.camp,
        .enemyOfficial = postTypeOf(player, battle.enemy.id),
        .ownStrength = powerOf(team),
        .enemyStrength = battle.enemy.fighting,
        .ownSoldiers = soldiers,
        .enemySoldiers = enemySoldiers,
        .ownInjured = soldiers / (isWon ? 12 : 5),
        .enemyInjured = enemySoldiers / (isWon ? 5 : 12),
        .awards = battle.awards };
    putHeroes(team, report.ownHeroTypes, report.ownHeroLevels, report.ownHeroGrades);
    putHeroes(enemies, report.enemyHeroTypes, report.enemyHeroLevels, report.enemyHeroGrades);
    std::memcpy(report.ownName, own.name, sizeof(report.ownName));
    setField(report.enemyName, battle.enemy.name);
    return report;
}

static void putReport(MailItem& mail, const auto& report)
{
    // kMailReportOffset counts from the start of MailItem, so the offset of content is taken off
    // to get the place within content. The report overwrites what lies there, so it has to be put
    // in after add has written the text.
    std::memcpy(mail.content + kMailReportOffset - offsetof(MailItem, content), &report, sizeof(report));
}

static void attach(MailItem& mail, std::span<const AwardTriple> things)
{
    // Slots are filled from the first on without gaps, since holdsThings looks at slot 0 alone. Of
    // a longer list the first three are taken.
    for (int slot = 0; const auto& [type, id, count] : things.first(std::min<size_t>(things.size(), 3)))
        mail.attachType[slot] = type, mail.attachId[slot] = id, mail.attachCount[slot++] = count;
}

void sendLetter(
    Player& player, std::string_view title, std::string_view sender, std::string_view content, const Goods& attachments)
{
    Mails& mails = *player.find<Mails>();
    attach(mails.add(kSystemMail, title, sender, content), attachments);
    mails.countUnread();
}

void sendLeftover(Player& player, const AwardTriple& things)
{
    sendLetter(player, "No room left", "The steward", "I have kept this for you. Make room, then take it.", { things });
}

void sendReport(Player& player, std::string_view title, std::string_view content, const MailDetailCapture& report)
{
    Mails& mails = *player.find<Mails>();
    putReport(mails.add(kBattleMail, title, "The scout", content), report);
    mails.countUnread();
}

void sendReport(Player& player, std::string_view title, std::string_view content, const MailDetailGather& report)
{
    Mails& mails = *player.find<Mails>();
    putReport(mails.add(kResourceMail, title, "The foreman", content), report);
    mails.countUnread();
}

void Mails::enter()
{
    // The flag turns true on the first visit, so later ones skip the filling. Letters that came
    // before it stay, since fill adds to the box and does not clear it.
    if (!std::exchange(isFilled, true))
        fill();
    countUnread();
}

/// A new player finds only the welcome and his country's call.
void Mails::fill()
{
    // The ruler signs the call to his country, or the chancellor where no ruler is found. The name
    // is used for letters whose sender is null.
    const Person* first = officialOf(player, player.role.camp, kRuler, 0);
    if (!first) // the seat is vacant, or his own
        first = officialOf(player, player.role.camp, kChancellor, 0);
    for (const Letter& letter : kLetters) {
        if (!player.isVeteran && letter.hoursAgo > kHoursOfWelcome)
            continue;
        MailItem& mail = add(letter.kind, letter.title, letter.sender ? letter.sender : first->name, letter.content);
        mail.sendTime -= player.isVeteran ? letter.hoursAgo * kHour : 0; // nobody wrote to him before he came
        mail.mailState = letter.hoursAgo > 48; // read long ago
        attach(mail, letter.attachments);
    }
    if (!player.isVeteran)
        return;
    for (const Battle& battle : kBattles) {
        MailItem& mail = add(kBattleMail, battle.title, "The scout", battle.content);
        mail.sendTime -= battle.hoursAgo * kHour;
        putReport(mail, reportOf(battle, player));
    }
    const Team gatherers = troopsOf(player, { { 3 }, { 4 } });
    MailDetailGather report { .strength = powerOf(gatherers), .awards = { { 1 }, { 3 }, { 12'000 } } };
    putHeroes(gatherers, report.heroTypes, report.heroLevels, report.heroGrades);
    putReport(add(kResourceMail, "Wood was gathered", "The foreman", "Your troop is back from the forest."), report);
}

MailItem& Mails::add(int kind, std::string_view title, std::string_view sender, std::string_view content)
{
    // One above the highest id in the box, which comes first in the descending map: 8 after 7. An
    // empty box starts at 1, as begin() has no mail to read there.
    const int id = mails.empty() ? 1 : mails.begin()->first + 1;
    MailItem& mail = mails[id] = { .mailId = id, .kind = kind, .sendTime = player.now() };
    setField(mail.title, title);
    setField(mail.sender, sender);
    setField(mail.content, content);
    return mail;
}

void Mails::sendKind(int kind)
{
    // The map runs from the newest to the oldest, so at the limit of kMaxMails the older ones drop
    // out of the list, though they stay in the box. The contents are left out; read sends them.
    std::vector<MailBase> list;
    for (const auto& [id, mail] : mails)
        if (mail.kind == kind && list.size() < kMaxMails) {
            list.push_back({ .mailId = id, .kind = kind, .sendTime = mail.sendTime, .mailState = mail.mailState });
            std::memcpy(list.back().title, mail.title, sizeof(mail.title));
            std::memcpy(list.back().sender, mail.sender, sizeof(mail.sender));
        }
    player.sendList(66, list);
}

/// The red dots of the mailbox.
void Mails::countUnread()
{
    // Counting from nothing keeps the numbers right whatever was read, taken or removed. The kind
    // is the index into the array, and kinds from kGmMail up are left out.
    std::ranges::fill(player.tips.unreadMails, 0);
    for (const auto& [id, mail] : mails)
        if (mail.mailState == kMailUnhandled && mail.kind < kGmMail)
            ++player.tips.unreadMails[mail.kind];
    player.sendTips();
}

// True while attachments wait. Such a mail stays unhandled when it is read, and remove passes it
// over.
static bool holdsThings(const MailItem& mail) { return mail.mailState != kMailHandled && mail.attachType[0] != 0; }

void Mails::read(const Request& request)
{
    const auto found = mails.find(request.word(1));
    if (found == mails.end())
        return;
    MailItem& mail = found->second;
    if (!holdsThings(mail)) // else it stays until they are taken
        mail.mailState = kMailHandled;
    player.send(S2CReadMail { .mail = mail });
    countUnread();
}

std::vector<AwardTriple> Mails::takeOut(MailItem& mail)
{
    // A mail that is handled already gives an empty list, so a second request cannot take the same
    // things again. The state changes after the loop, because the loop tests it for each slot.
    std::vector<AwardTriple> things;
    for (int i = 0; i < 3; ++i)
        if (mail.mailState == kMailUnhandled && mail.attachType[i] > 0)
            things.push_back({ mail.attachType[i], mail.attachId[i], mail.attachCount[i] });
    mail.mailState = kMailHandled;
    return things;
}

void Mails::receive(const Request& request)
{
    const auto found = mails.find(request.word(1));
    if (found == mails.end())
        return refuseAward(request);
    player.reward(request.id(), found->first, takeOut(found->second));
    countUnread();
}

void Mails::receiveAll(const Request& request)
{
    std::vector<AwardTriple> all;
    // Mails without attachments are marked handled as well, for takeOut does so whatever it finds.
    // The list is sent again afterwards because the states in it have changed.
    for (auto& [id, mail] : mails)
        if (mail.kind == request.word(1))
            for (const AwardTriple& thing : takeOut(mail)) {
                player.give(thing);
                all.push_back(thing);
            }
    player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, all);
    sendKind(request.word(1));
    countUnread();
}

void Mails::remove(const Request& request)
{
    const auto asked = request.as<RequestDeleteMails>();
    S2CRemoveMails answer { .kind = asked.kind };
    int* gone = answer.mailIds;
    // Ids that are unknown, of another kind or still holding attachments are passed over, and the
    // answer lists those that were really removed. A zero finds nothing, since ids begin at 1.
    for (const int id : asked.mailIds) {
        const auto found = mails.find(id);
        if (found == mails.end() || found->second.kind != asked.kind || holdsThings(found->second))
            continue;
        mails.erase(found);
        *gone++ = id;
    }
    player.send(answer);
    countUnread();
}

/// To the camp or the guild, and so to the player as well.
void Mails::write(const Request& request)
{
    const auto asked = request.as<RequestSendGroupMail>();
    // An empty title is refused before anything is stored. Both request ids file the mail under
    // the country's kind; they differ in the counter that goes up.
    if (fieldText(asked.title).empty())
        return refuse(request);
    add(kCountryMail, fieldText(asked.title), fieldText(player.role.name), fieldText(asked.content));
    accept(request);
    // After the result, by which the client counts the mail itself.
    player.addToCounter(request.id() == 398 ? kCounterGuildMails : kCounterNationMails);
    countUnread();
}

} // namespace sample
