/*
 * Feeds JSON text to the records and checks what is left in them. The first test sends several
 * answers to one room, so each step builds on the state before it. The second sends too many, too
 * long and malformed values, and the third looks at the JSON that is written.
 */
#include "battle/client/RoomServerData.h"

#include "engine/base/Text.h"

namespace battle {
namespace {

TEST(RoomServerData, MergesPlayersBySidAndOrdersThemByRank) {
    RoomServerData room;
    // Returns sid and score of each player in the list's order, so "b0a5" is b with no score, then
    // a with 5.
    const auto merge = [&](std::string_view text) {
        room.AppendJsonObject(ReadJson(text).value());
        std::string rows;
        for (const auto& player : room.list_player_view) rows += player->sid + ToText(player->score);
        return rows;
    };
    // Rank 1 puts b first. The entry without a sid and the bare 7 are dropped, and 4.9 is read as
    // 4.
    EXPECT_EQ(merge(R"({"room_name": "Here", "max_player": 4.9, "auto_mode": true, "songData": {"songId": 2},
        "list_player_view": [{"sid": "a", "rank": 2, "score": 5}, {"sid": "b", "rank": 1}, {"score": 1}, 7]})"),
              "b0a5");
    const auto held = room.GetPlayer("a");
    // Neither null nor a text for a number changes a field, and without a list both players stay.
    EXPECT_EQ(merge(R"({"room_name": null, "max_player": "9", "songData": {"author": "X"}})"), "b0a5");
    // Player b is not named and goes. Player a keeps score 5 and rank 2 though only the sid came,
    // and stays before c, which has the same rank but was added later.
    EXPECT_EQ(merge(R"({"list_player_view": [{"sid": "c", "rank": 2}, {"sid": "a"}]})"), "a5c0");
    EXPECT_EQ(room.GetPlayer("a"), held);
    EXPECT_TRUE(room.room_name == "Here" && room.max_player == 4 && room.auto_mode);
    EXPECT_TRUE(room.songData->songId == 2 && room.songData->author == "X");
    EXPECT_EQ(merge(R"({"list_player_view": []})"), "");
}

TEST(RoomServerData, WhatOthersSendIsBoundedAndChecked) {
    Json crowd, flood;
    std::string emoji, accents = "e";
    // The accents all join the one "e": a single character of 10001 bytes, which a limit on
    // characters alone would let through.
    for (int i = 0; i < 5000; ++i) emoji += "🎹", accents += "\u0301";
    for (int i = 0; i < 600; ++i) flood.Edit("room_list").Add(Json::Object());
    for (int i = 0; i < 50; ++i)
        crowd.Edit("list_player_view")
            .Add(Json::Object({{"sid", ToText(i)},
                               {"user_name", emoji},
                               {"user_id", accents},
                               {"country", "../x"},
                               {"avatarType", "a/b"},
                               {"avatarFrameType", "Gold"}}));
    RoomServerData room;
    room.AppendJsonObject(crowd);
    ASSERT_EQ(room.list_player_view.size(), RoomServerData::MostPlayers);
    const auto& player = *room.list_player_view[0];
    EXPECT_EQ(CharacterCount(player.user_name), 64);
    EXPECT_LT(player.user_id.size(), 1100u);
    // The values with a slash are emptied, so only "Gold" is left of the three.
    EXPECT_EQ(player.country + player.avatarType + player.avatarFrameType, "Gold");
    ListServerRoom list;
    list.AppendJsonObject(flood);
    EXPECT_EQ(list.room_list.size(), ListServerRoom::MostRooms);

    DataSongInfor song;
    song.AppendJsonObject(*ReadJson(R"({"midFile": "file:///etc/passwd", "mp3File": "https://a/b.ogg", "lykId": "..",
        "previewFile": "https://a/\r\nb", "musicMidi": "/saves/x", "speedBegin": 1e300})"));
    // Joined, the five fields show at once that only the https link was kept.
    EXPECT_EQ(song.midFile + song.mp3File + song.lykId + song.previewFile + song.musicMidi, "https://a/b.ogg");
    EXPECT_EQ(song.speedBegin, 0);
    // A refused link clears the one from before, unlike an absent key, which would keep it.
    song.AppendJsonObject(*ReadJson(R"({"mp3File": "http://127.0.0.1:8080/off"})"));
    EXPECT_EQ(song.mp3File, "") << "a server on the player's own machine";
}

TEST(RoomServerData, PlayersLeaveOutWhatIsEmptyAndSongsNothing) {
    const ServerPlayerView player{.user_id = "7", .elo = -3, .rank = 2, .platform = "android", .version = 1, .type = 1};
    // Rank and platform are set here but not written.
    EXPECT_EQ(player.ToJsonObject().Write(), R"({"type":1,"user_id":"7","elo":-3,"version":1})");
    // The defaults are written too, one entry for each of the 17 fields that RoomSongOfRow fills.
    EXPECT_EQ((DataSongInfor{.result_code = 1, .type = 5}.ToJsonObject().Size()), 17u);
}

}  // namespace
}  // namespace battle
