/*
 * Reduces the message boxes to a question with one action. Each function wraps its action in a
 * callback that runs it on the agreeing event and ignores a refusal. What the box functions return
 * is not looked at, so the caller doesn't learn whether a box has opened.
 */
#include "Game/Ui/Common/Boxes/Confirm.h"

#include "Game/Framework/MessageBox.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"

static constexpr int kTwoButtons = 1;

static MessageBoxCallback whenSure(std::function<void()> action)
{
    return [action = std::move(action)](UiMessageBoxPanel*, int event) {
        if (event == kMessageBoxSure)
            action();
    };
}

static ConsumeGoldCallback whenConfirmed(std::function<void()> action)
{
    return [action = std::move(action)](message_box_consume_event event) {
        if (event == kConsumeConfirmed)
            action();
    };
}

void confirm(int textId, std::function<void()> onYes)
{
    showMessageBox(kTwoButtons, textId, nullptr, whenSure(std::move(onYes)));
}

void confirm(const std::string& text, std::function<void()> onYes)
{
    showMessageBoxWithText(kTwoButtons, text, whenSure(std::move(onYes)));
}

void confirmGold(int textId, std::function<void()> onYes)
{
    // The false leaves the "don't ask again" tick visible and counting.
    showMessageBoxConsumeGold(textId, nullptr, whenConfirmed(std::move(onYes)), false);
}

void confirmGold(const std::string& text, std::function<void()> onYes)
{
    showMessageBoxConsumeGoldWithText(text, nullptr, whenConfirmed(std::move(onYes)), false);
}
