/*
 * Lists the ways to gain prestige, each with its name and the amount it gives. Every showing fills
 * the list from the prestige table, one row for each entry. The registration at the end ties the
 * panel to its number, by which other code opens it, so the class needs no header.
 */
#include "Game/Data/PlayerTables.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/Screen.h"

/// One way to gain prestige.
class UiPrestigeInfoListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/helpPanel/prestigeInfoItem.csb";

    void updateInfo(const std::string& name, int low, int high)
    {
        static constexpr int kRangeFormat = 475;
        setText(getWidget<engine::Text>("txt_name"), name);
        // Equal bounds show a single number: 5 and 5 give "5", while 5 and 8 go through the range
        // text.
        setText(getWidget<engine::Text>("txt_value"),
            low == high ? std::to_string(low) : formatText(kRangeFormat, low, high));
    }
};

/// What gives prestige, and how much.
class UiPrestigeInfoPanel : public UiTemplate {
    void loadUiTypeConfiguration() override
    {
        setStyle({ .background = kBgBlur, .stack = false });
        swallowTouches = false;
    }

    void bindMembers() override
    {
        bindClick("btn_close", [this] { close(); });
        bindClick("layout_touch", [this] { close(); }, kNoSound);
        bind(list, "list_view");
        list->setScrollBarEnabled(false);
    }

    void onShow() override { refreshUi(); }

    void refreshUi()
    {
        const allConfigs<PrestigeConfig> ways;
        // The iterator lives in the lambda and moves on by one with each call, so the index is
        // ignored. This relies on one call for each row, in order.
        fillList<UiPrestigeInfoListItem>(
            list, ways.size(), [way = ways.begin()](UiPrestigeInfoListItem* row, int) mutable {
                row->updateInfo((*way)->name, (*way)->value1, (*way)->value2);
                ++way;
            });
    }

    engine::ListView* list = nullptr;
};

static const RegisterUi<UiPrestigeInfoPanel> kRegistration(kUiPrestigeInfoPanel);
