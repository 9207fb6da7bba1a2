// The end of the opening flight, and the tour of the main panel's controls on the player's first visit. Each animation
// of the layout is a step, and its name tells how that goes on.

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Runtime/StringParsing.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "engine/action/Action.h"
#include "engine/draw/ClippingNode.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

// Asked about in onFlyAnimOver and reported finished in finishIntroduction; both must use the same
// id, or a finished tour would not be recognised.
static constexpr int kIntroductionGuide = 10'020;

void UiCountryWarMainPanel::bindIntroduction()
{
    bind(guideShield, "guide_touch_swallow");
    guideShield->setVisible(true);
    bindClick(layoutGuide, "layout_guide", [this] { nextGuideStep(); }, kNoSound);
    hold(imgMask, keep(getWidget("img_mask")));
    getWidget("node_stencil")
        ->addChild(HelperUtils::createStencilMask(getWidget("layout_guide_bg"), imgMask, true, 0.1f));
    if (getTimeline())
        getTimeline()->setFrameEventCallback([this](const std::string& event) { onFrameEvent(event); });
}

static void refreshCityTroops()
{
    // Cities without a button on the map yet are passed over; observeTroops makes the same call
    // for them once kCityWidgetPlaced arrives.
    for (const CityConfig* city : allConfigs<CityConfig>())
        if (war::map().getCountryWarCityButton(city->id))
            CountryWarTocampTroopManager::getInstance()->onRecvNewCityInCamera(city->id);
}

void UiCountryWarMainPanel::onFlyAnimOver()
{
    getRootNode()->setVisible(true);
    setVisible(true);
    refreshCityTroops();
    const bool isIntroduced = player().isDynamicGuideFinish(kIntroductionGuide);
    guideShield->setVisible(!isIntroduced);
    if (isIntroduced)
        return void(triggerNewGuide());
    // Both are reset before the first step, because its animation can raise a frame event that
    // stores a sound id.
    guideStep = 0;
    guideSoundId = -1;
    handlePanelGuide();
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    if (engine::Node* centre = findWidget("node_guide_center"))
        centre->setPosition(layoutGuide->toNodeSpace({ window.width / 2, window.height / 2 }));
}

void UiCountryWarMainPanel::nextGuideStep()
{
    ++guideStep;
    handlePanelGuide();
}

// The position of an animation in the timeline is its place in the tour. With three animations,
// steps 0 to 2 play, and step 3, like a missing timeline, ends the tour.
void UiCountryWarMainPanel::handlePanelGuide()
{
    engine::Timeline* steps = getTimeline();
    if (!steps || guideStep >= steps->getAnimationCount())
        return finishIntroduction();
    const std::string name = steps->getAnimationName(guideStep);
    steps->play(name, name.find("loop") != name.npos);
    // Such a step moves on by itself. Taps are off meanwhile, or a tap and the end callback would
    // both advance the tour; they come back before the next step, which may switch them off again.
    if (name.find("continue") != name.npos) {
        layoutGuide->setTouchEnabled(false);
        steps->setAnimationEndCallback(name, [this] {
            layoutGuide->setTouchEnabled(true);
            nextGuideStep();
        });
    }
    followHighlight(findWidget("img_kuang_" + name));
}

void UiCountryWarMainPanel::followHighlight(const engine::Node* highlight)
{
    static constexpr engine::Vec2 kNowhere { -10'000, -10'000 };
    // The running action still holds the earlier highlight and would fight the new one over the
    // mask.
    imgMask->stopAllActions();
    if (!highlight)
        return imgMask->setPosition(kNowhere);
    const auto follow = [this, highlight] {
        imgMask->setPosition(layoutGuide->toNodeSpace(highlight->toWorldSpace({})));
        imgMask->setScale(highlight->getScaleX(), highlight->getScaleY());
    };
    // Placed at once, since the action waits a sixtieth of a second before its first call.
    // Position and scale are followed from then on, while the size is taken only once.
    follow();
    imgMask->setContentSize(highlight->getContentSize());
    imgMask->runAction(engine::repeatForever(engine::sequence(engine::delay(1.f / 60), engine::call(follow))));
}

void UiCountryWarMainPanel::finishIntroduction()
{
    NewGuideManager::sharedNewGuideManager()->finishGroup(kIntroductionGuide, 1);
    guideShield->setVisible(false);
    followHighlight(nullptr);
    gotoFrameAndPause(0);
    // triggerNewGuide stands first so that it runs even without a voice. The voice is cut off only
    // when it returns true; otherwise it plays on.
    if (triggerNewGuide() && guideSoundId != -1)
        SoundManager::getInstance()->stopSound(std::exchange(guideSoundId, -1));
}

/// "playGuideSound_1203"
void UiCountryWarMainPanel::onFrameEvent(const std::string& event)
{
    static constexpr std::string_view kVoice = "playGuideSound";
    if (event.find(kVoice) == event.npos)
        return;
    if (guideSoundId >= 0)
        SoundManager::getInstance()->stopSound(guideSoundId);
    // The number starts after the prefix and one separator, at index 15 in the example; the
    // minimum keeps a bare "playGuideSound" from being read past its end.
    const char* number = event.c_str() + std::min(kVoice.size() + 1, event.size());
    guideSoundId = SoundManager::getInstance()->playSoundInGame(stringGetInt(&number, 0));
}
