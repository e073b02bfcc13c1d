/*
 * Pins scene numbers to their names and checks how InfoPrefabs maps scenes to views and back.
 */
#include "ui/navigation/Scenes.h"

#include "ui/navigation/InfoPrefabs.h"

namespace navigation {
namespace {

TEST(Scenes, HaveTheNamesOfTheirFiles) {
    const struct {
        int number;
        // 41 is a gap within the enum and 200 lies beyond the listed values, so both come out as
        // digits.
        std::string name;
    } cases[] = {{0, "IntroScene"}, {25, "MergeSceneUI_1"},   {45, "GamePlay"},
                 {41, "41"},        {110, "MainGameSyncOp3"}, {200, "200"}};
    for (const auto& [number, name] : cases) EXPECT_EQ(GetName(Scenes(number)), name);
}

TEST(InfoPrefabs, TellsWhichViewShowsAScene) {
    const auto& views = InfoPrefabs::ScenesMapper();
    // The view's name differs from its scene's, so the way there and back must go through the
    // table.
    EXPECT_EQ(views.Get(Scenes::RewardAdUIPopup), "RewardAdUIPopupNew");
    EXPECT_EQ(InfoPrefabs::Find("RewardAdUIPopupNew"), PopupID(79));
    EXPECT_EQ(InfoPrefabs::SceneOf("RewardAdUIPopupNew"), Scenes::RewardAdUIPopup);
    EXPECT_EQ(InfoPrefabs::SceneOf("TournamentPopup"), Scenes(76));
    // A scene of the stack, not a view, so nothing is found.
    EXPECT_EQ(InfoPrefabs::SceneOf("GamePlay"), std::nullopt);
    EXPECT_FALSE(views.Has(Scenes::RewardSongPackPopup));
    // Served by the view stack, but no view bears their name.
    EXPECT_TRUE(views.Has(Scenes::WaitingAdsPopup) && !InfoPrefabs::Find("WaitingAdsPopup"));
    // Upper and lower case count: only "QuestNoti" is the name.
    EXPECT_EQ(InfoPrefabs::Find("questnoti"), std::nullopt);
    EXPECT_EQ(InfoPrefabs::NameOf(PopupID::QuestNoti), "QuestNoti");
}

}  // namespace
}  // namespace navigation
