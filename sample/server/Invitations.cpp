/*
 * Answers the requests about inviting friends: binding an inviter's code, sending the state,
 * paying out awards and listing the invited. One invitation record holds the state that the
 * methods share. bindCode fills in the inviter, receiveAward marks the rows already taken, and
 * isDue reads both, with the player's peerage, to decide on an award. kAnswers ties request
 * numbers to methods and is handed over through kRegistration.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Protocol/InvitationRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// Friends who came to the game by the player's code.
struct Invitations : Feature {
    explicit Invitations(Player& owner);

    void bindCode(const Request& request);
    void sendList(const Request&) { player.send(invitation); }
    void receiveAward(const Request& request);
    void sendRoles(const Request&);

    bool isDue(const InvitationConfig& row) const;

    S2CInvitation invitation {};
};

/// The one player whose id is long enough for a code.
static constexpr int kInviterId = 80'004'711;
static constexpr const char* kInviterName = "Hedda Rowan";

static constexpr Answer<Invitations> kAnswers[] = {
    { 200, &Invitations::bindCode },
    { 201, &Invitations::sendList },
    { 202, &Invitations::receiveAward },
    { 203, &Invitations::sendRoles },
};
static const RegisterFeature<Invitations> kRegistration(kAnswers);

Invitations::Invitations(Player& owner)
    : Feature(owner)
{
    // sendRoles takes this many people from the front of kPeople, so the number must not exceed
    // the length of that table.
    invitation.invitedCount = player.isVeteran ? 3 : 0;
}

void Invitations::bindCode(const Request& request)
{
    // These values go out as numbers in the answer, from 0 for bound to 3 for unknown, so their
    // order matters.
    enum Result { kBound, kBoundBefore, kOwnCode, kUnknownCode };
    const int code = request.word(1);
    S2CInviteCodeBind answer { .result = kBound, .inviterId = code };
    // Tested first, so a second attempt gets kBoundBefore whatever its code is, and the inviter
    // already stored stays.
    if (invitation.inviterId != 0)
        answer.result = kBoundBefore;
    else if (code != kInviterId)
        answer.result = code == player.role.playerId ? kOwnCode : kUnknownCode;
    if (answer.result == kBound) {
        setField(answer.inviterName, kInviterName);
        setField(invitation.inviterName, kInviterName);
        invitation.inviterId = code;
    }
    player.send(answer);
}

bool Invitations::isDue(const InvitationConfig& row) const
{
    // The row's id doubles as the index into awardStates, so its range is tested before the state
    // is read. A state other than 0 means taken.
    if (row.id < 0 || row.id >= std::ssize(invitation.awardStates) || invitation.awardStates[row.id] != 0)
        return false;
    // Row 0 is earned by having bound a code. The others need both conditions: with count 3 and
    // peerage 2, three invited at peerage 1 are not enough.
    return row.id == 0 ? invitation.inviterId != 0
                       : invitation.invitedCount >= row.count && player.attributes.peerage >= row.peerage;
}

void Invitations::receiveAward(const Request& request)
{
    const std::vector<InvitationConfig> rows = readTable<InvitationConfig>();
    // Starts as a failure, so an unknown row or one not due is still answered, with result 1 and
    // no awards.
    S2CCommonAwardResult answer { .id = 188, .requestId = request.id(), .result = 1, .value = request.word(1) };
    if (const InvitationConfig* row = findRow(rows, request.word(1)); row && isDue(*row)) {
        const Goods awards { { row->awardType, row->awardParam, row->awardCount } };
        // From here on isDue rejects this row, so it pays only once.
        invitation.awardStates[row->id] = 1;
        player.give(awards);
        answer.result = 0;
        answer.awards = slotsOf(awards);
    }
    player.send(answer);
}

void Invitations::sendRoles(const Request&)
{
    std::vector<InvitedRole> roles;
    for (const Person& person : std::span(kPeople).first(static_cast<size_t>(invitation.invitedCount))) {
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
