/*
 * Shows a battle's watchers in a fixed set of rows, together with the number of cheers and the
 * attack bonus. setWatchList refills everything from a complete list. setPlayerInspire is the
 * short way for a single cheer: it offers the notice to the visible rows, and a row takes the new
 * bonus if the stored playerId matches.
 */
#include "Game/Ui/BattlePanel/UiBattleWatchItemList.h"

#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Ui/Screen.h"

void UiBattleWatchItem::onInit()
{
    bind(imgHead, "img_head");
    bind(imgInspire, "img_inspire");
    bind(imgAttached, "img_assault_attach");
    bind(fireEffect, "fire_effect");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(txtBonus, "txt_inspire_addition");
    bindPart(attachEffect, "watcherattach_effect", "ui/battlePanel/battleWatcherAssaultAttachEffect.csb");
}

void UiBattleWatchItem::setRoosterData(const WatcherRole& role)
{
    const bool isAttached = role.isAttached > 0, hasCheered = role.inspireTimes > 0;
    // Remembered so that setPlayerInspire can tell later whether a notice is meant for this row.
    playerId = role.playerId;
    setText(txtLevel, role.level);
    setText(txtName, role.name);
    setText(txtBonus, formatted("%d%%", role.inspireBonus));
    showPortrait(imgHead, role.portrait);

    attachEffect->setVisible(isAttached);
    // Rows are reused, so an effect that is not wanted is also put back to its first frame.
    isAttached ? attachEffect->playUiAnimation("animation0", true) : attachEffect->gotoFrameAndPause(0);
    imgAttached->setVisible(isAttached);
    // The attached mark takes precedence: a watcher who has cheered and is attached shows that
    // mark and the fire, but not the cheering mark.
    imgInspire->setVisible(hasCheered && !isAttached);
    fireEffect->setVisible(hasCheered);
    hasCheered ? playUiAnimation("animation0", true) : gotoFrameAndPause(0);
}

void UiBattleWatchItem::setPlayerInspire(const S2CCountryWatcherInspireNotify* notice)
{
    if (notice && notice->playerId == playerId)
        setText(txtBonus, formatted("%d%%", notice->bonus));
}

void UiBattleWatchItemList::onInit()
{
    bind(imgAttack, "Image_7");
    bind(txtCheers, "txt_guwu_count");
    bind(txtAttack, "txt_attack_add");
    bindParts(rows, "item_%d");
    setAllVisible(rows, false);
}

void UiBattleWatchItemList::setWatchList(const S2CCountryWatcherRoleList& list, bool reversed)
{
    // Without watchers the whole list disappears, totals included.
    setVisible(list.roleCount > 0);
    setAllVisible({ imgAttack, txtAttack }, list.attackBonus > 0);
    setText(txtAttack, formatted("+%d%%", list.attackBonus));
    setText(txtCheers, list.inspireCount);
    for (int i = 0; i < std::ssize(rows); ++i) {
        // Reversed, the list fills from the far end: with 5 rows, entry 0 would go to row 4.
        // Entries beyond the last row are not shown.
        UiBattleWatchItem* row = rows[reversed ? rows.size() - 1 - i : i];
        row->setVisible(i < list.roleCount);
        if (i < list.roleCount)
            row->setRoosterData(list.roles[i]);
    }
}

void UiBattleWatchItemList::setPlayerInspire(const S2CCountryWatcherInspireNotify* notice)
{
    // A hidden row may still hold the id of an earlier watcher, so it is passed over.
    for (UiBattleWatchItem* row : rows)
        if (row->getShow())
            row->setPlayerInspire(notice);
}
