/*
 * Loads the records of tasks, daily awards, boxes and zone gifts from CSV rows. The parsers do
 * nothing beyond readColumns(), so whatever is special about a table stands in its column entries:
 * which column is the id, a shift of -1, a path pattern or a numbered series. Records refer to one
 * another by number, as a task does to its category and type. No parser here checks such a number,
 * so parsing doesn't depend on the order of the tables.
 */
#include "Game/Data/TaskTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Its constructor runs at static initialisation and gets the eight record classes of the header as
// template arguments. Leaving one out gives no compile error here.
static const ConfigClasses<RecommandTaskCategoryConfig, RecommandTaskTypeConfig, RecommandTaskConfig, DailyTaskConfig,
    DailyCategoryConfig, DailyTaskAwardConfig, BoxConfig, ZoneGiftConfig>
    kRegistered;

// This id is what the category fields of RecommandTaskTypeConfig and RecommandTaskConfig refer to.
// All three take the number as it stands in the table, unlike the daily tables below.
static constexpr Column<RecommandTaskCategoryConfig> kRecommandTaskCategoryColumns[] = {
    { "Category", &RecommandTaskCategoryConfig::id },
    { "Name", &RecommandTaskCategoryConfig::name },
};

void RecommandTaskCategoryConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kRecommandTaskCategoryColumns, *csv, row);
}

static constexpr Column<RecommandTaskTypeConfig> kRecommandTaskTypeColumns[] = {
    { "TaskType", &RecommandTaskTypeConfig::id },
    { "Name", &RecommandTaskTypeConfig::name },
    { "Category", &RecommandTaskTypeConfig::category },
    { "Guide1", &RecommandTaskTypeConfig::guide1 },
    { "Guide2", &RecommandTaskTypeConfig::guide2 },
};

void RecommandTaskTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kRecommandTaskTypeColumns, *csv, row);
}

// TaskType is an ordinary field here but the id in kRecommandTaskTypeColumns, so a task leads to
// its type by a lookup with taskType.
static constexpr Column<RecommandTaskConfig> kRecommandTaskColumns[] = {
    { "TaskID", &RecommandTaskConfig::id },
    { "Name", &RecommandTaskConfig::name },
    { "Desc", &RecommandTaskConfig::desc },
    { "Category", &RecommandTaskConfig::category },
    { "TaskType", &RecommandTaskConfig::taskType },
    { "Target", &RecommandTaskConfig::target },
    { "Param1", &RecommandTaskConfig::param1 },
    { "Param2", &RecommandTaskConfig::param2 },
    { "Order", &RecommandTaskConfig::order },
    { "SubId", &RecommandTaskConfig::subId },
    { "AwardLevel", &RecommandTaskConfig::awardLevel },
    { "AwardCount", &RecommandTaskConfig::awardCount },
    { "Peerage", &RecommandTaskConfig::peerage },
};

void RecommandTaskConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kRecommandTaskColumns, *csv, row);
}

// Icon goes through a pattern: a cell of "12" becomes "task/12.png", so the table holds names
// without folder or ending. Category is shifted by -1 to count from 0.
static constexpr Column<DailyTaskConfig> kDailyTaskColumns[] = {
    { "Type", &DailyTaskConfig::id },
    { "Name", &DailyTaskConfig::name },
    { "Desc", &DailyTaskConfig::desc },
    { "Category", &DailyTaskConfig::category, -1 },
    { "Count", &DailyTaskConfig::count },
    { "Counter", &DailyTaskConfig::counter },
    { "Param", &DailyTaskConfig::param },
    { "Exploit", &DailyTaskConfig::exploit },
    { "Point1", &DailyTaskConfig::point1 },
    { "Point2", &DailyTaskConfig::point2 },
    { "Icon", &DailyTaskConfig::icon, "task/%s.png" },
    { "GuideId", &DailyTaskConfig::guideId },
};

void DailyTaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kDailyTaskColumns, *csv, row); }

// The shift must stay the same as that of Category in kDailyTaskColumns, or tasks would miss their
// category: a 2 in both tables is 1 in both records. The first category thus has id 0, which is a
// real id and no sign for none.
static constexpr Column<DailyCategoryConfig> kDailyCategoryColumns[] = {
    { "Category", &DailyCategoryConfig::id, -1 },
    { "Title", &DailyCategoryConfig::title },
};

void DailyCategoryConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kDailyCategoryColumns, *csv, row);
}

// The three award arrays have five places each, so the table has five columns of each kind. A
// change of length has to be made in all three arrays and in the table.
static constexpr Column<DailyTaskAwardConfig> kDailyTaskAwardColumns[] = {
    { "AwardID", &DailyTaskAwardConfig::id },
    { "Name", &DailyTaskAwardConfig::name },
    { "Point", &DailyTaskAwardConfig::point },
    { "Counter1", &DailyTaskAwardConfig::counter1 },
    { "Counter2", &DailyTaskAwardConfig::counter2 },
    series<&DailyTaskAwardConfig::awardType>("AwardType%d"),
    series<&DailyTaskAwardConfig::awardParam>("AwardParam%d"),
    series<&DailyTaskAwardConfig::awardCount>("AwardCount%d"),
};

void DailyTaskAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kDailyTaskAwardColumns, *csv, row);
}

// This pattern adds a folder but no ending, so the cell must bring its own: "gold.png" gives
// "image/box/gold.png".
static constexpr Column<BoxConfig> kBoxColumns[] = {
    { "Type", &BoxConfig::id },
    { "Name", &BoxConfig::name },
    { "Desc", &BoxConfig::desc },
    { "Level", &BoxConfig::level },
    { "Icon", &BoxConfig::icon, "image/box/%s" },
};

void BoxConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kBoxColumns, *csv, row); }

// The day is the id itself, so a day's gift is found by a plain lookup with the day's number.
static constexpr Column<ZoneGiftConfig> kZoneGiftColumns[] = {
    { "Day", &ZoneGiftConfig::id },
    series<&ZoneGiftConfig::awardType>("AwardType%d"),
    series<&ZoneGiftConfig::awardParam>("AwardParam%d"),
    series<&ZoneGiftConfig::awardCount>("AwardCount%d"),
};

void ZoneGiftConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kZoneGiftColumns, *csv, row); }
