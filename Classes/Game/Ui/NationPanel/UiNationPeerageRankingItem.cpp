/*
 * Fills one step of the rank ladder: effects, progress bar, labels, player count and bonuses. The
 * content follows from the item index, which serves both as the rank and as the key of the config
 * rows, and from the player's own rank. onInit() must have bound the widgets before refresh()
 * runs. Two messages keep a step current: new counts rewrite just the number, an answered task
 * redraws the whole step.
 */
#include "Game/Ui/NationPanel/UiNationPeerageRankingItem.h"

#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingLookupPanel.h"

void UiNationPeerageRankingItem::onInit()
{
    bind(txtPlayers, "txt_num_player");
    bind(imgIcon, "img_type");
    bind(imgConnector, "img_progress");
    bind(barProgress, "progress_sw");
    bind(fntLevel, "fnt_officail_level");
    bind(fntName, "fnt_rankname");
    bindPart(light, "selected_effect", "ui/nation/nationPeerageEffectlight.csb");
    bindPart(circle, "selected_effect_circle", "ui/nation/nationItemHeadSelectEffect.csb");
    light->hide();
    circle->hide();
    bindBonuses(attributes, "node_peerage_attr_%d");
    bindBonuses(troops, "node_peerage_troop_%d");
    bindTouchArea("layout_touch_peerage_player", [this] { lookUpPlayers(); }, kClickSound);
    bindTouchArea(
        "layout_touch_peerage_info",
        [this] { openPanel(&UiNationPeerageChapter::refreshPanelByPeerage, getItemIndex()); }, kClickSound);
    autoToRootSize();
    observe(kPeerageCountsArrived, &UiNationPeerageRankingItem::refreshCount);
    observe(kPeerageTaskAnswered, &UiNationPeerageRankingItem::onRecvTaskFinished);
}

void UiNationPeerageRankingItem::bindBonuses(std::span<Bonus> bonuses, const UiNames& names)
{
    // A slot is filled only if both its line and its value text exist; otherwise its three
    // pointers stay null. The name alone may be null in a filled slot.
    for (int i = 0; Bonus & bonus : bonuses) {
        engine::Node* line = findWidget(names[i++]);
        if (auto* value = line ? line->find<engine::Text>("txt_peerage_attri_value") : nullptr)
            bonus = { line, line->find<engine::Text>("txt_peerage_attri_name"), value };
    }
}

void UiNationPeerageRankingItem::jumpToOwnRank(engine::ListView* ladder)
{
    // Own rank 4 jumps to list position 3.
    ladder->jumpToItem(nation::own().peerage - 1, { 0.3f, 0.5f }, { 0, 0.5f });
}

void UiNationPeerageRankingItem::refresh()
{
    // Without a config row the effects, bar and labels keep their former state, while the count
    // and the bonuses below are still refreshed.
    if (const auto* rank = findConfig<PeerageConfig>(getItemIndex())) {
        showEffects(nation::own().peerage);
        showProgress(nation::own().peerage);
        setText(fntName, rank->name);
        setText(fntLevel, rank->id);
        showFrame(imgIcon, rank->icon);
    }
    refreshCount();
    refreshPeerageAttr();
    refreshPeerageTroop();
}

void UiNationPeerageRankingItem::showEffects(int ownRank)
{
    const int rank = getItemIndex();
    light->setVisible(rank <= ownRank);
    circle->setVisible(rank == ownRank);
    // Steps up to the player's rank are lit, but only his own is animated. The other branch also
    // stops the loop on a step that he has just left.
    if (rank == ownRank) {
        light->playUiAnimation("animation0", true);
        circle->playUiAnimation("animation0", true);
    } else {
        light->gotoFrameAndPause(0);
        circle->gotoFrameAndPause(0);
    }
}

/// The bar leads to the next rank.
void UiNationPeerageRankingItem::showProgress(int ownRank)
{
    const int rank = getItemIndex();
    // With own rank 3, step 2 shows 100, step 3 the task progress and step 4 shows 0.
    const int percent = rank < ownRank ? 100 : rank == ownRank ? nations().getPeerageTaskProgress() : 0;
    barProgress->setPercent(static_cast<float>(percent));
    // The last step has nothing to connect to: with 10 config rows, step 9 gives 9 + 1 == 10 and
    // hides the connector.
    imgConnector->setVisible(rank < ownRank || rank + 1 != allConfigs<PeerageConfig>().size());
}

void UiNationPeerageRankingItem::refreshCount()
{
    setText(txtPlayers, UiNationPeerageRankingLookupPanel::playersOfRank(getItemIndex()));
}

void UiNationPeerageRankingItem::refreshPeerageAttr()
{
    const auto* row = findConfig<PeerageAttributeConfig>(getItemIndex());
    for (size_t i = 0; i < attributes.size(); ++i) {
        const Bonus& bonus = attributes[i];
        if (!bonus.line || !bonus.name)
            continue;
        // Type and value share the index i. A missing row or an unknown type gives null and hides
        // the line, so no bonus of an earlier content remains.
        const auto* type = row ? findConfig<PeerageAttributeTypeConfig>(row->attriType[i]) : nullptr;
        bonus.line->setVisible(type);
        if (type) {
            setText(bonus.name, type->name);
            setText(bonus.value, formatted("+%d%%", row->attriValue[i]));
        }
    }
}

void UiNationPeerageRankingItem::refreshPeerageTroop()
{
    // Counts below 1 are dropped first, so the rest move up: {0, 200} shows +200 in the first line
    // and hides the second.
    std::vector<int> counts;
    if (const auto* rank = findConfig<PeerageConfig>(getItemIndex()))
        std::ranges::copy_if(rank->troopCount, std::back_inserter(counts), [](int count) { return count >= 1; });
    for (size_t i = 0; i < troops.size() && troops[i].line; ++i) {
        troops[i].line->setVisible(i < counts.size());
        if (i < counts.size())
            setText(troops[i].value, formatted("+%d", counts[i]));
    }
}

void UiNationPeerageRankingItem::lookUpPlayers()
{
    const int rank = getItemIndex(); // the opening refills the ladder
    openPanel(&UiNationPeerageRankingLookupPanel::lookUp, rank);
}
