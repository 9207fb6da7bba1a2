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

bool NamedHeroCell::showCaption(int heroType, int level)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return false;
    setText(txtName, hero->name);
    if (txtLevel)
        setText(txtLevel, level);
    return true;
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
