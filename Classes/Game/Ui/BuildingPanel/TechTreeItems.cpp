/*
 * Draws a college subject as a tile, alone or in the tree, where it also gets a lock and a button
 * for free finishing or for help. The tree item owns a face and passes the subject on to it; news
 * of research redraws the data, and each second the mark and the button are refreshed. The face
 * keeps no flags for locked or upgradable but reads them back from a widget's visibility and a
 * text's colour, so a change to those looks also changes what the tile does.
 */
#include "Game/Ui/BuildingPanel/TechTreeItems.h"

#include "Game/Data/CollegeTables.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Subjects.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechConfirmPanel.h"
#include "Game/Ui/BuildingPanel/UiResearchingMark.h"
#include "Game/Ui/Screen.h"

static constexpr engine::Color kTitleColor { 193, 201, 209, 255 };
static constexpr engine::Color kLockedTitleColor { 137, 141, 149, 255 }; // of one that is learnt all the same
static constexpr int kOperateZ = 10000;
static constexpr std::initializer_list<int> kResearchNews
    = { kWorksChanged, kWorkAdded, kWorkChanged, kSubjectsArrived };

void UiBuildingTechFace::onInit()
{
    bind(txtTitle, "txt_title");
    bind(txtProgress, "txt_progress");
    bind(bar, "bar_progress");
    bind(imgIcon, "img_icon");
    bind(imgActive, "img_bg_active");
    bind(imgInactive, "img_bg_inactive");
    bind(imgMask, "img_icon_mask");
    bindPart(mark, "anim_researching");
    // Gives the tile its open look before any subject is set. It touches most of the widgets, so
    // it must follow the binding.
    setLock(false);
}

void UiBuildingTechFace::setSubjectId(int id)
{
    subjectId = id;
    refreshData();
}

void UiBuildingTechFace::refreshData()
{
    const auto* config = findConfig<CollegeTreeConfig>(subjectId);
    if (!config)
        return;
    setText(txtTitle, config->name);
    showFile(imgIcon, config->icon);
    HelperUtils::setAliasTexParameters(imgIcon);
    const CollegeSubject subject = homeCollege().getSubjectById(subjectId);
    // A subject that the player's list lacks still gets its title and icon, but progress and bar
    // stay as they were.
    if (!exists(subject))
        return;
    setText(txtProgress, formatted("%d/%d", subject.level, config->maxLevel));
    // Level 3 of 10 gives 3 * 100 / 10 = 30 percent. A highest level of 0 would divide by zero, so
    // it gives an empty bar.
    bar->setPercent(
        config->maxLevel ? static_cast<float>(subject.level) * 100 / static_cast<float>(config->maxLevel) : 0);
}

void UiBuildingTechFace::refreshTimer() { mark->setVisible(isBeingResearched(subjectId)); }

bool UiBuildingTechFace::isMarked() const { return mark->getShow(); }

void UiBuildingTechFace::setLock(bool locked)
{
    // A subject with a level is not darkened even when locked; only its title turns dimmer. Locked
    // at level 0 it goes dark, and at level 2 it keeps its icon and active background.
    const bool isLearnt = homeCollege().getSubjectById(subjectId).level >= 1;
    const bool isDark = locked && !isLearnt;
    imgActive->setVisible(!isDark);
    setAllVisible({ imgInactive, imgMask }, isDark);
    HelperUtils::setSpriteGray(imgIcon, isDark);
    // This overwrites the colour of the progress text, so a caller with a finer answer must call
    // setUpGradeable() after setLock().
    setUpGradeable(!isDark);
    txtTitle->setTextColor(locked && isLearnt ? kLockedTitleColor : kTitleColor);
}

bool UiBuildingTechFace::isLock() const { return !imgActive->isVisible(); }

void UiBuildingTechFace::setUpGradeable(bool canBeRaised) { markShortage(txtProgress, !canBeRaised, kPureWhite); }

// Relies on markShortage() using exactly this red for a shortage.
bool UiBuildingTechFace::isUpGradeable() const { return txtProgress->getTextColor() != kPureRed; }

