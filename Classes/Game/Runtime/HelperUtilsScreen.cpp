/*
 * Moves and arranges what is on the screen: list rows that leave or enter, shaking, typewriter
 * texts, progress bars, swipes and small layout adjustments. Most functions build an action, run
 * it on the node and return at once, so the effect plays on later frames and callbacks come from
 * there. Typewriters and the progress bar keep their counter in the node's own tag, which must not
 * be used for anything else meanwhile. A swipe keeps its starting point in a variable shared by
 * all bound widgets, so one swipe is followed at a time.
 */
#include "Game/Data/Columns.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/base/Utf8.h"
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"

#include <algorithm>
#include <cmath>

static constexpr int kShakeTag = 36;
static constexpr int kProgressBarTag = 1024;
static constexpr float kTypingSeconds = 0.03f; // between two steps of a typewriter
static constexpr int kTypingSteps = 133; // a longer text types more characters a step

static engine::Vec2 _bindGensturePt; // of the swipe under the finger

void HelperUtils::performFuntionDelay(engine::Node* node, std::function<void()> callback, float delay, int tag)
{
    // With a delay of zero or less nothing is scheduled, and the callback is not run at once
    // either.
    if (!node || !(delay > 0))
        return;
    engine::Action* later = engine::sequence(engine::delay(delay), engine::call(std::move(callback)));
    // A tag below 1 leaves the action untagged; with a tag the caller can stop it before it fires.
    if (tag >= 1)
        later->setTag(tag);
    node->runAction(later);
}

engine::ListView* HelperUtils::findListViewInParents(engine::Node* node)
{
    // Starts at the parent, so a list that is passed in finds the list around it and not itself.
    for (engine::Node* parent = node ? node->getParent() : nullptr; parent; parent = parent->getParent()) {
        if (auto* list = dynamic_cast<engine::ListView*>(parent))
            return list;
    }
    return nullptr;
}

/// The row that holds the node, or -1.
static int findRow(const engine::ListView* list, engine::Node* node)
{
    // Climbs from an inner node, such as a button, until a widget is reached that the list knows
    // as a row.
    for (; node && node != list; node = node->getParent()) {
        const auto* widget = dynamic_cast<engine::Widget*>(node);
        if (const int index = widget ? list->getIndex(widget) : -1; index >= 0)
            return index;
    }
    return -1;
}

/// Nobody sees the others, and the next layout puts them in their places.
static void moveRowsInViewUp(engine::ListView* list, int first, float seconds)
{
    int firstInView = -1;
    int lastInView = -1;
    list->getVisibleRange(firstInView, lastInView);
    // One row below the visible ones moves along, since it comes into view as the gap closes. Each
    // row rises by its own height, so the gap closes exactly when the rows are equally high.
    for (int i = first; i <= std::min(lastInView + 1, list->getItemCount() - 1); ++i) {
        engine::Widget* row = list->getItem(i);
        row->runAction(
            engine::ease(engine::Ease::SineOut, engine::moveBy(seconds, { 0, row->getContentSize().height })));
    }
}

void HelperUtils::removeListItemWithAniamtion(engine::Node* node, std::function<void()> callback, float speed)
{
    engine::ListView* list = findListViewInParents(node);
    // A list that still glides would change the rows in view during the animation.
    if (list)
        list->stopAutoScroll();
    const int index = list ? findRow(list, node) : -1;
    engine::Widget* row = list ? list->getItem(index) : nullptr;
    // Without a row there is nothing to animate, but the callback still runs so that the caller
    // can go on. The row itself is not taken out of the list here; that is left to the callback.
    if (!row) {
        callback();
        return;
    }
    static constexpr engine::Vec2 kTopMiddle { 0.5f, 1 };
    // The row is to shrink towards its top edge. Moving the anchor alone would make it jump, so
    // the position moves along: from a centred anchor, a row 100 high goes up by 50.
    const engine::Vec2 shift = kTopMiddle - row->getAnchorPoint();
    const engine::Size size = row->getContentSize();
    row->setPosition(row->getPosition() + engine::Vec2 { shift.x * size.width, shift.y * size.height });
    row->setAnchorPoint(kTopMiddle);

    const GameOptions* options = GameOptions::GetInst();
    // Speed divides the times, so 2 halves them; it must not be zero.
    const float fade = options->listViewRemoveItemFadeTime / speed;
    engine::TimedAction* shrink = engine::parallel(engine::fadeOut(fade),
        engine::scaleTo(fade, options->listViewRemoveItemScaleX, options->listViewRemoveItemScaleY));
    row->runAction(engine::ease(engine::Ease::SineOut, shrink));
    // Not on the row: a list that is filled anew meanwhile stops its animation.
    list->runAction(engine::sequence(engine::delay(fade), engine::call(std::move(callback))));
    // The rows below start together with the fade, while the callback waits for the fade alone. A
    // move time longer than the fade would still be running then.
    moveRowsInViewUp(list, index + 1, options->listViewRemoveItemMoveTime / speed);
}

