/*
 * Asks the player to agree to a price and runs the caller's callback once he does.
 * showMessageConsumeEconomyBoxWithText() opens the panel, fills it and stores the callback last;
 * the sure button takes that callback out, runs it with the box and then closes. A touch outside
 * closes without an answer.
 */
#include "Game/Ui/Common/Boxes/UiMessageConsumeEconomyBoxPanel.h"

#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMessageConsumeEconomyBoxPanel> kRegistration(kUiMessageConsumeEconomyBoxPanel);

void UiMessageConsumeEconomyBoxPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .open = kOpenPop, .stack = false });
}

void UiMessageConsumeEconomyBoxPanel::bindMembers()
{
    bind(txtMessage, "txt_msgBox");
    bind(txtCost, "txt_consume");
    bind(imgMoney, "img_money");
    bindClick("btn_sure", [this] { onClickSure(); });
    for (const char* outside : { "btn_close", "node_autotip" })
        bindClick(outside, [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
}

void UiMessageConsumeEconomyBoxPanel::setQuestion(const std::string& text, int awardType, int id, int cost)
{
    ++questions;
    txtMessage->setString(text);
    setText(txtCost, cost);
    HelperUtils::setImageIconByRes(awardType, id, imgMoney, 0);
}

void UiMessageConsumeEconomyBoxPanel::onClickSure()
{
    // A callback may call setQuestion() again on the box: the count then goes from 1 to 2, and the
    // box must stay open.
    const int answered = questions;
    // Taken out before the call, so a callback stored during it for the next question survives.
    if (const ConsumeEconomyCallback callback = std::exchange(onAgreed, nullptr))
        callback(this);
    if (questions == answered) // else the answer has led to the next question
        closeWithAniamtionIfPosssible();
}

UiMessageConsumeEconomyBoxPanel* showMessageConsumeEconomyBoxWithText(
    const std::string& text, int awardType, int id, int cost, const ConsumeEconomyCallback& callback)
{
    auto* box = openPanel<UiMessageConsumeEconomyBoxPanel>();
    if (!box || !box->isOpen())
        return nullptr;
    box->setQuestion(text, awardType, id, cost);
    box->setMessageBoxCallBack(callback);
    return box;
}
