/*
 * Ranks the countries by the damage they did to the bandits and lays the rows out under a title. A
 * sync rebuilds the entries from the totals in battle(), while single hits adjust them in between.
 * Both paths end in refreshUi(), which sorts the entries and then places the rows by rank, so a
 * row node belongs to a rank and not to a country.
 */
#include "Game/Ui/BattlePanel/UiBattleBanditCampDamageRank.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr float kRowHeight = 50; // also of the title

void UiBattleBanditCampDamageRank::onInit()
{
    bind(fntTitle, "fnt_bandit_damange_rank_title");
    bind(imgBackground, "img_bg_bandit_damage_rank");
    for (int i = 0; i < std::ssize(rows); ++i) {
        engine::Node* row = getWidget(formatted("rank_item_%d", i));
        rows[i]
            = { row, row->find<engine::ImageView>("img_rank_camp"), row->find<engine::Text>("txt_rank_camp_damage") };
    }
    // Entries are still empty here, so this hides all rows until data arrives.
    refreshUi();
    observe(kBanditCampsChanged, &UiBattleBanditCampDamageRank::onReceiveBanditCampDamageRankSync);
    observe(kBanditDamaged, &UiBattleBanditCampDamageRank::onReceiveBanditPlayerDamageSync);
}

void UiBattleBanditCampDamageRank::clear()
{
    entries.clear();
    for (int camp = 1; const int damage : battle().banditCampDamage) {
        if (damage > 0)
            entries.push_back({ camp, damage });
        // Camps count from 1 in the order of the array. One without damage gets no entry but still
        // uses up its number.
        ++camp;
    }
    refreshUi();
}

void UiBattleBanditCampDamageRank::onReceiveBanditPlayerDamageSync(const S2CBanditDamagePlayerDamage& hit)
{
    if (const auto entry = std::ranges::find(entries, hit.camp, &BanditCampDamage::camp); entry != entries.end())
        entry->damage = static_cast<int>(int64_t { entry->damage } + hit.delta);
    else
        entries.push_back({ hit.camp, hit.damage });
    refreshUi();
}

// Equal damage is decided by the lower camp number. std::ranges::sort is not stable, so without
// this tied rows could swap places between refreshes.
bool UiBattleBanditCampDamageRank::sort_camp_damage(const BanditCampDamage& one, const BanditCampDamage& other)
{
    return one.damage != other.damage ? one.damage > other.damage : one.camp < other.camp;
}

void UiBattleBanditCampDamageRank::refreshUi()
{
    std::ranges::sort(entries, sort_camp_damage);
    // One row more than the entries, for the title. Three entries give a height of 200: the title
    // is centred at 175 and the rows stand at 100, 50 and 0, so the last one keeps its place as
    // the list grows.
    const float height = kRowHeight * static_cast<float>(entries.size() + 1);
    imgBackground->setContentSize({ imgBackground->getContentSize().width, height });
    fntTitle->setPositionY(height - kRowHeight / 2);
    for (size_t i = 0; i < rows.size(); ++i) {
        const Row& row = rows[i];
        row.node->setVisible(i < entries.size());
        if (i >= entries.size() || !row.imgFlag || !row.txtDamage)
            continue;
        showFrame(row.imgFlag, g_CommonCampFlagsSmall[entries[i].camp]);
        setText(row.txtDamage, entries[i].damage);
        row.node->setPositionY(height - kRowHeight * static_cast<float>(i + 2));
    }
}
