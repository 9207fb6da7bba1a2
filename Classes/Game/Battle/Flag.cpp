/*
 * Drives the pictures, texts and life bar of a troop's banner, and the score tip above it. The
 * nodes belong to an animation out of the pool, so init has to take and bind them before any other
 * method may run, and then wipes what their last use left on them. Buffs are kept as a list of ids
 * from which the points are redrawn after each change. The score tip has a timeline of its own,
 * loaded with the first score and run again for later ones.
 */
#include "Game/Battle/Flag.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

#include <algorithm>

static constexpr const char* kScoreLayout = "animation/battle/flagScore.csb";
static constexpr const char* kScoreTimer = "Flag::addScore";

static constexpr const char* kStarFrames[]
    = { "ZD_Bg_Hero_Tie.png", "ZD_Bg_Hero_Tong.png", "ZD_Bg_Hero_Yin.png", "ZD_Bg_Hero_Jin.png" };
static constexpr PictureTable g_FlagStarFrameRes = kStarFrames;
static constexpr const char* kBuffPointFrames[] = { "ZD_BG_Bottom_lu.png", "ZD_BG_Bottom_hong.png" }; // by nature

static constexpr struct {
    const char* body;
    const char* bar;
    engine::Color name;
} kSideLooks[] = {
    { "ZD_BG_Bottom_Ji.png", "ZD_BG_Bar_Ji.png", { 100, 165, 228 } },
    { "ZD_BG_Bottom_Di.png", "ZD_BG_Bar_Di.png", { 255, 78, 78 } },
};

static constexpr engine::Vec2 kReviveArcs[4][5] = {
    // for two to five marks
    { { -13, -30 }, { 13, -30 } },
    { { -17, -35 }, { 0, -30 }, { 17, -35 } },
    { { -26, -45 }, { -13, -30 }, { 13, -30 }, { 26, -45 } },
    { { -25, -50 }, { -17, -35 }, { 0, -30 }, { 17, -35 }, { 25, -50 } },
};

Flag::Flag() = default;
// This body runs before the base destructor returns the animation, so the tip can still be reached
// here. It must end up stopped and hidden for the next flag that gets the node.
Flag::~Flag() { removeScore(); } // its animation node lives on in the pool

const std::string& Flag::getBindingFile() const
{
    static const std::string name = "the troop flag";
    return name;
}

bool Flag::init()
{
    initAniamtion(kAnimation);
    bind(body, "body");
    bind(bloodBar, "spr_blood");
    bind(bloodContent, "node_bloodbarContent");
    bindAll(bloodCells, "spr_bloodbarcell_%d");
    // With this anchor the y that initBlood sets is the place of a cell's edge, not of its middle.
    for (engine::ImageView* cell : bloodCells)
        cell->setAnchorPoint({ 0, 1 });
    bind(troopKindIcon, "spr_troopKind");
    bind(heroIcon, "spr_heroIcon");
    bind(starFrame, "spr_star");
    bind(heroName, "txt_heroName");
    bind(roleName, "txt_roleName");
    bindAll(buffPoints, "img_buff_point_%d");
    bind(reviveBackground, "img_bg_daofei");
    bindAll(reviveSlots, "img_life_kong_%d");
    bindAll(reviveLives, "img_life_%d");
    bind(scoreTip, "campTips");
    scoreTip->setVisible(false);
    // Needs the bindings made above, as it writes to the buff points and revive marks.
    reset();
    return true;
}

void Flag::reset()
{
    buffIds.clear();
    updateBuffPoint();
    setReviveInfo(0, 0);
}

void Flag::setPosition(engine::Vec2 point)
{
    // The point is stored first, because the sorting is given nothing but the node.
    EntityNode::setPosition(point);
    sortByDepth(*this);
}

// Without a hero the flag stays as it is. For a side other than the two known ones, the frame,
// bar, troop kind and player name are left alone, while face, name and star are still set.
void Flag::updateFlagInfo(int side, const HeroConfig* hero, int maskId, const char* playerName)
{
    if (!hero)
        return;
    if (side == kOwnSide || side == kEnemySide) {
        showFrame(body, kSideLooks[side].body);
        showFrame(bloodBar, kSideLooks[side].bar);
        showFrame(troopKindIcon, g_SoldierKindSelfRes[hero->kind]);
        roleName->setVisible(playerName);
        if (playerName) {
            roleName->setTextColor(kSideLooks[side].name);
            roleName->setString(playerName);
        }
    }
    // A mask id of 0 or less shows the hero's own face and name. An id above 0 shows those of its
    // row, or blanks if there is no such row. The star is the hero's own in each case.
    const auto* mask = maskId > 0 ? findConfig<EnemyMaskConfig>(maskId) : nullptr;
    const bool isNobody = maskId > 0 && !mask; // and must not look like the flag's last hero
    showFile(heroIcon, isNobody ? std::string_view() : mask ? mask->circleHead : hero->circleHead);
    heroName->setString(isNobody ? std::string_view() : mask ? mask->name : hero->name);
    HelperUtils::setAliasTexParameters(heroIcon);
    showFrame(starFrame, g_FlagStarFrameRes[hero->star]);
}

