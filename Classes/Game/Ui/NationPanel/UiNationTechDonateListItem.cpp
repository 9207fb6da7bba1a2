/*
 * Fills one technology cell from its guild entry and the configuration tables, and opens the
 * donation panel for it when tapped. bindData stores the entry and refreshUi draws from that
 * stored copy, so a cell that is reused shows whatever it was bound to last. Names and icon depend
 * on the technology alone, while points and price depend on its current level.
 */
#include "Game/Ui/NationPanel/UiNationTechDonateListItem.h"

#include "Game/Data/GuildTables.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationTechDonatePanel.h"

void UiNationTechDonateListSingleItem::onInit()
{
    bind(fntName, "fnt_name");
    bind(txtDesc, "txt_desc");
    bind(txtLevel, "txt_level");
    bind(txtPoints, "txt_point_progress");
    bind(txtPrice, "txt_consume");
    bind(barPoints, "bar_point_progress");
    bind(imgIcon, "img_icon");
    bind(imgCurrency, "img_consume");
    bind(imgRecommended, "img_recommend");
    bind(imgTopLevel, "img_level_max");
    bind(nodeProgress, "node_donate_progress");
    bind(txtPriceCaption, "txt_title_consume");
    getWidget("txt_level_label")->setVisible(true);
    getWidget("txt_researching")->setVisible(false);
    // A copy: the opening may give this cell another technology.
    bindTouchArea(
        "img_bg", [this] { openPanel(&UiNationTechDonatePanel::bindData, GuildTechEntry(tech)); }, kClickSound);
    nation::shrinkWhilePressed(getWidget<engine::Widget>("layout_touch"), getBoundNode(), 0.99f);
}

void UiNationTechDonateListSingleItem::bindData(const GuildTechEntry& entry)
{
    tech = entry;
    refreshUi();
}

void UiNationTechDonateListSingleItem::refreshUi()
{
    const auto* row = findConfig<GuildTechEntryConfig>(tech.techId);
    // With no configuration for the technology, the cell keeps what it showed before.
    if (!row)
        return;
    setText(fntName, row->name);
    setText(txtDesc, row->desc);
    setText(txtLevel, tech.level);
    imgRecommended->setVisible(tech.isRecommended == 1);
    showFile(imgIcon, row->icon);
    HelperUtils::setAliasTexParameters(imgIcon);
    if (const auto* level = findConfig<GuildTechLevelConfig>(tech.techId, tech.level)) {
        setText(txtPoints, formatted("%d/%d", tech.points, level->levelPoint));
        barPoints->setPercent(static_cast<float>(percentOf(tech.points, level->levelPoint)));
        HelperUtils::setImageIconByRes(kAwardMoney, level->consumeParam2, imgCurrency, 0);
        setText(txtPrice, level->consumeCount2);
    }
    // The top level is found by looking for the next one: if level 10 has a row and level 11 has
    // none, a technology at 10 gets the top mark, and its progress and price caption are hidden.
    const bool canRise = findConfig<GuildTechLevelConfig>(tech.techId, tech.level + 1);
    imgTopLevel->setVisible(!canRise);
    setAllVisible({ nodeProgress, txtPriceCaption }, canRise);
}
