#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroGenreHint;
class UiHeroOperateHeroCard;
class UiHeroOperateHeroDetail;
class UiHeroOperateHeroIntroduce;
class UiHeroOperateHeroRelationIntroduce;
class UiHeroOperateHeroSkillIntroduce;

/// A hero's card, which turns over, beside one of three views of him.
class UiHeroOperateHeroPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateHeroPage.csb";
    enum View { kAttributeView, kSkillView, kRelationView };

    void onInit() override;
    void onShow() override;
    void setHeroID(int id);
    void changeToIndex(int view);
    void playComeInAnimation(int step);
    void showDetail() { playUiAnimation("animation0", false); }
    void showCard() { playUiAnimation("animation1", false); }
    /// Toggles the hint, and hangs it below that point.
    void showSoldierTypeDetail(engine::Vec2 worldPosition);

private:
    UiHeroOperateHeroCard* card = nullptr;
    UiHeroOperateHeroDetail* detail = nullptr;
    UiHeroOperateHeroIntroduce* attributes = nullptr;
    UiHeroOperateHeroSkillIntroduce* skills = nullptr;
    UiHeroOperateHeroRelationIntroduce* relations = nullptr;
    UiHeroGenreHint* genreHint = nullptr;
    int heroId = -1;
};

/// That of the hero window; null unless the window is open and has shown it.
UiHeroOperateHeroPage* findOpenHeroPage();
