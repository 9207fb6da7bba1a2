/*
 * Lets a tap on the button toggle a hint, while a touch elsewhere dismisses it. The state is noted
 * in wasOpen when the screen is touched, and toggle() weighs that against the present visibility.
 * Instances have to come from create(), since bindHint() sets the pointer that the other methods
 * use.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroGenreHint.h"

#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Common/Cells/UiHeroItem.h"
#include "Game/Ui/Screen.h"

UiHeroGenreHint* UiHeroGenreHint::create(engine::Node* page, const char* buttonName, const char* areaName)
{
    auto* part = make<UiHeroGenreHint>(page, "");
    part->bindHint(buttonName, areaName);
    return part;
}

void UiHeroGenreHint::bindHint(const char* buttonName, const char* areaName)
{
    hint = keep(UiHeroGenreTipsItem::create(getWidget("heroGenreTipsItem")));
    close();
    engine::Node* button = getWidget(buttonName);
    auto* page = getWidget<engine::Widget>(areaName);
    // The area only watches for touches; they must still reach the widgets beneath it.
    page->setSwallowTouches(false);
    page->setTouchCallback([this, button](const engine::Widget* area, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began
            && !HelperUtils::getNodeWorldRect(button).containsPoint(area->getTouchBeganPosition()))
            close();
    });
    observe(kScreenTouched, [this] { wasOpen = getHintNode()->isVisible(); });
}

void UiHeroGenreHint::bindData(int heroType) { hint->bindData(heroType); }

/// The same touch may have closed it already.
void UiHeroGenreHint::toggle() { hint->setVisible(!std::exchange(wasOpen, false) && !getHintNode()->isVisible()); }

void UiHeroGenreHint::close() { hint->hide(); }

engine::Node* UiHeroGenreHint::getHintNode() const { return hint->getBoundNode(); }
