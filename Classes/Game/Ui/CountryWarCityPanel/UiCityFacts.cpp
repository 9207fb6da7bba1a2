/*
 * Writes the figures around the city panel's slots: whose city it is, what the player keeps there,
 * and the state of its stores, defense and safety time. onInit binds the nodes that the other
 * methods write to, so it has to run first; reset then clears bars, marks and tips of the last
 * city. Callers pass the city's record, its config row or just its id, and the refresh methods
 * read guild and war data afresh, so each can be called by itself. Only the strategy line is
 * remembered between calls.
 */
#include "Game/Ui/CountryWarCityPanel/UiCityFacts.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/Columns.h"
#include "Game/Data/Figure.h"
#include "Game/Data/NationScoreTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarCityPanel/CityTips.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"

void UiCityFacts::onInit()
{
    bind(fntTitle, "fnt_title");
    bindAll(fntRelations, { "fnt_camp_relation_self", "fnt_camp_relation_enemy", "fnt_camp_relation_empty" });
    bind(imgCamp, "img_city_camp");
    bind(txtType, "txt_city_type");
    bind(txtBelongTitle, "txt_title_city_belong");
    bind(txtBelong, "txt_city_belong");
    bind(txtScore, "txt_city_score");
    bindAll(sprStars, "award_star_%d");
    bind(imgPost, "img_official_name");
    bind(imgOfficial, "img_offical_head");
    bindRichText(txtOfficial, "txt_officer");
    bindRichText(txtStrategy, "txt_country_strategy");

    // The order must match the enum in refreshResourceInfo, which writes its counter i to label i.
    bindAll(txtCounts,
        { "txt_hero_count", "txt_school_count", "txt_school_ju_count", "txt_school_zha_count", "txt_school_hong_count",
            "txt_school_yin_count" });
    bindRichText(txtSoldiers, "txt_soldier_count");
    bindRichText(txtForage, "txt_forage");
    for (engine::RichText* label : { txtOfficial, txtStrategy, txtSoldiers, txtForage })
        label->setShadow(true, { 10, 10, 14, 255 }, { 1, -1 });
    bind(txtConsume, "txt_forage_consume");
    bind(txtLasts, "txt_forage_continuation");
    bindPart(ownTips, "node_player_forage_tips");
    bindPart(cityTips, "node_city_forage_tips");

    bind(txtLevel, "txt_def_progress");
    // Store 0 is forage and store 1 soldiers. refreshCityProgressBar uses the same numbers as its
    // kind, and isEnemy as the index into labels and bars, so the order of these names matters.
    bind(stores[0].title, "txt_title_city_forage_storage_mine");
    bindAll(stores[0].labels, { "txt_city_city_forage_storage_mine", "txt_city_city_forage_storage_enemy" });
    bindAll(stores[0].bars, { "progress_city_forage_storage_mine", "progress_city_forage_storage_enemy" });
    bind(stores[1].title, "txt_title_city_soldier_storage_mine");
    bindAll(stores[1].labels, { "txt_city_city_soldier_storage_mine", "txt_city_city_soldier_storage_enemy" });
    bindAll(stores[1].bars, { "progress_city_soldier_storage_mine", "progress_city_soldier_storage_enemy" });
    bind(txtDefense, "txt_city_defense_percent");
    bind(barDefense, "progress_defenceFromStability");
    bind(nodeSafety, "node_safe_time");
    bindAll(txtSafetyTitles, { "txt_title_warning_time", "txt_title_safe_time" });
    bind(txtSafetyTime, "txt_safe_left_time");
}

void UiCityFacts::reset()
{
    for (const Store& store : stores)
        for (engine::LoadingBar* bar : store.bars)
            bar->setPercent(0);
    // A fill still running from the last city would go on moving the bar after it was set to 0, so
    // it is stopped first.
    barDefense->stopAllActions();
    barDefense->setPercent(0);
    nodeSafety->setVisible(false);
    setAllVisible(fntRelations, false);
    ownTips->hide();
    cityTips->hide();
}

