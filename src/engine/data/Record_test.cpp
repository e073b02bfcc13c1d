/*
 * Reads small JSON texts into described records and compares what comes of them. The tables of
 * cases go through After, which writes a fresh Song before and after reading and returns only the
 * members that differ, so a case also states that nothing else has changed. LogLines collects what
 * is logged while it lives, and the tests compare it exactly, since a silent conversion and a
 * reported misfit are different results. The later tests cover writing and reading back, links to
 * objects, curves and gradients.
 */
#include "engine/data/Record.h"

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/Shared.h"
#include "engine/base/Value.h"
#include "engine/base/Vector.h"

namespace engine {
namespace {

// The values leave gaps, so the cases can also use numbers without a name, such as 5.
enum class Mood : short { Calm, Warm = 4, Wild = 8 };
void Describe(EnumBuilder<Mood>& e) { e.Values<Mood::Calm, Mood::Warm, Mood::Wild>(); }

struct Step {
    int hits = 1;
    std::string name = "step";
    static void Describe(TypeBuilder<Step>& t) { t.Fields<&Step::hits, &Step::name>(); }
};

struct Skin {
    virtual ~Skin() = default;
    std::string picture;
    static void Describe(TypeBuilder<Skin>& t) { t.Field<&Skin::picture>(); }
};
struct GlowingSkin : Skin {
    float glow = 1;
    static void Describe(TypeBuilder<GlowingSkin>& t) {
        // The fields of the base come first, so `picture` is written before `glow`.
        t.Base<Skin>();
        t.Field<&GlowingSkin::glow>();
    }
};
REGISTER_TYPE(GlowingSkin);

// Many defaults are neither zero nor empty, so a member that is wrongly reset shows up as a
// change.
struct Song {
    bool open = false;
    int stars = 7;
    std::uint64_t player = 1;
    signed char lane = 0;
    float speed = 1.5f;
    double length = 60;
    std::string title = "none";
    Mood mood = Mood::Warm;
    Vector3 place{1, 2, 3};
    Color tint = Color::White;
    DateTime day;
    Step first;
    std::optional<int> limit = 3;
    Shared<Step> shared;
    Shared<Skin> skin;
    std::vector<int> prices{5, 6};
    std::vector<int> whole{5, 6};
    std::vector<Step> steps;
    Dictionary<std::string, int> scores{{"a", 1}, {"b", 2}};
    Dictionary<Mood, Step> moods;
    Json extra;
    int secret = 1;
    int reads = 0;
    void CountRead() { ++reads; }

