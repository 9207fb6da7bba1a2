/*
 * Fills the rows of the peerage tables: ranks with their attributes, salaries, awards and tasks,
 * and the portraits. Every parseFromCSV passes its own constexpr column list to readColumns, so a
 * change to a table is made in the list and in the struct, not in the parsing code. Several tables
 * take Level as their id, so one rank number finds the matching row in each of them. The compiler
 * checks the member pointers but not the header strings, which must agree with the table.
 */
#include "Game/Data/PeerageTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Takes in all nine row types of the peerage. A further table needs its struct named here as well
// as a column list below.
static const ConfigClasses<PeerageConfig, PeerageAttributeConfig, PeerageAttributeTypeConfig, PeeragePortraitConfig,
    PeerageSalaryConfig, PeerageTaskConfig, PeerageTaskTypeConfig, PeerageUpAwardConfig, PeerageSpeedPlusConfig>
    kRegistered;

// The pattern for Icon adds a folder but no extension, so the cell has to bring its own: "a.png"
// becomes "nation/a.png". TroopCount%d fills the two elements of troopCount.
static constexpr Column<PeerageConfig> kPeerageColumns[] = {
    { "Level", &PeerageConfig::id },
    { "Name", &PeerageConfig::name },
    { "GroupCount", &PeerageConfig::groupCount },
    series<&PeerageConfig::troopCount>("TroopCount%d"),
    { "Icon", &PeerageConfig::icon, "nation/%s" },
};

void PeerageConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPeerageColumns, *csv, row); }

// The two series are read independently, so a type and its value meet only through the same number
// in their headers.
static constexpr Column<PeerageAttributeConfig> kPeerageAttributeColumns[] = {
    { "Level", &PeerageAttributeConfig::id },
    { "Name", &PeerageAttributeConfig::name },
    series<&PeerageAttributeConfig::attriType>("AttriType%d"),
    series<&PeerageAttributeConfig::attriValue>("AttriValue%d"),
};

void PeerageAttributeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageAttributeColumns, *csv, row);
}

static constexpr Column<PeerageAttributeTypeConfig> kPeerageAttributeTypeColumns[] = {
    { "Type", &PeerageAttributeTypeConfig::id },
    { "Name", &PeerageAttributeTypeConfig::name },
    { "Desc", &PeerageAttributeTypeConfig::desc },
};

void PeerageAttributeTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageAttributeTypeColumns, *csv, row);
}

// One Icon cell gives four file names that differ in the last letter: "p1" becomes
// "image/player/p1_Icon_F.png" and likewise Y, H and R. The bare cell is not kept, so code that
// needs a portrait's file uses one of the four members.
static constexpr Column<PeeragePortraitConfig> kPeeragePortraitColumns[] = {
    { "Type", &PeeragePortraitConfig::id },
    { "Name", &PeeragePortraitConfig::name },
    { "Peerage", &PeeragePortraitConfig::peerage },
    { "Change", &PeeragePortraitConfig::change },
    { "Icon", &PeeragePortraitConfig::iconF, "image/player/%s_Icon_F.png" },
    { "Icon", &PeeragePortraitConfig::iconY, "image/player/%s_Icon_Y.png" },
    { "Icon", &PeeragePortraitConfig::iconH, "image/player/%s_Icon_H.png" },
    { "Icon", &PeeragePortraitConfig::iconR, "image/player/%s_Icon_R.png" },
};

void PeeragePortraitConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeeragePortraitColumns, *csv, row);
}

static constexpr Column<PeerageSalaryConfig> kPeerageSalaryColumns[] = {
    { "Level", &PeerageSalaryConfig::id },
    { "Name", &PeerageSalaryConfig::name },
    series<&PeerageSalaryConfig::awardType>("AwardType%d"),
    series<&PeerageSalaryConfig::awardParam>("AwardParam%d"),
    series<&PeerageSalaryConfig::awardCount>("AwardCount%d"),
};

void PeerageSalaryConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageSalaryColumns, *csv, row);
}

// TaskType is shifted to count from 0, while the table of task types reads its Type without a
// shift. A cell of 1 thus becomes taskType 0 here but id 1 there, which matters when one is used
// to look up the other. Param1 and Param2 are separate members and so are not read as a series.
static constexpr Column<PeerageTaskConfig> kPeerageTaskColumns[] = {
    { "TaskID", &PeerageTaskConfig::id },
    { "Name", &PeerageTaskConfig::name },
    { "Desc", &PeerageTaskConfig::desc },
    { "Peerage", &PeerageTaskConfig::peerage },
    { "TaskType", &PeerageTaskConfig::taskType, -1 },
    { "Target", &PeerageTaskConfig::target },
    { "Param1", &PeerageTaskConfig::param1 },
    { "Param2", &PeerageTaskConfig::param2 },
    { "Order", &PeerageTaskConfig::order },
    { "Ranking", &PeerageTaskConfig::ranking },
    { "RoleExp", &PeerageTaskConfig::roleExp },
    series<&PeerageTaskConfig::awardType>("AwardType%d"),
    series<&PeerageTaskConfig::awardParam>("AwardParam%d"),
    series<&PeerageTaskConfig::awardCount>("AwardCount%d"),
};

void PeerageTaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPeerageTaskColumns, *csv, row); }

static constexpr Column<PeerageTaskTypeConfig> kPeerageTaskTypeColumns[] = {
    { "Type", &PeerageTaskTypeConfig::id },
    { "Name", &PeerageTaskTypeConfig::name },
    { "Desc", &PeerageTaskTypeConfig::desc },
    { "GuideID", &PeerageTaskTypeConfig::guideID },
};

void PeerageTaskTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageTaskTypeColumns, *csv, row);
}

// Reads the same three award series as the salary table, also into arrays of five; the two differ
// in that this one has a Desc.
static constexpr Column<PeerageUpAwardConfig> kPeerageUpAwardColumns[] = {
    { "Level", &PeerageUpAwardConfig::id },
    { "Name", &PeerageUpAwardConfig::name },
    { "Desc", &PeerageUpAwardConfig::desc },
    series<&PeerageUpAwardConfig::awardType>("AwardType%d"),
    series<&PeerageUpAwardConfig::awardParam>("AwardParam%d"),
    series<&PeerageUpAwardConfig::awardCount>("AwardCount%d"),
};

void PeerageUpAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageUpAwardColumns, *csv, row);
}

// The header speedPlus starts with a small letter, unlike the others in this file. It is the name
// looked for in the table, so don't change it here alone to match the rest.
static constexpr Column<PeerageSpeedPlusConfig> kPeerageSpeedPlusColumns[] = {
    { "Level", &PeerageSpeedPlusConfig::id },
    { "Name", &PeerageSpeedPlusConfig::name },
    { "speedPlus", &PeerageSpeedPlusConfig::speedPlus },
};

void PeerageSpeedPlusConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageSpeedPlusColumns, *csv, row);
}
