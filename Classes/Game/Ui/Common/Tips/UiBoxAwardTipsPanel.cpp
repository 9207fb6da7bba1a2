/*
 * Shows a box's awards in up to six cells, with a mark for earned or not. The title stays hidden
 * until setTitle gives it a text, and the confirm button is hidden from the start.
 */
#include "Game/Ui/Common/Tips/UiBoxAwardTipsPanel.h"

#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"

#include <algorithm>

static const RegisterUi<UiBoxAwardTipsPanel> kRegistration(kUiBoxAwardTipsPanel);

void UiBoxAwardTipsPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiBoxAwardTipsPanel::bindMembers()
{
    bind(imgFinished, "img_status_finish");
    bind(imgUnfinished, "img_status_unfinish");
    bind(txtTitle, "txt_box_tips");
    txtTitle->setVisible(false);
    for (const char* name : { "btn_close", "touch_layout" })
        bindClick(name, [this] { close(); }, kNoSound);
    bindClick("btn_confirm", [this] { close(); }, kNoSound)->setVisible(false);
    bindParts(awards, "award_item_%d");
}

void UiBoxAwardTipsPanel::setAwardInfo(const BoxAwardInfo& info)
{
    // This counts the filled entries and the loop then takes as many from the front, which is why
    // they must be packed.
    const auto count
        = static_cast<int>(std::ranges::count_if(info.awards, [](const AwardTriple& award) { return award.type > 0; }));
    for (int i = 0; i < count; ++i)
        awards[i]->setAward(info.awards[i].type, info.awards[i].awardId, info.awards[i].count);
    // Two awards give frame 0, three give 5 and six give 20.
    gotoFrameAndPause(5 * count - 10); // the layout has a frame for each count from 2 on
    // The smallest arrangement has two cells, so with a single award the second is hidden by hand.
    for (int i = count; i < 2; ++i)
        awards[i]->getBoundNode()->setVisible(false);
}

void UiBoxAwardTipsPanel::setTitle(const std::string& text)
{
    txtTitle->setVisible(true);
    txtTitle->setString(text);
}

void UiBoxAwardTipsPanel::setStatus(bool finished)
{
    imgFinished->setVisible(finished);
    imgUnfinished->setVisible(!finished);
}
