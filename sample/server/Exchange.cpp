/*
 * Turns a player's heroes and items into others for a price, or gives back what was spent on them.
 * Each handler first finds a card that is neither locked nor in use, then checks what the tables
 * allow, and pays as the last of its conditions, so a refusal costs nothing and alters nothing.
 * After the payment the card is altered or removed, the awards are handed over, and the answer
 * goes out last. Heroes and items share the templates for prices, composites and experience cards.
 * The tables are read once for all players; the one thing kept per player is a counter of
 * composites.
 */
#include "Game/Data/MallTables.h"
#include "sample/server/Growth.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "sample/server/Letters.h"
#include "sample/server/Tables.h"

#include <optional>

namespace sample {
namespace {

    // Both ids share a handler with an ordinary change, and the handler tells them apart by the
    // request's id.
    constexpr int kRebirthRequest = 20, kHighChangeRequest = 70;
    // From this grade on a card is changed only through the two requests above, below it only
    // through the ordinary ones.
    constexpr int kFirstHighGrade = 6;
    constexpr int kFirstCombinedDegree = 3, kLastCombinedDegree = 5; // as in the files

    // Rows of the constants
    constexpr int kHeroesToCombine = 37, kHeroCompositePrice = 40, kItemsToCombine = 43, kItemCompositePrice = 46;
    constexpr int kExperiencePerGold = 55, kLeastDeLevelPrice = 56;

    // Rows are handed around as plain pointers into these vectors. They are const and live as long
    // as the program, so such a pointer stays good after any change to the player's cards.
    struct ExchangeTables {
        const std::vector<HeroConfig> heroes = readTable<HeroConfig>();
        const std::vector<HeroLevelConfig> heroLevels = readTable<HeroLevelConfig>();
        const std::vector<HeroDegreeConfig> heroDegrees = readTable<HeroDegreeConfig>();
        const std::vector<ItemConfig> items = readTable<ItemConfig>();
        const std::vector<ItemLevelConfig> itemLevels = readTable<ItemLevelConfig>();
        const std::vector<ConsumeChangeConfig> costs = readTable<ConsumeChangeConfig>();
        const std::vector<PropChangeConfig> tickets = readTable<PropChangeConfig>();
    };

    const ExchangeTables& tables()
    {
        // Read on the first call, not at program start.
        static const ExchangeTables all;
        return all;
    }

    // The hero table counts degrees one lower than the item table. With the one added, both fit
    // the same rows of costs, composites and experience cards.
    int degreeOf(const HeroConfig& type) { return type.degree + 1; }
    int degreeOf(const ItemConfig& type) { return type.degree; }

    // The target may be null, so that a handler can pass on whatever it finds for an id that the
    // client sent. Degree and VIP must be equal: a change leads sideways, not upwards.
    template <class Type> bool canBecome(const Type& source, const Type* target)
    {
        return target && target->id != source.id && target->appear > 0 && target->change > 0 && source.breed == 0
            && target->degree == source.degree && target->vip == source.vip;
    }

    // An ordinary change pays with the first cost columns, one of a high grade with the second.
    // Tickets go the other way round for the two kinds: heroes need them for the ordinary change,
    // items for the high one.
    template <class Type> Goods priceOfChange(AwardType kind, const Type& source, bool isSecond, bool takesTicket)
    {
        Goods price;
        // The price is assigned, not appended, so of several rows that match the last one counts.
        for (const ConsumeChangeConfig& row : tables().costs)
            if (row.style == (kind == kAwardHero ? 1 : 2) && row.degree == degreeOf(source) && row.vip == source.vip)
                price = { isSecond ? AwardTriple { row.consumeType2, row.consumeParam2, row.consumeCount2 }
                                   : AwardTriple { row.consumeType, row.consumeParam, row.consumeCount } };
        // This comes after the costs because they replace the whole price. Each matching ticket
        // row adds one ticket to it.
        for (const PropChangeConfig& ticket : tables().tickets)
            if (takesTicket && ticket.genre == kind && ticket.vip1 == source.vip && ticket.vip2 == source.vip)
                price.push_back(prop(ticket.id));
        return price;
    }

