#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// Friends who came to the game by the player's code.
struct Invitations : Feature {
    using Feature::Feature;

    void bindCode(const Request& request);
    void sendList(const Request&) { player.send(invitation); }
    void receiveAward(const Request& request);
    void sendRoles(const Request&);

    S2CInvitation invitation { .invitedCount = 3 };
};

static constexpr Answer<Invitations> kAnswers[] = {
    { 200, &Invitations::bindCode },
    { 201, &Invitations::sendList },
    { 202, &Invitations::receiveAward },
    { 203, &Invitations::sendRoles },
};
static const RegisterFeature<Invitations> kRegistration(kAnswers);

void Invitations::bindCode(const Request& request)
{
    const Person* inviter = findPerson(request.word(1));
    S2CInviteCodeBind answer { .result = inviter ? 0 : 1, .inviterId = request.word(1) };
    if (inviter) {
        setField(answer.inviterName, inviter->name);
        setField(invitation.inviterName, inviter->name);
        invitation.inviterId = inviter->id;
    }
    player.send(answer);
}

void Invitations::receiveAward(const Request& request)
{
    const int index = request.word(1);
    S2CCommonAwardResult answer { .id = 188, .requestId = request.id(), .result = 1, .value = index };
    if (index >= 0 && index < static_cast<int>(std::size(invitation.awardStates)) && !invitation.awardStates[index]) {
        invitation.awardStates[index] = 1;
        player.earn(1, 50);
        answer.result = 0;
        answer.awards = { { 1 }, { 1 }, { 50 } };
    }
    player.send(answer);
    player.send(invitation);
}

void Invitations::sendRoles(const Request&)
{
    std::vector<InvitedRole> roles;
    for (const Person& person : std::span(kPeople).first(3)) {
        roles.push_back({ .playerId = person.id,
            .portraitId = person.portrait,
            .level = person.level,
            .peerage = person.peerage,
            .fighting = person.fighting });
        setField(roles.back().name, person.name);
    }
    player.sendList(189, roles);
}

} // namespace sample
