/*
 * Tests the party tool in two ways: Normalised directly, and the whole screen in a running game
 * with a clock set by the test. The long test goes through its steps in order, as each apply
 * starts from the clock and the fields that the one before left behind.
 */
#include "devtools/screens/GM_PartyTool.h"

#include "devtools/testing/DeveloperPhone.h"
#include "events/parties/PartyManager.h"
#include "standin/testing/StandInForTests.h"

namespace devtools {
namespace {

using Tool = GM_PartyTool;

TEST(PartyTimeFields, AreNormalised) {
    // Covers clamping at both ends, unreadable text, and zones with and without a sign.
    const std::tuple<Tool::TimeField, const char*, const char*> cases[] = {
        {Tool::Year, "2021", "2023"}, {Tool::Month, "13", "12"}, {Tool::Day, "0", "01"},    {Tool::Minute, "ab", "00"},
        {Tool::Zone, "-15", "-12"},   {Tool::Zone, "7", "+00"},  {Tool::Zone, "+7", "+07"}, {Tool::Zone, "", "+00"}};
    for (const auto& [field, typed, shown] : cases) EXPECT_EQ(Tool::Normalised(field, typed), shown) << typed;
}

struct PartyTool : testing::Test, DeveloperPhone {
    ~PartyTool() override { TurnOff(); }
    standin::StandInForTests servers;
    LogLines log;
};

TEST_F(PartyTool, MovesTheClockAndStoresAnEditedParty) {
    KnowTheGame();
    meetsEvents = true;
    TurnOn();
    Device().debugBuild = true;
    // The clock starts at noon UTC on 4 March 2026 and runs on with real time; the local zone is
    // seven hours ahead.
    WallClock::Use({[] { return DateTime(2026, 3, 4, 12, 0, 0, 0, DateTime::Kind::Utc).AddSeconds(Time::Real()); },
                    [](DateTime) { return Span::Hours(7); }});
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
    app->RunSeconds(3);
    ASSERT_TRUE(Press("Screens", "Party time"));
    const auto tool = Scenes::FindFirst<Tool>();
    const auto apply = [&](std::initializer_list<const char*> fields) {
        for (int i = 0; const auto* text : fields) tool->timeInputs[i++]->SetText(text);
        Press("Apply");
        return tool->timeTxt->Text();
    };
    // The fake clock is still off, so the typed year is dropped and the real date shown.
    EXPECT_THAT(apply({"2030"}), testing::StartsWith("Server Time: 04/03/2026"));
    Press("Fake clock");
    EXPECT_EQ(apply({"2030", "01", "15", "10", "30", "+07"}), "FAKE Time: 15/01/2030 10:30 +07");
    // 10:30 at -01 is 11:30 UTC, shown as 18:30 in the local zone.
    EXPECT_EQ(apply({"2030", "01", "15", "10", "30", "-01"}), "FAKE Time: 15/01/2030 18:30 +07");
    // Only three fields are typed; the rest still hold 18:30 +07 from the last display. February
    // has no day 31, so the clock stays.
    EXPECT_EQ(apply({"2030", "02", "31"}), "FAKE Time: 15/01/2030 18:30 +07");
    EXPECT_EQ(log.Count("Error: cant convert date: 02/2030/31 18:30:00 +07:00"), 1);
    Look("party");

    const auto& parties = events::PartyManager::Instance()->Parties();
    ASSERT_FALSE(parties.empty());
    const auto id = parties.front()->Id, json = parties.front()->Json;
    ASSERT_TRUE(Press("List all"));
    Look("parties");
    const auto row = tool->dataView->ShownRow(0)->GetComponent<DebugPartyUI>();
    // The first text cannot be parsed, the second is given another id. Both log a save error, but
    // only the second the one about the id.
    for (const auto& wrong : {std::string("{"), Replace(json, '"' + id + '"', "\"other\"")}) {
        row->jsonField->SetText(wrong);
        row->OnSaveClicked();
    }
    EXPECT_EQ(log.Count("Save error: "), 2);
    EXPECT_EQ(log.Count("you should've not change id"), 1);
    EXPECT_FALSE(Settings::Has("party_fakedata_" + id));

    // The added space changes the text but neither the definition nor its id, so the save goes
    // through and can be told from the old one.
    row->jsonField->SetText(json + " ");
    row->OnSaveClicked();
    EXPECT_EQ(parties.front()->Json, row->jsonField->Text());
    EXPECT_EQ(Settings::GetText("party_fakedata_" + id), parties.front()->Json);
}

}  // namespace
}  // namespace devtools