    // The floor for stepping back levels: a card of grade 3 goes down to the level in the row of
    // grade 2. Where no row stands before the grade, it goes down to level 1.
    template <class Grade> int levelOfLastAdvance(const std::vector<Grade>& grades, int grade)
    {
        const Grade* before = findRow(grades, grade - 1);
        return before ? before->level : 1;
    }

    /// The experience that a card holds above a level.
    template <class Entry, class Level>
    int experienceAbove(const Entry& card, float rate, const std::vector<Level>& levels, int level)
    {
        // consumeTotal adds up from the first level, so the difference is what the levels in
        // between have cost. With totals of 500 and 200, a rate of 1.5 and 40 points of unused
        // experience, the card holds 40 + 450 = 490. The rate does not touch the unused part.
        const int spent = findRow(levels, card.level)->consumeTotal - findRow(levels, level)->consumeTotal;
        return card.experience + static_cast<int>(rate * static_cast<float>(spent));
    }

    /// The largest first; the last one is rounded up.
    template <class Type> Goods experienceCards(AwardType kind, const std::vector<Type>& types, int experience)
    {
        // Sorted with the highest degree in front, one type for each; a later type of the same
        // degree replaces an earlier one. Types without outExp are left out, which also keeps the
        // division below from a zero.
        std::map<int, const Type*, std::greater<>> byDegree;
        for (const Type& type : types)
            if (type.breed == kExperienceBreed && type.outExp > 0)
                byDegree[degreeOf(type)] = &type;
        Goods cards;
        // With cards worth 1000, 200 and 50 for degrees 3, 2 and 1, 1430 points become one, two
        // and, for the last 30, one more of the smallest. 30 points alone give no card at all:
        // rounding up needs a card that is already earned, and the callers refuse an empty list.
        for (const auto& [degree, type] : byDegree) {
            int count = experience / type->outExp;
            experience %= type->outExp;
            if (degree == 1 && experience > 0 && (count > 0 || !cards.empty()))
                ++count;
            if (count > 0)
                cards.push_back({ kind, type->id, count });
        }
        return cards;
    }

    AwardTriple priceOfDeLevel(int experience)
    {
        // The inner max keeps a missing or zero constant from dividing by zero. At 10 points for a
        // piece of gold, 5000 points cost 500, or the least price if that is higher.
        return gold(std::max(experience / std::max(1, constant(kExperiencePerGold)), constant(kLeastDeLevelPrice)));
    }

    /// The war ministry: heroes and items are changed, combined and stepped back.
    class Exchange final : public Feature {
    public:
        using Feature::Feature;

        void changeHero(const Request& request);
        void combineHeroes(const Request& request);
        void deLevelHero(const Request& request);
        void degradeHero(const Request& request);
        void changeItem(const Request& request);
        void combineItems(const Request& request);
        void deLevelItem(const Request& request);
        void degradeItem(const Request& request);

    private:
        Heroes& heroes() const { return *player.find<Heroes>(); }
        Items& items() const { return *player.find<Items>(); }
        // Null for one that is missing, locked or in use.
        HeroEntry* findFreeHero(int heroId) const;
        ItemEntry* findFreeItem(int itemId) const;

        /// Takes the price of a composite whose cards all fit, and answers the type that it makes.
        template <class Type, class Fits>
        const Type* payForComposite(
            const Request& request, const std::vector<Type>& types, int countRow, int priceRow, Fits fits);
        // The result is 0 when done and 1 when refused; a refusal carries an empty list.
        void answerWithList(const Request& request, const Goods& awards, int result = 0);
        void refuseWithList(const Request& request) { answerWithList(request, {}, 1); }

        // Heroes and items advance the same counter, and only a composite that was paid for does
        // so.
        size_t compositeCount = 0;
    };

