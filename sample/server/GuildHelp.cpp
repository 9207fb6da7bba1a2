#include "sample/server/Calendar.h"
#include "sample/server/People.h"

namespace sample {

/// The works with which the guild's members help each other.
struct GuildHelp : Feature {
    using Feature::Feature;
    void enter() override;
    void tick() override;

    void ask(const Request& request) { player.works.askForHelp(request.word(1)) ? accept(request) : refuse(request); }
    void sendWorks(const Request&) { player.sendList(248, works); }
    void help(const Request& request);
    void gather();
    void tellCount() { player.sendWords(247, works.size()); }

    std::vector<GuildWorkEntry> works; // of others, which the player has not helped yet
    int askingGuild = -1; // whose members they are
    DayWatch days { player };
};

static constexpr Answer<GuildHelp> kAnswers[] = {
    { 273, &GuildHelp::ask },
    { 274, &GuildHelp::sendWorks },
    { 275, &GuildHelp::help },
    { 276, &GuildHelp::help },
};
static const RegisterFeature<GuildHelp> kRegistration(kAnswers);

void GuildHelp::enter()
{
    if (askingGuild < 0)
        gather();
    tellCount();
}

/// The first members of his guild ask, one of them for a research.
void GuildHelp::gather()
{
    static constexpr int kMostWorks = 3;
    works.clear();
    askingGuild = player.attributes.guildId;
    for (const Person* person : peopleOf(player.role.camp)) {
        const int i = static_cast<int>(works.size());
        if (askingGuild == 0 || i == kMostWorks)
            return;
        if (guildPlaceOf(player, person->id).guildId != askingGuild)
            continue;
        const bool isResearch = i == 1;
        works.push_back({ .workId = i + 1,
            .kind = isResearch,
            .buildingType = isResearch ? 0 : 1 + i,
            .subjectId = isResearch,
            .targetLevel = 7 - i,
            .ownerPortrait = person->portrait,
            .start = player.now() - 60,
            .duration = 3600,
            .isHelpAsked = 1,
            .helpsReceived = 2 + i * 2,
            .helpsAllowed = 10,
            .helpSeconds = 60 * (2 + i * 2) });
        setField(works.back().ownerName, person->name);
    }
}

/// The members ask anew each day. Their works stay behind when he leaves them.
void GuildHelp::tick()
{
    if (days.countNewDays(player) > 0)
        gather();
    else if (!works.empty() && player.attributes.guildId != askingGuild)
        works.clear();
    else
        return;
    tellCount();
}

/// One work, or all of them; each pays a point of prestige and a few coins of the guild.
void GuildHelp::help(const Request& request)
{
    const size_t helped = std::erase_if(works,
        [&request](const GuildWorkEntry& work) { return request.id() == 276 || work.workId == request.word(1); });
    player.earn(kPrestige, static_cast<int>(helped));
    player.give(money(kGuildCoins, 10 * static_cast<int>(helped)));
    accept(request);
    tellCount();
    sendWorks(request);
}

} // namespace sample
