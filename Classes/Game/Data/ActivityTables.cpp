/*
 * Describes the columns of the activity tables and fills one config record per CSV row from them.
 * Each record type has a constexpr list that pairs column names with members, and its parseFromCSV
 * hands that list to readColumns. Adding a column means adding a member in the header and an entry
 * in the list; the parse methods stay as they are.
 */
#include "Game/Data/ActivityTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Nothing below reads this object; it is there for its type list, which names the record types of
// these tables.
static const ConfigClasses<NewActivityTypeConfig, NewActivityConfig, IntegrationTypeConfig, IntegrationAwardConfig,
    ActivityNoticeConfig, Activity7DayTaskConfig>
    kRegistered;

// Only the content is read with kLineBreaks; the title here is taken plain, unlike the title of
// NewActivityConfig.
static constexpr Column<NewActivityTypeConfig> kNewActivityTypeColumns[] = {
    { "Type", &NewActivityTypeConfig::id },
    { "Title", &NewActivityTypeConfig::title },
    { "Content", &NewActivityTypeConfig::content, kLineBreaks },
};

void NewActivityTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNewActivityTypeColumns, *csv, row);
}

// ActivityType carries a -1 because the member counts from 0: a cell of 5 is stored as 4. The
// three series fill arrays of five from numbered columns, so one index across awardType,
// awardParam and awardCount describes one reward. conditionDay stays text, while the other two
// conditions are numbers.
static constexpr Column<NewActivityConfig> kNewActivityColumns[] = {
    { "ActivityID", &NewActivityConfig::id },
    { "ActivityType", &NewActivityConfig::activityType, -1 },
    { "ActivityGroup", &NewActivityConfig::activityGroup },
    { "ActivityIndex", &NewActivityConfig::activityIndex },
    { "Title", &NewActivityConfig::title, kLineBreaks },
    series<&NewActivityConfig::awardType>("AwardType%d"),
    series<&NewActivityConfig::awardParam>("AwardParam%d"),
    series<&NewActivityConfig::awardCount>("AwardCount%d"),
    { "ConditionType", &NewActivityConfig::conditionType },
    { "ConditionValue", &NewActivityConfig::conditionValue },
    { "ConditionDay", &NewActivityConfig::conditionDay },
};

void NewActivityConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kNewActivityColumns, *csv, row); }

// The strings are the names in the CSV, prefix included, so renaming a member must leave them
// alone.
static constexpr Column<IntegrationTypeConfig> kIntegrationTypeColumns[] = {
    { "m_nIntegrationType", &IntegrationTypeConfig::id },
    { "Description", &IntegrationTypeConfig::description },
    { "Group", &IntegrationTypeConfig::group },
    { "Score", &IntegrationTypeConfig::score },
};

void IntegrationTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kIntegrationTypeColumns, *csv, row);
}

// activityIndex is stored one below its cell here, while NewActivityConfig keeps its activityIndex
// as read. Code that compares the two has to allow for that.
static constexpr Column<IntegrationAwardConfig> kIntegrationAwardColumns[] = {
    { "IntegrationID", &IntegrationAwardConfig::id },
    { "Group", &IntegrationAwardConfig::group },
    { "Score", &IntegrationAwardConfig::score },
    { "ActivityIndex", &IntegrationAwardConfig::activityIndex, -1 },
    { "AwardType", &IntegrationAwardConfig::awardType },
    { "AwardParam", &IntegrationAwardConfig::awardParam },
    { "AwardCount", &IntegrationAwardConfig::awardCount },
};

void IntegrationAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kIntegrationAwardColumns, *csv, row);
}

// The id is the ActivityType cell without a shift: a cell of 5 gives the id 5 here but the
// activityType 4 in NewActivityConfig.
static constexpr Column<ActivityNoticeConfig> kActivityNoticeColumns[] = {
    { "ActivityType", &ActivityNoticeConfig::id },
    { "ActivityName", &ActivityNoticeConfig::activityName },
    { "ActivityCon", &ActivityNoticeConfig::activityCon },
};

void ActivityNoticeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kActivityNoticeColumns, *csv, row);
}

// A task has a single reward in three plain columns, so there is no series as in
// NewActivityConfig.
static constexpr Column<Activity7DayTaskConfig> kActivity7DayTaskColumns[] = {
    { "TaskID", &Activity7DayTaskConfig::id },
    { "Day", &Activity7DayTaskConfig::day },
    { "TaskType", &Activity7DayTaskConfig::taskType },
    { "Desc", &Activity7DayTaskConfig::desc },
    { "Desc2", &Activity7DayTaskConfig::desc2 },
    { "Param", &Activity7DayTaskConfig::param },
    { "GuideId", &Activity7DayTaskConfig::guideId },
    { "AwardType", &Activity7DayTaskConfig::awardType },
    { "AwardParam", &Activity7DayTaskConfig::awardParam },
    { "AwardCount", &Activity7DayTaskConfig::awardCount },
};

void Activity7DayTaskConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kActivity7DayTaskColumns, *csv, row);
}
