#include "Game/Data/GuideTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Runtime/HelperUtils.h"

#include <algorithm>

static const ConfigClasses<GuideUiMappingConfig, GuideConfig, GuideOpenConfig, GuideChapterConfig,
    PeerageTaskTypeHelpConfig, TaskGuideConfig, GuideProblemConfig>
    kRegistered;

static constexpr Column<GuideUiMappingConfig> kGuideUiMappingColumns[] = {
    { "UiName", &GuideUiMappingConfig::uiName },
};

void GuideUiMappingConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuideUiMappingColumns, *csv, row);
    id = row - 1;
    charId = &uiName;
}

/// Cuts a node path behind each node whose children are made at run time: lists, pages, scroll views and nodes that
/// begin with `extraWord`, if there is one. The last part ends with ",End".
static std::vector<std::string> splitFocusPath(const std::string& path, std::string_view extraWord)
{
    const std::vector<std::string> nodes = splitCell(path, ',');
    if (nodes.empty())
        return {};
    std::vector<std::string> parts(1);
    for (const std::string& node : nodes) {
        parts.back() += node;
        if (node.starts_with("List") || node.starts_with("Page") || node.starts_with("Scroll")
            || (!extraWord.empty() && node.starts_with(extraWord)))
            parts.emplace_back();
        else if (&node != &nodes.back())
            parts.back() += ',';
    }
    parts.back() += ",End";
    return parts;
}

static constexpr Column<GuideConfig> kGuideColumns[] = {
    { "Peerage", &GuideConfig::peerage },
    { "TriggerStyle", &GuideConfig::triggerStyle },
    { "ShowStyle", &GuideConfig::showStyle },
    { "NextFrameID", &GuideConfig::nextFrameID },
    { "GroupID", &GuideConfig::groupID },
    { "FrameID", &GuideConfig::frameID },
    { "Voice", &GuideConfig::voice },
    { "FocusSkew", &GuideConfig::focusSkew },
    { "FinishType", &GuideConfig::finishType },
    { "Delay", &GuideConfig::delay },
    { "Desc", &GuideConfig::desc },
    { "Condition", &GuideConfig::condition },
    { "FocusNode", &GuideConfig::focusNode },
    { "Ui", &GuideConfig::ui, "ui/newGuidePanel/%s.csb" },
    { "Talk", &GuideConfig::talk },
    { "Drop", &GuideConfig::drop },
};

void GuideConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kGuideColumns, *csv, row);
    readFocus(csv->getData(row, "FocusUi"));
    std::sscanf(csv->getData(row, "HeadPosition"), "%f,%f", &headPosition.x, &headPosition.y);
    focusParts = splitFocusPath(focusNode, "PeerageTask");
    id = groupID * 10'000 + frameID;
}

/// One of ui:PANEL, manor:MODE:NUMBER, countrywar:PLACE:NUMBER and accelerate:WHAT:PANEL.
void GuideConfig::readFocus(const char* cell)
{
    std::vector<std::string> pieces = splitCell(cell, ':');
    pieces.resize(3);
    const std::string& scope = pieces[0];
    const std::string& mode = pieces[1];
    const std::string& target = pieces[2];
    if (scope == "ui") {
        focusKind = 1;
        focusValue = HelperUtils::getUiKindByString(mode);
    } else if (scope == "manor") {
        focusKind = 2;
        focusValue = toInt(target.c_str());
        focusSubKind = mode == "dynamic" ? 1 : mode == "multiple" ? 2 : 0;
    } else if (scope == "countrywar") {
        focusKind = 3;
        focusValue = toInt(target.c_str());
        focusSubKind = mode == "capital" ? 4 : mode == "city" ? 5 : 3;
    } else if (scope == "accelerate") {
        focusKind = 4;
        focusValue = HelperUtils::getUiKindByString(target);
        static constexpr std::string_view kKinds[] = { "build", "tech", "train", "heal" };
        const auto kind = std::find(std::begin(kKinds), std::end(kKinds), mode);
        accelerateKind = kind == std::end(kKinds) ? -1 : static_cast<int>(kind - kKinds);
    }
}

bool GuideConfig::updateVecFocusPart(const std::string& path)
{
    focusParts = splitFocusPath(path, "");
    return !focusParts.empty();
}

static constexpr Column<GuideOpenConfig> kGuideOpenColumns[] = {
    { "Type", &GuideOpenConfig::id },
    { "Name", &GuideOpenConfig::name },
    { "Peerage", &GuideOpenConfig::peerage },
};

void GuideOpenConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuideOpenColumns, *csv, row); }

static constexpr Column<GuideChapterConfig> kGuideChapterColumns[] = {
    { "Level", &GuideChapterConfig::id },
    { "Name", &GuideChapterConfig::name },
    { "ChapterName", &GuideChapterConfig::chapterName },
    { "ChapterTitle", &GuideChapterConfig::chapterTitle },
    { "TaskDesc", &GuideChapterConfig::taskDesc, kLineBreaks },
    { "OpenSystem", &GuideChapterConfig::openSystemLines, kLineBreaks },
};

void GuideChapterConfig::parseFromCSV(CSVParser* csv, int row)
{
    constexpr int kListSeparatorText = 1142;
    readColumns(*this, kGuideChapterColumns, *csv, row);
    openSystem = replaceEscapes(csv->getData(row, "OpenSystem"), gameText(kListSeparatorText));
}

static constexpr Column<PeerageTaskTypeHelpConfig> kPeerageTaskTypeHelpColumns[] = {
    { "Id", &PeerageTaskTypeHelpConfig::id },
    { "Set", &PeerageTaskTypeHelpConfig::set },
    { "Group", &PeerageTaskTypeHelpConfig::group },
    { "GroupName", &PeerageTaskTypeHelpConfig::groupName },
    { "Desc", &PeerageTaskTypeHelpConfig::desc },
};

void PeerageTaskTypeHelpConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kPeerageTaskTypeHelpColumns, *csv, row);
}

static constexpr Column<TaskGuideConfig> kTaskGuideColumns[] = {
    { "GroupID", &TaskGuideConfig::groupID },
    { "StepID", &TaskGuideConfig::stepID },
    { "Desc", &TaskGuideConfig::desc },
    { "GuideType", &TaskGuideConfig::guideType, -1 },
    { "Extra", &TaskGuideConfig::extra },
};

void TaskGuideConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kTaskGuideColumns, *csv, row);
    const std::string panel = csv->getData(row, "FocusUi");
    focusUi = panel.empty() ? 0 : HelperUtils::getUiKindByString(panel);
    focusNode = splitFocusPath(csv->getData(row, "FocusNode"), "NoEquipHero");
    id = groupID + stepID * 10'000;
}

static constexpr Column<GuideProblemConfig> kGuideProblemColumns[] = {
    { "ProblemID", &GuideProblemConfig::id },
    { "Problem", &GuideProblemConfig::problem },
    { "Answer", &GuideProblemConfig::answer },
    series<&GuideProblemConfig::select>("Select%d"),
    { "VoiceId", &GuideProblemConfig::voiceId },
};

void GuideProblemConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kGuideProblemColumns, *csv, row); }
