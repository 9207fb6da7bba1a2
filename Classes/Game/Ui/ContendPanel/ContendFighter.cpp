/*
 * Copies one side of the contest's player record into that side's widgets.
 */
#include "Game/Ui/ContendPanel/ContendFighter.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/VersusTables.h"
#include "Game/Protocol/ContendRecords.h"
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"
#include "Game/Ui/Screen.h"

void ContendFighter::show(const S2CContendPlayers& players, int side) const
{
    // Each field of the record is an array by side, so the same index must be used throughout, or
    // the two players get mixed. It has to be 0 or 1, like the index of kLetters.
    cell->bindData(players.playerIds[side], engine::fieldText(players.names[side]), players.portraits[side],
        players.peerages[side], players.contestLevels[side]);
    setText(txtCamp, campName(players.camps[side]));
    // Empty without a row: not the words of who stood here before.
    setText(txtOfficial, nameOfRow<OfficialTypeConfig>(players.officialTypes[side]));
    setText(fntLevel, nameOfRow<ContendLevelConfig>(players.contestLevels[side]));
}
