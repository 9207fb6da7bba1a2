#include "Game/Data/HelpTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<HelpConfig, ProblemConfig, ManualConfig, ManualDetailConfig, GifHelpConfig, GameBookConfig,
    GameBookContentConfig, GameBookUiConfig>
    kRegistered;
static const ConfigClasses<ManualConfig> kRegisteredNationManual(kGenreNationManual);
static const ConfigClasses<ManualDetailConfig> kRegisteredNationManualDetail(kGenreNationManualDetail);

static constexpr Column<HelpConfig> kHelpColumns[] = {
    { "Id", &HelpConfig::id },
    { "Group", &HelpConfig::group },
    { "UiName", &HelpConfig::uiName },
    { "UiGroup", &HelpConfig::uiGroup },
    { "GroupName", &HelpConfig::groupName },
    { "Desc", &HelpConfig::desc },
};

void HelpConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHelpColumns, *csv, row); }

static constexpr Column<ProblemConfig> kProblemColumns[] = {
    { "ProblemID", &ProblemConfig::id },
    { "Type", &ProblemConfig::type },
    { "Degree", &ProblemConfig::degree },
    { "Answer", &ProblemConfig::answer },
    series<&ProblemConfig::option>("Option%d"),
    { "Question", &ProblemConfig::question },
};

void ProblemConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kProblemColumns, *csv, row); }

static constexpr Column<ManualConfig> kManualColumns[] = {
    { "ManualId", &ManualConfig::id },
    { "ManualName", &ManualConfig::manualName },
    { "GroupId", &ManualConfig::groupId },
};

void ManualConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kManualColumns, *csv, row); }

static constexpr Column<ManualDetailConfig> kManualDetailColumns[] = {
    { "ManualId", &ManualDetailConfig::manualId },
    { "type", &ManualDetailConfig::type, -1 },
    { "ext", &ManualDetailConfig::ext },
};

void ManualDetailConfig::parseFromCSV(CSVParser* csv, int row)
{
    static int count = 0;
    readColumns(*this, kManualDetailColumns, *csv, row);
    id = manualId + count++ * 10'000;
}

static constexpr Column<GifHelpConfig> kGifHelpColumns[] = {
    { "Id", &GifHelpConfig::id },
    { "FrameName", &GifHelpConfig::frameName },
    { "FrameCount", &GifHelpConfig::frameCount },
    { "FrameTime", &GifHelpConfig::frameTime },
};

void GifHelpConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGifHelpColumns, *csv, row); }

static constexpr Column<GameBookConfig> kGameBookColumns[] = {
    { "Group", &GameBookConfig::group },
    { "ItemId", &GameBookConfig::itemId },
    { "Type", &GameBookConfig::type },
    { "Title", &GameBookConfig::title },
};

void GameBookConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGameBookColumns, *csv, row);
    const char* value = csv->getData(row, "Value");
    if (type == 0)
        contentGroup = toInt(value);
    else
        layout = insertText("ui/gameBook/%s.csb", value);
    id = itemId + group * 10'000;
}

static constexpr Column<GameBookContentConfig> kGameBookContentColumns[] = {
    { "id", &GameBookContentConfig::id },
    { "Group", &GameBookContentConfig::group },
    { "TitleType", &GameBookContentConfig::titleType },
    { "Content", &GameBookContentConfig::content },
};

void GameBookContentConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGameBookContentColumns, *csv, row);
}

static constexpr Column<GameBookUiConfig> kGameBookUiColumns[] = {
    { "Id", &GameBookUiConfig::id },
    { "UiLocation", &GameBookUiConfig::uiLocation },
    { "UiName", &GameBookUiConfig::uiName },
    { "ShowBookGroup", &GameBookUiConfig::showBookGroup },
    { "ShowBookStage", &GameBookUiConfig::showBookStage },
};

void GameBookUiConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGameBookUiColumns, *csv, row); }
