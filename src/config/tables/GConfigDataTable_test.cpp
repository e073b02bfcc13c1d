/*
 * Exercises the table base through a small table of its own: parsing, lookup by index, appending,
 * and what happens with bad or empty text. The table counts its OnDataLoaded calls, which shows
 * how many loads were finished.
 */
#include "config/tables/GConfigDataTable.h"

namespace config {
namespace {

struct Pack {
    int id = 0;
    std::string group;
    int position = 0;
    static void Describe(TypeBuilder<Pack>& t) {
        t.Fields<&Pack::id, &Pack::group>();
        t.Field<&Pack::position>().Empty("6969");
    }
};

class Packs : public GConfigDataTable<Pack> {
public:
    Packs() : GConfigDataTable("Packs") {}
    int loads = 0;

private:
    void OnDataLoaded() override {
        ++loads;
        RebuildIndexFields<&Pack::id, &Pack::group>();
    }
};

TEST(GConfigDataTable, FindsRowsByTheirFields) {
    Packs packs;
    // The heading, the comment line and the blank line yield no records, so three remain.
    packs.LoadFromString("id\tgroup\tposition\n// none\n\n1\tpop\t\n2\trock\t4\n3\tpop\t5\n");
    EXPECT_EQ(packs.Count(), 3);
    // The position cell of row 1 is empty, so the value named in Describe stands in.
    EXPECT_EQ(packs.FindRecordByIndex<&Pack::id>(1)->position, 6969);
    EXPECT_EQ(packs.FindRecordByIndex<&Pack::group>("pop")->id, 1);
    EXPECT_EQ(packs.FindRecordsByIndex<&Pack::group>("pop").back()->id, 3);
    EXPECT_FALSE(packs.FindRecordByIndex<&Pack::id>(9));
    // Removes only the index entry; the record stays, hence the count of 3 below.
    packs.DeleteRecordByIndex<&Pack::id>(1);
    EXPECT_FALSE(packs.FindRecordByIndex<&Pack::id>(1));
    EXPECT_EQ(packs.Count(), 3);
}

TEST(GConfigDataTable, KeepsWhatItHasWhenATextIsBad) {
    Packs packs;
    // Columns are matched by position, so a heading that names none of them will do.
    EXPECT_TRUE(packs.AppendConfigFromData("header\n1\tpop\t1"));
    EXPECT_TRUE(packs.AppendConfigFromData("header\n2\tpop\t1"));
    EXPECT_EQ(packs.loads, 2);
    const LogLines lines;
    // Row 3 is sound, but x is no number. Rows reach the records only after the whole text has
    // parsed, so neither is added.
    EXPECT_FALSE(packs.AppendConfigFromData("header\n3\tpop\t1\nx\tpop\t1"));
    EXPECT_EQ(packs.Count(), 2);
    EXPECT_EQ(lines.Texts().size(), 1u);
    EXPECT_NE(packs.AppendConfigFromDataForCheck("header\n\tpop\t1"), "");
    EXPECT_THROW(packs.LoadFromString(""), std::invalid_argument);
}

TEST(GConfigDataTable, WithoutRowsNothingIsIndexed) {
    Packs packs;
    packs.LoadFromString("id\tgroup\tposition\n");
    EXPECT_TRUE(packs.IsLoaded() && packs.IsEmpty());
    const LogLines lines;
    EXPECT_FALSE(packs.FindRecordByIndex<&Pack::id>(1));
    EXPECT_TRUE(packs.FindRecordsByIndex<&Pack::group>("pop").empty());
    // An empty table builds no index, so each lookup logs its field and finds nothing.
    EXPECT_EQ(lines.Texts(), (std::vector<std::string>{"Index not found 1: id", "Index not found 1: group"}));
}

}  // namespace
}  // namespace config
