/*
 * Shows the treasure boxes that fall onto the battle's board. The processor's list holds their
 * data, while this component maps box ids to animation nodes borrowed from a pool. A drop message
 * creates a box and arms its pick, by tap or by timer; the pick merely sends a request, and the
 * server's messages then bring the award and the removal. An award takes its place from the box,
 * so it has to be handled before the box is removed.
 */
#include "Game/Ui/BattlePanel/UiDropBoxComponent.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/AnimationNode.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kBoxAnimation = 87, kAwardAnimation = 111;
static constexpr float kPickSeconds = 1;

static Battlefield* battlefield()
{
    // The cast of a null stage is null as well, so one test covers both a missing stage and one of
    // another type.
    const auto* stage = dynamic_cast<BattleStage*>(GameManager::getInstance()->getStage(kBattleStage));
    return stage ? stage->getBattlefield() : nullptr;
}

static const S2CTreasureBox* findEntry(int boxId)
{
    // The pointer leads into the processor's own list: use it at once, since a change to that list
    // may invalidate it.
    const auto found = std::ranges::find(countryWar().treasureBoxes, boxId, &S2CTreasureBox::boxId);
    return found == countryWar().treasureBoxes.end() ? nullptr : &*found;
}

/// Null off the board, and without one.
static const ChessGrid* cellOf(const S2CTreasureBox& box)
{
    GridPos cell { box.row, box.column };
    // The server's cell is counted from one side; for side 1 it is transformed first, so that the
    // box lands on the cell which that player sees.
    if (battle().mirrorSide == 1)
        cell = BattleProcessor::transformCellpos(cell);
    return battlefield() ? battlefield()->getChessboard()->getChessGridByPos(cell) : nullptr;
}

static void play(AnimationNode* node, const char* animation, bool loop = false)
{
    node->playWithName(animation, loop, true, 1);
}

static void offerPick(AnimationNode* box, int boxId)
{
    auto* area = box->find<engine::Widget>("touch");
    if (!area)
        return;
    const auto pick = [boxId] { countryWar().requestWatcherTreasureBoxPick(boxId); };
    area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    // The touch also goes on to what lies beneath, so a box doesn't block the board.
    area->setSwallowTouches(false);
    area->setClickCallback([pick](engine::Widget*) { pick(); });
    // The delay runs as an action of the touch area, which is why endPick() can cancel it there.
    HelperUtils::performFuntionDelay(area, pick, kPickSeconds);
}

/// The pool leaves a node's actions alone: the pick would fire at its next use.
static void endPick(AnimationNode* box)
{
    if (auto* area = box->find<engine::Widget>("touch")) {
        area->stopAllActions();
        area->setTouchEnabled(false);
    }
}

UiDropBoxComponent::UiDropBoxComponent() = default;

UiDropBoxComponent::~UiDropBoxComponent()
{
    // Observers go first, so that no message reaches the component while its nodes are being
    // handed back.
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    for (const auto& [id, box] : boxes) {
        // The pick has to be disarmed before the node returns to the pool.
        endPick(box);
        AnimationManager::getInstance()->addFreeNode(box);
    }
    // Awards stay in the list until the component dies, so their nodes return to the pool here and
    // not when their animation ends.
    for (const Award& award : awards)
        AnimationManager::getInstance()->addFreeNode(award.node);
}

bool UiDropBoxComponent::init()
{
    MessageCenter* bus = MessageCenter::sharedMessageCenter();
    bus->addObserver(this, &UiDropBoxComponent::onBoxDrop, kTreasureBoxDropped);
    bus->addObserver(this, &UiDropBoxComponent::onBoxFlush, kTreasureBoxChanged);
    bus->addObserver(this, &UiDropBoxComponent::onBoxRemove, kTreasureBoxRemoved);
    bus->addObserver(this, &UiDropBoxComponent::onBoxAward, kTreasureBoxAwarded);
    return true;
}

