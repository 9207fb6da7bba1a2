/*
 * Shows one report line and, by comparing its side with battle().mirrorSide, marks it with either
 * the own or the enemy image, never both.
 */
#include "Game/Ui/BattlePanel/UiBattleReportItem.h"

#include "Game/Protocol/BattleProcessor.h"
#include "Game/Ui/Screen.h"

void UiBattleReportItem::onInit()
{
    bind(txtReport, "txt_report");
    bind(imgOwn, "img_self");
    bind(imgEnemy, "img_enmy");
    autoToRootSize();
}

void UiBattleReportItem::bindData(std::string_view text, int side)
{
    const bool isOwn = side == battle().mirrorSide;
    setText(txtReport, text);
    imgOwn->setVisible(isOwn);
    imgEnemy->setVisible(!isOwn);
}
