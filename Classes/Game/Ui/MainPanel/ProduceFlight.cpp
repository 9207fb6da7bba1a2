/*
 * Lets collected produce fly as a turning picture to its icon, where the amount appears and the
 * icon flashes. Nothing waits for the flight: separate action sequences share kFlightSeconds and
 * so meet at the moment of arrival. The flying nodes remove themselves at the end.
 */
#include "Game/Ui/MainPanel/ProduceFlight.h"

#include "Game/Framework/UiWidgets.h"
#include "Game/Manor/ProduceCollected.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Text.h"

using engine::Color;
using engine::Ease;
using engine::Node;
using engine::Sprite;
using engine::Text;
using engine::TimedAction;
using engine::Vec2;

static constexpr float kFlightSeconds = 1.5f;
static constexpr float kIconScale = 0.55f; // of the icon in its bar

// Null for a pair without a picture; flyProduce then lets just the icon flash.
static const char* pictureOf(const ProduceCollected& produce)
{
    if (produce.economyType == 2 && produce.economyParam == 0)
        return "common/TY_Res_JunLiang_Middle.png";
    if (produce.economyType != 1)
        return nullptr;
    switch (produce.economyParam) {
    case 3:
        return "common/TY_Res_Wood_Middle.png";
    case 4:
        return "common/TY_Res_Stone_Middle.png";
    case 5:
        return "common/TY_Res_Iron_Middle.png";
    default:
        return nullptr;
    }
}

static TimedAction* flash(Color color, float scale)
{
    return engine::ease(Ease::Out, engine::parallel(engine::tintTo(0.2f, color), engine::scaleTo(0.2f, scale)), 5);
}

/// How much it is: unseen on the way, then it rises beside the icon.
static Node* makeAmount(int amount)
{
    Text* text = Text::create("+" + std::to_string(amount), "fonts/Microsoft Yahei.ttf", 32);
    text->setTextColor(kPureGreen);
    text->setOutline({ 0, 0, 0, 255 }, 1);
    text->setAnchorPoint({ 0, 0 });
    text->setPosition(30, -30);
    text->setScale(0.5f);
    text->setVisible(false);
    // The text waits out the flight, rises and grows for 0.2 seconds, stays for 0.2 and fades for
    // 0.1. That makes 2 seconds, as long as its parent in flyProduce lives: 1.5 of flight and 0.5
    // of delay.
    text->runAction(engine::sequence(engine::delay(kFlightSeconds), engine::show(),
        engine::ease(Ease::Out, engine::parallel(engine::moveTo(0.2f, { 30, 0 }), engine::scaleTo(0.2f, 1)), 5),
        engine::delay(0.2f), engine::fadeOut(0.1f)));
    return text;
}

void flyProduce(Node* root, const ProduceCollected& produce, Node* icon)
{
    Vec2 target;
    if (icon && icon->getParent()) { // none in a layout that lacks it
        // The icon's position counts in its parent's space, while the flight moves in the space of
        // root, so it is converted through world space.
        target = root->toNodeSpace(icon->getParent()->toWorldSpace(icon->getPosition()));
        // A flash from an earlier flight would otherwise tint and scale the icon at the same time.
        // The last step below ends at white and kIconScale, so a flash that was cut short leaves
        // no trace.
        icon->stopAllActions();
        icon->runAction(
            engine::sequence(engine::delay(kFlightSeconds), flash(kPureGreen, 1), flash(kPureWhite, kIconScale)));
    }
    const char* name = pictureOf(produce);
    if (!name)
        return;
    Node* flight = Node::create();
    flight->setPosition(root->toNodeSpace(produce.position));
    root->addChild(flight);
    Sprite* picture = Sprite::createWithFrameName(name);
    // 1080 degrees are three full turns. The picture goes on arrival, while its parent stays on
    // for the amount.
    picture->runAction(
        engine::sequence(engine::ease(Ease::InOut, engine::rotateBy(kFlightSeconds, 1080), 1), engine::removeSelf()));
    flight->addChild(picture);
    flight->addChild(makeAmount(produce.amount));
    flight->runAction(
        engine::sequence(engine::parallel(engine::ease(Ease::Out, engine::moveTo(kFlightSeconds, target), 0.5f),
                             engine::scaleTo(kFlightSeconds, 0.6f)),
            engine::delay(0.5f), engine::removeSelf()));
}