// --- Life ---

void Flag::initBlood(int fullLife, int cells)
{
    maxLife = fullLife;
    // The clamp keeps the loops inside the cell array: 25 cells asked for become 18, and the life
    // per cell is worked out from that 18.
    cellCount = std::clamp(cells, 0, kMaxCells);
    lifePerCell = divideUp(maxLife, cellCount);
    const float height = bloodContent->getContentSize().height;
    for (int i = 0; i < kMaxCells; ++i) {
        bloodCells[i]->setVisible(i < cellCount);
        // Spreads the visible cells evenly from 0 upwards: at a height of 90, three cells stand at
        // 0, 30 and 60.
        if (i < cellCount)
            bloodCells[i]->setPositionY(static_cast<float>(i) * height / static_cast<float>(cellCount));
    }
}

void Flag::setBlood(int life, bool animate)
{
    // A life of 250 out of 1000 gives 0.25. Life above the maximum stays at 1, negative life at 0,
    // and a maximum of 0 gives an empty bar instead of a division by zero.
    const float share = maxLife > 0 ? std::clamp(static_cast<float>(life) / static_cast<float>(maxLife), 0.f, 1.f) : 0;
    // A scaling still under way would go on overwriting the new value.
    bloodBar->stopAllActions();
    if (animate)
        bloodBar->runAction(engine::ease(engine::Ease::SineOut, engine::scaleTo(0.8f, 1, share)));
    else
        bloodBar->setScaleY(share);
}

// Lives go out from the last slot backwards: with a count of 3 and 1 used, slots 0 and 1 are lit
// and slot 2 is empty. Above five lives only five marks are shown, so with 7 all stay lit until
// the third is used.
void Flag::setReviveInfo(int count, int used)
{
    const int marks = count < 2 ? 0 : std::min(count, 5); // a single life needs none
    reviveBackground->setVisible(marks > 0);
    for (int i = 0; i < std::ssize(reviveSlots); ++i) {
        reviveSlots[i]->setVisible(i < marks);
        reviveLives[i]->setVisible(i < marks && used < count - i);
        // The table starts at two marks, hence the 2 taken off. With no marks the condition fails
        // first, so the index cannot become negative.
        if (i < marks)
            reviveSlots[i]->setPosition(kReviveArcs[marks - 2][i]);
    }
}

// --- Buffs ---

void Flag::showBuffPoint(int buffId)
{
    buffIds.push_back(buffId);
    updateBuffPoint();
}

// Removes every entry of this id, so a buff that was added twice goes with one call. Later buffs
// move up to the freed points.
void Flag::hideBuffPoint(int buffId)
{
    std::erase(buffIds, buffId);
    updateBuffPoint();
}

void Flag::updateBuffPoint()
{
    // Buffs beyond the last point stay in the list unseen and appear once an earlier one is
    // hidden.
    for (size_t i = 0; i < buffPoints.size(); ++i) {
        buffPoints[i]->setVisible(i < buffIds.size());
        if (const auto* buff = i < buffIds.size() ? findConfig<TroopBufferConfig>(buffIds[i]) : nullptr)
            if (const std::string_view frame = PictureTable(kBuffPointFrames)[buff->nature]; !frame.empty())
                showFrame(buffPoints[i], frame);
    }
}

// --- Score ---

void Flag::addScore(int score, int streak, int shownNumber, float delay)
{
    // A score still waiting for its delay is dropped in favour of the new one. The waiting call
    // holds a bare pointer to the flag, which is why removeScore cancels it under the same key.
    unschedule(kScoreTimer);
    if (delay > 0)
        scheduleOnce([=, this](float) { showScore(score, streak, shownNumber); }, delay, kScoreTimer);
    else
        showScore(score, streak, shownNumber);
}

void Flag::showScore(int score, int streak, int shownNumber)
{
    static constexpr int kLastBadge = 11;
    // If the layout fails to load, the pointer stays null and the next score tries again.
    if (!scoreTimeline) {
        scoreTimeline = engine::loadTimeline(kScoreLayout);
        if (!scoreTimeline)
            return;
        bind(scoreNumber, "fnt_score");
        bind(scoreBadge, "img_scoreBadge");
        scoreTimeline->setLastFrameCallback([this] { scoreTip->setVisible(false); });
    }
    // One timeline object serves all scores, so its previous run is taken off the tip before it is
    // run again.
    scoreTip->stopAllActions();
    scoreTip->runAction(scoreTimeline);
    scoreTip->setVisible(true);
    scoreNumber->setString(std::to_string(shownNumber));
    // A score below 1 plays animation0 whatever the streak. Otherwise a streak of 1 plays
    // animation1, and one of 14 plays animation2 with badge 11, the highest there is.
    const int look = score < 1 ? 0 : std::clamp(streak, 0, 2);
    scoreTimeline->play("animation" + std::to_string(look), false);
    if (look == 2)
        showFrame(scoreBadge, "Verein_Battle_EvenCut_" + std::to_string(std::min(streak, kLastBadge)) + ".png");
}

void Flag::removeScore()
{
    unschedule(kScoreTimer);
    scoreTip->stopAllActions();
    scoreTip->setVisible(false);
}
