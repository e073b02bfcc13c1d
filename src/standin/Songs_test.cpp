/*
 * Asks a StandInForTests, made anew in each test, for song files, pages and monthly events, and
 * checks the status and often the body of the answers. The song test also sets them beside what
 * Songs gives in the same process.
 */
#include "standin/Songs.h"

#include <filesystem>

#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "standin/testing/StandInForTests.h"

namespace standin {
namespace {

TEST(StandInSongs, EverySongOfTheListHasItsFiles) {
    StandInForTests servers;
    // Trim drops a newline at the end, which would otherwise count as a line. The header is taken
    // off below: 12 songs need 13 lines.
    const auto list = Split(Trim(servers.Ask("GET", "media/ota/songs.tsv").body), '\n');
    ASSERT_GT(Songs::Listed().size(), 10u);
    ASSERT_EQ(Songs::Listed().size(), list.size() - 1) << "a listed song has no row";
    for (const auto& song : Songs::Listed()) {
        // Compares addresses: Find has to point into Listed itself, not at an equal row elsewhere.
        EXPECT_EQ(Songs::Find(song.Id()), &song);
        for (const char* column : {"Midi", "Mp3File", "MP3Preview", "CoverImage"})
            EXPECT_EQ(servers.Ask("GET", Replace(song[column], "https://songs.invalid", "songs")).status, 200)
                << song[column];
    }
}

TEST(StandInPages, EveryAddressThatTheGameKnowsIsAnswered) {
    StandInForTests servers;
    const std::pair<const char*, const char*> cases[] = {
        {"geolocation/ip", R"({"status":"success","country":"us","countryCode":"us",)"},
        {"media/ota/albums.tsv", "albumName"},
        {"media/ota/song-metadata.tsv", "Für Elise"},
        {"test_songs/songs.tsv", "Für Elise"},
        {"config/game-config.json?t=1", "{"},
        {"config/game-version.json", "{"},
        {"store/store/apps/details?id=a", "stands in for"},
        {"social/lampfall", "stands in for"},
        {"music/", "stands in for"},
        {"documents/<script>", "&lt;script>"},
    };
    for (const auto& [target, part] : cases) {
        const auto answer = servers.Ask("GET", target);
        EXPECT_EQ(answer.status, 200) << target;
        EXPECT_THAT(answer.body, testing::HasSubstr(part)) << target;
    }
    // Apart from the table above, whose loop expects 200.
    EXPECT_EQ(servers.Ask("GET", "connectivity/generate_204").status, 204);
}

TEST(StandInEvents, EachFormIsServedForAnyMonth) {
    StandInForTests servers;
    const auto ask = [&](const std::string& event) { return servers.Ask("GET", "events/party/" + event + ".json"); };
    int forms = 0;
    for (const auto& file : Files::PackagedBelow("standin/events")) {
        const auto name = std::filesystem::path(file);
        if (name.extension() != ".form") continue;
        ++forms;
        // The stem is the event's name: "feast.form" would be asked for as "feast-2031-04".
        const auto answer = ask(name.stem().string() + "-2031-04");
        EXPECT_EQ(answer.status, 200) << file;
        EXPECT_TRUE(ReadJson(answer.body)) << file;
    }
    // Without a single form the loop above would pass unnoticed.
    EXPECT_GT(forms, 0);
    // In turn: no month, a month beyond 12, a month of one digit, an event without a form, and no
    // name.
    for (const char* none : {"feast", "feast-2031-13", "feast-2031-4", "picnic-2031-04", "-2031-04"})
        EXPECT_EQ(ask(none).status, 404) << none;
}

}  // namespace
}  // namespace standin
