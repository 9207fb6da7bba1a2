/*
 * Holds the one open text target and tells the observer which keyboard it wants. The new target is
 * stored before the old one hears textInputClosed, so that callback may itself open another.
 */
#include "engine/input/TextInput.h"

#include <utility>

namespace engine {

static TextInputTarget* openTarget = nullptr;
static void (*keyboardObserver)(Keyboard) = nullptr;

void setTextInputTarget(TextInputTarget* target)
{
    if (target == openTarget)
        return;
    TextInputTarget* const before = std::exchange(openTarget, target);
    if (before)
        before->textInputClosed();
    // The one before may have opened another.
    if (keyboardObserver && openTarget == target)
        keyboardObserver(target ? target->getKeyboard() : Keyboard());
}

TextInputTarget* getTextInputTarget() { return openTarget; }

void setKeyboardObserver(void (*wanted)(Keyboard)) { keyboardObserver = wanted; }

} // namespace engine
