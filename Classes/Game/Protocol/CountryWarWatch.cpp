/*
 * Lets the player watch battles of others: it sends the requests, prepares the battle stage and
 * passes on what the server reports. A request to enter also sets the battle and watcher type,
 * which the stage relies on. The layout record tells which side is watched, and the deployment and
 * watcher records are sorted into own and other side by it, so it has to arrive before them.
 * Treasure boxes are held by id from drop to removal. The last part turns invitations and
 * robberies into notices for the map's screen.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/CountryWarStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/NoticeRecords.h"
#include "Game/Runtime/Post.h"

// --- Requests ---

/// What the player watches; the battle stage enters by it.
enum WatcherType { kWatchSlot = 0, kWatchConvoy = 1, kWatchTransfer = 2, kWatchGathering = 3 };

static void setWatching(WatcherType type)
{
    // These values belong together. The protect flag must be cleared here because
    // processCountryWatchHeroDeloy leaves the battle type alone while it is set.
    user().setCurrentBattleType(kWatchedBattle);
    user().setWatcherType(type);
    user().setIsCaptureProtect(false); // a defence that was refused
}

void CountryWarProcessor::requestWatcherEnterCaptureBattle(int cityId, int slotId)
{
    sendWords(143, cityId, slotId);
    setWatching(kWatchSlot);
}

void CountryWarProcessor::requestWatcherEnterConvoyBattle(int convoyId)
{
    setWatching(kWatchConvoy);
    sendWords(144, convoyId);
}

void CountryWarProcessor::requestWatcherEnterTransferBattle(int transferId)
{
    setWatching(kWatchTransfer);
    sendWords(145, transferId);
}

void CountryWarProcessor::requestWatcherEnterGatherBattle(int gatherId)
{
    setWatching(kWatchGathering);
    sendWords(146, gatherId);
}

void CountryWarProcessor::requestWatcherEnterEcanmpBattle(int encampId)
{
    sendWords(431, encampId);
    // A camp battle is watched as a slot, like a city battle; only the request differs.
    setWatching(kWatchSlot);
}

void CountryWarProcessor::requestWatcherEnterBattleReady() { sendWords(148, 0); }

void CountryWarProcessor::requestWatcherLeaveBattle() { sendWords(149, 0); }

void CountryWarProcessor::requestWatcherInspire() { sendWords(150, 0); }

void CountryWarProcessor::requestWatcherBattleSupport() { sendWords(151, 0); }

void CountryWarProcessor::requestWatcherTreasureBoxPick(int boxId) { sendWords(152, boxId); }

void CountryWarProcessor::requestInviteWatcher() { sendWords(153, 0); }

void CountryWarProcessor::clearWatchStates()
{
    // Both watcher lists and the boxes are emptied. The layout is not touched and holds until the
    // next one arrives.
    ownWatchers = otherWatchers = {};
    treasureBoxes.clear();
}

void CountryWarProcessor::processCountryWatchReady(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CCommonResult>(record, length);
    if (!answer)
        return;
    // Result 0 means the battle can go on, and listeners are told. Any other result leads back to
    // the previous stage.
    if (answer->result == 0)
        return post(kBattleDeployed);
    GameManager& game = *GameManager::getInstance();
    const int map = isOnVersusMap() ? kVersusStage : kCountryWarStage;
    // The cast gives null if that stage is missing or is no MapStage, and the setting is then
    // skipped. It has to be made before the stage is loaded below.
    if (auto* stage = dynamic_cast<MapStage*>(game.getStage(map)))
        stage->setRevertStack(false, true);
    game.loadStage(game.getPrevStage());
}

// --- The battle. Its records have no fixed length: what they lack is zero, or is not there. ---

void CountryWarProcessor::processCountryWatchBattleLayout(unsigned, const void* record, unsigned length)
{
    watchLayout = copyHead<S2CWatchLayout>(record, length);
    // Only a watchSide of 1 mirrors the field; 0 and 2 leave it as it is, which fits isOwnSide,
    // where 2 counts side 0 as the own one. Both values are set before listeners are told.
    battle().mirrorSide = watchLayout.watchSide == 1 ? 1 : 0;
    post(kWatchLayoutArrived);
}

void CountryWarProcessor::processCountryWatchOnlineState(unsigned, const void* record, unsigned length)
{
    const auto arrived = copyHead<S2CWatchOnline>(record, length);
    // Only the online flags are taken over; the rest of the layout stays.
    std::copy(std::begin(arrived.isOnline), std::end(arrived.isOnline), watchLayout.isOnline);
    post(kWatchOnlineChanged, &arrived);
    showMessageWarn(1145);
}

/// Who only watches sees the first side as the own one.
bool CountryWarProcessor::isOwnSide(int side) const
{
    // With a watchSide of 0 or 1 the side of the same number is the own one. With 2, side 0 is own
    // and side 1 is not.
    return side == watchLayout.watchSide || (side == 0 && watchLayout.watchSide == 2);
}

void CountryWarProcessor::processCountryWatchHeroDeloy(unsigned, const void* record, unsigned length)
{
    std::vector<DeployHeroItem> troops;
    if (!copyEntries(record, length, troops, { offsetof(S2CWatchDeploy, count), sizeof(S2CWatchDeploy), true }))
        return;
    // While the protect flag is set the battle type is kept, so a defence is not turned into a
    // watched battle.
    if (!user().getIsCaptureProtect())
        user().setCurrentBattleType(kWatchedBattle); // he may have opened a formation since he asked
    // The head may be read directly because copyEntries has accepted the record by then. The raw
    // side is passed on beside the answer of isOwnSide.
    const int side = static_cast<const S2CWatchDeploy*>(record)->side;
    battle().placeSide(isOwnSide(side), side, troops);
}

void CountryWarProcessor::processCountryWatchTroopCoummands(unsigned, const void* record, unsigned length)
{
    std::vector<S2CTroopCommand> commands;
    // Commands are handed over as one batch, or not at all if the record is refused.
    if (copyEntries(record, length, commands, { .isLoose = true }))
        battle().processTroopCommands(commands);
}

// --- Those who watch ---

void CountryWarProcessor::processCountryWatchRootersList(unsigned, const void* record, unsigned length)
{
    // The entries start at the roles member inside the struct, not after its end as in the
    // deployment record, so the head stops at that offset.
    static constexpr CountedRecord kLayout { offsetof(S2CCountryWatcherRoleList, roleCount),
        offsetof(S2CCountryWatcherRoleList, roles), true };
    // Read into a local array first, because the list that gets them depends on the side, which is
    // known only once the record is accepted.
    WatcherRole roles[5];
    const std::optional<int> count = copyEntries<WatcherRole>(record, length, roles, kLayout);
    if (!count)
        return;
    // Only fields before the roles are read through this reference, as a loose record may be
    // shorter than the whole struct. The number of roles comes from the copy, not from the head,
    // so it matches what was really taken.
    const auto& head = *static_cast<const S2CCountryWatcherRoleList*>(record);
    S2CCountryWatcherRoleList& list = isOwnSide(head.side) ? ownWatchers : otherWatchers;
    list.inspireCount = head.inspireCount;
    list.attackBonus = head.attackBonus;
    list.roleCount = *count;
    std::copy(std::begin(roles), std::end(roles), list.roles);
    post(kWatchersChanged);
}

void CountryWarProcessor::processCountryWatchInspireNotify(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readHead<S2CCountryWatcherInspireNotify>(record, length))
        post(kWatcherInspired, arrived);
}

// --- Treasure boxes ---

static auto findBox(std::vector<S2CTreasureBox>& boxes, int boxId)
{
    // Gives the end iterator if no box has this id. The result is good only until the vector
    // changes.
    return std::find_if(boxes.begin(), boxes.end(), [boxId](const S2CTreasureBox& box) { return box.boxId == boxId; });
}

void CountryWarProcessor::processCountryWatchTreasureBoxDrop(unsigned, const void* record, unsigned length)
{
    const auto* box = readRecord<S2CTreasureBox>(record, length);
    // A box id that is already held is ignored, so a repeated drop adds no second box and posts
    // nothing.
    if (!box || findBox(treasureBoxes, box->boxId) != treasureBoxes.end())
        return;
    treasureBoxes.push_back(*box);
    const int boxId = box->boxId;
    post(kTreasureBoxDropped, &boxId);
}

void CountryWarProcessor::processCountryWatchTreasureBoxFlush(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CTreasureBox>(record, length);
    if (!change)
        return;
    const auto box = findBox(treasureBoxes, change->boxId);
    if (box == treasureBoxes.end())
        return;
    // Only the count changes; the other fields stay as they were at the drop.
    box->count = change->count;
    const int boxId = box->boxId;
    post(kTreasureBoxChanged, &boxId);
}

void CountryWarProcessor::processCountryWatchTreasureBoxRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CTreasureBox>(record, length);
    if (!gone || findBox(treasureBoxes, gone->boxId) == treasureBoxes.end())
        return;
    const int boxId = gone->boxId;
    post(kTreasureBoxRemoved, &boxId); // who listens still finds the box
    // Searches again by id instead of reusing an iterator from before the post, since one would no
    // longer be valid if a listener had changed the vector.
    std::erase_if(treasureBoxes, [boxId](const S2CTreasureBox& box) { return box.boxId == boxId; });
}

void CountryWarProcessor::processCountryWatchTreasureBoxAward(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CTreasureBoxAward>(record, length);
    if (!arrived)
        return;
    // Copied before the post, so what is added to the reward does not depend on the record once
    // listeners have run. They are told before the reward contains the award.
    const AwardExtEntry award = arrived->award;
    post(kTreasureBoxAwarded, arrived);
    battle().reward.add(award);
}

// --- Notices on the map's screen ---

static void sendNotice(ConfirmNoticeEvent notice, const char (&name)[32])
{
    // The parameter is a reference to an array of exactly 32 characters, so the compiler rejects
    // names of another size. All 32 are copied, whatever the text's length, and playerName must
    // have room for them.
    std::copy(std::begin(name), std::end(name), notice.playerName);
    post(kConfirmNotice, &notice);
}

void CountryWarProcessor::processWatcherInvateNotify(unsigned, const void* record, unsigned length)
{
    // The slot travels in secondValue, the field that the robbery notices fill with a value of
    // their own. What tells the notices apart is kind.
    if (const auto* invited = readHead<S2CWatchInvitation>(record, length))
        sendNotice({ .kind = 5,
                       .subKind = invited->subKind,
                       .battleId = invited->battleId,
                       .targetId = invited->cityId,
                       .secondValue = invited->slotId,
                       .ownerId = invited->ownerId,
                       .stageType = invited->stageType },
            invited->name);
}

void CountryWarProcessor::processBattleRobNotifyMaster(unsigned, const void* record, unsigned length)
{
    const auto* robbed = readRecord<S2CRobNotice>(record, length);
    if (!robbed)
        return;
    // Maps the kind of battle to the kind of notice: a robbed convoy gives 1, a transfer 3, a
    // gathering 4 and a camp 7. Any other battle gives 0, and no notice is sent.
    const int kind = robbed->battleKind == kConvoyBattle ? 1
        : robbed->battleKind == kTransferBattle          ? 3
        : robbed->battleKind == kGatherBattle            ? 4
        : robbed->battleKind == kEncampBattle            ? 7
                                                         : 0;
    if (kind != 0)
        sendNotice({ .kind = kind, .targetId = robbed->targetId, .secondValue = robbed->secondValue }, robbed->name);
}

void CountryWarProcessor::processBattleRobNotifyRobber(unsigned, const void* record, unsigned length)
{
    const auto* robbed = readRecord<S2CRobNotice>(record, length);
    // The robber is told about convoys only, with kind 2, where the owner of the same convoy gets
    // kind 1.
    if (robbed && robbed->battleKind == kConvoyBattle)
        sendNotice({ .kind = 2, .targetId = robbed->targetId, .secondValue = robbed->secondValue }, robbed->name);
}
