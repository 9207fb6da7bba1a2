/*
 * Loads texts, sounds, name parts, loading screens, tips, camp speeches and emoji from CSV rows.
 * Most of it is column tables passed to readColumns(), but two records need a step after that:
 * StringFormatConfig numbers itself and is found by its key, and LoadingConfig joins chapter and
 * stage into an id. StringFormatConfig also serves two tables, which share its parser and its
 * counter.
 */
#include "Game/Data/TextTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<StringFormatConfig, SoundConfig, RandNameConfig, LoadingConfig, GameTipsConfig, ForceConfig,
    EmojiConfig>
    kRegistered;
// Registers the class a second time, under a genre other than its own kGenre, so that texts and
// formats are two tables with one record type.
static const ConfigClasses<StringFormatConfig> kRegisteredFormatString(kGenreFormatString);

static constexpr Column<StringFormatConfig> kStringFormatColumns[] = {
    { "Key", &StringFormatConfig::key },
    { "String", &StringFormatConfig::string },
};

void StringFormatConfig::parseFromCSV(CSVParser* csv, int row)
{
    // Rows of both tables pass through here, so ids differ across the two but depend on the order
    // of loading: after 500 texts the formats would start at 501. The count also goes on at a
    // reload, so an id is no lasting name for a text; the key is.
    static int lastId = 0;
    readColumns(*this, kStringFormatColumns, *csv, row);
    id = ++lastId;
    // Points into this very object, so it holds only while the record stays alive and in place. A
    // memberwise copy would still point at the key of the original.
    charId = &key;
}

static constexpr Column<SoundConfig> kSoundColumns[] = {
    { "TypeID", &SoundConfig::id },
    { "File", &SoundConfig::file },
    { "Volume", &SoundConfig::volume },
    { "Interval", &SoundConfig::interval },
    { "MaxCountOnce", &SoundConfig::maxCountOnce },
};

void SoundConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSoundColumns, *csv, row); }

static constexpr Column<RandNameConfig> kRandNameColumns[] = {
    { "Index", &RandNameConfig::id },
    { "LastName", &RandNameConfig::lastName },
    { "Man", &RandNameConfig::man },
    { "Woman", &RandNameConfig::woman },
};

void RandNameConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kRandNameColumns, *csv, row); }

static constexpr Column<LoadingConfig> kLoadingColumns[] = {
    { "ChapterId", &LoadingConfig::chapterId },
    { "StageId", &LoadingConfig::stageId },
    { "DuplicateType", &LoadingConfig::duplicateType },
    { "GameTipsId", &LoadingConfig::gameTipsId },
    { "Picture", &LoadingConfig::picture },
};

void LoadingConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kLoadingColumns, *csv, row);
    // Here the stage has the lower four digits: chapter 3, stage 12 give 30012, where
    // DuplicateConfig makes 120003. That is why the two lookups take their arguments in opposite
    // order. stageId must stay below 10,000, and duplicateType is no part of the id, so rows that
    // differ in it alone get the same one.
    id = chapterId * 10'000 + stageId;
}

static constexpr Column<GameTipsConfig> kGameTipsColumns[] = {
    { "Type", &GameTipsConfig::id },
    { "Desc", &GameTipsConfig::desc, kLineBreaks },
    { "Ext", &GameTipsConfig::ext, kLineBreaks },
};

void GameTipsConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGameTipsColumns, *csv, row); }

static constexpr Column<ForceConfig> kForceColumns[] = {
    { "TypeId", &ForceConfig::id },
    { "Camp", &ForceConfig::camp },
    { "HeroName", &ForceConfig::heroName },
    { "HeroIcon", &ForceConfig::heroIcon },
    { "TalkMessage", &ForceConfig::talkMessage },
    { "DelayTime", &ForceConfig::delayTime },
    { "TalkVoice", &ForceConfig::talkVoice },
    { "Percent", &ForceConfig::percent },
};

void ForceConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kForceColumns, *csv, row); }

// The one column Face fills three fields: the bare name and two paths built from it. A cell of
// "smile" gives a small picture ending in smile_small.png and a full one ending in smile.png, so
// both files must exist under the same name.
static constexpr Column<EmojiConfig> kEmojiColumns[] = {
    { "ID", &EmojiConfig::id },
    { "Key", &EmojiConfig::key },
    { "Face", &EmojiConfig::face },
    { "Face", &EmojiConfig::smallPicture, "emoji_google/%s_small.png" },
    { "Face", &EmojiConfig::picture, "emoji_google/%s.png" },
};

void EmojiConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kEmojiColumns, *csv, row); }
