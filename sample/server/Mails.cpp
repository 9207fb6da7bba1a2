#include "Game/Protocol/MailRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

#include <map>

namespace sample {

using engine::fieldText;

/// The mailbox.
struct Mails : Feature {
    explicit Mails(Player& owner);
    void enter() override { countUnread(); }

    void sendList(const Request& request) { sendKind(request.word(1)); }
    void read(const Request& request);
    void receive(const Request& request);
    void receiveAll(const Request& request);
    void remove(const Request& request);
    void write(const Request& request);

    MailItem& add(int kind, std::string_view title, std::string_view sender, std::string_view content);
    void sendKind(int kind);
    std::vector<AwardTriple> takeOut(MailItem& mail);
    void countUnread();

    std::map<int, MailItem, std::greater<>> mails; // the newest first
};

enum Kind { kSystem, kCountry, kBattle, kResource, kGameMaster };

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

static MailDetailCapture battleReport(const RoleBlock& own)
{
    const Person& enemy = kPeople[3];
    MailDetailCapture report { .ownPortrait = own.portraitId,
        .enemyPortrait = enemy.portrait,
        .ownCountry = own.camp,
        .enemyCountry = enemy.camp,
        .ownStrength = 24'000,
        .enemyStrength = enemy.fighting,
        .ownHeroTypes = { 101, 102, 103 },
        .enemyHeroTypes = { 201, 202, 203 },
        .ownHeroLevels = { 30, 29, 28 },
        .enemyHeroLevels = { 31, 27, 25 },
        .ownHeroGrades = { 7, 7, 6 },
        .enemyHeroGrades = { 7, 6, 6 },
        .ownSoldiers = 900,
        .enemySoldiers = 1100,
        .ownInjured = 120,
        .enemyInjured = 400,
        .awards = { { 1 }, { 13 }, { 20 } } };
    std::memcpy(report.ownName, own.name, sizeof(report.ownName));
    setField(report.enemyName, enemy.name);
    return report;
}

Mails::Mails(Player& owner)
    : Feature(owner)
{
    MailItem& welcome = add(kSystem, "Welcome", "The steward", "A few things for a good start. Use them well.");
    welcome.attachType[0] = 1, welcome.attachId[0] = 1, welcome.attachCount[0] = 100;
    welcome.attachType[1] = 7, welcome.attachId[1] = 1021, welcome.attachCount[1] = 5;
    add(kSystem, "The season", "The steward", "The war of the countries begins at noon.");
    add(kCountry, "To all lords", kPeople[0].name, "Gather at our capital before the gates open.");
    const MailDetailCapture battle = battleReport(player.role);
    std::memcpy(
        add(kBattle, "Thornseat: won", "The scout", "").content + kMailReportOffset - offsetof(MailItem, content),
        &battle, sizeof(battle));
    MailDetailGather gather { .strength = 24'000,
        .heroTypes = { 103 },
        .heroLevels = { 28 },
        .heroGrades = { 6 },
        .awards = { { 1 }, { 3 }, { 12'000 } } };
    std::memcpy(add(kResource, "Wood was gathered", "The foreman", "").content + kMailReportOffset
            - offsetof(MailItem, content),
        &gather, sizeof(gather));
    add(kGameMaster, "Thank you", "The game master", "Your report has helped us.");
}

MailItem& Mails::add(int kind, std::string_view title, std::string_view sender, std::string_view content)
{
    const int id = mails.empty() ? 1 : mails.begin()->first + 1;
    MailItem& mail = mails[id] = { .mailId = id, .kind = kind, .sendTime = player.now() };
    setField(mail.title, title);
    setField(mail.sender, sender);
    setField(mail.content, content);
    return mail;
}

void Mails::sendKind(int kind)
{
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
    std::ranges::fill(player.tips.unreadMails, 0);
    for (const auto& [id, mail] : mails)
        if (mail.mailState == 0 && mail.kind < kGameMaster)
            ++player.tips.unreadMails[mail.kind];
    player.sendTips();
}

void Mails::read(const Request& request)
{
    const auto found = mails.find(request.word(1));
    if (found == mails.end())
        return;
    MailItem& mail = found->second;
    if (mail.attachType[0] == 0) // else it stays until the things are taken
        mail.mailState = 1;
    player.send(S2CReadMail { .mail = mail });
    countUnread();
}

std::vector<AwardTriple> Mails::takeOut(MailItem& mail)
{
    std::vector<AwardTriple> things;
    for (int i = 0; i < 3; ++i)
        if (mail.mailState == 0 && mail.attachType[i] > 0)
            things.push_back({ mail.attachType[i], mail.attachId[i], mail.attachCount[i] });
    mail.mailState = 1;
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
    std::copy(std::begin(asked.mailIds), std::end(asked.mailIds), answer.mailIds);
    for (const int id : asked.mailIds)
        if (const auto found = mails.find(id); found != mails.end() && found->second.kind == asked.kind)
            mails.erase(found);
    player.send(answer);
    countUnread();
}

/// To the camp or the guild, and so to the player as well.
void Mails::write(const Request& request)
{
    const auto asked = request.as<RequestSendGroupMail>();
    if (fieldText(asked.title).empty())
        return refuse(request);
    add(kCountry, fieldText(asked.title), fieldText(player.role.name), fieldText(asked.content));
    accept(request);
    countUnread();
}

} // namespace sample
