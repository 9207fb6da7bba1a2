/*
 * Fills icons, hero cells and requirement labels from data that the caller passes in, and counts
 * tokens in the bag. Nothing is kept between calls, so a reused list row has to call these
 * functions again whenever its data changes.
 */
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"

static constexpr int kSmallIcon = 0;

int countTokens(int propType) { return propBag().getItemCount(propType); }

void showCargoIcon(engine::ImageView* image, const ConvoyTaskConfig& task)
{
    HelperUtils::setImageIconByRes(task.awardType, task.awardParam, image, kSmallIcon);
}

void showYieldIcons(const std::array<engine::ImageView*, 2>& images, const ConvoyTaskConfig& task)
{
    showCargoIcon(images[0], task);
    HelperUtils::setImageIconByRes(kAwardMoney, kExploit, images[1], kSmallIcon);
}

void showGroupHeroes(const std::array<UiHeroRectangeItem*, 5>& cells, const GroupHero (&heroes)[5], int count)
{
    for (int i = 0; i < std::ssize(cells); ++i) {
        const GroupHero& hero = heroes[i];
        // A place past the count and a hero without a config both give null, which hides the cell
        // and keeps type->name below from being read.
        const auto* type = i < count ? findConfig<HeroConfig>(hero.heroType) : nullptr;
        cells[i]->setVisible(type != nullptr);
        if (!type)
            continue;
        cells[i]->setCommonHero(hero.heroType, hero.grade, hero.level, hero.tactic);
        cells[i]->showName(type->name.c_str());
    }
}

void showMemberMeans(const std::array<engine::Text*, 3>& labels, const GroupMemberMain& member, engine::Color enough,
    engine::Color lacking)
{
    static constexpr int kNeeded[] = { 100, 1, 1 };
    const int held[] = { member.gold, member.convoyTokens, member.robTokens };
    for (size_t i = 0; i < labels.size(); ++i) {
        // Exactly the needed amount is enough: 99 gold gives "<100" in the lacking colour, 100
        // gives ">100" in the other.
        const bool isShort = held[i] < kNeeded[i];
        setText(labels[i], formatted(isShort ? "<%d" : ">%d", kNeeded[i]));
        labels[i]->setTextColor(isShort ? lacking : enough);
    }
}