static void openDetail(int subjectId, bool locked)
{
    if (subjectId >= 0)
        openPanel(&UiBuildingTechConfirmPanel::setSubjectId, subjectId, locked);
}

void UiBuildingTechTreeBindItem::onInit()
{
    UiBuildingTechFace::onInit();
    bindTouchArea("layoutTouch", [this] { openDetail(getSubjectId(), false); }, kClickSound);
    observe(kSecondTick, &UiBuildingTechFace::refreshTimer);
    observe(kResearchNews, &UiBuildingTechFace::refreshData);
}

// --- In the tree

void UiBuildingTechTreeItem::onInit()
{
    face = keep(UiBindComponent::make<UiBuildingTechFace>(getRootNode(), ""));
    bind(nodeLeft, "node_left");
    bind(nodeRight, "node_right");
    // The colour is read at the touch, so the detail opens as locked whenever the progress text is
    // red at that moment, be it for a lock or for another obstacle.
    bindTouchArea("layoutTouch", [this] { openDetail(getSubjectId(), !face->isUpGradeable()); });
    bindClick(btnOperate, "btn_operate", [this] { operate(); }, kNoSound);
    btnOperate->setLocalZOrder(kOperateZ);
    btnOperate->setVisible(false);
    bind(imgFree, "img_operate_free");
    bind(imgHelp, "img_operate_help");
    observe(kSecondTick, &UiBuildingTechTreeItem::refreshTimer);
    observe(kResearchNews, &UiBuildingTechTreeItem::refreshResearchStatus);
}

void UiBuildingTechTreeItem::setSubjectId(int id)
{
    face->setSubjectId(id);
    refreshResearchStatus();
}

void UiBuildingTechTreeItem::refreshResearchStatus()
{
    refreshData();
    refreshTimer();
}

void UiBuildingTechTreeItem::refreshData()
{
    face->refreshData();
    const auto* config = findConfig<CollegeTreeConfig>(getSubjectId());
    const CollegeSubject subject = homeCollege().getSubjectById(getSubjectId());
    if (!config || !exists(subject))
        return;
    const bool isHighest = subject.level >= config->maxLevel;
    // At the highest level a subject counts neither as locked nor as short of anything. The second
    // call must stay last, because setLock() sets the same colour.
    face->setLock(!isHighest && isSubjectLocked(*config));
    face->setUpGradeable(isHighest || homeCollege().isSubjectUpgradable(subject.subjectId));
}

void UiBuildingTechTreeItem::refreshTimer()
{
    // The old state is read before the face updates it. The refresh that first shows the mark thus
    // finds wasMarked false and leaves the button hidden; the next one shows it. When the research
    // ends, mark and button go in the same refresh.
    const bool wasMarked = face->isMarked(); // the button comes a tick after the mark
    face->refreshTimer();
    const bool isRunning = wasMarked && face->isMarked();
    // Free and help exclude each other. If the free span were 300 seconds, 299 left would offer
    // the free finish and 300 could still ask for help.
    const bool isFree = homeCollege().getLeftResearchTime() < manorwork::freeSeconds();
    imgFree->setVisible(isRunning && isFree);
    imgHelp->setVisible(isRunning && !isFree && manorwork::canAskForHelp(homeCollege().getColleageStudyinEntry()));
    btnOperate->setVisible(imgFree->isVisible() || imgHelp->isVisible());
}

/// The tree shows no wait.
void UiBuildingTechTreeItem::operate()
{
    // Follows the icon that the player saw, yet asks the college again, because the research may
    // have ended since the last refresh. In that case nothing is sent.
    const GuildWorkEntry research = homeCollege().getColleageStudyinEntry();
    if (imgHelp->isVisible() && exists(research))
        guild().requestGuildWorkHelpFlag(research.workId);
    else if (imgFree->isVisible() && homeCollege().isColleageStudying())
        homeCollege().requestResearchSubjectAccel(kFinishFree, kNoProp, 1);
}
