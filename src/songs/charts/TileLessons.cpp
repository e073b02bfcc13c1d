/*
 * Orders songs by how many panels the player has not seen yet, from a packaged table of panel
 * numbers by song. GentlestFirst reads the table through BySong once per call and looks up the
 * player's settings while it sorts.
 */
#include "songs/charts/TileLessons.h"

#include "config/GameConst.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/data/TableReader.h"

namespace songs {

std::map<std::string, std::vector<int>> TileLessons::BySong() {
    std::map<std::string, std::vector<int>> panels;
    const auto text = Files::Read(Files::Packaged("tile-lessons.tsv")).bytes;
    TableReader table(text);
    table.Next();  // the header
    // A row with fewer than two cells is passed over, and a number that can't be parsed becomes 0.
    // Rows of the same song add to one list.
    while (table.Next())
        if (const auto cells = table.Cells(); cells.size() > 1)
            for (const auto& number : Split(cells[1], ",")) panels[cells[0]].push_back(ParseInt(number).value_or(0));
    return panels;
}

void TileLessons::GentlestFirst(std::vector<Shared<ConfigSongDataItem>>& songs) {
    constexpr std::string_view difficulties[] = {"easy", "normal", "hard", "expert"};
    const auto panels = BySong();
    const auto demand = [&](const Shared<ConfigSongDataItem>& song) -> std::pair<std::ptrdiff_t, std::ptrdiff_t> {
        const auto known = panels.find(song->lykID);
        const auto news = known == panels.end() ? 0 : std::ranges::count_if(known->second, [](int panel) {
            return !Settings::GetInt(Format("{0}_{1}", config::GameConst::MUSIC_TUT, panel));
        });
        // The difficulty is left out here, so that songs without news compare equal and the stable
        // sort keeps their order.
        if (news == 0) return {};
        // Pairs compare by news first. Two new panels on "hard" give {2, 2}, which comes after {1,
        // 3} and before {2, 3}. An unknown difficulty gets 4 and follows "expert".
        return {news, std::ranges::find(difficulties, Lower(song->difficulty)) - difficulties};
    };
    std::ranges::stable_sort(songs, {}, demand);
}

}  // namespace songs