void UiDropBoxComponent::onBoxDrop(int boxId) { createBox(boxId); }
void UiDropBoxComponent::onBoxRemove(int boxId) { removeBox(boxId); }

void UiDropBoxComponent::onBoxAward(const S2CTreasureBoxAward& given)
{
    createBoxAward(given.boxId, given.award.type, given.award.awardId, given.award.count);
}

void UiDropBoxComponent::onBoxFlush(int boxId)
{
    const S2CTreasureBox* entry = findEntry(boxId);
    // A box that is missing from the processor's list or was never put on the board has no number
    // to update, and the message is passed over.
    const auto box = entry ? boxes.find(entry->boxId) : boxes.end();
    if (auto* count = box == boxes.end() ? nullptr : box->second->find<engine::BitmapText>("txt_num"))
        setText(count, formatted("X%d", entry->count));
}

void UiDropBoxComponent::createBox(int boxId)
{
    // A second drop with the same id is ignored; otherwise the map would lose the first node while
    // it still lies on the board. Each later step yields null if the one before did, so a single
    // test below covers them all.
    const S2CTreasureBox* entry = boxes.contains(boxId) ? nullptr : findEntry(boxId);
    const ChessGrid* cell = entry ? cellOf(*entry) : nullptr;
    AnimationNode* box = cell ? AnimationManager::getInstance()->getFreeNode(kBoxAnimation, false) : nullptr;
    if (!box)
        return;
    boxes[boxId] = box;
    offerPick(box, boxId);
    if (auto* count = box->find<engine::BitmapText>("txt_num")) {
        // A single box shows no number, while three show X3.
        count->setVisible(entry->count > 1);
        setText(count, formatted("X%d", entry->count));
    }
    post(kTopEffect, box);
    box->setPosition(cell->viewPos);
    play(box, "animation0");
    // The fall plays once, then its end starts the loop. removeBox() must clear this callback, or
    // the end of its own animation would start the loop again.
    box->setAnimationCallBackFunc([box] { play(box, "animation_loop", true); });
}

void UiDropBoxComponent::createBoxAward(int boxId, int type, int awardId, int count)
{
    const auto box = boxes.find(boxId);
    // Without the box there is no place to show the award, so one that comes after the removal is
    // dropped.
    if (box == boxes.end() || !battlefield())
        return;
    AnimationNode* node = AnimationManager::getInstance()->getFreeNode(kAwardAnimation, false);
    if (!node)
        return;
    post(kTopEffect, node);
    node->setPosition(box->second->getPosition());
    play(node, "animation0");

    auto* cell = UiAwardItem::make<UiAwardItem>(node->findByName("awardItem"), UiAwardItem::kLayout);
    awards.push_back({ node, cell });
    // The cell gets at least 1, but the number shows the true case: a count of 5 appears as 5, and
    // a count of 0 is set as 1 with the number hidden.
    cell->setAward(type, awardId, std::max(count, 1));
    cell->setNumberVisible(count > 0);
    cell->setEnableTips(false);
    cell->setEnableTouch(false);
    if (auto* name = node->find<engine::Text>("txt_name"))
        setText(name, cell->getAwardName());
}

void UiDropBoxComponent::removeBox(int boxId)
{
    // extract() takes the box out of the map but keeps its reference until this method returns. An
    // unknown id gives an empty handle, so a repeated removal does nothing.
    const auto gone = boxes.extract(boxId);
    if (!gone)
        return;
    AnimationNode* box = gone.mapped();
    endPick(box);
    box->setAnimationCallBackFunc(nullptr); // it may still be falling
    // Out of the map, the box is beyond the destructor's addFreeNode(), so it is set to collect
    // itself.
    box->setAutoCollect(true);
    play(box, "animation1");
}

void UiBattleWatchDropBox::onInit()
{
    bind(txtCount, "txt_num");
    bind(layoutTouch, "touch");
}

void UiBattleWatchDropBox::onShow()
{
    UiBindComponent::onShow();
    playUiAnimation("animation0", false);
}
