/*
 * Shows the standing of the other camps, one row each, in the order rankOtherCamps gives. A row
 * reads its camp's level, ruler and number of cantons, and a tap on it opens the officials' panel
 * for that camp. The rows are filled again when a city changes.
 */
#include "Game/Ui/NationPanel/UiNationOfficialOtherPanel.h"

#include "Game/Data/Features.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"

static const RegisterUi<UiNationOfficialOtherPanel> kRegistration(kUiNationOfficialOtherPanel);

class UiNationOfficialOtherListItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialOtherListItem.csb";

    void onInit() override
    {
        bind(txtLevel, "txt_level");
        bind(txtRuler, "txt_king");
        bind(txtCantons, "txt_canton");
        bind(imgFlag, "img_flag");
        bindTouchArea("touch", [this] { openOfficials(camp); }, kClickSound);
    }

    void refresh(int shownCamp)
    {
        // Kept for the tap, which opens the camp the row shows at that moment.
        camp = shownCamp;
        const NationEntry* realm = nations().getNationEntryByCamp(camp);
        showFrame(imgFlag, g_CountryCampFlagNames[camp]);
        // A camp without an entry is treated as level 0.
        setText(txtLevel, nameOfRow<NationLevelConfig>(realm ? realm->level : 0));
        setText(txtRuler, nation::rulerName(camp));
        setText(txtCantons, nations().getCantonCount(camp));
    }

private:
    static void openOfficials(int ofCamp)
    {
        // The feature is checked first, so the panel isn't opened at all while that is locked.
        // Only an opened panel is then told which camp to show.
        if (auto* officials = requireFeature(kOfficialsFeature) ? openPanel<UiNationOfficialPanel>() : nullptr) {
            officials->setOtherOfficial();
            officials->setOfficialCamp(ofCamp);
            officials->setOfficialIndex(-1);
        }
    }

    engine::Text* txtLevel = nullptr;
    engine::Text* txtRuler = nullptr;
    engine::Text* txtCantons = nullptr;
    engine::ImageView* imgFlag = nullptr;
    int camp = 0;
};

void UiNationOfficialOtherPanel::bindMembers()
{
    bindClose();
    bindParts(rows, "node_item_%d");
}

void UiNationOfficialOtherPanel::onShow() { observe(kCityChanged, &UiNationOfficialOtherPanel::refresh); }

void UiNationOfficialOtherPanel::refresh()
{
    // A city can change while there is no root node, and then there is nothing to fill.
    if (!getRootNode())
        return;
    const std::vector<int> camps = rankOtherCamps();
    for (size_t i = 0; i < rows.size(); ++i) {
        // Rows beyond the number of camps hide: with two camps, rows 0 and 1 show and the rest
        // don't.
        rows[i]->setVisible(i < camps.size());
        if (i < camps.size())
            rows[i]->refresh(camps[i]);
    }
}
