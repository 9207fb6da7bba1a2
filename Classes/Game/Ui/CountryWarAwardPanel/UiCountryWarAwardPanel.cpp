/*
 * Runs the tabs of the war award panel. Each showing asks for the nation's scores and then opens
 * the remembered tab. Touches and onShow() both go through onClickedTab(), which keeps the
 * remembered tab, the look of the tabs and the page in step.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarAwardPanel.h"

#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarScorePage.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarScoreSettlement.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarAwardPanel> kRegistration(kUiCountryWarAwardPanel);

static void showTab(engine::Widget* tab, bool isSelected)
{
    // Each part is paired with the state in which it shows, so the normal icon gives way to the
    // other three on selection. A tab that lacks a part is simply passed over.
    static constexpr std::pair<const char*, bool> kParts[] = { { "img_icon_normal", false },
        { "img_icon_selected", true }, { "img_selected", true }, { "txt_select", true } };
    for (const auto& [name, whenSelected] : kParts)
        if (engine::Node* part = tab->findByName(name))
            part->setVisible(whenSelected == isSelected);
}

void UiCountryWarAwardPanel::bindMembers()
{
    selectedTab = kSettlementTab;
    bindClose();
    bindPages(pages, "node_content");
    for (int tab = 0; tab < std::ssize(tabs); ++tab)
        bindClick(tabs[tab], formatted("layout_tab_%d", tab), [this, tab] { onClickedTab(tab); }, kNoSound);
    auto* strip = bindPart<UiResourceItemNode>("res_bar");
    strip->setResType(0, kAwardMoney, kMerit, false);
    strip->setResType(1, kAwardMoney, kCoins, true);
    strip->setResType(2, kAwardMoney, kGold, true);
}

void UiCountryWarAwardPanel::onShow()
{
    // Registered before the request goes out, so the answer cannot come unobserved.
    observeAnswer(kNationScoreChanged);
    nations().requestNationScoreInfo(player().getCountryWarSide());
    beginWait();
    onClickedTab(selectedTab);
}

void UiCountryWarAwardPanel::onClickedTab(int tab)
{
    // Without a layout the choice is dropped and not remembered.
    if (!getRootNode())
        return;
    selectedTab = tab;
    for (int i = 0; i < std::ssize(tabs); ++i)
        showTab(tabs[i], i == tab);
    // Tabs 2 and 3 own no page, so they have to hide the one revealed before.
    if (tab == kSettlementTab)
        pages->reveal<UiCountryWarScoreSettlement>();
    else if (tab == kScoreTab)
        pages->reveal<UiCountryWarScorePage>();
    else
        pages->hideAll();
}