    // The registration keeps a reference to this table and reads it for each new player, so it
    // must live as long as the program. Ids that share a handler are told apart inside it.
    constexpr Answer<Exchange> kAnswers[] = {
        { 17, &Exchange::degradeHero },
        { 18, &Exchange::deLevelHero },
        { 19, &Exchange::changeHero },
        { kRebirthRequest, &Exchange::changeHero },
        { 21, &Exchange::combineHeroes },
        { 67, &Exchange::degradeItem },
        { 68, &Exchange::deLevelItem },
        { 69, &Exchange::changeItem },
        { kHighChangeRequest, &Exchange::changeItem },
        { 71, &Exchange::combineItems },
        { 378, &Exchange::changeHero },
    };
    const RegisterFeature<Exchange> kRegistration(kAnswers);

    HeroEntry* Exchange::findFreeHero(int heroId) const
    {
        HeroEntry* hero = heroes().all().find(heroId);
        return hero && !hero->isLocked && hero->state == kHeroFree ? hero : nullptr;
    }

    ItemEntry* Exchange::findFreeItem(int itemId) const
    {
        // A heroId above zero means that a hero wears the item.
        ItemEntry* item = items().all().find(itemId);
        return item && !item->isLocked && item->heroId <= 0 ? item : nullptr;
    }

    void Exchange::answerWithList(const Request& request, const Goods& awards, int result)
    {
        std::vector<AwardExtEntry> entries;
        for (const AwardTriple& award : awards)
            entries.push_back({ .type = award.type, .awardId = award.awardId, .count = award.count });
        player.sendListWith(std::array { 20, request.id(), result, request.word(1), 0 }, entries);
    }

    /// The request holds five places for cards, then their degree.
    std::vector<int> cardsOf(const Request& request)
    {
        // Empty places and repeats are dropped, so one card sent twice cannot fill two places: 7,
        // 7, 9, 0, 0 gives 7 and 9. The check and the later removal both use this list and thus
        // see the same cards.
        std::vector<int> ids;
        for (int place = 1; place <= 5; ++place)
            if (const int id = request.word(place); id > 0 && std::ranges::count(ids, id) == 0)
                ids.push_back(id);
        return ids;
    }

    template <class Type, class Fits>
    const Type* Exchange::payForComposite(
        const Request& request, const std::vector<Type>& types, int countRow, int priceRow, Fits fits)
    {
        const std::vector<int> ids = cardsOf(request);
        const int degree = request.word(6);
        // The bounds also keep the rows of the constants right: degrees 3 to 5 give steps 0 to 2,
        // which for heroes are rows 37 to 39 for the count and 40 to 42 for the price.
        if (degree < kFirstCombinedDegree || degree > kLastCombinedDegree)
            return nullptr;
        std::vector<const Type*> results;
        for (const Type& type : types)
            if (type.appear > 0 && degreeOf(type) == degree + 1)
                results.push_back(&type);
        const int step = degree - kFirstCombinedDegree;
        // The number of cards must match exactly, as a surplus card would be removed with the
        // others. Payment stands last, since nothing after it can fail and no gold would be
        // returned.
        if (results.empty() || std::ssize(ids) != constant(countRow + step)
            || !std::ranges::all_of(ids, [&](int id) { return fits(id, degree); })
            || !player.pay({ gold(constant(priceRow + step)) }))
            return nullptr;
        return results[compositeCount++ % results.size()]; // in turn, so that a run is the same each time
    }

    // --- Heroes ---

