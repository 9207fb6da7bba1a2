/*
 * Walks a group of figures along a road read from an INI file and runs the bubble that goes with
 * them. build comes first: it takes the figures from the pool, reads the road and creates the
 * bubble; activate then starts the animations. breathe moves time on and switches between walking,
 * pausing and the reaction to a tap, with stateTime as the shared clock of the last two. Apart
 * from that, refreshBySec opens the bubble when a gift or the quiz is due, and a tap on the bubble
 * requests it.
 */
#include "Game/Manor/ManorNpc.h"

#include "Game/Data/INIReader.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/TimelineAnimationNode.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"
#include "engine/widget/Widget.h"

#include <algorithm>
#include <cstdio>

// Marks the delayed closing of the bubble, so that endClick can cancel it.
static constexpr int kCloseTag = 32;
static constexpr int kQuiz = 3;
static constexpr int kLowestLevel = 6; // for gifts
static constexpr float kSendOffWay = 100;

ManorNpc* ManorNpc::create() { return engine::make<ManorNpc>(); }

ManorNpc::~ManorNpc()
{
    // The figures are borrowed from the pool: each leaves the tree first and is then given back
    // for others to use.
    for (const Walker& walker : walkers) {
        walker.node->removeFromParent();
        AnimationManager::getInstance()->addFreeNode(walker.node);
    }
}

engine::Node* ManorNpc::getTips() const { return tips; }

// --- What the file says

void ManorNpc::build(const std::string& path)
{
    const INIReader file(path);
    const auto number = [&file](const char* name, int fallback) {
        return static_cast<int>(file.GetInteger("Config", name, fallback));
    };
    // Without an animation nothing is built: no walkers, no road and no bubble, so getTips returns
    // null.
    if (number("Animation", 0) <= 0)
        return;
    groupTop = number("GroundTop", 0) > 0;
    speed = number("Speed", 20);
    loopWalk = number("LoopWalk", 0) > 0;
    clickRestart = number("ClickRestart", 0) > 0;
    // Both start equal, so the first pause comes after a full interval.
    idleInterval = untilIdle = static_cast<float>(file.GetReal("Config", "IdleInterval", 10));
    clickTime = static_cast<float>(file.GetReal("Config", "ClickAnimationTime", 0));
    for (int i = 0; i < 2; ++i)
        clickTexts[i] = file.Get("Config", "ClickText" + std::to_string(i + 1), "");
    // The order matters: setReward looks for its icon inside the bubble, and the bubble is placed
    // at the first walker.
    addWalkers(file);
    readRoad(file);
    createTips();
    if (walkers.empty())
        return;
    setReward(number("Reward", -1));
    tips->setPosition(walkers[0].node->getPosition());
}

void ManorNpc::addWalkers(const INIReader& file)
{
    const auto animation = static_cast<int>(file.GetInteger("Config", "Animation", 0));
    // At least one walker is tried, even if the file says 0 or less.
    const auto count = std::max<int64_t>(file.GetInteger("Config", "NumEntity", 1), 1);
    for (int64_t i = 1; i <= count; ++i) {
        engine::Vec2 place;
        // sscanf leaves unread numbers as they were, so a missing entry stays at 0,0 and is
        // skipped. Nobody can therefore be born exactly at 0,0.
        std::sscanf(file.Get("BornPosition", std::to_string(i), "").c_str(), "%f,%f", &place.x, &place.y);
        if (place == engine::Vec2())
            continue;
        AnimationNode* node = AnimationManager::getInstance()->getFreeNode(animation, false);
        // The walkers added so far stay; the group is just smaller.
        if (!node)
            return;
        node->setPosition(place);
        addChild(node);
        walkers.push_back({ node, 0, place });
        auto* figure = dynamic_cast<TimelineAnimationNode*>(node);
        if (auto* area = figure ? dynamic_cast<engine::Widget*>(figure->seekNodeByName("click")) : nullptr)
            area->setClickCallback([npc = engine::WeakPtr(this)](engine::Widget*) { // the pool keeps the figure
                // A tap counts neither while the bubble is open nor during the reaction to an
                // earlier one.
                if (npc && !npc->tips->isVisible() && npc->state != State::Clicked)
                    npc->onClicked();
            });
    }
}

