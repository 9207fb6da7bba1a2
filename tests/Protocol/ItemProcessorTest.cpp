/*
 * Checks the item processor: the bag of items and the pieces it keeps, the choice of equipment,
 * the sort orders and the material for an advance. Records fill the bag, and the answers combine
 * its entries with rows of the item, hero and level tables that the fixture writes. Two tests
 * depend on the order of records: a sale changes how the next removal is announced, and a login
 * makes the next list of pieces announce more.
 */
#include "Game/Protocol/ItemProcessor.h"

#include "Game/Protocol/PlayerRecords.h"
#include "tests/support/ProtocolTest.h"

namespace {

// The item types differ in one respect each: type 1 has a master, 3 raises another attribute, 4 is
// of breed 1 and 5 has a genre of its own. Hero types 7 and 8 differ only in genre.
struct ItemProcessorTest : ProtocolTest {
    ItemProcessor& items = *ItemProcessor::sharedItemProcessor();

    ItemProcessorTest()
    {
        std::string levels = "Level,Attribute\n"; // the formulas want all of them
        for (int level = 1; level <= 100; ++level)
            levels += std::to_string(level) + ",100\n";
        table("herolevel.csv", levels);
        // Genre and star count from 1 in the file.
        table("item.csv",
            "Type,Genre,Degree,Star,PropType1,PropValue1,PropType2,PropValue2,Master1,Extra,Breed,Needs\n"
            "1,1,1,1,1,10,0,0,7,100,0,5\n"
            "2,1,2,1,1,15,0,0,0,0,0,5\n"
            "3,1,2,1,2,99,0,0,0,0,0,5\n"
            "4,1,3,1,1,50,0,0,0,0,1,5\n"
            "5,4,3,1,3,20,0,0,0,0,0,5\n");
        // Less one, the genre gives the attribute a hero wants first: 1 for type 7 and 2 for type
        // 8, as in PropType1 above.
        table("hero.csv", "Type,Genre\n7,2\n8,3\n");
    }
    // Drops the posts of the list itself, so that a test counts only what follows.
    void receiveItems(const std::vector<ItemEntry>& list)
    {
        receiveList(71, list);
        forget();
    }
    // Turns a missing item into 0, so that a failed search is a failed comparison and not a crash.
    static int idOf(const ItemEntry* item) { return item ? item->itemId : 0; }
    std::vector<int> sorted(int order)
    {
        std::vector<int> indexes;
        // The 4 asks for the whole bag and not for one genre. Indexes start in ascending order
        // here, so an order that does not exist gives the bag as it is.
        for (int i = 0; i < items.getItemCount(4); ++i)
            indexes.push_back(i);
        items.sortItem(indexes, order);
        for (int& index : indexes)
            index = items.getItemEntryByIndex(index)->itemId;
        return indexes;
    }
};

TEST_F(ItemProcessorTest, LeavesTheFirstRemovalAfterASaleToItsAnswer)
{
    receiveItems({ { .itemId = 1 }, { .itemId = 2 } });
    const SelectItemNodeList sale { 1, { 1 } };
    items.requestSellItem(&sale);
    // The removal after a sale is carried out but not announced. The second one has no sale before
    // it and is announced; both items are gone in the end.
    receive(S2CItemEntry { .id = 74, .item = { .itemId = 1 } });
    EXPECT_EQ(posted(kItemsChanged), 0);
    receive(S2CItemEntry { .id = 74, .item = { .itemId = 2 } });
    EXPECT_EQ(posted(kItemsChanged), 1);
    EXPECT_EQ(items.getItemCount(4), 0);
}

TEST_F(ItemProcessorTest, EndsTheLoginWithThePieces)
{
    receive(S2CPlayerValue { .id = 170 });
    receiveList<PieceEntry>(75, {});
    EXPECT_EQ(posted(10), 0) << "after a lost line the player stays where he is";
    // Only a login makes the list of pieces post 10. The list before it, which followed record 170
    // alone, did not.
    receive(S2CPlayerLogin { .result = 1 });
    receiveList<PieceEntry>(75, { { .pieceId = 3, .itemType = 1, .count = 4 } });
    EXPECT_EQ(posted(10), 1); // the stages begin to switch

    int completed = 0;
    whenPosted(kPiecesChanged, [&completed](const int& data) { completed = data; });
    // Needs is 5 in the table, so 4 pieces announce -1 and the fifth announces the piece's id.
    receive(S2CPieceEntry { .id = 77, .piece = { .pieceId = 3, .itemType = 1, .count = 4 } });
    EXPECT_EQ(completed, -1);
    receive(S2CPieceEntry { .id = 77, .piece = { .pieceId = 3, .itemType = 1, .count = 5 } });
    EXPECT_EQ(completed, 3);
    receive(S2CPieceEntry { .id = 78, .piece = { .pieceId = 99 } });
    EXPECT_EQ(completed, 99); // not held, announced all the same
    EXPECT_EQ(items.getPieceCount(), 1);
}

TEST_F(ItemProcessorTest, ChoosesByTheAttributeOfTheHeroKind)
{
    receiveItems({
        { .itemId = 1, .itemType = 1, .level = 1, .factor = 1 }, // 20 for its master
        { .itemId = 2, .itemType = 2, .level = 1, .factor = 1 }, // 15
        { .itemId = 3, .itemType = 3, .level = 1, .factor = 1 }, // another attribute
        { .itemId = 4, .itemType = 4, .level = 1, .factor = 1 }, // a material
        { .itemId = 5, .itemType = 2, .level = 1, .factor = 9, .heroId = 30 }, // somebody wears it
        { .itemId = 6, .itemType = 5, .level = 1, .factor = 1 },
    });
    // Item 1 gives 10, and its Extra of 100 percent doubles that for hero type 7: 20 beats the 15
    // of item 2. Item 4 would give 50 but is a material, and item 5 is worn by another hero.
    EXPECT_EQ(idOf(items.getMostFitEquipItem(7, 0, 0)), 1);
    // For hero 30 his own item counts as available, and its factor of 9 puts it ahead.
    EXPECT_EQ(idOf(items.getMostFitEquipItem(7, 0, 30)), 5);
    EXPECT_EQ(idOf(items.getMostFitEquipItem(7, 3, 0)), 6);
    // Type 8 wants attribute 2, which only item 3 has. For genre 3 nothing suits him, so there is
    // no second-best answer.
    EXPECT_EQ(idOf(items.getMostFitEquipItem(8, 0, 0)), 3);
    EXPECT_EQ(items.getMostFitEquipItem(8, 3, 0), nullptr);
    EXPECT_EQ(items.getMostFitEquipItem(99, 0, 0), nullptr);
    // Here the attribute does not matter: item 3 wins with 99, although type 7 has no use for it
    // by the rule above.
    EXPECT_EQ(idOf(items.getMostFingtingEquipItem(7, 0)), 3);
    EXPECT_EQ(items.getItemFightHeroType(), 0);
}

TEST_F(ItemProcessorTest, SortsByEightOrders)
{
    // One trait each: item 1 is new and of the highest grade, 2 is worn and has the highest level,
    // 3 is locked and 4 is a material. Item 5 has no row and stays last throughout.
    receiveItems({
        { .itemId = 1, .itemType = 1, .grade = 3, .level = 1, .factor = 1, .isNew = 1 },
        { .itemId = 2, .itemType = 2, .grade = 1, .level = 9, .factor = 1, .heroId = 8 },
        { .itemId = 3, .itemType = 3, .grade = 1, .level = 1, .factor = 1, .isLocked = 1 },
        { .itemId = 4, .itemType = 4, .grade = 1, .level = 1, .factor = 1 },
        { .itemId = 5, .itemType = 77 }, // the table lacks it
    });
    EXPECT_EQ(sorted(0), (std::vector { 2, 3, 1, 4, 5 }));
    // The material leads here, and the locked item falls behind the free one; order 0 has both the
    // other way round.
    EXPECT_EQ(sorted(1), (std::vector { 4, 2, 1, 3, 5 }));
    EXPECT_EQ(sorted(2), (std::vector { 4, 2, 1, 3, 5 }));
    EXPECT_EQ(sorted(3), (std::vector { 3, 1, 2, 4, 5 }));
    EXPECT_EQ(sorted(4), (std::vector { 3, 1, 2, 4, 5 }));
    EXPECT_EQ(sorted(6), (std::vector { 1, 2, 4, 3, 5 }));
    EXPECT_EQ(sorted(8), (std::vector { 1, 2, 3, 4, 5 })); // no such order
}

TEST_F(ItemProcessorTest, CountsSparesForAnAdvance)
{
    // Item 1 is of grade 2 and needs two spares of its type. While item 3 has level 2, only item 2
    // is fit for that.
    table("itemgrade.csv", "Grade,ConsumeNumber\n1,1\n2,2\n");
    receiveItems({
        { .itemId = 1, .itemType = 1, .grade = 2, .level = 5, .heroId = 3 },
        { .itemId = 2, .itemType = 1, .grade = 1, .level = 1 },
        { .itemId = 3, .itemType = 1, .grade = 1, .level = 2 },
    });
    EXPECT_FALSE(items.isItemAdvancable(1)); // a levelled spare is no material
    EXPECT_EQ(items.getAdvanceItemCount(), 1); // here the level does not count
    // The pointer leads into the bag itself, so this changes the stored item and the next question
    // sees it.
    items.getItemEntryById(3)->level = 1;
    EXPECT_TRUE(items.isItemAdvancable(1));
}

TEST_F(ItemProcessorTest, FindsNothingBeyondTheBag)
{
    // The bag keeps 400 of the 405, so 399 is the last valid index.
    receiveItems(std::vector<ItemEntry>(405));
    EXPECT_TRUE(items.isItemFull());
    EXPECT_NE(items.getItemEntryByIndex(399), nullptr);
    EXPECT_EQ(items.getItemEntryByIndex(400), nullptr);
    EXPECT_EQ(items.getPieceEntryByIndex(200), nullptr);
    // The stored items came without an id, yet 0 finds none of them: it means no item.
    EXPECT_EQ(items.getItemEntryById(0), nullptr);
}

} // namespace
