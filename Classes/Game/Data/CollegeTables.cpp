/*
 * Fills the records of four tables from CSV rows. A static object hands each class's creator to
 * ConfigManager before main() starts; when a table is read, the manager makes a record for each
 * data row and calls parseFromCSV, which passes the class's column list to readColumns. That looks
 * the headers up once per parser and remembers their places under the address of the list, so the
 * lists must be static.
 */
#include "Game/Data/CollegeTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<CollegeTreeConfig, CollegeSubjectConfig, CollegeLevelConfig, SpecialtyConfig> kRegistered;

static constexpr Column<CollegeTreeConfig> kCollegeTreeColumns[] = {
    { "SubjectID", &CollegeTreeConfig::id },
    { "Name", &CollegeTreeConfig::name },
    { "Specialty", &CollegeTreeConfig::specialty },
    { "SubjectType", &CollegeTreeConfig::subjectType },
    { "PosRow", &CollegeTreeConfig::posRow },
    { "PosCol", &CollegeTreeConfig::posCol },
    series<&CollegeTreeConfig::previousID>("PreviousID%d"),
    { "MaxLevel", &CollegeTreeConfig::maxLevel },
    { "Icon", &CollegeTreeConfig::icon, "image/icon/%s.png" },
};

void CollegeTreeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kCollegeTreeColumns, *csv, row); }

// Datatype counts from 1 in the file: a cell of 3 is stored as 2, and an empty or missing one as
// -1.
static constexpr Column<CollegeSubjectConfig> kCollegeSubjectColumns[] = {
    { "Type", &CollegeSubjectConfig::id },
    { "Name", &CollegeSubjectConfig::name },
    { "Desc", &CollegeSubjectConfig::desc },
    { "Datatype", &CollegeSubjectConfig::datatype, -1 },
    { "Symbol", &CollegeSubjectConfig::symbol },
};

void CollegeSubjectConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kCollegeSubjectColumns, *csv, row);
}

static constexpr Column<CollegeLevelConfig> kCollegeLevelColumns[] = {
    { "CourseID", &CollegeLevelConfig::courseID },
    { "Name", &CollegeLevelConfig::name },
    { "SubjectID", &CollegeLevelConfig::subjectID },
    { "Level", &CollegeLevelConfig::level },
    { "SubjectName", &CollegeLevelConfig::subjectName },
    { "CollegeLevel", &CollegeLevelConfig::collegeLevel },
    series<&CollegeLevelConfig::previousID>("PreviousID%d"),
    series<&CollegeLevelConfig::previousLevel>("PreviousLevel%d"),
    series<&CollegeLevelConfig::consumeType>("ConsumeType%d"),
    series<&CollegeLevelConfig::consumeValue>("ConsumeValue%d"),
    { "Strength", &CollegeLevelConfig::strength },
    { "Value", &CollegeLevelConfig::value },
    { "ConsumeTime", &CollegeLevelConfig::consumeTime },
};

void CollegeLevelConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kCollegeLevelColumns, *csv, row);
    // The key that getConfig builds from a subject and a level: subject 12 at level 3 gives 30012.
    // This must follow readColumns, which fills both numbers. A subject id of 10000 or more would
    // run into the keys of the next level.
    id = subjectID + level * 10'000;
}

static constexpr Column<SpecialtyConfig> kSpecialtyColumns[] = {
    { "TypeID", &SpecialtyConfig::id },
    { "Name", &SpecialtyConfig::name },
    { "Icon", &SpecialtyConfig::icon, "image/icon/%s.png" },
};

void SpecialtyConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSpecialtyColumns, *csv, row); }
