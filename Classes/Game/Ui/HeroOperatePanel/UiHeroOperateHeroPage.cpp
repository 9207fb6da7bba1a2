/*
 * Keeps the parts of a page on the same hero: setHeroID passes the id to the card, the detail and
 * the three views, and changeToIndex picks the view to be seen. The genre hint belongs to the page
 * but is toggled from the attribute view, which finds the page through findOpenHeroPage.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroPage.h"

#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/UiHeroGenreHint.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroCard.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroIntroduce.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroRelationIntroduce.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/Screen.h"

static constexpr float kHintGap = 20;

UiHeroOperateHeroPage* findOpenHeroPage()
{
    const auto* window = findOpenPanel<UiHeroOperatePanel>();
    return window ? window->getHeroPage() : nullptr;
}

void UiHeroOperateHeroPage::onInit()
{
    getWidget<engine::Text>("txt_content")->setLineSpacing(3);
    bindPart(card, "node_card");
    bindPart(detail, "node_detail");
    bindPart(attributes, "node_hero_detail_introduce");
    bindPart(skills, "node_hero_skill_introduce");
    bindPart(relations, "node_hero_relation_introduce");
    genreHint = keep(UiHeroGenreHint::create(getBoundNode(), "btn_help_kind"));
}

void UiHeroOperateHeroPage::onShow()
{
    UiBindComponent::onShow();
    gotoFrameAndPause(0); // the card may have been turned, or be on its way
    detail->hide();
    card->show();
    // The entry may have changed while the page was hidden, so the same id is handed out again;
    // before the first one, heroId is -1.
    if (heroId > 0)
        setHeroID(heroId);
}

void UiHeroOperateHeroPage::setHeroID(int id)
{
    heroId = id;
    card->setHeroID(id);
    attributes->setHeroID(id);
    skills->setHeroID(id);
    relations->setHeroID(id);
    detail->setHeroID(id);
    if (const HeroEntry* hero = heroBag().getHeroEntryById(id))
        genreHint->bindData(hero->heroType);
}

void UiHeroOperateHeroPage::changeToIndex(int view)
{
    genreHint->close();
    // The array must keep the order of View, which is its index. A number outside View only closes
    // the hint.
    if (view >= kAttributeView && view <= kRelationView)
        showOneOf(std::array<UiBindComponent*, 3> { attributes, skills, relations }, view);
}

void UiHeroOperateHeroPage::playComeInAnimation(int step)
{
    playUiAnimation(step > 0 ? "animation_right_to_left" : "animation_left_to_right", false);
}

void UiHeroOperateHeroPage::showSoldierTypeDetail(engine::Vec2 worldPosition)
{
    genreHint->toggle();
    engine::Node* hint = genreHint->getHintNode();
    // Only the height is set: a point at 300 in the parent's space puts the hint at 280.
    if (const engine::Node* parent = hint->getParent())
        hint->setPositionY(parent->toNodeSpace(worldPosition).y - kHintGap);
}
