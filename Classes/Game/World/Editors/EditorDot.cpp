/*
 * Turns touches on a square into selection and movement. The click and touch callbacks call
 * virtual methods, so a subclass can change the reaction without binding anew. bindSquare() has to
 * run before anything paints, since paint() writes to the widget bound there.
 */
#include "Game/World/Editors/EditorDot.h"

#include "Game/Runtime/GameText.h"
#include "engine/text/Label.h"
#include "engine/widget/Layout.h"

using engine::TouchPhase;

void EditorDot::bindSquare(float scale)
{
    bind(bg, "bg");
    bg->setClickCallback([this](Widget*) { onClicked(); });
    bg->setTouchCallback([this](Widget*, TouchPhase phase) {
        // Every phase but Began and Moved counts as the release. Off the map there is no parent
        // whose space the finger could be converted to.
        if (phase == TouchPhase::Began || !getParent())
            return;
        const bool isReleased = phase != TouchPhase::Moved;
        const engine::Vec2 finger = isReleased ? bg->getTouchEndPosition() : bg->getTouchMovePosition();
        onDragged(getParent()->toNodeSpace(finger), isReleased);
    });
    if (getRootNode())
        getRootNode()->setScale(scale);
    paint();
}

void EditorDot::addPositionLabel()
{
    if (!getRootNode())
        return;
    static constexpr float kFineness = 3; // the dot enlarges its label, which would blur small letters
    positionLabel = engine::Label::create({}, { .size = 8 * kFineness, .outlineSize = 1 });
    positionLabel->setScale(1.5f / kFineness);
    positionLabel->setPosition(0, -16);
    getRootNode()->addChild(positionLabel);
}

void EditorDot::setPosition(engine::Vec2 position)
{
    UiComponent::setPosition(position);
    // The label shows the cut values: at (12.9, 7.2) it reads (12,7).
    if (positionLabel)
        positionLabel->setString(formatted("(%d,%d)", getX(), getY()));
}

void EditorDot::paint() { bg->setBackgroundColor(getSquareColor()); }

void EditorDot::setSelected(bool value)
{
    if (std::exchange(selected, value) != value)
        paint();
}

void EditorDot::onClicked()
{
    setSelected(true);
    editor->setSelectedDot(this);
}

void EditorDot::onDragged(engine::Vec2 point, bool)
{
    if (editor->isDragMode())
        setPosition(point);
}
