/*
 * Lists the values behind the player's power in five sections. onShow fills the head from data
 * that is already here and asks the server for the rest; the answer makes refreshUi build every
 * section again. fillSection pairs values with table rows by position, and fitSection gives the
 * section the height of its rows. The outer list is laid out last, because it depends on those
 * heights.
 */
#include "Game/Data/BuildingTables.h"
#include "Game/Data/CampNames.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/FortuneTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static constexpr float kTitleHeight = 40;

/// One value behind the player's power.
class UiFightingInfoListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/mainPanel/fightingInfoItem.csb";

    void onInit() override
    {
        bind(txtName, "txt_name");
        bind(txtValue, "txt_value");
        // The component takes over the size of its layout, since fitSection works out the height
        // of a section from the size of a row.
        setContentSize(getRootNode()->getContentSize());
    }
    void updateInfo(const std::string& name, float value, int isPercent, int symbol)
    {
        setText(txtName, name);
        setText(txtValue,
            isPercent ? HelperUtils::strPercentFromFloat(value, symbol) : HelperUtils::strFromFloat(value, symbol));
    }

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtValue = nullptr;
};

/// What the player's power is made of, as the server computes it.
class UiFightingInfoPanel : public UiTemplate {
    // The order must match the names in bindMembers and the three arrays. kSections is the count
    // and stays last.
    enum Section { kStrength, kFortune, kCollege, kBuilding, kTotal, kSections };

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void showPlayer();
    void refreshUi();
    /// The values belong to the table's rows, in their order; the answer may hold them in several arrays.
    template <class Record> void fillSection(Section section, std::initializer_list<std::span<const float>> values);
    void fitSection(Section section);

    engine::ListView* listSections = nullptr;
    std::array<engine::Node*, kSections> sections {};
    std::array<engine::Node*, kSections> titles {};
    std::array<engine::ListView*, kSections> lists {};
};

static const RegisterUi<UiFightingInfoPanel> kRegistration(kUiFightingInfoPanel);

void UiFightingInfoPanel::bindMembers()
{
    bindClose();
    bind(listSections, "listView");
    HelperUtils::enableListViewScrollBar(listSections);
    bindAll(sections, { "layout_strength", "layout_fortune", "layout_college", "layout_building", "layout_total" });
    bindAll(titles,
        { "fnt_title_strength", "fnt_title_fortune", "fnt_title_college", "fnt_title_building", "fnt_title_total" });
    for (size_t i = 0; i < lists.size(); ++i) {
        // A layout without this list gets a bare one that is not added to the section, so the code
        // that fills the lists needs no null check.
        auto* list = sections[i]->find<engine::ListView>("list_view");
        hold(lists[i], list ? list : keep(engine::ListView::create()));
    }
}

void UiFightingInfoPanel::onShow()
{
    showPlayer();
    // The observer is set before the request, so the answer finds it in place.
    observeAnswer(kStateAttributesArrived, &UiFightingInfoPanel::refreshUi);
    beginWait();
    player().requestStateAttribute();
}

void UiFightingInfoPanel::showPlayer()
{
    setText(getWidget<engine::Text>("txt_name"), player().role.name);
    setText(getWidget<engine::Text>("txt_level"), formatText(kLevelFormat, player().attributes.level));
    setText(getWidget<engine::Text>("txt_strength_value"), player().attributes.fighting);
    setText(getWidget<engine::Text>("txt_country_official"), nameOfRow<PeerageConfig>(player().attributes.peerage));
    setText(getWidget<engine::Text>("txt_country"), campName(player().role.camp));
    showVipLevel(getWidget<engine::ImageView>("img_vip_level"), player().attributes.vipLevel);
    showFile(getWidget<engine::ImageView>("img_avatar"), HelperUtils::getPlayerPortraitF(player().role.portraitId));
}

void UiFightingInfoPanel::refreshUi()
{
    const S2CStateAttribute& state = player().stateAttribute;
    fillSection<StrengthConfig>(kStrength, { state.strength });
    fillSection<FortuneTypeConfig>(kFortune, { state.fortune, state.fortunePlus, state.otherFortune });
    fillSection<CollegeSubjectConfig>(kCollege, { state.college, state.otherCollege });
    fillSection<BuildingEffectConfig>(kBuilding, { state.building });
    fillSection<TotalAttributeConfig>(kTotal, { state.total });
    listSections->doLayout();
}

template <class Record>
void UiFightingInfoPanel::fillSection(Section section, std::initializer_list<std::span<const float>> values)
{
    // The answer can come more than once while the panel is open; without this the rows would pile
    // up.
    lists[section]->removeAllItems();
    int number = 0;
    for (const std::span<const float> part : values) {
        for (const float value : part) {
            // Rows count from 1, and the count runs on from one array to the next: after an array
            // of 10 values, the first value of the second one takes row 11. It also goes up for a
            // value whose row is missing, so the later values keep their own names.
            const Record* record = findConfigByRow<Record>(++number);
            if (!record)
                continue;
            auto* row = makeComponent<UiFightingInfoListItem>();
            // Strength values are shown as plain numbers. The branch is chosen at compile time, so
            // this record needs no datatype or symbol.
            if constexpr (std::is_same_v<Record, StrengthConfig>)
                row->updateInfo(record->name, value, 0, 0);
            else
                row->updateInfo(record->name, value, record->datatype, record->symbol);
            lists[section]->appendItem(row);
        }
    }
    fitSection(section);
}

void UiFightingInfoPanel::fitSection(Section section)
{
    engine::ListView* list = lists[section];
    const engine::Widget* row = list->getItem(0);
    // The rows are taken to be equally high, so the first one is measured. Six rows of 30 give 180
    // for the list, 220 for the section and 200 for the middle of the title bar. An empty list
    // gives 0, 40 and 20.
    const float height = row ? row->getContentSize().height * static_cast<float>(list->getItemCount()) : 0;
    sections[section]->setContentSize({ sections[section]->getContentSize().width, height + kTitleHeight });
    list->setContentSize({ list->getContentSize().width, height });
    list->doLayout();
    // The position counts upwards from the bottom of the section, so the title has to move
    // whenever the number of rows changes.
    if (engine::Node* titleBar = titles[section]->getParent())
        titleBar->setPositionY(height + kTitleHeight / 2);
}
