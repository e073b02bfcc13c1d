/*
 * Checks the kit's helpers for tables, rules, reflection, text and small components. Row is what
 * the parser fills and what Card holds; Card and BigCard then serve the path, reflection,
 * reference and type tests together, so a change to their described fields shifts several
 * expectations. LogLines collects what is logged while it lives, and several tests compare that as
 * strictly as the results.
 */
#include "app/LoggerDemo.h"
#include "app/Reflection.h"
#include "app/kit/NullRefChecker.h"
#include "app/kit/ReflectionExtension.h"
#include "app/kit/StringPartition.h"
#include "app/kit/TSVParser.h"
#include "app/kit/TypeUtilities.h"
#include "app/kit/Validator.h"
#include "app/kit/components/SceneHelpers.h"
#include "app/registry/Singleton.h"
#include "config/device/TimeManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"

namespace app::kit {
namespace {

// ---- tables

struct Row {
    // These defaults are visible in the expected texts wherever a table gives no value.
    int id = 7;
    std::string name = "none";
    static void Describe(TypeBuilder<Row>& t) { t.Fields<&Row::id, &Row::name>(); }
};

TEST(TSVParser, ReadsWhatFitsAndTellsWhatDoesNot) {
    // Columns are matched by name: "other" is ignored, and the empty id of "sun" stays 7. Of two
    // columns named id the later wins, giving 2. A leading byte order mark is skipped. Rows
    // shorter or longer than the header are dropped, so only "3c" is left of three, while an id
    // that is no number, as "x", makes the whole table fail.
    const struct {
        const char *table, *rows, *line;
    } cases[] = {
        {"name\tother\tid\r\nmoon\tx\t3\r\n\nsun\t\t\r\n", "3moon 7sun ", ""},
        {"id\tid\t\n1\t2\t3\n", "2none ", ""},
        {"\xEF\xBB\xBFid\n4\n", "4none ", ""},
        {"id\tname\n1\n2\tb\tc\n3\tc\n", "3c ", "[TSVParser] Row 2 has 3 columns but header has 2 columns"},
        {"id\tname\n\t\n", "", "[TSVParser] Row 1 is empty"},
        {"id\tname\nx\ty\n1\tz\n", "none", "[TSVParser] Error processing TSV data: "},
        {"id\tname\n\n", "none", "TSV data must have at least header and one data row"},
        {"", "none", "TSV data is null or empty"},
    };
    for (const auto& [table, expected, line] : cases) {
        const LogLines lines;
        const auto rows = TSVParser::ParseTSVData<Row>(table);
        // "none" marks a table that was refused; an empty text marks one that was read but gave no
        // rows.
        std::string read = rows ? "" : "none";
        for (const auto& row : rows.value_or(std::vector<Row>())) read += ToText(row.id) + row.name + " ";
        EXPECT_EQ(read, expected) << table;
        // A case without an expected line also demands that nothing was logged.
        EXPECT_EQ(lines.Texts().empty(), !*line) << table;
        EXPECT_TRUE(!*line || lines.Count(line)) << table;
    }
}

// ---- rules

struct AtLeast : Validator<int> {
    explicit AtLeast(int least) : least(least) {}
    ValidationResult DoValidate(const int& number) override {
        // The count shows whether the chain reached this rule at all.
        ++asked;
        return number >= least ? ValidationResult::Success() : ValidationResult::Fail("below " + ToText(least), number);
    }
    int least, asked = 0;
};

TEST(Validator, TheFirstBrokenRuleAnswers) {
    const auto last = MakeShared<AtLeast>(9);
    // The number 3 passes the first rule and breaks the second, so the third is not asked; 9 meets
    // each limit exactly and passes.
    const auto rules = ValidatorExtensions::BuildChain<int>({MakeShared<AtLeast>(1), MakeShared<AtLeast>(5), last});
    EXPECT_EQ(rules->Validate(3).ErrorMessage, "below 5");
    EXPECT_EQ(rules->Validate(3).Context.Get<int>(), 3);
    EXPECT_EQ(last->asked, 0);
    EXPECT_TRUE(rules->Validate(9).IsValid);
    // Without rules there is no chain, so a caller has to check before validating.
    EXPECT_FALSE(ValidatorExtensions::BuildChain<int>({}));
}

// ---- members by path

struct Card : Component {
    Row row;
    Shared<Row> shared;
    Ref<Card> next;
    std::vector<int> numbers = {1, 2, 3};
    void Clear() { numbers.clear(); }
    static void Describe(TypeBuilder<Card>& t) {
        t.Base<Component>();
        t.Fields<&Card::row, &Card::numbers, &Card::next>();
        // Being optional, an empty one is left out of the NullRefChecker test, while next is
        // reported.
        t.Field<&Card::shared>().Optional();
        t.Operation<&Card::Clear>();
    }
};
struct BigCard : Card {
    // It describes nothing of its own, so paths that go through a BigCard rest on what Card
    // describes.
    static void Describe(TypeBuilder<BigCard>& t) { t.Base<Card>(); }
};
REGISTER_COMPONENT(Card);
REGISTER_COMPONENT(BigCard);

TEST(ReflectionExtension, FollowsPathsThroughWhatObjectsHold) {
    const TestApp game;
    const auto card = SceneObject::Make("Card")->AddComponent<Card>();
    // The reference is to a Card but the object is a BigCard, so the paths below also cross into a
    // derived class.
    card->next = SceneObject::Make("Next")->AddComponent<BigCard>();
    card->next->shared = MakeShared<Row>();
    using Paths = ReflectionExtension;
    Paths::SetDeepValue(card, "next.shared.name", "moon");
    Paths::SetDeepValue(card, "next.numbers.Array.data[2]", 30);
    EXPECT_EQ(card->next->shared->name, "moon");
    EXPECT_EQ(Paths::GetDeepValue(card, "next.numbers.Array.data[2]").Get<int>(), 30);
    EXPECT_EQ(Paths::GetDeepValue(card, "row.id").Get<int>(), 7);
    // In turn: an unknown name, a step through a shared record that is not set, a step into a
    // plain number, an index that is no number, and a stray bracket.
    for (const auto* wrong : {"nothing", "shared.name", "row.id.x", "numbers.Array.data[x]", "numbers]"})
        EXPECT_FALSE(Paths::IsMemberPathCorrect(card, wrong)) << wrong;
    // The path is well formed but the list has three elements, so index 3 is one past the end and
    // throws.
    EXPECT_THROW(Paths::GetDeepValue(card, "numbers.Array.data[3]"), std::out_of_range);
    Paths::InvokeDeep(card, "next.Clear");
    EXPECT_TRUE(card->next->numbers.empty());
}

TEST(Reflection, ReachesWhatAClassDescribes) {
    const TestApp game;
    const LogLines lines;
    const auto card = SceneObject::Make("Card")->AddComponent<Card>();
    EXPECT_EQ(Reflection::GetTypeByName(TypeOf<Card>().Name()), &TypeOf<Card>());
    EXPECT_TRUE(Reflection::HasField(card, "numbers") && Reflection::HasMethod(card, "Clear"));
    Reflection::SetField(card, "numbers", std::vector{4});
    EXPECT_EQ(Reflection::GetField(card, "numbers").Get<std::vector<int>>(), std::vector{4});
    Reflection::Invoke(card, "Clear");
    EXPECT_TRUE(card->numbers.empty());
    // Successful calls must leave the log empty, so that the two warnings counted below come only
    // from the unknown names.
    EXPECT_TRUE(lines.Texts().empty());
    // An unknown method and an unknown field give one warning each and do not throw; the field
    // reads as none.
    Reflection::Invoke(card, "Other");
    EXPECT_TRUE(Reflection::GetField(card, "other").IsNone());
    EXPECT_EQ(lines.Texts(LogKind::Warning).size(), 2u);
}

TEST(NullRefChecker, NamesReferencesThatNobodyHasSet) {
    const TestApp game;
    const LogLines lines;
    NullRefChecker::Validate(SceneObject::Make("Ace")->AddComponent<Card>());
    // Of Card's fields only next is named: row and numbers are plain values, and shared is
    // optional.
    EXPECT_EQ(lines.Texts(),
              std::vector<std::string>{"Missing assignment for field: next in component: Card on GameObject: Ace"});
}

TEST(TypeUtilities, FindsClassesThatDeriveFromOne) {
    // The two are Card itself and BigCard, so the base counts among its derived types. As a leaf
    // only BigCard is left, for Card has a class below it.
    EXPECT_EQ(TypeUtilities::FindAllDerivedTypes<Card>().size(), 2u);
    EXPECT_EQ(TypeUtilities::FindLeafDerivedTypes<Card>(), TypeUtilities::Types{&TypeOf<BigCard>()});
}

struct NumberedRow {
    int id = 0;
    static void Describe(TypeBuilder<NumberedRow>& t) { t.Fields<&NumberedRow::id>(); }
};

TEST(TSVParser, ATableThatWouldFillTheMemoryIsNone) {
    std::string rows;
    // These 30,000 rows are accepted under a short header, which makes them the measure for the
    // refusals below.
    for (int i = 0; i < 30'000; ++i) rows += "1\n";
    LogLines log;
    EXPECT_TRUE(TSVParser::ParseTSVData<NumberedRow>("id\n" + rows));
    // Each table is too large in its own way: 60,000 rows, a header of 5,000 characters above
    // 30,000 rows, and a single row of three million tabs.
    for (const auto& table :
         {"id\n" + rows + rows, std::string(5000, 'i') + "\n" + rows, "id\n" + std::string(3'000'000, '\t')})
        EXPECT_FALSE(TSVParser::ParseTSVData<NumberedRow>(table));
}

TEST(StringPartition, IsAPlaceInAText) {
    const std::string word = "banana";
    // From index 3 only three letters are left, so a length of 99 is cut to 3; a start beyond the
    // end gives an empty part.
    EXPECT_EQ(StringPartition(word, 3, 99).ToString(), "ana");
    EXPECT_EQ(StringPartition(word, 9).Length(), 0);
    // From 1 the text reads "anana" and from 3 it reads "ana", so the first starts with the second
    // but not the other way round.
    EXPECT_TRUE(StringPartition(word, 1).StartsWith(StringPartition(word, 3)));
    EXPECT_FALSE(StringPartition(word, 3).StartsWith(StringPartition(word, 1)));
    // Both parts read "ana", yet they differ because they start at different places. The next line
    // shows that the same place in another string with equal text is equal.
    EXPECT_FALSE(StringPartition(word, 1, 3) == StringPartition(word, 3, 3));
    EXPECT_TRUE(StringPartition(word, 3) == StringPartition("banana", 3, 3));
    EXPECT_THROW(StringPartition(word, -1), std::invalid_argument);
}

TEST(LoggerDemo, WritesALineNowAndThen) {
    TestApp game;
    LogLines log;
    game.Owner()->AddComponent<LoggerDemo>();
    game.RunSeconds(21);
    EXPECT_EQ(log.Texts().size(), 5u);
}

// ---- small components

TEST(ComponentToggle, FollowsTheSeason) {
    TestApp game;
    for (const bool isSeason : {false, true}) {
        Singleton::FeatureConfig()->SeasonalUIConfig.Set(isSeason);
        const auto object = SceneObject::Make("Snow");
        // The object stays off while it is put together, so the toggle first wakes with its list
        // filled.
        object->SetActive(false);
        const auto snow = object->AddComponent<SpriteRenderer>();
        // Starting from the opposite state makes the toggle act in both rounds. The empty entry in
        // the list below must be passed over.
        snow->SetEnabled(!isSeason);
        object->AddComponent<ComponentToggle>()->seasonalComponents = {nullptr, snow};
        object->SetActive(true);
        EXPECT_EQ(snow->IsEnabled(), isSeason);
    }
}

TEST(AnimatorEventCallbackTrigger, CallsThoseWhoWaitForThatEvent) {
    TestApp game;
    const auto trigger = game.Owner()->AddComponent<AnimatorEventCallbackTrigger>();
    std::string heard;
    trigger->SubscribeNonPersistentCallback(1, {trigger, [&] { heard += "a"; }});
    trigger->SubscribeNonPersistentCallback(1, {trigger, [&] { heard += "b"; }});
    trigger->SubscribeNonPersistentCallback(2, {trigger, [&] { heard += "c"; }});
    // Event 2 adds "c", event 3 has no callback, and event 1 adds "a" and "b" in the order of
    // subscribing. After the removal event 1 adds nothing, which leaves "cab".
    for (const int event : {2, 3, 1}) trigger->ExecuteCallbacks(event);
    trigger->RemoveAllNonPersistentCallbacks();
    trigger->ExecuteCallbacks(1);
    EXPECT_EQ(heard, "cab");
}

TEST(PingInternetConnected, SaysNoWithoutANetwork) {
    TestApp game;
    const auto ping = game.Owner()->AddComponent<config::PingInternetConnected>();
    std::vector<bool> answers;
    ping->RunRoutine(ping->CheckInternetConnection({ping, [&](bool isOnline) { answers.push_back(isOnline); }}));
    game.RunSeconds(0.1);
    // Exactly one answer is expected, so a repeated callback would fail as well.
    EXPECT_EQ(answers, std::vector{false});
}

}  // namespace
}  // namespace app::kit
