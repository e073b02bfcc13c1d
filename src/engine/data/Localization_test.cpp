/*
 * Follows a player's language through a first start, a choice and a restart, with the settings
 * kept in a temporary folder. Resetting the statics stands for the restart: the table is gone, but
 * the stored choice remains and applies once a table is loaded again.
 */
#include "engine/data/Localization.h"

#include "engine/base/Ref.h"
#include "engine/base/Static.h"
#include "engine/data/Settings.h"

namespace engine {
namespace {

struct Listener : Tracked {
    int heard = 0;
    void Hear() { ++heard; }
};

TEST(Localization, AnswersInTheChosenLanguage) {
    Settings::Open(testing::TempDir() + "localization-settings");
    Settings::DeleteAll();  // those of a former run, which later tests have saved
    StaticBase::ResetAll();
    EXPECT_EQ(Localization::Get("1"), "1");
    EXPECT_FALSE(Localization::Load("KEY\n1"));

    // Key 1 is quoted for its comma, key 2 lacks the second language, and key 3 has no text at
    // all, so it answers with the key.
    const auto table = "KEY,English,Chinese (Simplified)\n1,\"Play, now\\nor later\",开始\n2,Only here,\n3\n";
    Listener listener;
    Localization::OnChanged.Add(&listener, &Listener::Hear);
    ASSERT_TRUE(Localization::Load(table));
    EXPECT_EQ(Localization::Language(), "English");
    EXPECT_EQ(Localization::Get("1"), "Play, now\nor later");
    EXPECT_EQ(Localization::Get("3"), "3");
    EXPECT_EQ(Localization::Get("4", "else"), "else");

    listener.heard = 0;
    Localization::Select("Chinese (Simplified)");
    Localization::Select("Chinese (Simplified)");
    Localization::Select("Latin");
    // Choosing the same language again and choosing an unknown one count too.
    EXPECT_EQ(listener.heard, 3);
    EXPECT_EQ(Localization::Get("1"), "开始");
    EXPECT_EQ(Localization::Get("2"), "Only here");

    StaticBase::ResetAll();  // the next start
    EXPECT_TRUE(Localization::Languages().empty());
    EXPECT_EQ(Localization::Language(), "");
    ASSERT_TRUE(Localization::Load(table));
    EXPECT_EQ(Localization::Language(), "Chinese (Simplified)");
    EXPECT_FALSE(Localization::Load(""));
    EXPECT_TRUE(Localization::Has("1"));
}

}  // namespace
}  // namespace engine