void UiCityFacts::hideTips()
{
    ownTips->hideTips();
    cityTips->hideTips();
}

// --- Whose city it is

static std::string belongText(int cityType, const CityConfig& row, int cantonCamp)
{
    static constexpr int kFallenRealmFormat = 385, kFreeLandText = 1428;
    static constexpr int kRoyalLand = 9;
    if (isOnVersusMap() || cityType == kCantonCity)
        return formatText(kRealmFormat, campName(row.area));
    // A small city is named after the city its row points to in belong. If there is none, bandit
    // land gets a text of its own and other land an empty label.
    if (cityType == kSmallCity) {
        const auto* seat = findConfig<CityConfig>(row.belong);
        return seat ? seat->name : row.area == war::kBanditCamp ? gameText(kFreeLandText) : "";
    }
    // An entry whose camp is 0 counts as no nation, just like a missing one.
    const NationEntry* nation = nations().getNationEntryByCamp(cantonCamp);
    const bool stands = nation && nation->camp != 0;
    // These lands show the bare camp name; neutral land does so only while a nation stands, and
    // otherwise falls through to the format for a fallen realm.
    if (row.area == kRoyalLand || (stands && row.area == war::kNeutralLand))
        return campName(row.area);
    return formatText(stands ? kRealmFormat : kFallenRealmFormat, campName(row.area));
}

void UiCityFacts::showBase(const S2CCountryCityInfo& city, const CityConfig& row, int cantonCamp, int cantonIndex)
{
    static constexpr int kTypeTexts[war::kCityTypes] = { 948, 946, 947, 948 };
    static constexpr int kBelongTitles[war::kCityTypes] = { 956, 954, 955, 956 };
    static constexpr int kGuildSoldiersText = 1536, kGuildForageText = 1538; // the next of each: the nation's
    const bool hasNoGuild = player().attributes.guildId == 0;
    // The bool adds 0 or 1 to the text number: forage takes 1538 with a guild and 1539 without,
    // soldiers 1536 and 1537.
    setText(stores[0].title, gameText(kGuildForageText + hasNoGuild));
    setText(stores[1].title, gameText(kGuildSoldiersText + hasNoGuild));
    setText(fntTitle, row.name);
    // Camp 0 is tested first, so a city nobody holds gets mark 2 and is not taken for an enemy's.
    showOneOf(fntRelations, city.holderCamp == 0 ? 2 : war::world().isMyCountryCamp(city.holderCamp) ? 0 : 1);
    showFrame(imgCamp, g_CountryWarCampFlagsMid[city.holderCamp]);
    showAwards(row);
    // The kind indexes the two tables below, so it is checked before that. For an unknown kind the
    // name, flag and awards are already shown, while type, owner and official are left as they
    // were.
    if (!war::isCityType(city.cityKind))
        return;
    setText(txtType, gameText(kTypeTexts[city.cityKind]));
    setText(txtBelongTitle, gameText(kBelongTitles[city.cityKind]));
    setText(txtBelong, belongText(city.cityKind, row, cantonCamp));
    showOfficial(city, row, cantonCamp, cantonIndex);
}

/// A city of the own land is worth more.
void UiCityFacts::showAwards(const CityConfig& row)
{
    static constexpr int kScoreFormat = 548;
    const bool isOwnLand = row.area == war::ownSide();
    // Own land adds one star: an awardStar of 2 shows as 3.
    showMarks(sprStars, row.awardStar + isOwnLand);
    const auto* worth = findConfig<NationScoreOccupyConfig>(row.cityType);
    // The score is marked, not multiplied: a worth of 20 reads "20x2" on own land. A city type
    // without a row is worth 0.
    const std::string score = std::to_string(worth ? worth->score : 0) + (isOwnLand ? "x2" : "");
    setText(txtScore, formatText(kScoreFormat, score, row.evolution));
}

