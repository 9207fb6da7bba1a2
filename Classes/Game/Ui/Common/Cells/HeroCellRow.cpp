/*
 * Fills a portrait, a name and an optional level for a hero; bindHero() must run first, since the
 * other methods use its widgets unchecked.
 */
#include "Game/Ui/Common/Cells/HeroCellRow.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

void NamedHeroCell::bindHero()
{
    bindPart(head, "head");
    bind(txtName, "txt_name");
}

void NamedHeroCell::showCaption(int heroType, int level)
{
    setText(txtName, nameOfRow<HeroConfig>(heroType));
    // Null unless the derived cell binds it; bindHero() does not.
    if (txtLevel)
        setText(txtLevel, level);
}

const HeroEntry* NamedHeroCell::showOwnHero(int heroId)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (hero) {
        head->setHeroID(heroId);
        showCaption(hero->heroType, hero->level);
    }
    return hero;
}
