#include "assets/files/FileUtilities.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/TestIngamePopup.h"
#include "devtools/harnesses/NetworkHarnesses.h"
#include "devtools/harnesses/TextHarnesses.h"
#include "devtools/testing/DeveloperPhone.h"
#include "events/news/IngamePopupItem.h"
#include "player/LevelUpVFXText.h"
#include "standin/testing/StandInForTests.h"

namespace devtools {
namespace {

struct Harnesses : testing::Test, DeveloperPhone {
    void SetUp() override { ASSERT_TRUE(StartAtHome()); }
    ~Harnesses() override { TurnOff(); }

    standin::StandInForTests servers;
    LogLines log;
};

TEST_F(Harnesses, TheRoomClientMakesARoomAndChatsThere) {
    ASSERT_TRUE(RunEntry("Tools/Battle room client"));
    // Each "Score" sends a score raised by one, so two presses give 2; "Die" in the second list
    // raises it once more, to 3.
    for (const auto button : {"Auto", "Connect", "Log in", "Create", "Chat", "Song", "Score", "Score"}) {
        ASSERT_TRUE(Press(button)) << button;
        app->RunSeconds(0.3);
    }
    Look("room-client");
    const auto client = Scenes::FindFirst<MMM>();
    ASSERT_TRUE(client->Room());
    EXPECT_THAT(log.Texts(), testing::Contains("Test room"));
    EXPECT_EQ(log.Count("Message[CHAT] : " + client->Sid() + " : I love Quba!!!!"), 1);
    EXPECT_EQ(log.Count(R"("songId":552,)"), 1);
    EXPECT_EQ(client->score, 2);

    const std::pair<const char*, const char*> requests[] = {
        {"Auto", "True"},           {"List", "Practice room"}, {"Ready", nullptr},
        {"Start", nullptr},         {"Die", nullptr},          {"Leave", "Ok"},
        {"Join", "Room_Not_Exist"}, {"Quick match", nullptr},  {"Disconnect", nullptr}};
    for (const auto& [button, answer] : requests) {
        // A new collector for each press, so that an answer cannot be matched by a line which an
        // earlier button logged.
        const LogLines said;
        ASSERT_TRUE(Press(button)) << button;
        app->RunSeconds(0.3);
        if (answer) EXPECT_THAT(said.Texts(), testing::Contains(answer)) << button;
    }
    EXPECT_EQ(client->score, 3);
}

TEST_F(Harnesses, TheSocketIsGreetedAndAnswered) {
    ASSERT_TRUE(RunEntry("Tools/Socket exchange"));
    // The request goes out 1 + 3 seconds after the socket opens: at 3.5 seconds there must be no
    // response yet, at 5 seconds there must be one.
    app->RunSeconds(3.5);
    EXPECT_EQ(log.Count("[SocketIO] Open received: open"), 1);
    EXPECT_EQ(log.Count("THIS: 1\n"), 1);
    EXPECT_EQ(log.Count("response: "), 0);
    app->RunSeconds(1.5);
    EXPECT_EQ(log.Count(R"(response: ["boop"])"), 1);
}

TEST_F(Harnesses, APreviewedPopupLeadsBackToItsText) {
    ASSERT_TRUE(Press("Screens", "In-game popups") && Press("Show"));
    EXPECT_TRUE(Find("Config is empty"));
    // The quotes are typed curly, which JSON does not accept as delimiters; the text that comes
    // back must hold straight ones.
    Scenes::FindFirst<TestIngamePopup>()->inputField->SetText("{“content”: “It’s news”, “showCloseButton”: true}");
    Look("news");
    ASSERT_TRUE(Press("Show"));
    app->RunSeconds(1);
    EXPECT_FALSE(IsOpen());
    ASSERT_TRUE(Find("It's news"));
    Scenes::FindFirst<events::IngamePopupItem>()->ButtonClose_OnClick();
    ASSERT_TRUE(IsOpen());
    EXPECT_THAT(Scenes::FindFirst<TestIngamePopup>()->inputField->Text(), testing::HasSubstr("\"It's news\""));
    EXPECT_FALSE(*TestIngamePopup::IsTestingPopup);
}

TEST_F(Harnesses, FilesAreEncipheredALabelIsWrappedAndAFieldValidates) {
    ASSERT_TRUE(RunEntry("Tools/Files, labels and fields"));
    std::string result;
    Scenes::FindFirst<EncodeDecode>()->OnResult.Add(app->Owner(), [&](auto&, auto& bytes) { result = bytes; });
    ASSERT_TRUE(Press("Encode"));
    const auto plain = Files::Read(Files::Packaged("albums.tsv")).bytes;
    EXPECT_TRUE(result != plain && assets::FileUtilities::DecodeData(result) == plain);
    EXPECT_EQ(log.Count("text: Nine lamps float\ndown to the\nharbor"), 1);
    EXPECT_EQ(log.Count("line indfex: 18"), 1);

    const auto field = Scenes::FindFirst<DemoInputText>()->input;
    // One result for each press: the seven validations in their order, then None again, because
    // the eighth press wraps round.
    for (const auto allowed :
         {"-1.5.2 mO/on  x", "-152", "-1.52", "152mOonx", "152moonx", "Moon X", "-1.5.2 mOon  x", "-1.5.2 mO/on  x"}) {
        ASSERT_TRUE(Press("Next validation"));
        field->Clear();
        field->SetText("-1.5.2 mO/on  x");
        EXPECT_EQ(field->Text(), allowed);
    }
    // There are eight kinds and the index starts at -1, so nine presses end at 0, Default.
    for (int i = 0; i < 9; ++i) Press("Next keyboard");
    EXPECT_TRUE(Find("None") && Find("Default"));
    Look("texts");
}

TEST(LevelChange, HasALineForTheLog) {
    EXPECT_EQ(player::TextOf({2, 4, true}), "[LevelUpVFX] VFX Data: oldLevel: 2 | newLevel: 4 | isInQueue: True");
}

}  // namespace
}  // namespace devtools