void HelperUtils::removeListItemWithAniamtion(
    engine::ListView* list, int index, std::function<void()> callback, float speed)
{
    if (!list)
        return;
    list->stopAutoScroll();
    engine::Widget* row = list->getItem(index);
    // Unlike the overload above, a missing row means that the callback is not run.
    if (!row)
        return;
    const float move = 0.2f / speed;
    // The steps follow each other here: at speed 1 the row fades for 0.4 s, the others move up for
    // 0.2 s, and the callback runs after 0.6 s.
    row->runAction(engine::sequence(engine::fadeOut(0.4f / speed),
        engine::call([list, index, move] { moveRowsInViewUp(list, index + 1, move); }), engine::delay(move),
        engine::call(std::move(callback))));
}

void HelperUtils::playListEnterAnimation(engine::ListView* list, float duration, float interval)
{
    if (!list)
        return;
    const bool vertical = list->getDirection() == engine::ScrollView::Direction::Vertical;
    if (!vertical && list->getDirection() != engine::ScrollView::Direction::Horizontal)
        return;
    int first = -1;
    int last = -1;
    list->getVisibleRange(first, last);
    float delay = 0.05f;
    // If the list reports no range, last stays -1 and the loop does not run.
    for (int i = std::max(first, 0); i <= last; ++i) {
        engine::Widget* row = list->getItem(i);
        if (!row || row->getChildren().empty())
            continue;
        // The first child moves instead of the row, because the row's position belongs to the
        // list's layout.
        engine::Node* child = row->getChildren().front();
        // The present position becomes the target, so the child has to be in its final place when
        // this is called.
        const engine::Vec2 place = child->getPosition();
        const engine::Size size = child->getContentSize();
        child->setCascadeOpacityEnabled(true);
        child->setVisible(false);
        child->setOpacity(0);
        // Vertical lists let the child rise from its own height below, horizontal ones let it come
        // in from its own width to the right.
        child->setPosition(place + (vertical ? engine::Vec2 { 0, -size.height } : engine::Vec2 { size.width, 0 }));
        child->runAction(engine::sequence(engine::delay(delay), engine::show(),
            engine::ease(engine::Ease::QuinticOut,
                engine::parallel(engine::moveTo(duration, place), engine::fadeIn(duration)))));
        // Skipped rows take no time: with an interval of 0.1 the animated ones start at 0.05, 0.15
        // and 0.25 s.
        delay += interval;
    }
}

engine::Vec2 HelperUtils::getListViewPositionToTop(engine::ListView* list)
{
    if (!list)
        return {};
    engine::Vec2 position = list->getInnerContainerPosition();
    // Makes y count from the top: with 1000 of content in a view of 400, a container at -600 gives
    // 0, and at -500 it gives 100.
    if (list->getDirection() == engine::ScrollView::Direction::Vertical)
        position.y += list->getInnerContainerSize().height - list->getContentSize().height;
    return position;
}

void HelperUtils::enableListViewScrollBar(engine::ScrollView* view)
{
    if (!view)
        return;
    view->setScrollBarEnabled(true);
    view->setScrollBarAutoHideTime(600);
    view->setScrollBarWidth(4);
    view->setScrollBarColor({ 91, 117, 152, 255 });
    view->setScrollBarMargin({ 5, 0 });
}

void HelperUtils::layoutListviewItem(engine::ListView* list, engine::Node* item, int count)
{
    if (!list || !item)
        return;
    const int itemWidth = static_cast<int>(item->getContentSize().width * item->getScaleX());
    // Three items of 100 with a margin of 10 make 320. The count has to be at least 1, or the
    // margin is subtracted.
    const float width = list->getItemMargin() * static_cast<float>(count - 1) + static_cast<float>(count * itemWidth);
    list->setContentSize({ width, list->getContentSize().height });
    list->setScrollBarEnabled(false);
    list->setTouchEnabled(false);
}

