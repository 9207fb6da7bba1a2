/*
 * Draws the sheet beside the town hall's upgrade: the player's name and post, his standing in the
 * nation, and the count and output of his producing buildings. refreshUi runs the base page first
 * and then each section, the last two only when the nation of the player's camp is on record. The
 * soldier count can also be renewed alone, by the economy signal. Most labels go through setLabel
 * or showNameOf, which find the widget by name at each call.
 */
#include "Game/Ui/BuildingPanel/UiBuildingKingHousePanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingKingHousePanel> kRegistration(kUiBuildingKingHousePanel);

static constexpr int kProduceFormat = 464;
static constexpr float kVipGap = 10;

void UiBuildingKingHousePanel::loadUiTypeConfiguration()
{
    // The base settings are loaded first, so that they cannot overwrite the background chosen
    // here.
    UiBuildingBlockWindow::loadUiTypeConfiguration();
    bgType = kBgBlur;
}

void UiBuildingKingHousePage::onInit()
{
    bindBlock(kMainHouse);
    observe(kEconomyChanged, &UiBuildingKingHousePage::showSoldiers); // the rest would end a wait
    bindClick("btn_preview_strength", [] { openPanel(kUiFightingInfoPanel); });
    getWidget<engine::ScrollView>("scroll_view")->setScrollBarEnabled(false);
}

void UiBuildingKingHousePage::setLabel(std::string_view name, const TextValue& value)
{
    setText(getWidget<engine::Text>(name), value);
}

template <class Record> void UiBuildingKingHousePage::showNameOf(std::string_view name, int id)
{
    if (const auto* record = findConfig<Record>(id))
        setLabel(name, record->name);
}

void UiBuildingKingHousePage::refreshUi()
{
    UiBuildingBlockPage::refreshUi();
    showRole();
    showPost();
    // Without a nation record for the camp, both the standing and the producers keep what they
    // showed before.
    if (const NationEntry* nation = nations().getNationEntryByCamp(player().getStageCampSide())) {
        showStanding(*nation);
        showProducers();
    }
}

void UiBuildingKingHousePage::showRole()
{
    showFrame(getWidget<engine::ImageView>("img_camp_flag"), g_CommonCampFlagsSmall[player().role.camp]);
    auto* name = getWidget<engine::Text>("txt_role_name");
    setText(name, player().role.name);
    showNameOf<VipLevelConfig>("txt_role_vipLevel", player().attributes.vipLevel);
    // Placed by the measured width of the name, so the name's text has to be set first. A name at
    // x 100 that is 80 wide puts the VIP label at 190.
    getWidget("txt_role_vipLevel")->setPositionX(name->getPositionX() + name->getContentSize().width + kVipGap);
    setLabel("txt_role_strength", player().attributes.fighting);
}

void UiBuildingKingHousePage::showPost()
{
    constexpr int kOfNation = 1, kOfCity = 2;
    constexpr const char* kLabel = "txt_nation_peerage_name";
    const auto* post = findConfig<OfficialTypeConfig>(player().attributes.officialType);
    if (!post)
        return;
    // A post of the nation shows its bare name, a post of a city shows the two names joined by a
    // hyphen, and other scopes show kNoneText. A city post whose city has no row leaves the label
    // as it is.
    if (post->scope != kOfCity)
        setLabel(kLabel, post->scope == kOfNation ? post->name : gameText(kNoneText));
    else if (const auto* city = findConfig<CityConfig>(player().attributes.officialCityId))
        setLabel(kLabel, formatted("%s-%s", city->name, post->name));
}

// Counts the groups whose required peerage is at most the given one: requirements of 1, 3 and 5
// give 2 for peerage 3. Ids are tried from the table's size down to 1, which relies on them being
// numbered from 1; an id without a row is skipped.
static int countOpenGroups(int peerage)
{
    int count = 0;
    for (int id = allConfigs<HeroGroupConfig>().size(); id >= 1; --id)
        if (const auto* group = findConfig<HeroGroupConfig>(id); group && group->peerage <= peerage)
            ++count;
    return count;
}

void UiBuildingKingHousePage::showStanding(const NationEntry& nation)
{
    const S2CPlayerAttribute& own = player().attributes;
    showNameOf<NationLevelConfig>("txt_nation_period", nation.level);
    showNameOf<PeerageConfig>("txt_role_official", own.peerage);
    setLabel("txt_role_max_deploy_num", countOpenGroups(own.peerage));
    showNameOf<CityConfig>("txt_role_capital", own.capitalCityId);
    setLabel("txt_heros_num", heroBag().getHeroCount());
    showSoldiers();
}

void UiBuildingKingHousePage::showSoldiers() { setLabel("txt_soldier_num", shortNumber(player().attributes.soldiers)); }

void UiBuildingKingHousePage::showProducers()
{
    static constexpr std::pair<const char*, const char*> kLabels[]
        = { { "txt_farm_num", "txt_forage_produce_num" }, { "txt_wood_num", "txt_wood_produce_num" },
              { "txt_stone_num", "txt_stone_produce_num" }, { "txt_iron_num", "txt_iron_produce_num" } };
    // The type goes up by one with each pair of labels, so the pairs must stay in the order of the
    // producer types. Swapping two of them would show one resource's numbers under another.
    int type = kFirstProducer;
    for (const auto& [countLabel, produceLabel] : kLabels) {
        const std::vector<BuildingEntry> producers = homeCity().getBuildingEntrysByType(type++);
        int produce = 0;
        // Sums the output at each producer's own level: values of 100, 100 and 150 give 350. A
        // producer without a row for its level adds nothing here but is still part of the count
        // below.
        for (const BuildingEntry& producer : producers)
            if (const auto* level = findConfig<BuildingLevelConfig>(producer.type, producer.level))
                produce += level->produceValue;
        setLabel(countLabel, producers.size());
        setLabel(produceLabel, formatText(kProduceFormat, shortNumber(produce)));
    }
}