/// The king for a capital and a practice city, else whoever heads the canton. Null while the post is vacant.
static const OfficialEntry* findOfficial(int cityType, const CityConfig& row, int cantonCamp)
{
    // Kinds below kCantonCity look among the central posts of the camp. A canton city looks up
    // posts by its own id, and the rest by the city they belong to.
    const bool isCentral = cityType < kCantonCity;
    std::vector<OfficialEntry*> posts;
    if (isCentral)
        nations().getCentralOfficialEntryByCamp(cantonCamp, posts);
    else
        nations().getOfficialEntryByCityId(cityType == kCantonCity ? row.id : row.belong, posts);
    // The first matching post decides. If it has no player the answer is null at once, and later
    // posts are not tried.
    for (const OfficialEntry* post : posts)
        if (post->officialType == kRuler || (!isCentral && post->officialType == kGovernor))
            return post->playerId > 0 ? post : nullptr;
    return nullptr;
}

void UiCityFacts::showOfficial(const S2CCountryCityInfo& city, const CityConfig& row, int cantonCamp, int cantonIndex)
{
    static constexpr int kOfficialFormat = 582, kNoCountryFormat = 577, kNoGovernorText = 952;
    const bool isCentral = city.cityKind < kCantonCity;
    const bool isGoverned = city.cityKind == kCantonCity || (!isCentral && cantonIndex != 0);
    // The banner follows the city and not the holder of the post, so it is right for a vacant post
    // too.
    showFrame(imgPost,
        isGoverned ? "countryWar/city/country_city_official_junshou.png"
                   : "countryWar/city/country_city_official_guojun.png");
    if (const OfficialEntry* official = findOfficial(city.cityKind, row, cantonCamp)) {
        showSquarePortrait(imgOfficial, official->portrait);
        // The name goes into a rich label, where tags inside it would be read as formatting, so
        // they are taken out first.
        txtOfficial->setText(formatText(kOfficialFormat, withoutMarkup(TextValue(official->playerName).toString())));
        return;
    }
    showFrame(imgOfficial, "countryWar/CountryWar_Icon_Avatar_Sketch.png");
    // Only a central city whose holder is no country gets the other format. The word for the
    // missing person depends on the canton index instead.
    const int format = isCentral && !war::isCountry(city.holderCamp) ? kNoCountryFormat : kOfficialFormat;
    txtOfficial->setText(formatText(format, gameText(!isCentral && cantonIndex != 0 ? kNoGovernorText : kNobodyText)));
}

void UiCityFacts::refreshStrategyInfo(int cityId)
{
    static constexpr int kStrategyFormat = 585, kNoStrategyText = 1369;
    std::string names;
    for (const StrategyUnit& target : guild().strategy.units) {
        const bool isHere = target.cityId == cityId && findConfig<CityConfig>(cityId);
        // A target is named only if it aims at this city and both the city and the strategy type
        // have config rows. Several names are joined, as in "A/B".
        if (const auto* type = isHere ? findConfig<StrategyTypeConfig>(target.strategyType) : nullptr)
            names += (names.empty() ? "" : "/") + type->name;
    }
    const std::string line = formatText(kStrategyFormat, names.empty() ? gameText(kNoStrategyText) : names);
    // std::exchange stores the new line and returns the old one, so comparing and remembering are
    // one step. reset touches neither the label nor this copy, which keeps the two in agreement.
    if (std::exchange(strategy, line) != line)
        txtStrategy->setText(line);
}

// --- What is in it

static std::string amountText(int amount)
{
    // Zero and negative amounts take the second format.
    static constexpr int kSomeFormat = 330, kNoneFormat = 331;
    return formatText(amount > 0 ? kSomeFormat : kNoneFormat, shortNumber(amount));
}