void HelperUtils::shakeNode(engine::Node* node, engine::Vec2 origin, float amplitude)
{
    if (!node)
        return;
    std::vector<engine::Vec2> there;
    // The swings grow with the square: an amplitude of 50 gives 2, 8, 18, 32 and 50, each once up
    // and once down through the centre.
    for (const float part : { 0.04f, 0.16f, 0.36f, 0.64f, 1.0f })
        there.insert(there.end(), { {}, { 0, part * amplitude }, {}, { 0, -part * amplitude } });
    std::vector<engine::Vec2> path = there;
    // The way back leaves out the last point, so the widest swing is not held for two points: 20
    // points there and 19 back.
    path.insert(path.end(), there.rbegin() + 1, there.rend()); // and back
    node->stopActionByTag(kShakeTag);
    // The path is relative, so the offset left by an interrupted shake would otherwise shift the
    // new one.
    node->setPosition(origin);
    engine::Action* shake = engine::sequence(
        engine::ease(engine::Ease::ElasticOut, engine::cardinalSplineBy(2, std::move(path), 0), 2.5f),
        engine::place(origin));
    shake->setTag(kShakeTag);
    node->runAction(shake);
}

void HelperUtils::rotateNode(engine::Node* node, engine::Vec2 from, engine::Vec2 to)
{
    // Cross and dot product give the signed angle between the two directions, whatever their
    // lengths: from (1, 0) to (0, 1) is 90 degrees. The factor turns radians into degrees.
    if (node)
        node->setRotation(std::atan2(from.x * to.y - from.y * to.x, from.x * to.x + from.y * to.y) * 57.29578f);
}

engine::Rect HelperUtils::getNodeWorldRect(engine::Node* node)
{
    return node ? engine::Rect(node->toWorldSpace({}), node->getContentSize()) : engine::Rect();
}

void HelperUtils::doTalkAction(engine::Text* label, const std::string& content, const std::string& prefix)
{
    std::u16string whole;
    if (!label || !engine::utf8ToUtf16(content, whole) || whole.empty())
        return;
    const int length = static_cast<int>(whole.size());
    // A text of 400 units shows 400 / 133 + 1 = 4 more at each step and is complete after 100
    // steps. The later repetitions set the whole text again, which is why the count is capped
    // below.
    const int perStep = length > kTypingSteps ? length / kTypingSteps + 1 : 1;
    label->setTag(1);
    const auto type = [label, whole, prefix, length, perStep] {
        const int step = label->getTag();
        size_t shown = static_cast<size_t>(std::min(length, step * perStep));
        // A character outside the basic plane takes two units. If the first hidden unit is a
        // second half, the cut would split the character, so one more unit is shown.
        if (shown < whole.size() && (whole[shown] & 0xFC00) == 0xDC00)
            ++shown; // the second half of a pair
        std::string part;
        engine::utf16ToUtf8(std::u16string_view(whole).substr(0, shown), part);
        label->setString(prefix + part);
        label->setTag(step + 1);
    };
    label->runAction(engine::repeat(engine::sequence(engine::delay(kTypingSeconds), engine::call(type)), length));
}

void HelperUtils::doRichTalkAction(RichTextEx* rich, const std::string& content)
{
    if (!rich)
        return;
    int length = 0;
    // This call serves to measure: it writes the length in the rich text's own count, without
    // which the steps cannot be planned. The text is emptied again before typing starts.
    rich->setText(content, 1, &length);
    if (length < 1)
        return;
    rich->setText("");
    const int perStep = length > kTypingSteps ? length / kTypingSteps + 1 : 1;
    rich->setTag(1);
    const auto type = [rich, content, length, perStep] {
        const int step = rich->getTag();
        const int shown = step * perStep;
        // Once the count reaches the length, -1 is passed instead of a number of characters.
        rich->setText(content, shown >= length ? -1 : shown, nullptr);
        rich->setTag(step + 1);
    };
    rich->runAction(engine::repeat(engine::sequence(engine::delay(kTypingSeconds), engine::call(type)), length + 1));
}

void HelperUtils::doLoadingBarAction(engine::LoadingBar* bar, float target, float duration)
{
    if (!bar)
        return;
    // A target above 100 fills the bar several times: 250 is drawn as 50, while 200 is drawn as
    // 100 and not as an empty bar.
    const auto wrapped = [](float value) { return value > 100 ? value - 100 * (std::ceil(value / 100) - 1) : value; };
    const float start = bar->getPercent();
    const int steps = std::max(1, static_cast<int>(duration / 0.02f));
    // Steps are whole numbers about 0.02 s apart: from 0 to 100 in one second there are 50 steps
    // of 2.
    int change = truncate((target - start) / static_cast<float>(steps));
    // Short ways would round to no movement. From 0 to 10 in one second the change becomes 1, and
    // the ten steps are spread over the time, 0.1 s each.
    if (change == 0)
        change = start < target ? 1 : -1;
    const int count = truncate((target - start) / static_cast<float>(change));
    // A fill that is still running uses the same counter and would advance it too.
    bar->stopActionByTag(kProgressBarTag);
    if (count < 1) { // less than one step away
        bar->setPercent(wrapped(target));
        return;
    }
    bar->setTag(static_cast<int>(change > 0 ? std::ceil(start) : start)); // so that the last step reaches the target
    const auto tick = [bar, change, target, wrapped] {
        const int value = bar->getTag() + change;
        bar->setTag(value);
        const auto reached = static_cast<float>(value);
        // One repetition more than the count makes up for the rounding and may overshoot, so the
        // value is held at the target.
        bar->setPercent(wrapped(change > 0 ? std::min(reached, target) : std::max(reached, target)));
    };
    engine::Action* fill = engine::repeat(
        engine::sequence(engine::delay(duration / static_cast<float>(count)), engine::call(tick)), count + 1);
    fill->setTag(kProgressBarTag);
    bar->runAction(fill);
}

