#include "Game/Data/GuildTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<GuildLevelConfig, GuildPacketConfig, GuildLogConfig, GuildTechMainConfig,
    GuildTechEntryConfig, GuildTechLevelConfig, GuildGiftTypeConfig, GuildAwardConfig, GuildSignConfig, GuildTaskConfig>
    kRegistered;

static constexpr Column<GuildLevelConfig> kGuildLevelColumns[] = {
    { "Level", &GuildLevelConfig::id },
    { "Stage", &GuildLevelConfig::stage },
    { "Consume", &GuildLevelConfig::consume },
    { "MemberSize", &GuildLevelConfig::memberSize },
    { "StageName", &GuildLevelConfig::stageName },
};

void GuildLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildLevelColumns, *csv, row); }

static constexpr Column<GuildPacketConfig> kGuildPacketColumns[] = {
    { "PacketsType", &GuildPacketConfig::id },
    { "TotalCount", &GuildPacketConfig::totalCount },
    { "GiftType", &GuildPacketConfig::giftType },
    { "GiftParam", &GuildPacketConfig::giftParam },
    { "GiftAmount", &GuildPacketConfig::giftAmount },
    { "ConsumeType", &GuildPacketConfig::consumeType },
    { "ConsumeParam", &GuildPacketConfig::consumeParam },
    { "ConsumeCount", &GuildPacketConfig::consumeCount },
    { "Prestige", &GuildPacketConfig::prestige },
    { "Condition", &GuildPacketConfig::condition },
    { "Name", &GuildPacketConfig::name },
    { "Icon", &GuildPacketConfig::icon },
};

void GuildPacketConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildPacketColumns, *csv, row); }

static constexpr Column<GuildLogConfig> kGuildLogColumns[] = {
    { "Type", &GuildLogConfig::id },
    { "Template", &GuildLogConfig::templateText },
};

void GuildLogConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildLogColumns, *csv, row); }

static constexpr Column<GuildTechMainConfig> kGuildTechMainColumns[] = {
    { "Level", &GuildTechMainConfig::id },
    { "Name", &GuildTechMainConfig::name },
    { "Consume", &GuildTechMainConfig::consume },
    { "MemberLimit", &GuildTechMainConfig::memberLimit },
};

void GuildTechMainConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuildTechMainColumns, *csv, row);
}

static constexpr Column<GuildTechEntryConfig> kGuildTechEntryColumns[] = {
    { "Type", &GuildTechEntryConfig::id },
    { "Name", &GuildTechEntryConfig::name },
    { "Desc", &GuildTechEntryConfig::desc },
    { "Datatype", &GuildTechEntryConfig::datatype, -1 },
    { "Symbol", &GuildTechEntryConfig::symbol },
    { "Icon", &GuildTechEntryConfig::icon, "image/icon/%s.png" },
};

void GuildTechEntryConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuildTechEntryColumns, *csv, row);
}

static constexpr Column<GuildTechLevelConfig> kGuildTechLevelColumns[] = {
    { "TechID", &GuildTechLevelConfig::techID },
    { "Name", &GuildTechLevelConfig::name },
    { "TechType", &GuildTechLevelConfig::techType },
    { "Level", &GuildTechLevelConfig::level },
    { "LevelPoint", &GuildTechLevelConfig::levelPoint },
    { "OpenLevel", &GuildTechLevelConfig::openLevel },
    { "ConsumeParam1", &GuildTechLevelConfig::consumeParam1 },
    { "ConsumeCount1", &GuildTechLevelConfig::consumeCount1 },
    { "ConsumeParam2", &GuildTechLevelConfig::consumeParam2 },
    { "ConsumeCount2", &GuildTechLevelConfig::consumeCount2 },
    { "ReceiveMerit", &GuildTechLevelConfig::receiveMerit },
    { "ReceivePrestige", &GuildTechLevelConfig::receivePrestige },
    { "ReceivePoint", &GuildTechLevelConfig::receivePoint },
    { "Value1", &GuildTechLevelConfig::value1 },
    { "Value2", &GuildTechLevelConfig::value2 },
    { "ResearchTime", &GuildTechLevelConfig::researchTime },
};

void GuildTechLevelConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuildTechLevelColumns, *csv, row);
    id = techType + level * 10'000;
}

static constexpr Column<GuildGiftTypeConfig> kGuildGiftTypeColumns[] = {
    { "Type", &GuildGiftTypeConfig::id },
    { "Genre", &GuildGiftTypeConfig::genre },
    { "Level", &GuildGiftTypeConfig::level },
    { "Name", &GuildGiftTypeConfig::name },
    { "Desc", &GuildGiftTypeConfig::desc },
    { "Unit", &GuildGiftTypeConfig::unit },
    { "Icon", &GuildGiftTypeConfig::icon },
};

void GuildGiftTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuildGiftTypeColumns, *csv, row);
}

static constexpr Column<GuildAwardConfig> kGuildAwardColumns[] = {
    { "BoxType", &GuildAwardConfig::id },
    { "Name", &GuildAwardConfig::name },
    series<&GuildAwardConfig::awardType>("AwardType%d"),
    series<&GuildAwardConfig::awardParam>("AwardParam%d"),
    series<&GuildAwardConfig::awardCount>("AwardCount%d"),
};

void GuildAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildAwardColumns, *csv, row); }

static constexpr Column<GuildSignConfig> kGuildSignColumns[] = {
    { "SignID", &GuildSignConfig::id },
    { "Day1", &GuildSignConfig::day1 },
    { "Day2", &GuildSignConfig::day2 },
    { "AwardBox", &GuildSignConfig::awardBox },
};

void GuildSignConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildSignColumns, *csv, row); }

static constexpr Column<GuildTaskConfig> kGuildTaskColumns[] = {
    { "Type", &GuildTaskConfig::id, -1 },
    { "Name", &GuildTaskConfig::name },
    { "Desc", &GuildTaskConfig::desc },
    { "Icon", &GuildTaskConfig::icon, "image/icon/%s.png" },
    series<&GuildTaskConfig::number>("Number%d"),
    series<&GuildTaskConfig::awardID>("AwardID%d"),
    series<&GuildTaskConfig::awardBox>("AwardBox%d"),
};

void GuildTaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuildTaskColumns, *csv, row); }