void UiCityFacts::refreshResourceInfo(int cityId)
{
    static constexpr int kHoursFormat = 423;
    enum { kHeroes, kGroups, kInSlots, kInCamp, kInTheOpen, kInHiding };
    std::array<int, 6> counts {};
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups) {
        if (group.cityId != cityId)
            continue;
        const bool isEncamped = group.encampState == war::kEncamped;
        // Each test below adds 0 or 1. An encamped group of 5 heroes in open mode adds 5 to the
        // heroes and 1 each to groups, camp and open; a group in none of the named states counts
        // only in the first two.
        counts[kHeroes] += group.heroCount;
        ++counts[kGroups];
        counts[kInSlots] += group.encampState == war::kGarrisoned || group.encampState == war::kDefending;
        counts[kInCamp] += isEncamped;
        counts[kInTheOpen] += isEncamped && group.groupMode == war::kOpenMode;
        counts[kInHiding] += isEncamped && group.groupMode == war::kHiddenMode;
    }
    for (size_t i = 0; i < counts.size(); ++i)
        setText(txtCounts[i], counts[i]);

    const PlayerCityResource kept = countryWar().getPlayerResourceByCityId(cityId);
    txtSoldiers->setText(amountText(kept.soldiers));
    txtForage->setText(amountText(kept.forage));
    setText(txtConsume, war::forageConsumeText(kept.soldiers));
    const float hours = Figure::getInstance()->calculateForageLast(kept.soldiers, kept.forage);
    setText(txtLasts, formatText(kHoursFormat, truncate(hours)));
    ownTips->showFor(kept.soldiers, cityId, UiCountryWarCityForageTips::kOwnStock, txtForage);
}

void UiCityFacts::refreshCityProgressBar(const S2CCountryCityInfo& city)
{
    setText(txtLevel, war::levelText(city));
    const Figure& figure = *Figure::getInstance();
    // Indexed by kind like the stores, forage before soldiers.
    const int limits[] = { figure.getCityForageTurnInMax(city.cityId), figure.getCitySoldierTurnInMax(city.cityId) };
    for (const int kind : { 0, 1 })
        for (const bool isEnemy : { false, true })
            war::showStore(stores[kind].labels[isEnemy], stores[kind].bars[isEnemy],
                countryWar().getInCityResource(&city, kind, isEnemy), limits[kind] * (isEnemy ? 2 : 1));
    // Kind 1 is soldiers, so this tip starts from the own side's soldiers in the city, while the
    // one in refreshResourceInfo starts from the player's own.
    cityTips->showFor(
        countryWar().getInCityResource(&city, 1, false), city.cityId, UiCountryWarCityForageTips::kCityStore);
}

void UiCityFacts::refreshCityDefenseInfo(const S2CCountryCityInfo& city)
{
    static constexpr float kFillSeconds = 0.4f;
    static constexpr float kLargestRatio = 1000; // of what a record may hold
    // Casting a float beyond the range of int is undefined, so a huge ratio becomes 0 before the
    // cast; NaN fails the comparison and ends as 0 too. Fractions of a percent are cut off: 0.456
    // gives 45.
    const int percent = std::abs(city.defenseRatio) < kLargestRatio ? static_cast<int>(city.defenseRatio * 100) : 0;
    setText(txtDefense, formatted("%d%%", percent));
    // Only the bar is clamped, not the text: a ratio of 1.25 reads 125% over a full bar, and -0.5
    // reads -50% over an empty one. A bar already at its target starts no new fill.
    if (const int filled = std::clamp(percent, 0, 100); filled != static_cast<int>(barDefense->getPercent()))
        HelperUtils::doLoadingBarAction(barDefense, static_cast<float>(filled), kFillSeconds);
}

void UiCityFacts::refreshSafetyStatus(const S2CCountryCityInfo& city)
{
    // Other states hide the block and return, so the subtraction below sees only these two.
    nodeSafety->setVisible(city.safeState == kCityWarned || city.safeState == kCityProtected);
    if (!nodeSafety->isVisible())
        return;
    // The index relies on kCityProtected following kCityWarned directly: 0 picks the warning
    // title, 1 the protection title.
    showOneOf(txtSafetyTitles, city.safeState - kCityWarned);
    // The time left is worked out at the moment of the call, so the countdown moves only as often
    // as this method is called.
    setText(txtSafetyTime, TimeUtils::formatTime(city.safeEndTime - serverNow()));
}
