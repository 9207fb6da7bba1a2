/*
 * Lists the player's heroes who are free for a mercenary post and sends the one he taps. refresh
 * collects positions in the bag, has the bag sort them and turns them into hero ids, which the
 * cells then read by index. A tap leads to pick, which sends the post with the hero's id and
 * closes the panel.
 */
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenarySelectPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"

using Cell = UiCountryWarMercenarySelectItem;

static const RegisterUi<UiCountryWarMercenarySelectPanel> kRegistration(kUiCountryWarMercenarySelectPanel);

static constexpr int kOpenFrame = 30;

void UiCountryWarMercenarySelectItem::onInit()
{
    bindHero();
    bind(txtLevel, "txt_level");
    bind(imgBg, "bg");
    bindChoice("touch", kClickSound);
}

void UiCountryWarMercenarySelectItem::setHeroID(int id)
{
    heroId = id;
    refresh();
}

void UiCountryWarMercenarySelectItem::refresh()
{
    const HeroEntry* hero = showOwnHero(heroId);
    if (const auto* row = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr)
        showFrame(imgBg, g_DeployItemBG[row->star]);
}

void UiCountryWarMercenarySelectPanel::bindMembers()
{
    post = -1;
    bindClose();
    const auto fill = [this](Cell* cell, int index) {
        cell->setHeroID(heroIds[index]);
        cell->setClickedEvent([this](const Cell* tapped) { pick(tapped->getHeroID()); });
    };
    bindGrid(rows, "list_heros", fill, { .gradual = true });
}

void UiCountryWarMercenarySelectPanel::refresh()
{
    gotoFrameAndPause(kOpenFrame);
    HeroProcessor& bag = heroBag();
    std::vector<int> indexes;
    // Heroes with a supportId and those already hired out as mercenaries are passed over.
    for (int index = 0; index < bag.getHeroCount(); ++index)
        if (const HeroEntry* hero = bag.getHeroEntryByIndex(index);
            hero->supportId == 0 && !countryWar().isMercenaryHero(hero->heroId))
            indexes.push_back(index);
    bag.sortHero(indexes, 0);
    // sortHero works on positions in the bag, so the ids are read only after it. They must be
    // complete before setCount, because the fill callback indexes heroIds without a check.
    heroIds.clear();
    for (const int index : indexes)
        heroIds.push_back(bag.getHeroEntryByIndex(index)->heroId);
    rows->setCount(static_cast<int>(heroIds.size()));
}

void UiCountryWarMercenarySelectPanel::pick(int heroId) const
{
    if (!requireWar(kNoHiringText))
        return;
    beginWait();
    countryWar().requestCountryMercenaryPutHero(post, heroId);
    popPanel();
}
