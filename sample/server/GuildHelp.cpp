#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// The works with which the guild's members help each other.
struct GuildHelp : Feature {
    explicit GuildHelp(Player& owner);
    void enter() override { tellCount(); }
    void tick() override;

    void ask(const Request& request) { player.works.askForHelp(request.word(1)) ? accept(request) : refuse(request); }
    void sendWorks(const Request&) { player.sendList(248, works); }
    void help(const Request& request);
    void tellCount() { player.sendWords(247, works.size()); }

    std::vector<GuildWorkEntry> works; // of others, which the player has not helped yet
};

static constexpr Answer<GuildHelp> kAnswers[] = {
    { 273, &GuildHelp::ask },
    { 274, &GuildHelp::sendWorks },
    { 275, &GuildHelp::help },
    { 276, &GuildHelp::help },
};
static const RegisterFeature<GuildHelp> kRegistration(kAnswers);

GuildHelp::GuildHelp(Player& owner)
    : Feature(owner)
{
    for (int i = 0; player.isVeteran && i < 3; ++i) {
        const bool isResearch = i == 1;
        works.push_back({ .workId = i + 1,
            .kind = isResearch,
            .buildingType = isResearch ? 0 : 1 + i,
            .subjectId = isResearch,
            .targetLevel = 7 - i,
            .ownerPortrait = kPeople[i].portrait,
            .start = player.now() - 60,
            .duration = 3600,
            .isHelpAsked = 1,
            .helpsReceived = 2 + i * 2,
            .helpsAllowed = 10,
            .helpSeconds = 60 * (2 + i * 2) });
        setField(works.back().ownerName, kPeople[i].name);
    }
}

/// The works are those of the sample account's first guild, and stay behind when he leaves it.
void GuildHelp::tick()
{
    static constexpr int kFirstGuild = 1;
    if (works.empty() || player.attributes.guildId == kFirstGuild)
        return;
    works.clear();
    tellCount();
}

/// One work, or all of them; each pays a point of prestige and a few coins of the guild.
void GuildHelp::help(const Request& request)
{
    const size_t helped = std::erase_if(works,
        [&request](const GuildWorkEntry& work) { return request.id() == 276 || work.workId == request.word(1); });
    player.earn(kPrestige, static_cast<int>(helped));
    player.earn(kGuildCoins, 10 * static_cast<int>(helped));
    accept(request);
    tellCount();
    sendWorks(request);
}

} // namespace sample
