#include "Game/Data/HeroGroupTables.h"
#include "Game/Ui/RecommendPanel/Kinds.h"
#include "Game/Ui/RecommendPanel/UiRecommendContent.h"
#include "Game/Ui/Screen.h"

/// The line-ups that the tables suggest, one tab for each.
class UiRecommendPanel : public UiTemplate {
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene, .hideWhenCovered = false }); }

    void bindMembers() override
    {
        bindClose();
        bindPart(content, "content");
        bindTabs(tabs, "btn_r_%d", [this](int tab) { select(tab); });
        labelTabs();
        select(0);
    }

    /// The layout has more tabs than the table has rows: those without one leave the list.
    void labelTabs()
    {
        auto* list = getWidget<engine::ListView>("list_items");
        HelperUtils::enableListViewScrollBar(list);
        for (int tab = tabs->getCount() - 1; tab >= 0; --tab) {
            if (const auto* team = findConfig<RecomendFormationConfig>(tab + 1)) {
                setText(getWidget<engine::Text>(formatted("text_r_%d", tab)), team->title);
            } else {
                keep(tabs->getButton(tab))->setVisible(false); // the tabs still know it
                list->removeItem(tab);
            }
        }
    }

    void select(int tab)
    {
        tabs->select(tab);
        content->selectTeam(tab);
    }

    UiTabs* tabs = nullptr;
    UiRecommendContent* content = nullptr;
};

static const RegisterUi<UiRecommendPanel> kRegistration(kUiRecommendPanel);