    void Exchange::changeHero(const Request& request)
    {
        const bool isRebirth = request.id() == kRebirthRequest;
        HeroEntry* hero = findFreeHero(request.word(1));
        const HeroConfig* source = hero ? findRow(tables().heroes, hero->heroType) : nullptr;
        // Grade and request must agree both ways: grade 6 is refused as an ordinary change, grade
        // 5 as a rebirth. canBecome() also catches a target id that has no row.
        if (!source || !canBecome(*source, findRow(tables().heroes, request.word(2)))
            || (hero->grade >= kFirstHighGrade) != isRebirth
            || !player.pay(priceOfChange(kAwardHero, *source, isRebirth, !isRebirth)))
            return refuse(request);
        // The hero keeps his id and becomes another type in place. His price was worked out from
        // the old type, so this must follow the payment.
        hero->heroType = request.word(2);
        heroes().raise(*hero, 0, 0);
        heroes().tellWearer(hero->heroId); // he may have become the master of an item
        accept(request);
    }

    void Exchange::combineHeroes(const Request& request)
    {
        // Heroes may have been advanced once, to grade 2, and still be used up; for items
        // combineItems() asks for grade 1.
        const auto fits = [this](int id, int degree) {
            const HeroEntry* hero = findFreeHero(id);
            const HeroConfig* type = hero ? findRow(tables().heroes, hero->heroType) : nullptr;
            return type && hero->grade <= 2 && type->breed != kExperienceBreed && degreeOf(*type) == degree;
        };
        const HeroConfig* made = payForComposite(request, tables().heroes, kHeroesToCombine, kHeroCompositePrice, fits);
        if (!made)
            return refuse(request);
        // The used cards go before the new hero is added, so that he finds the room they held. The
        // type made is a row of the tables and outlives them.
        for (const int id : cardsOf(request))
            heroes().remove(id);
        succeed(request, 0, heroes().add(made->id, 1, 1)->heroId);
    }

    void Exchange::deLevelHero(const Request& request)
    {
        HeroEntry* hero = findFreeHero(request.word(1));
        const int level = hero ? levelOfLastAdvance(Growth::get().heroGrades, hero->grade) : 0;
        // A hero who stands at the floor already has nothing to give back.
        if (!hero || hero->level <= level)
            return refuseWithList(request);
        const float rate = findRow(tables().heroes, hero->heroType)->consumeRate;
        const int experience = experienceAbove(*hero, rate, tables().heroLevels, level);
        const Goods cards = experienceCards(kAwardHero, tables().heroes, experience);
        // The cards are worked out before paying, so that too little experience for a single card
        // costs no gold.
        if (cards.empty() || !player.pay({ priceOfDeLevel(experience) }))
            return refuseWithList(request);
        // The unused experience is already part of the cards; left on the hero, it would count
        // twice.
        hero->experience = 0;
        heroes().raise(*hero, level - hero->level, 0);
        player.give(cards);
        answerWithList(request, cards);
    }

    void Exchange::degradeHero(const Request& request)
    {
        const Growth& growth = Growth::get();
        HeroEntry* hero = findFreeHero(request.word(1));
        const HeroConfig* type = hero ? findRow(tables().heroes, hero->heroType) : nullptr;
        // Grade 1 has no step below it. The price is that of the grade he leaves.
        if (!type || type->breed != 0 || hero->grade < 2
            || !player.pay({ gold(findRow(growth.heroGrades, hero->grade)->degrade) }))
            return refuseWithList(request);
        heroes().raise(*hero, 0, -1);

        const HeroMaterialConfig& steps = *findRow(growth.heroMaterials, degreeOf(*type));
        // The hero has his lower grade by now, and the index relies on it: from grade 3 he is at
        // 2, and base[1] holds what the step from 2 to 3 used up.
        const HeroMaterialConfig::Material used = steps.base[hero->grade - 1];
        const bool usedOwnCopy = steps.self[hero->grade - 1] > 0;
        // Degree and grade of the material are counted from zero here, hence the added ones:
        // degree 2 and grade 1 mean row 3 and heroes of grade 2.
        Goods cards { { kAwardHero, findRow(tables().heroDegrees, used.degree + 1)->materialType, used.count } };
        AwardTriple left = cards[0];
        // The returned heroes start at the level that their own grade required, not at level 1.
        const int level = levelOfLastAdvance(growth.heroGrades, used.grade + 1);
        // They come one at a time until add() yields none, and the rest goes out as a leftover.
        // Only the copy is counted down: of 4 with room for 3, one is left over, yet the answer
        // still lists 4.
        while (left.count > 0 && heroes().add(left.awardId, level, used.grade + 1))
            --left.count;
        if (left.count > 0)
            sendLeftover(player, left);
        if (usedOwnCopy)
            player.give(cards.emplace_back(AwardTriple { kAwardHero, type->id, 1 }));
        answerWithList(request, cards);
    }

