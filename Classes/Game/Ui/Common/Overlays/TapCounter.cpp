/*
 * Counts taps by server time and, once they exceed the configured number, offers to skip the
 * running guide.
 */
#include "Game/Ui/Common/Overlays/TapCounter.h"

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/User.h"

static constexpr int kSkipText = 1180;
static constexpr int kLongestPause = 10; // seconds

void TapCounter::increaseTap()
{
    const int now = serverNow();
    if (now <= lastTime)
        return;
    // A tap within ten seconds continues the series; a longer pause starts it at 1.
    count = now - lastTime <= kLongestPause ? count + 1 : 1;
    lastTime = now;
    if (count <= GameOptions::GetInst()->skipGuideTapCount)
        return;
    // The box holds a reference, so the counter outlives its owner until the answer comes.
    // Refusing starts the count anew.
    showMessageBox(1, kSkipText, nullptr, [counter = engine::RefPtr<TapCounter>(this)](UiMessageBoxPanel*, int event) {
        if (event != kMessageBoxSure) {
            counter->clearTap();
        } else if (guide::isLayerVisible()) {
            NewGuideManager::sharedNewGuideManager()->finishGroupCurPeerage();
            NewGuideManager::sharedNewGuideManager()->hideNewGuide();
        }
    });
}