    // The order here is the order in which After lists changes, whatever the order in the text:
    // stars, open, speed comes back as open, stars, speed.
    static void Describe(TypeBuilder<Song>& t) {
        t.Fields<&Song::open, &Song::stars, &Song::player, &Song::lane, &Song::speed, &Song::length>();
        // Written as "song_title"; the cases show that reading takes "title" as well.
        t.Field<&Song::title>().Json("song_title");
        // Makes the member a name in the output even where the rules do not ask for enum names.
        t.Field<&Song::mood>().AsName();
        t.Fields<&Song::place, &Song::tint, &Song::day, &Song::first, &Song::limit, &Song::shared, &Song::skin,
                 &Song::prices>();
        // Differs from `prices` only under `extend`: reading [7] gives [5,6,7] there, but [7]
        // here.
        t.Field<&Song::whole>().Replaced();
        t.Fields<&Song::steps, &Song::scores, &Song::moods, &Song::extra>();
        // Ignored when the rules say `isRemote`, taken otherwise.
        t.Field<&Song::secret>().FilesOnly();
        // `reads` is no field itself, so the count never appears among the changes.
        t.AfterRead<&Song::CountRead>();
    }
};

// The member of `song` that the JSON set, as it is written.
std::string After(const std::string& text, const ReadRules& rules = {}) {
    Song song;
    const auto before = ToJson(song);
    // "refused" tells nothing about the state of the song; where that matters, a test has to look
    // at the song itself.
    if (!ReadRecord(text, song, rules)) return "refused";
    const auto after = ToJson(song);
    std::string changes;
    for (const auto& [name, value] : after.Members())
        if (!(value == before[name])) changes += (changes.empty() ? "" : " ") + name + "=" + value.Write();
    return changes;
}

TEST(Record, TakesWhatFits) {
    // Some results need a calculation. -2.9 is cut towards zero and gives -2. "Warm, Wild" joins 4
    // and 8 to 12, which has no name and is written as "12". The last byte of the tint,
    // hexadecimal 80, is 128, and 128 / 255 is 0.5019608. An empty text leaves each member in its
    // case as it was, except the title, for which it is a value.
    const struct {
        std::string text, changes;
    } cases[] = {
        // names
        {R"({"song_title":"x"})", R"(song_title="x")"},
        {R"({"title":"x"})", R"(song_title="x")"},
        {R"({"SONG_Title":"x"})", R"(song_title="x")"},
        {R"({"unknown":1,"stars":null})", ""},
        // conversions
        {R"({"stars":"9","open":"True","speed":" 2.5 "})", "open=true stars=9 speed=2.5"},
        {R"({"stars":-2.9,"length":3,"speed":0.1})", "stars=-2 speed=0.1 length=3.0"},
        {R"({"player":18446744073709551615,"lane":-128})", "player=18446744073709551615 lane=-128"},
        {R"({"length":"-Infinity","title":12.50})", R"(length="-Infinity" song_title="12.5")"},
        {R"({"mood":"calm"})", R"(mood="Calm")"},
        {R"({"mood":"8"})", R"(mood="Wild")"},
        {R"({"mood":5})", R"(mood="5")"},
        {R"({"mood":"Warm, Wild"})", R"(mood="12")"},
        {R"({"stars":"","open":"","mood":"","prices":"","first":"","title":""})", R"(song_title="")"},
        {R"({"title":[1,{"a":"b"}]})", R"(song_title="[1,{\"a\":\"b\"}]")"},
        {R"({"first":"{\"hits\":5}","prices":"[1]"})", R"(first={"hits":5,"name":"step"} prices=[1])"},
        // structures
        {R"({"place":{"y":9},"tint":"#FF000080"})",
         R"(place={"x":1.0,"y":9.0,"z":3.0} tint={"r":1.0,"g":0.0,"b":0.0,"a":0.5019608})"},
        {R"({"place":[7,8]})", R"(place={"x":7.0,"y":8.0,"z":3.0})"},
        {R"({"first":{"name":"only"}})", R"(first={"hits":1,"name":"only"})"},
        {R"({"shared":{},"limit":4})", R"(limit=4 shared={"hits":1,"name":"step"})"},
        {R"({"prices":[7],"steps":[{"hits":2},{}]})",
         R"(prices=[7] steps=[{"hits":2,"name":"step"},{"hits":1,"name":"step"}])"},
        {R"({"scores":{"c":3},"moods":{"Calm":{},"8":{"hits":3}}})",
         R"(scores={"c":3} moods={"Calm":{"hits":1,"name":"step"},"Wild":{"hits":3,"name":"step"}})"},
        {R"({"extra":{"any":[1,"x"]}})", R"(extra={"any":[1,"x"]})"},
        {R"({"skin":{"is":"GlowingSkin","glow":2,"picture":"p"}})",
         R"(skin={"is":"GlowingSkin","picture":"p","glow":2.0})"},
    };
    for (const auto& [text, changes] : cases) {
        // One for each case, so that a line is blamed on the text that caused it.
        const LogLines lines;
        EXPECT_EQ(After(text), changes) << text;
        EXPECT_EQ(lines.Texts(), std::vector<std::string>()) << text;
    }
}

TEST(Record, LeavesWhatDoesNotFitAndSaysWhere) {
    const struct {
        std::string text, line;
    } cases[] = {
        {R"({"stars":"abc"})", "Song: stars: a text is no whole number that fits"},
        {R"({"stars":3000000000})", "Song: stars: a number is no whole number that fits"},
        {R"({"player":-1})", "Song: player: a number is no whole number that fits"},
        {R"({"lane":200})", "Song: lane: a number is no whole number that fits"},
        {R"({"speed":1e300})", "Song: speed: a number is no number that fits"},
        {R"({"mood":"Sad"})", "Song: mood: a text is no Mood"},
        {R"({"day":"someday"})", "Song: day: a text is no date"},
        {R"({"prices":[1,[2]]})", "Song: prices[1]: a list is no whole number that fits"},
        {R"({"scores":{"c":"x"}})", "Song: scores.c: a text is no whole number that fits"},
        {R"({"first":[]})", "Song: first: a list is no record"},
        {R"({"first":"{"})", "Song: first: a text is no JSON"},
        {R"({"skin":{"is":"Song"}})", "Song: skin: an object is no Skin"},
        {R"({"steps":[{"hits":1},{"hits":{}}]})", "Song: steps[1].hits: an object is no whole number that fits"},
    };
    for (const auto& [text, line] : cases) {
        const LogLines lines;
        // Swaps the closing brace for one more member: {"lane":200} becomes
        // {"lane":200,"title":"on"}. The title can only arrive if reading goes on behind the
        // misfit.
        const auto changes = After(text.substr(0, text.size() - 1) + R"(,"title":"on"})");
        // Members described before the title, such as `stars`, would stand in front of it, so this
        // also shows them unchanged. Later ones may have taken part of their text, hence no
        // comparison of the whole.
        EXPECT_TRUE(changes.starts_with("song_title=\"on\"")) << text << changes;
        EXPECT_EQ(lines.Texts(), std::vector{line}) << text;
    }
    const LogLines lines;
    // `source` takes the place of the type's name at the start of the line: "home.json:" where the
    // cases above have "Song:".
    ReadRules rules{.reportUnknown = true, .source = "home.json"};
    EXPECT_EQ(After(R"({"first":{"hit":1}})", rules), "");
    EXPECT_EQ(lines.Texts(), std::vector<std::string>{"home.json: first.hit: Step has no such field"});
}

TEST(Record, BadTextChangesNothingAndIsNoNews) {
    const LogLines lines;
    // The last four are valid JSON, but no object, so they fail as a record and not as text.
    for (const auto* text : {"", "{", "{\"stars\":1,}", "null", "[1]", "5", "\"\""}) {
        std::string problem;
        Song song;
        EXPECT_FALSE(ReadRecord(text, song, {.problem = &problem})) << text;
        // The callback after reading must not run for a refused text.
        EXPECT_EQ(song.reads, 0);
        EXPECT_NE(problem, "") << text;
        EXPECT_FALSE(ReadRecord<Song>(text));
    }
    EXPECT_EQ(lines.Texts(), std::vector<std::string>());
    // A list as such is no problem: it is read when the target is a vector.
    EXPECT_EQ(ReadRecord<std::vector<Step>>(R"([{"hits":3}])")->at(0).hits, 3);
}

TEST(Record, RulesNarrowWhatIsTaken) {
    // Each rule is set alone. With `nullIsNone`, null empties the optional `limit`, but `stars`
    // has no empty state and stays. With `noConversion`, "Calm" still counts as a proper mood,
    // while the number 3 for a name deep in `steps` refuses the whole text. `allOrNothing` still
    // converts "9" and refuses only what does not fit.
    const struct {
        ReadRules rules;
        std::string text, changes;
    } cases[] = {
        {{.exactNames = true}, R"({"Stars":1,"title":"x"})", R"(song_title="x")"},
        {{.nullIsNone = true}, R"({"limit":null,"stars":null})", "limit=null"},
        {{.noConversion = true}, R"({"stars":"9"})", "refused"},
        {{.noConversion = true}, R"({"stars":9,"steps":[{"name":3}]})", "refused"},
        {{.noConversion = true}, R"({"stars":9,"mood":"Calm"})", R"(stars=9 mood="Calm")"},
        {{.allOrNothing = true}, R"({"stars":"9","steps":[{"hits":"x"}]})", "refused"},
        {{.allOrNothing = true}, R"({"stars":"9"})", "stars=9"},
        {{.extend = true}, R"({"prices":[7],"whole":[7]})", "prices=[5,6,7] whole=[7]"},
        {{.extend = true}, R"({"scores":{"b":9,"c":3}})", R"(scores={"a":1,"b":9,"c":3})"},
        {{.isRemote = true}, R"({"secret":9,"stars":9})", "stars=9"},
    };
    // Shared by all cases, as none may log anything, not even a refusal.
    const LogLines lines;
    for (const auto& [rules, text, changes] : cases) EXPECT_EQ(After(text, rules), changes) << text;
    EXPECT_EQ(lines.Texts(), std::vector<std::string>());

    Song song;
    std::string problem;
    EXPECT_FALSE(
        ReadRecord(R"({"stars":9,"steps":[{"hits":"x"}]})", song, {.allOrNothing = true, .problem = &problem}));
    // `stars` fits and precedes the misfit in the text, so the 9 must have been held back or
    // undone.
    EXPECT_EQ(song.stars, 7) << "nothing of it";
    // The problem names the place without the "Song: " that a log line has in front.
    EXPECT_EQ(problem, "steps[0].hits: a text is no whole number that fits");
}

TEST(Record, WrittenTextReadsTheSame) {
    Song song;
    song.title = "Für Elise";
    song.shared = MakeShared<Step>();
    song.skin = MakeShared<GlowingSkin>();
    song.day = DateTime(2025, 6, 2, 10, 30, 0, 5, DateTime::Kind::Utc);
    // A third has no exact decimal form, so this checks that enough digits are written.
    song.speed = 1.0f / 3;
    song.moods[Mood::Wild].hits = 9;
    song.limit.reset();
    for (const auto& rules : {WriteRules{}, WriteRules{.enumNames = true, .leaveOutNone = true, .indented = true}}) {
        const auto text = WriteRecord(song, rules);
        Song again;
        // Needed for both rules: a null leaves a member as it is unless `nullIsNone` is set, and
        // `leaveOutNone` does not write it at all. The default 3 would stay and spoil the
        // comparison.
        again.limit.reset();
        ASSERT_TRUE(ReadRecord(text, again));
        EXPECT_EQ(WriteRecord(again, rules), text);
        EXPECT_EQ(again.reads, 1);
        // The empty `limit` has to appear as null, or not at all, as the rules say.
        EXPECT_EQ(text.find("null") != text.npos, !rules.leaveOutNone);
    }

    // What is shared stays the same object.
    const auto held = song.shared;
    // The object is filled where it is, not replaced, so the other holder sees the 77.
    ASSERT_TRUE(ReadRecord(R"({"shared":{"hits":77}})", song));
    EXPECT_EQ(held->hits, 77);
}

struct Lamp : Tracked {};
struct Lamps : Links {
    Lamp lamp;
    bool Read(const ValueType& type, void* value, const Json& json) override {
        // False means that there is no such target; only "@lamp" gets a pointer, set through the
        // holder of the Ref.
        return json.TextView() == "@lamp" && type.holder->point(value, &lamp);
    }
};

TEST(Record, MissingTargetsLeaveTheirPlaceEmpty) {
    Lamps lamps;
    std::vector<Ref<Lamp>> street;
    const LogLines lines;
    // "@gone" and null both give an empty place, but only "@gone" is logged. The list keeps all
    // four places, so the indices of the others hold.
    ASSERT_TRUE(ReadRecord(R"(["@lamp","@gone",null,"@lamp"])", street, {.source = "street.json", .links = &lamps}));
    EXPECT_EQ(street, (std::vector<Ref<Lamp>>{&lamps.lamp, nullptr, nullptr, &lamps.lamp}));
    EXPECT_EQ(lines.Texts(), std::vector<std::string>{"street.json: [1]: there is no @gone"});
}

TEST(Record, CurvesAndGradients) {
    Curve curve;
    ASSERT_TRUE(ReadRecord("[[0,1],[2,5],[3,5,0,\"Infinity\"]]", curve));
    // Keys given as time and value get the slope of the line to their neighbour: (5 - 1) / (2 - 0)
    // = 2 between the first two, (5 - 5) / (3 - 2) = 0 after that. The third key brings its own
    // slopes, which stay, and infinity is written as text.
    EXPECT_EQ(WriteRecord(curve), R"([[0.0,1.0,0.0,2.0],[2.0,5.0,2.0,0.0],[3.0,5.0,0.0,"Infinity"]])");
    // The alpha runs from one end to the other on its own, so both lists of keys have to survive.
    const Gradient gradient(Color::Red, Color::Blue.WithAlpha(0));
    EXPECT_EQ(ReadRecord<Gradient>(WriteRecord(gradient)), gradient);
}

}  // namespace
}  // namespace engine
