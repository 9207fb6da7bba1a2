/*
 * Takes announcements out of the message processor's queues and moves them to the left across the
 * bar, one at a time. The scheduler drives move(), which fetches the next one when the bar is
 * free, shifts it, drops it once it has left, and then sets the speed for the following step. An
 * arriving announcement trims the queues and may start at once. In the login stage the bar is
 * hidden and the current item is thrown away.
 */
#include "Game/Manor/RollMessageNode.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Manor/UiRollMessageItem.h"
#include "Game/Protocol/MessageProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/base/Utf8.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/loop/Scheduler.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Layout.h"

#include <algorithm>
#include <cmath>

static constexpr int kShownQueues[] = { 2, 1, 0 }; // the most urgent first
static constexpr int kUnseenQueue = 3;
static constexpr float kFrame = 1.0f / 60;

static auto& queues() { return MessageProcessor::sharedMessageProcessor()->announcements; }

static int countWaiting()
{
    size_t count = 0;
    for (const auto& waiting : queues())
        count += waiting.size();
    return static_cast<int>(count);
}

RollMessageNode* RollMessageNode::create() { return engine::make<RollMessageNode>(); }

RollMessageNode::~RollMessageNode() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

bool RollMessageNode::init() { return Node::init() && load("ui/rollMessagePanel/RollMessagePanel.csb"); }

bool RollMessageNode::load(const std::string& layout)
{
    engine::Node* root = engine::loadLayout(layout);
    if (!root)
        return false;
    if (engine::Timeline* timeline = engine::loadTimeline(layout))
        root->runAction(timeline);
    root->setContentSize(engine::Director::getInstance()->getWindowSize());
    engine::layOut(root);
    addChild(root);
    imgBg = root->find<engine::ImageView>("img_roll_msg_bg");
    layoutTips = root->findByName("layout_tips");
    txtTips = root->findByName("txt_tips");
    if (!imgBg || !layoutTips || !txtTips)
        return false;
    MessageCenter::sharedMessageCenter()->addObserver(this, &RollMessageNode::addOneMessage, kAnnouncementArrived);
    constexpr float kShortest = 0.2f; // an interval below it has no speed
    // An interval of 2.1 gives 1000 / 2.0, or 500 units a second. Without the lower limit, 0.1
    // would divide by zero and anything less would turn the direction round.
    baseSpeed = speed = 1000 / (std::max(GameOptions::GetInst()->rollMessageInterval, kShortest) - 0.1f);
    engine::Director::getInstance()->getScheduler()->schedule(
        [this](float dt) { move(dt); }, this, kFrame, "UiRollMessagePanelUpdate");
    layoutTips->setVisible(false);
    queues()[kUnseenQueue].clear(); // what came before there was a bar
    loopMessages();
    return true;
}

void RollMessageNode::addOneMessage()
{
    queues()[kUnseenQueue].clear(); // its records would never leave, and crowd out all others
    // At most one record goes for each arrival. The search starts at queue 0, the least urgent,
    // and takes its oldest record; a more urgent queue loses one only when those before it are
    // empty.
    if (countWaiting() > GameOptions::GetInst()->rollMessageDelStartNum)
        for (auto& waiting : queues())
            if (!waiting.empty()) {
                waiting.pop_front();
                break;
            }
    loopMessages();
}

void RollMessageNode::loopMessages()
{
    if (GameManager::getInstance()->isInStage(kLoginStage)) {
        layoutTips->setVisible(false);
        if (item)
            item->removeFromParent();
        // Emptying the pointer is what lets showNext() run again. The discarded text does not come
        // back, since its record left the queue when it was shown.
        item = nullptr;
    } else if (!item) {
        showNext();
    }
}

void RollMessageNode::showNext()
{
    // Indexed by queue number, so another shown queue would need its own entry.
    static constexpr const char* kBackgrounds[]
        = { "common/TY_Bg_XinXi.png", "common/TY_Bg_XinXi.png", "common/TY_Bg_XinXi1.png" };
    const auto next = std::ranges::find_if(kShownQueues, [](int number) { return !queues()[number].empty(); });
    if (next == std::end(kShownQueues))
        return;
    queue = *next;
    // Copied into a string before pop_front() destroys the record that holds the text.
    const std::string text(engine::fieldText(queues()[queue].front().text));
    queues()[queue].pop_front();
    item = UiRollMessageItem::create("ui/rollMessagePanel/" + GameOptions::GetInst()->rollMessageItem[queue] + ".csb");
    item->loadData(text);
    item->setTag(queue);
    item->setPosition(txtTips->getPosition());
    // Shares the parent of txt_tips, so the position taken from there means the same place.
    txtTips->getParent()->addChild(item);
    imgBg->loadTexture(kBackgrounds[queue], engine::PictureKind::Frame);
}

void RollMessageNode::move(float dt)
{
    loopMessages();
    layoutTips->setVisible(item);
    if (!item)
        return;
    // Moves by whole units: at 500 a second, a step of 1/60 second gives 8.33 and moves 8.
    item->setPositionX(item->getPositionX() - std::floor(dt * speed));
    if (item->getPositionX() + static_cast<float>(item->getWidth()) < 0) {
        item->removeFromParent();
        item = nullptr;
    }
    changeSpeed();
}

void RollMessageNode::changeSpeed()
{
    const GameOptions* options = GameOptions::GetInst();
    // Counts those behind the one on the screen. With a free bar one is also taken off, for the
    // record that will fill it next.
    const int waiting = countWaiting() + (item ? 1 : 0) - 1;
    float factor = 1;
    if (waiting > 0) {
        const int most = std::max(options->rollMessageMaxSpeedUpNum, 1);
        const float share = std::min(static_cast<float>(waiting) / static_cast<float>(most), 1.0f);
        // With a most of 10, a top speed of 3 and 5 waiting, the share is 0.5 and the factor 2;
        // from 10 on it stays at 3. A top speed below 1 cannot slow the bar under its base speed.
        factor = std::max(1 + share * (options->rollMessageMaxSpeed[item ? queue : 0] - 1), 1.0f);
    }
    speed = factor * baseSpeed;
}