void HelperUtils::bindSlideGesture(engine::Widget* widget, std::function<void(int)> callback)
{
    if (!widget)
        return;
    widget->setTouchCallback([callback = std::move(callback)](engine::Widget* sender, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began) {
            _bindGensturePt = sender->getTouchBeganPosition();
            return;
        }
        if (phase == engine::TouchPhase::Moved) {
            // The widget follows the finger by the bare distance, so it has to rest at x 0 in its
            // parent.
            sender->setPositionX(std::trunc(sender->getTouchMovePosition().x - _bindGensturePt.x));
            return;
        }
        // Reached by every phase other than began and moved, so a cancelled touch is judged like a
        // finished one.
        const float distance = sender->getTouchEndPosition().x - _bindGensturePt.x;
        const auto needed = static_cast<float>(GameOptions::GetInst()->slideGenstureDistance);
        // With a needed distance of 100, a swipe of -120 calls back with -1 and leaves the widget
        // where it was dragged, while one of 60 slides back to the origin.
        if (std::abs(distance) >= needed)
            callback(distance > 0 ? 1 : -1);
        else
            sender->runAction(engine::ease(engine::Ease::SineOut, engine::moveTo(0.2f, {})));
    });
}

engine::EditBox* HelperUtils::replaceTextFieldWithEditBox(engine::TextField* field)
{
    engine::Node* parent = field ? field->getParent() : nullptr;
    if (!parent)
        return nullptr;
    const engine::Size size = field->getContentSize();
    engine::EditBox* box = engine::EditBox::create(size);
    box->setInputMode(engine::EditBox::InputMode::SingleLine);
    box->setStyle(field->getStyle());
    box->setPlaceholder(field->getPlaceholder());
    box->setName(field->getName());
    // Raised by a tenth of the height, so a field 40 high puts its box 4 higher.
    box->setPosition(field->getPosition() + engine::Vec2 { 0, size.height * 0.1f });
    box->setAnchorPoint(field->getAnchorPoint());
    // Zero or less means the field has no limit, and the box then keeps its own default.
    if (field->getMaxLength() > 0)
        box->setMaxLength(field->getMaxLength());
    if (field->isPasswordEnabled())
        box->setPasswordEnabled(true);
    else
        box->setCapitalPerSentence(true);
    parent->addChild(box, field->getLocalZOrder());
    // Comes last because it may destroy the field, from which everything above is read. The caller
    // must drop its pointer to the field and use the box; text already typed is not carried over.
    field->removeFromParent();
    return box;
}

void HelperUtils::setTabProperty(engine::Button* tab, bool selected)
{
    if (!tab)
        return;
    // The selected tab is disabled, so it cannot be pressed again while its page is open.
    tab->setEnabled(!selected);
    auto* title = tab->find<engine::Text>("txt_tab_title");
    if (!title)
        return;
    const engine::Color color = selected ? engine::Color { 69, 46, 35, 255 } : engine::Color { 224, 229, 244, 255 };
    title->setTextColor(color);
    title->setPositionX(selected ? 16 : 4);
    title->setShadow(color, {}, 0);
}

void HelperUtils::tryAdaptUiBg(engine::Node* root)
{
    auto* picture = root ? root->find<engine::ImageView>("img_ui_bg") : nullptr;
    // A window 1500 wide and a picture of 1000 give a scale of 1.5. The content size ignores the
    // scale, so a second call gives the same result; the check on the width prevents a division by
    // zero.
    if (picture && picture->getContentSize().width > 0)
        picture->setScaleX(engine::Director::getInstance()->getWindowSize().width / picture->getContentSize().width);
}

void HelperUtils::tryAdaptIPhoneX(engine::Node* root)
{
    static constexpr struct {
        const char* name;
        float shift;
    } kTitles[] = { { "layout_title_left", 50 }, { "layout_title_right", -80 } };
    for (const auto& [name, shift] : kTitles) {
        // The shift is added to the present position, so this may run once for each layout: a
        // second call would move the left title by another 50.
        if (auto* title = root ? root->find<engine::Layout>(name) : nullptr)
            title->setPositionX(title->getPositionX() + shift);
    }
}