void ManorNpc::readRoad(const INIReader& file)
{
    const int64_t count = file.GetInteger("Config", "NumRoad", 1);
    for (int64_t i = 1; i <= count; ++i) {
        int direction = 0, x = 0, y = 0;
        const std::string stop = file.Get("Road", std::to_string(i), "");
        // A stop needs all three numbers, else it is dropped and the road gets shorter than
        // NumRoad. The direction is an index into the tables of play, hence the clamp: "7,120,80"
        // becomes direction 3 at 120,80.
        if (std::sscanf(stop.c_str(), "%d,%d,%d", &direction, &x, &y) == 3)
            road.push_back({ std::clamp(direction, 0, 3), { static_cast<float>(x), static_cast<float>(y) } });
    }
}

void ManorNpc::createTips()
{
    tips = UiComponent::create("ui/manor/manorNpcTips.csb");
    tips->close();
    if (auto* touch = tips->find<engine::Widget>("touch"))
        touch->setClickCallback([this](engine::Widget*) { onClickedTips(); });
}

void ManorNpc::setReward(int kind)
{
    static constexpr const char* kIcons[] = { "common/TY_Res_JinDing_Small.png", "common/TY_Res_TongQian_Small.png",
        "common/TY_Res_JunLing_Small.png", "common/TY_Res_SaoDang_Small.png" };
    reward = kind;
    auto* icon = tips ? tips->find<engine::ImageView>("icon") : nullptr;
    // A kind outside the table, such as the default -1, leaves the icon of the layout as it is.
    if (icon && kind >= 0 && kind < std::ssize(kIcons))
        icon->loadTexture(kIcons[kind], engine::PictureKind::Frame);
}

// --- Walking

void ManorNpc::play(const Walker& walker, bool isWalking, bool loop) const
{
    static const std::string kWalking[]
        = { "animation_walk_B_D", "animation_walk_B_L", "animation_walk_B_R", "animation_walk_B_U" };
    static const std::string kIdle[]
        = { "animation_idle_B_D", "animation_idle_B_L", "animation_idle_B_R", "animation_idle_B_U" };
    // Needs a road with at least one stop; the callers check that. The direction is that of the
    // stop the walker is heading for, and it picks the name from either table.
    const int direction = road[walker.target].direction;
    walker.node->playWithName((isWalking && speed > 0 ? kWalking : kIdle)[direction], loop, false, 0);
}

void ManorNpc::activate()
{
    if (road.empty())
        return;
    for (const Walker& walker : walkers) {
        // Gives each figure a speed of about 0.99 to 1.01, so their steps drift apart. The way
        // they cover is not affected, since walk uses the group's own speed.
        walker.node->setSpeed(1 + static_cast<float>(HelperUtils::Random(-10, 10)) / 1000);
        play(walker, true);
    }
}

void ManorNpc::fastRun(float seconds)
{
    // Plays the time in steps of 5 seconds: 12 seconds take three steps and so count as 15. After
    // 500 steps, or 2500 seconds, it stops. Steps this long never start a pause, see
    // pauseSometimes.
    constexpr float kStep = 5;
    constexpr int kMostSteps = 500;
    float walked = 0;
    for (int i = 0; i < kMostSteps && walked < seconds; ++i, walked += kStep)
        breathe(kStep);
}

void ManorNpc::breathe(float dt)
{
    if (dt <= 0 || road.empty())
        return;
    if (state != State::Walking) {
        if (state == State::Paused)
            for (const Walker& walker : walkers)
                play(walker, false);
        // The state ends when less than dt is left of it. The rest of that step is dropped and
        // walking goes on with the next call.
        if (stateTime >= dt) {
            stateTime -= dt;
            return;
        }
        if (state == State::Clicked)
            endClick();
        stateTime = 0;
        state = State::Walking;
        untilIdle = idleInterval;
        return;
    }
    // Checked after the states above, so a group that stands still gets over a tap too.
    if (speed <= 0)
        return;
    // Even if this starts a pause, the walkers take one more step; the idle animation follows with
    // the next call.
    pauseSometimes(dt);
    for (Walker& walker : walkers)
        walk(walker, dt);
}

void ManorNpc::pauseSometimes(float dt)
{
    // Long steps are those of fastRun, and an interval of 0 or less turns pauses off.
    if (dt > 1 || idleInterval <= 0)
        return;
    if (untilIdle >= dt) {
        untilIdle -= dt;
        return;
    }
    state = State::Paused;
    stateTime = static_cast<float>(HelperUtils::Random(2, 4));
}

