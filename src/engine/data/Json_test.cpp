/*
 * Pins down what reading, writing, lookup, editing and merging of JSON values have to yield. Most
 * checks compare written text, so they cover the order of members and the exact form of numbers as
 * well. Bad input has to give an empty result with a reason, while questions to a value of the
 * wrong kind give a fallback.
 */
#include "engine/data/Json.h"

namespace engine {
namespace {

TEST(Json, TextSurvivesReadingAndWriting) {
    const char* texts[] = {
        "null",
        "[]",
        "{}",
        R"({"z":1,"a":[true,false,null,{"b":{}}],"m":""})",
        "[0,-9223372036854775808,9223372036854775807,18446744073709551615]",
        "[0.1,1.0,-2.5e-07,1e+300,0.30000000000000004]",
        R"(["\"\\\b\f\n\r\t\u0001\u001f/","ключ 钥匙 🎹"])",
    };
    for (const auto* text : texts) {
        const auto json = ReadJson(text);
        ASSERT_TRUE(json) << text;
        EXPECT_EQ(json->Write(), text);
        EXPECT_EQ(ReadJson(json->WriteIndented()), json);
    }
    EXPECT_EQ(ReadJson(R"( {"a":[1,{}], "b":{"c":2}} )")->WriteIndented(),
              "{\n    \"a\": [\n        1,\n        {}\n    ],\n    \"b\": {\n        \"c\": 2\n    }\n}");
}

TEST(Json, WritesWhatPlainJsonCannotHold) {
    // The writer prints doubles, yet 0.1f has to come out as 0.1 and not 0.10000000149011612, so a
    // float must become the double with its short spelling before it is printed.
    EXPECT_EQ(Json::List({0.1f, 1.0f / 3, INFINITY, -INFINITY, NAN}).Write(),
              R"([0.1,0.33333334,"Infinity","-Infinity","NaN"])");
    // Damage is replaced byte by byte: the cut-off E2 82 gives two marks, and the encoded
    // surrogate ED A0 80 gives three.
    EXPECT_EQ(Json("a\xFFz\xE2\x82|\xED\xA0\x80").Write(), "\"a\uFFFDz\uFFFD\uFFFD|\uFFFD\uFFFD\uFFFD\"");
}

TEST(Json, ReadsCommentsAndDamagedCharacters) {
    EXPECT_EQ(ReadJson("// note\n{ /* inner */ \"a\": 1 }")->Write(), R"({"a":1})");
    EXPECT_EQ(ReadJson("\xEF\xBB\xBF[\"Beyonc\xE9\"]")->Write(), "[\"Beyonc\uFFFD\"]");
}

TEST(Json, RefusesBadTextAndTellsWhy) {
    for (const auto* text : {"", " ", "{", "[1,]", "{\"a\":1,}", "[1] 2", "{a:1}", "'a'", "[01]", "[1e999]", "nul"}) {
        std::string problem;
        EXPECT_FALSE(ReadJson(text, &problem)) << text;
        EXPECT_NE(problem, "") << text;
    }
    std::string problem;
    ReadJson("{\n  \"a\": ?}", &problem);
    // The question mark is the eighth character of its line, so columns count from 1.
    EXPECT_THAT(problem, testing::HasSubstr("line 2, column 8"));
}

TEST(Json, DepthIsLimited) {
    const auto nested = [](int depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_TRUE(ReadJson(nested(64)));
    std::string problem;
    EXPECT_FALSE(ReadJson(nested(65), &problem));
    EXPECT_EQ(problem, "nested deeper than 64 levels");
    // With a call for each level and no limit, this many brackets would exhaust the stack.
    EXPECT_FALSE(ReadJson(std::string(1'000'000, '[')));
}

TEST(Json, AnswersOnlyWhatIsThere) {
    const auto json = *ReadJson(R"({"yes":true,"word":"9","half":-2.5,"huge":1e30,"list":[1]})");
    EXPECT_TRUE(json["yes"].Bool());
    EXPECT_FALSE(json["word"].Bool());
    EXPECT_EQ(json["word"].Int(-1), -1);
    EXPECT_EQ(json["word"].Text(), "9");
    EXPECT_EQ(json["half"].Int(), -2);
    // Numbers beyond the range stop at its end; the plain C++ conversion from double would be
    // undefined there.
    EXPECT_EQ(json["huge"].Int(), INT32_MAX);
    EXPECT_EQ(json["huge"].Whole(), INT64_MAX);
    // A missing member answers as null, which can be asked further, so a chain needs no checks
    // between its steps.
    EXPECT_TRUE(json["absent"]["deeper"][7].IsNull());
    EXPECT_EQ(json["list"][0].Int(), 1);
    EXPECT_EQ(json["list"].ToText(), "[1]");
}

TEST(Json, MembersKeepTheirOrderAndAreFoundAmongMany) {
    Json json;
    for (int i = 0; i < 1000; ++i) json.Set("m" + std::to_string(i), i);
    // Setting a known name replaces the value in its place, here index 3, while a removed name
    // that is set again goes to the end.
    json.Set("m3", "three");
    EXPECT_TRUE(json.Remove("m500"));
    EXPECT_FALSE(json.Remove("m500"));
    json.Set("m500", "last");

    ASSERT_EQ(json.Size(), 1000u);
    EXPECT_EQ(json.Members()[3].value, Json("three"));
    EXPECT_EQ(json.Members().back().name, "m500");
    // Removing m500 moves the members behind it up by one, and lookup by name has to follow that.
    for (int i = 4; i < 1000; ++i)
        if (i != 500) ASSERT_EQ(json["m" + std::to_string(i)].Int(), i);

    EXPECT_EQ(ReadJson(R"({"a":1,"b":2,"a":[3]})")->Write(), R"({"a":[3],"b":2})");
}

TEST(Json, MergesObjectsDeeplyAndListsWhole) {
    auto json = *ReadJson(R"({"a":{"x":1,"y":2},"list":[1,2,3],"kept":5,"was":{"z":1}})");
    // A null leaves an existing member alone, so "y" stays 2 and "kept" stays 5, but it is added
    // where the name is new, as with "more".
    json.Merge(*ReadJson(R"({"a":{"y":null,"x":7,"new":[]},"list":[9],"kept":null,"was":"text","more":null})"));
    EXPECT_EQ(json.Write(), R"({"a":{"x":7,"y":2,"new":[]},"list":[9],"kept":5,"was":"text","more":null})");
}

TEST(Json, CopiesAreApart) {
    auto first = Json::Object({{"list", Json::List({1, "two"})}});
    auto second = first;
    second.Edit("list").Add(3);
    EXPECT_EQ(first.Write(), R"({"list":[1,"two"]})");
    EXPECT_EQ(second.Write(), R"({"list":[1,"two",3]})");
    // The value assigned lies inside the tree that it replaces, so that tree must not be gone
    // before its part has been taken out.
    second = second["list"];  // out of its own tree
    EXPECT_EQ(second.Write(), R"([1,"two",3])");
}

}  // namespace
}  // namespace engine
