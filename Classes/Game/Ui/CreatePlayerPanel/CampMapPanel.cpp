/*
 * Provides the camp map that panels build on: its image sheets, areas, marks, marker, introduction
 * and the leaders' speech bubble. bindCampMap must run before the other methods that touch
 * widgets. Camps count from 1 and the arrays from 0, so each access subtracts 1. A speech runs as
 * two delayed steps on the root node, and stopTalk can cancel it at either.
 */
#include "Game/Ui/CreatePlayerPanel/CampMapPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/TextTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/User.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Parts/UiTalkAnimation.h"
#include "Game/Ui/Screen.h"

static constexpr const char* kSheets[]
    = { "ui/createRolePanel/selectCampPanel.plist", "ui/createRolePanel/selectCampPanel01.plist" };

static constexpr int kFirstIntroductionText = 685; // one a camp
static constexpr size_t kIntroductionWidth = 21; // of a line
static constexpr int kMarkerZ = 1000;
static constexpr int kTalkTag = 64;
// A tag for each of the two steps, so that stopTalk finds whichever is pending.
static constexpr int kNextTalkTag = 65;
static constexpr float kTalkLeavesSeconds = 0.6f;

// The range check comes first and keeps the index into zoneFlags valid.
bool CampMapPanel::isCampOpen(int camp) { return isCamp(camp) && user().zoneFlags[camp - 1] > 0; }

void CampMapPanel::onLoadExternRes()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->loadImage(sheet, true);
}

void CampMapPanel::onUnLoadExternRes()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->unLoadImage(sheet, true);
}

void CampMapPanel::bindCampMap(const std::function<void(int camp)>& onTap)
{
    bind(map, "map_layout");
    bindClicks(areas, "btn_area_%d", [onTap](int index) { onTap(index + 1); });
    for (engine::Button* area : areas)
        area->setAlphaTestEnabled(true);
    bindAll(marks, "img_sel_%d");
    setAllVisible(marks, false);
    bind(marker, "node_recomend");
    marker->setLocalZOrder(kMarkerZ);
    bindAll(introduction, "txt_introduce_%d");
    bindPart(talk, "talkAnimation");
    talk->hide();
    // Speeches count from 1, so -1 excludes none from the first draw.
    lastTalk = -1;
}

engine::Node* CampMapPanel::findInArea(int camp, const char* child) const
{
    return isCamp(camp) ? areas[camp - 1]->getChildByName(child) : nullptr;
}

// The camp must lie between 1 and 8, since the names and the text number are looked up without a
// check.
void CampMapPanel::showCamp(int camp)
{
    showOneOf(marks, camp - 1);
    setText(getWidget<engine::Text>("txt_cur_camp_name"), campName(camp));
    auto* imgFlag = getWidget<engine::ImageView>("img_camp");
    imgFlag->ignoreContentAdaptWithSize(false);
    showFrame(imgFlag, formatted("selectCampPanel/Selectcountry_Country_%s.png", g_CampPictureNames[camp]));
    setIntroduceText(gameText(kFirstIntroductionText + camp - 1));
}

void CampMapPanel::placeMarker(int camp)
{
    // The place belongs to an area and the marker is set in the space of spr_shili, so the point
    // goes through world coordinates.
    if (const engine::Node* place = findInArea(camp, "node_recommend"))
        marker->setPosition(getWidget("spr_shili")->toNodeSpace(place->toWorldSpace({})));
}

void CampMapPanel::setIntroduceText(const std::string& text)
{
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units) || units.empty())
        return;
    // Each label takes up to 21 UTF-16 units: 30 units become 21 and 9, and 10 units leave the
    // second label empty. What exceeds both labels is not shown.
    for (engine::Text* label : introduction) {
        std::string line;
        size_t length = kIntroductionWidth;
        if (!engine::utf16ToUtf8(units.substr(0, length), line)) // the cut would halve a character of two units
            engine::utf16ToUtf8(units.substr(0, --length), line);
        label->setString(line);
        // length is 20 if the cut was moved, so the whole two-unit character starts the next line.
        units.erase(0, length);
    }
}

/// One of the camp's speeches by their weights, but not the last one; 0 when there is none.
static int drawSpeech(int camp, int lastSpeech)
{
    const int count = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(ForceConfig::kGenre);
    // Weighs 0 for the last speech, a missing row or another camp. The sum and the walk below must
    // use the same weights, or the walk could pass the end.
    const auto weightOf = [camp, lastSpeech](int speech) {
        const auto* force = speech == lastSpeech ? nullptr : findConfig<ForceConfig>(speech);
        return force && force->camp == camp ? force->percent : 0;
    };
    int total = 0;
    for (int speech = 1; speech <= count; ++speech)
        total += weightOf(speech);
    if (total <= 0)
        return 0;
    // With weights 30, 0 and 70, a draw of 30 leaves 0 and picks speech 1; a draw of 45 leaves 15,
    // 15, then -55 and picks speech 3.
    int rest = HelperUtils::Random(1, total);
    int speech = 1;
    while ((rest -= weightOf(speech)) > 0)
        ++speech;
    return speech;
}

void CampMapPanel::letLeaderSpeak(int camp, const std::function<void()>& next)
{
    const int speech = drawSpeech(camp, lastTalk);
    const engine::Node* place = findInArea(camp, "node_talk");
    // Returns before stopTalk, so a speech already running goes on.
    if (speech == 0 || !place)
        return;
    // Cancels the steps of the earlier speech, which would otherwise hide the new bubble too soon.
    stopTalk();
    lastTalk = speech;
    talk->show();
    talk->getBoundNode()->setPosition(map->toNodeSpace(place->toWorldSpace({})));
    talk->setForceType(speech);
    talk->playUiAnimation("animation0", false);

    const auto end = [this, next] {
        // Hidden before next runs, because next may show the bubble again for another speech.
        talk->hide();
        next();
    };
    const auto leave = [this, end] {
        talk->playUiAnimation("animation1", false);
        HelperUtils::performFuntionDelay(getRootNode(), end, kTalkLeavesSeconds, kNextTalkTag);
    };
    // The row exists, as drawSpeech picks only speeches with a weight. After delayTime the leaving
    // animation plays, and 0.6 seconds later the bubble goes.
    HelperUtils::performFuntionDelay(getRootNode(), leave, findConfig<ForceConfig>(speech)->delayTime, kTalkTag);
}

void CampMapPanel::stopTalk()
{
    talk->hide();
    getRootNode()->stopActionByTag(kTalkTag);
    getRootNode()->stopActionByTag(kNextTalkTag);
}