void ManorNpc::walk(Walker& walker, float seconds)
{
    // The bubble goes along with the first walker.
    const auto place = [&](engine::Vec2 point) {
        walker.node->setPosition(point);
        if (&walker == &walkers[0])
            tips->setPosition(point);
    };
    const auto pace = static_cast<float>(speed);
    // A road without length would never use the time up.
    for (size_t stops = 0; seconds > 0 && stops <= 100 * road.size(); ++stops) {
        const engine::Vec2 way = road[walker.target].place - walker.node->getPosition();
        const float length = way.length();
        // At a pace of 20, half a second is good for 10 units. If the stop is 4 away, reaching it
        // uses 0.2 seconds, and the other 0.3 carry the walker 6 units towards the next stop. The
        // pace is above 0 here, because breathe returns before otherwise.
        if (length > seconds * pace) {
            place(walker.node->getPosition() + way * (seconds * pace / length));
            break;
        }
        place(road[walker.target].place);
        seconds -= length / pace;
        if (++walker.target < std::ssize(road))
            continue;
        // After the last stop the walker heads for the first again: on foot with loopWalk, else
        // from his birthplace.
        walker.target = 0;
        if (!loopWalk)
            walker.node->setPosition(walker.born);
    }
    // Comes last, so that the figure faces the stop it is heading for now.
    play(walker, true);
}

// --- Taps

void ManorNpc::onClicked()
{
    constexpr float kTalkSeconds = 4;
    constexpr float kPartingSeconds = 1.5f;
    if (!tips)
        return;
    if (clickTime > 0 && !road.empty()) { // without a road no time passes for them, and the state would never end
        state = State::Clicked;
        stateTime = clickTime;
        for (const Walker& walker : walkers)
            play(walker, false, false);
    }
    tips->open();
    tips->playUiAnimation("animation1", false);
    if (clickRestart && !road.empty())
        sendOff();
    // A reaction without a restart needs no timer, as endClick closes the bubble when clickTime is
    // over. In the other cases the timer closes it, after 1.5 seconds with a restart and 4
    // without.
    if (clickRestart || state != State::Clicked)
        closeTipsLater(clickRestart ? kPartingSeconds : kTalkSeconds);
    if (auto* text = tips->find<engine::Text>("clicked"))
        text->setString(clickTexts[HelperUtils::Random(1, 2) - 1]);
}

void ManorNpc::sendOff()
{
    constexpr float kSeconds = 2;
    for (const Walker& walker : walkers) {
        const engine::Vec2 way = road[walker.target].place - walker.node->getPosition();
        const float length = way.length();
        // A walker right on his stop has no direction to leave in, and the division below would be
        // by zero.
        if (length <= 0)
            continue;
        // The way is cut or stretched to 100 units: a stop 50 away is passed by another 50. The
        // bubble gets the same move and stays with the first walker.
        const engine::Vec2 step = way * (kSendOffWay / length);
        walker.node->runAction(engine::moveBy(kSeconds, step));
        if (&walker == &walkers[0])
            tips->runAction(engine::moveBy(kSeconds, step));
    }
}

void ManorNpc::closeTipsLater(float seconds)
{
    // The bubble runs this delay itself, so a plain pointer is enough; a counted one would make
    // the bubble hold itself until the delay ends.
    HelperUtils::performFuntionDelay(tips, [bubble = tips.get()] { bubble->close(); }, seconds, kCloseTag);
}

void ManorNpc::endClick()
{
    // A closing still pending could otherwise shut a bubble that refreshBySec opens a moment
    // later.
    tips->stopActionByTag(kCloseTag);
    tips->close();
    if (!clickRestart)
        return;
    // Undoes sendOff: the group starts its road anew from the birthplaces.
    for (Walker& walker : walkers) {
        walker.target = 0;
        walker.node->setPosition(walker.born);
    }
}

void ManorNpc::refreshBySec()
{
    // The offer needs a kind from 0 to 3, a closed bubble, level 6, a counter of at least 1 and a
    // server time that has reached the next date. The counters lie in a row, one for each kind.
    if (reward < 0 || reward > kQuiz || !tips || tips->isVisible() || player().attributes.level < kLowestLevel
        || player().getCounter(kCounterSurprise + reward) < 1
        || user().getServerTime() < user().getNextSupriseTime(reward))
        return;
    tips->open();
    tips->playUiAnimation("animation0", true);
}

void ManorNpc::onClickedTips()
{
    if (reward < 0)
        return;
    if (player().getCounter(kCounterSurprise + reward) < 1) // he was only talking
        return tips->close();
    if (reward == kQuiz) {
        beginWait(); // the quiz opens with the answer
        player().requestQuestion();
    } else
        player().requestSurpriseGiftReceive(reward);
    // The next date is set with the request, not with the answer, so the bubble does not open
    // again while the counter is still the old one.
    user().randomNextSuprise(reward);
    tips->close();
}
