/*
 * Shows a hero in the live widgets and bakes them into one picture. clear() makes the empty state,
 * setHeroWithParams shows a hero by type and setExtraInfo adds the two score lines, each of these
 * two baking anew, while setHeroID shows a hero out of the bag through refresh. A tap goes by the
 * type and opens the hero window on the first held hero of it.
 */
#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTexture.h"

void UiFollowerHeroItem::onInit()
{
    bind(visual, "node_visual");
    bindPart(portrait, "head");
    bind(txtName, "txt_hero_name");
    bind(txtScore, "txt_score_add");
    bind(txtBonus, "txt_property_add");
    bindAll(titles, { "txt_title_score", "txt_title_property" });
    bindTouchArea("layout_touch_item", [this] { onClicked(); });
    setContentSize(getRootNode()->getContentSize());
    setAnchorPoint({ 0, 0 });
    clear();
}

void UiFollowerHeroItem::clear()
{
    heroType = -1;
    setAllVisible(titles, false);
    // A reused cell still carries the numbers of its last hero. They stay hidden until
    // setExtraInfo writes new ones.
    setAllVisible({ txtScore, txtBonus }, false);
    setHeroID(-1);
}

void UiFollowerHeroItem::setHeroID(int id)
{
    heroId = id;
    refresh();
}

void UiFollowerHeroItem::refresh()
{
    // The picture shows the former hero, so it has to go before the widgets change. It is still
    // null when onInit calls clear(), before the first bake.
    if (snapshot)
        snapshot->setVisible(false);
    visual->setVisible(heroId >= 1);
    const HeroEntry* hero = heroId >= 1 ? heroBag().getHeroEntryById(heroId) : nullptr;
    if (const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr) {
        portrait->setHeroID(heroId);
        setText(txtName, config->name);
    } else {
        portrait->clear();
        portrait->gotoFrameAndPause(0);
        setText(txtName, "");
    }
}

void UiFollowerHeroItem::setHeroWithParams(int type, int level, int grade, int focus)
{
    // The cell now stands for a type and not for a held hero, so getHeroID gives -1.
    heroId = -1;
    heroType = type;
    if (const auto* config = findConfig<HeroConfig>(type)) {
        portrait->setCommonHero(type, grade, level, focus);
        setText(txtName, config->name);
    }
    // The picture doesn't follow the widgets, so a change to them needs another bake.
    buildCache();
}

void UiFollowerHeroItem::setExtraInfo(int score, int bonus)
{
    setAllVisible(titles, true);
    setAllVisible({ txtScore, txtBonus }, true);
    setText(txtScore, formatted("+%d", score));
    setText(txtBonus, formatted("+%d", bonus));
    buildCache();
}

void UiFollowerHeroItem::setGray(bool gray) { HelperUtils::setSpriteGray(getRootNode(), gray); }

void UiFollowerHeroItem::buildCache()
{
    bakeCell(snapshot, getRootNode(), getContentSize(), visual);
    snapshot->setVisible(true);
}

void UiFollowerHeroItem::onClicked() const
{
    const std::vector<int> held = heroBag().getAllHerosByType(heroType);
    const auto* config = findConfig<HeroConfig>(heroType);
    // Nothing opens for a type without a config or without a held hero, which covers the empty
    // cell with its type of -1.
    auto* window = config && !held.empty() ? openPanel<UiHeroOperatePanel>(kUiHeroOperatePanel) : nullptr;
    if (!window)
        return;
    window->resetHeroListTabs();
    user().setHeroListCountryTab(config->camp);
    window->showHeroIntroduce(0);
    window->setSortedFromLow(true);
    window->setHeroID(held.front(), 0);
}
