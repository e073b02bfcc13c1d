/*
 * Reads small tables into a described record and checks the values, the messages and that a bad
 * cell leaves the list alone.
 */
#include "engine/data/Table.h"

#include "engine/base/Shared.h"

namespace engine {
namespace {

// Takes the cells id, name, position and price in this order; icon is described but uses up no
// cell.
struct ShopItem {
    int id = 0;
    std::string name;
    int position = 0;
    std::string icon;  // not in the file
    float price = 1;
    // Shows how often the AfterRead call came for a record.
    int reads = 0;
    void CountRead() { ++reads; }
    static void Describe(TypeBuilder<ShopItem>& t) {
        t.Fields<&ShopItem::id, &ShopItem::name>();
        t.Field<&ShopItem::position>().Empty("6969");
        t.Field<&ShopItem::icon>().Ignored();
        t.Field<&ShopItem::price>().Optional();
        t.AfterRead<&ShopItem::CountRead>();
    }
};

TEST(Table, ReadsRowsInOrder) {
    std::vector<Shared<ShopItem>> items{MakeShared<ShopItem>()};
    // In the row of 7 the empty position becomes 6969, not the default 0, and "extra" has no
    // field. The row of 8 ends early, so its price stays 1.
    ASSERT_TRUE(ReadTable("id\tname\tposition\tprice\n// cheap ones\n\n7\t\t\t0.5\textra\n8\t\"Moon\"\t-1\r\n", items));
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[1]->id, 7);
    EXPECT_EQ(items[1]->position, 6969);
    EXPECT_EQ(items[1]->price, 0.5f);
    EXPECT_EQ(items[1]->reads, 1);
    EXPECT_EQ(items[2]->name, "\"Moon\"");
    EXPECT_EQ(items[2]->position, -1);
    EXPECT_EQ(items[2]->price, 1);
    EXPECT_TRUE(ReadTable("only a header", items));
}

TEST(Table, OneBadCellRefusesAll) {
    const struct {
        std::string row, problem;
    } cases[] = {
        {"x\tb\t1", "line 3: id: a text is no whole number that fits"},
        {"\tb\t1", "line 3: id: the cell is empty"},
        {"2\tb", "line 3: position: the cell is missing"},
        {"2\tb\t1\t1,5", "line 3: price: a text is no number that fits"},
    };
    for (const auto& [row, problem] : cases) {
        // One record is there beforehand, and the good row 1 must not join it.
        std::vector<ShopItem> items(1);
        std::string told;
        EXPECT_FALSE(ReadTable("header\n1\ta\t1\n" + row, items, &told)) << row;
        EXPECT_EQ(told, problem);
        EXPECT_EQ(items.size(), 1u);
    }
}

}  // namespace
}  // namespace engine