    // --- Items ---

    void Exchange::changeItem(const Request& request)
    {
        const bool isHigh = request.id() == kHighChangeRequest;
        ItemEntry* item = findFreeItem(request.word(1));
        const ItemConfig* source = item ? findRow(tables().items, item->itemType) : nullptr;
        // Each of the two requests gets its own form of answer, on refusal as on success: a list
        // for the high change, a common award for the ordinary one.
        if (!source || !canBecome(*source, findRow(tables().items, request.word(2)))
            || (item->grade >= kFirstHighGrade) != isHigh
            || !player.pay(priceOfChange(kAwardItem, *source, isHigh, isHigh)))
            return isHigh ? refuseWithList(request) : refuseAward(request);
        item->itemType = request.word(2);
        items().all().tell(*item);
        const Goods made { { kAwardItem, item->itemType, 1 } };
        if (isHigh)
            answerWithList(request, made);
        else
            player.send(
                S2CCommonAwardResult { .requestId = request.id(), .value = item->itemId, .awards = slotsOf(made) });
    }

    void Exchange::combineItems(const Request& request)
    {
        const auto fits = [this](int id, int degree) {
            const ItemEntry* item = findFreeItem(id);
            const ItemConfig* type = item ? findRow(tables().items, item->itemType) : nullptr;
            return type && item->grade == 1 && type->breed != kExperienceBreed && type->degree == degree;
        };
        const ItemConfig* made = payForComposite(request, tables().items, kItemsToCombine, kItemCompositePrice, fits);
        if (!made)
            return refuse(request);
        for (const int id : cardsOf(request))
            items().all().remove(id);
        succeed(request, 0, items().add(made->id)->itemId);
    }

    void Exchange::deLevelItem(const Request& request)
    {
        ItemEntry* item = findFreeItem(request.word(1));
        const int level = item ? levelOfLastAdvance(Growth::get().itemGrades, item->grade) : 0;
        if (!item || item->level <= level)
            return refuseWithList(request);
        const float rate = findRow(tables().items, item->itemType)->consumeRate;
        const int experience = experienceAbove(*item, rate, tables().itemLevels, level);
        const Goods cards = experienceCards(kAwardItem, tables().items, experience);
        if (cards.empty() || !player.pay({ priceOfDeLevel(experience) }))
            return refuseWithList(request);
        // Both fields are set before tell(), so that the item goes out once in its final state.
        item->level = level;
        item->experience = 0;
        items().all().tell(*item);
        player.give(cards);
        answerWithList(request, cards);
    }

    void Exchange::degradeItem(const Request& request)
    {
        ItemEntry* item = findFreeItem(request.word(1));
        const ItemGradeConfig* grade = item ? findRow(Growth::get().itemGrades, item->grade) : nullptr;
        const ItemGradeConfig* lower = item ? findRow(Growth::get().itemGrades, item->grade - 1) : nullptr;
        // An item of the lowest grade has no row below and is refused before the payment.
        if (!grade || !lower || !player.pay({ gold(grade->degrade) }))
            return refuseWithList(request);
        Items::setGrade(*item, lower->id);
        items().all().tell(*item);
        // The copies between the two grades come back: totals of 10 and 6 give 4. They are of the
        // type that the item has now, even if it was changed after it was raised.
        const Goods copies { { kAwardItem, item->itemType, grade->consumeTotal - lower->consumeTotal } };
        player.give(copies);
        answerWithList(request, copies);
    }

} // namespace
} // namespace sample
