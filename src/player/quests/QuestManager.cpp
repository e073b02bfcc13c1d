/*
 * Gives the player a pack of mission tasks and counts progress in it, as long as missions are
 * switched on. When the profile has been synchronised, InitQuest reads the tables once and then
 * takes up the saved pack or picks a new one. Early cycles use the packs of a packaged file, and
 * later ones are drawn from remote templates. Pick then adjusts tasks to the songs and artists
 * there are. The pack is shared with the profile, so counting works on what gets saved.
 */
#include "player/quests/QuestManager.h"
#include "player/quests/QuestRules.h"

#include "app/MessageBus.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ArtistTables.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace player {

using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;

namespace {

// The first song of the catalogue of which the player has at most so many stars; "" when there is none.
std::string SongWithStarsUpTo(int stars) {
    // The catalogue's order decides, so the same song comes back until the player has more stars
    // on it.
    for (const auto& song : *ConfigManager::Instance()->configSongData())
        if (PlayerDataService::Instance()->GetNumberOfStars(song) <= stars) return song->GetCorrectSongId();
    return "";
}

template <class T>
T DrawnFrom(const std::vector<T>& list, int count) {
    // The upper bound of Random::Int is exclusive, so passing the list's size reaches the last
    // entry. A smaller count keeps the tail out of the draw, and an empty list gives a default
    // value.
    return list.empty() ? T() : list[Random::Int(0, count)];
}

}  // namespace

void QuestManager::MissionTemplate::Describe(TypeBuilder<MissionTemplate>& t) {
    t.Fields<&MissionTemplate::mission, &MissionTemplate::values>();
}

void QuestManager::RewardTemplate::Describe(TypeBuilder<RewardTemplate>& t) {
    t.Fields<&RewardTemplate::rewards, &RewardTemplate::values, &RewardTemplate::percent>();
}

bool QuestManager::IsOn() { return config::ABTestManager::Instance()->ABTestNextEvolution().isUsingMission; }

void QuestManager::OnCreate() {
    MonoSingleton::OnCreate();
    MessageBus::Subscribe(MessageBusType::PlayerDataSyncFinished, {this, &QuestManager::OnUserDataChanged});
}

void QuestManager::OnUserDataChanged(const app::Message&) {
    if (!IsOn()) return;
    // The pack must be in place before UpdateQuest goes out, since listeners may read it.
    InitQuest();
    PlayerDataService::Instance()->GetPlayerData()->isQuestTutDone = true;
    MessageBus::Announce({MessageBusType::UpdateQuest});
}

// ---- counting

bool QuestManager::IsCounting() const {
    return listPlayerQuests && IsOn() && PlayerDataService::Instance()->isTutorialDone();
}

void QuestManager::CountQuest(QuestType questType, int amount, bool increamental) {
    if (!IsCounting()) return;
    // All tasks of the kind move, not just the first. The |= keeps an earlier change noted when a
    // later task reports none.
    for (auto& quest : listPlayerQuests->quests)
        if (quest.questType == questType)
            isChanged |= increamental ? Count(quest, float(amount)) : Set(quest, float(amount));
    // The profile is marked before Save, and this happens even if no task was of the kind.
    PlayerDataService::Instance()->GetPlayerData()->NeedSave();
    PlayerDataService::Instance()->Save();
    MessageBus::Announce({MessageBusType::UpdateQuest});
}

void QuestManager::CheckQuestForArtist(std::string_view artistId) {
    if (!IsCounting()) return;
    const auto artists = Split(artistId, ',');  // whole ids: "offenbach" is no "bach"
    // Only the first task that asks for one of these artists is counted, even if the song has
    // several.
    const auto quest = std::ranges::find_if(listPlayerQuests->quests, [&](const Quest& one) {
        return one.questType == QuestType::HaveSongsInArtistAlbum && std::ranges::count(artists, one.valueForQuest);
    });
    if (quest != listPlayerQuests->quests.end()) isChanged |= Count(*quest, 1);
    MessageBus::Announce({MessageBusType::UpdateQuest});
}

void QuestManager::OpenMissionRewardPopup(const std::vector<QuestReward>& rewards) {
    const Dictionary<std::string, Value> data{{"type", 0}, {"data", rewards}, {"showAnim", true}, {"rank", 0}};
    navigation::SV_Root::Instance()->LoadOverlay(navigation::PopupID::OpenMissionGiftBox, data);
}

// ---- tables

void QuestManager::ReadQuestData() {
    auto lines = Split(Files::Read(Files::Packaged("quest_new")).bytes, '\n');
    // The last piece is dropped unread. It is the empty one behind the final line break, so the
    // file has to end with one.
    if (!lines.empty()) lines.pop_back();
    std::string packId;
    for (const auto& line : lines) {
        auto cells = Split(line, '\t');
        // Short lines are filled up with empty cells, which atoi reads as 0.
        cells.resize(5);
        const auto number = [&](int column) { return std::atoi(cells[column].c_str()); };
        // A new pack starts whenever the first cell differs from the line before: 1, 1, 1, 2 gives
        // a pack of three and a pack of one. Lines of one pack must therefore stand together. The
        // second test covers a first line whose cell is empty.
        if (std::exchange(packId, cells[0]) != cells[0] || questPacks.empty()) questPacks.emplace_back();
        questPacks.back().quests.push_back({.packId = number(0),
                                            .questType = QuestType(number(1)),
                                            .requirement = float(number(2)),
                                            .rewards = {QuestRewardType(number(3)), number(4)}});
    }
}

void QuestManager::ReadTemplateData() {
    const auto& remote = *ConfigManager::Instance()->configsFrb;
    ReadRecord(remote.missionTemplate1, template1);
    ReadRecord(remote.missionTemplate2, template2);
    ReadRecord(remote.rewardTemplate, rewardsTemplate);
}

// ---- the pack

void QuestManager::InitQuest() {
    if (!IsOn()) return;
    // The tables are appended to and reordered later on, so they are read only once, however often
    // the profile is synchronised.
    if (!std::exchange(isRead, true)) {
        ReadQuestData();
        ReadTemplateData();
    }
    const auto saved = PlayerDataService::Instance()->GetPlayerData()->currentQuests;
    if (!saved) return UpdateNewQuestPack();
    // Both now hold the same pack, and progress counted here is progress in the profile.
    listPlayerQuests = saved;
    FixQuestNull();
}

void QuestManager::UpdateNewQuestPack() {
    if (!IsOn()) return;
    // Pick runs while listPlayerQuests may still hold the pack before, which GenRandomQuestPack
    // looks at when it chooses rewards.
    Pick();
    PlayerDataService::Instance()->GetPlayerData()->currentQuests = listPlayerQuests;
    MessageBus::Announce({MessageBusType::UpdateQuest});
    MessageBus::Announce({MessageBusType::UpdateQuestPack});
}

Quest* QuestManager::First(QuestType type) const {
    const auto found = std::ranges::find(listPlayerQuests->quests, type, &Quest::questType);
    return found == listPlayerQuests->quests.end() ? nullptr : &*found;
}

void QuestManager::Pick() {
    using enum QuestType;
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    const int cycle = std::max(profile.questCycle, 0);
    // The cycle is a position in the list, not a pack id: with 30 packs, cycle 29 takes the last
    // and 30 is drawn. A fixed pack is copied, because the steps below change its tasks.
    listPlayerQuests =
        cycle < std::ssize(questPacks) ? MakeShared<QuestPack>(questPacks[cycle]) : GenRandomQuestPack(cycle);

    const int newSongs = ConfigManager::Instance()->configSongData()->Count() - profile.PlayerSongCount();
    // A task for more new songs than are left could not be finished: with 5 asked and 3 left it
    // becomes one for stars on any songs.
    if (auto* quest = First(PlayNewSong); quest && quest->requirement > float(newSongs))
        quest->questType = ReachAny3Stars;
    // The order matters. A Reach3Stars task that finds no song with at most 2 stars turns into
    // Reach3Crowns, and the second round then looks for a song with at most 5. If that fails too,
    // the task no longer names a song.
    for (const auto& [type, stars, otherwise] :
         {std::tuple(Reach3Stars, 2, Reach3Crowns), std::tuple(Reach3Crowns, 5, ReachAny3Crowns)}) {
        auto* quest = First(type);
        if (!quest) continue;
        quest->valueForQuest = SongWithStarsUpTo(stars);
        if (quest->valueForQuest.empty()) quest->questType = otherwise;
    }
    PickArtists();
    // The player is present when the pack is picked, so a login task gets its first count here.
    if (auto* quest = First(Login)) Count(*quest, 1);
    // A template without values gives a requirement of 0, which is raised to 1.
    for (auto& quest : listPlayerQuests->quests) quest.requirement = std::max(quest.requirement, 1.0f);
}

// Each such quest gets another artist, and never the last of those that are left.
void QuestManager::PickArtists() {
    const auto& table = ConfigManager::Instance()->configArtistDiscovery;
    if (!table) return;
    auto artists = table->GetSortedArtist();
    for (auto& quest : listPlayerQuests->quests) {
        if (quest.questType != QuestType::HaveSongsInArtistAlbum || artists.empty()) continue;
        auto& drawn = artists[Random::Int(0, int(artists.size()) - 1)];
        // The id is read before the swap, because drawn refers to the slot and not to the artist.
        // Swapping with the last and dropping it keeps an artist from being given twice.
        quest.valueForQuest = drawn->id;
        quest.requirement = 1;
        std::swap(drawn, artists.back());
        artists.pop_back();
    }
}

void QuestManager::FixQuestNull() {
    auto* quest = First(QuestType::HaveSongsInArtistAlbum);
    const auto holder = ConfigManager::Instance();
    // Only a task without an artist is repaired, so a saved choice and its progress stay as they
    // are.
    if (!quest || !quest->valueForQuest.empty() || !holder->configArtistDiscovery) return;
    std::vector<std::tuple<std::string, int, int>> candidates;  // id, songs played, songs
    for (const auto& artist : *holder->configArtistDiscovery) {
        const int played = PlayerDataService::Instance()->NumPlayedByArtist(artist->id);
        const int songs = int(std::ranges::count_if(*holder->configSongData(),
                                                    [&](const auto& song) { return song->artistId == artist->id; }));
        // Artists whose songs have all been played are left out. This also keeps the range for the
        // requirement below from being empty.
        if (played < songs) candidates.emplace_back(artist->id, played, songs);
    }
    if (candidates.empty()) return;
    const auto& [id, played, songs] = Random::Pick(candidates);
    quest->valueForQuest = id;
    // Songs played earlier count from the start. With 2 of 5 played, the count is 2 and the
    // requirement is drawn from 3 to 5, so at least one more song is needed and there are enough
    // of them.
    quest->count = float(played);
    quest->requirement = float(Random::Int(played + 1, songs + 1));
}

// ---- drawn packs

Quest QuestManager::MakeQuestFromTemplate(const MissionTemplate& t, int cycle) {
    return {.packId = cycle,
            .questType = QuestType(t.mission),
            .requirement = float(DrawnFrom(t.values, int(t.values.size())))};
}

Shared<QuestPack> QuestManager::GenRandomQuestPack(int cycle) {
    const auto pack = MakeShared<QuestPack>();
    pack->quests.push_back(MakeQuestFromTemplate(DrawnFrom(template1, int(template1.size())), cycle));
    if (!template2.empty()) {
        // The second task's template is moved to the end and the third is drawn from those before
        // it, so with two or more templates the tasks come from different ones.
        std::swap(template2[Random::Int(0, int(template2.size()))], template2.back());
        pack->quests.push_back(MakeQuestFromTemplate(template2.back(), cycle));
        pack->quests.push_back(MakeQuestFromTemplate(DrawnFrom(template2, int(template2.size()) - 1), cycle));
    }
    if (rewardsTemplate.empty()) return pack;

    // The last two templates are the rare prizes, which do not come twice in a row; nor does any other template.
    int count = int(rewardsTemplate.size());
    if (listPlayerQuests) {
        const auto isRare = [](const Quest& quest) {
            return int(quest.rewards.type) == 8 || int(quest.rewards.type) == 9;
        };
        if (std::ranges::any_of(listPlayerQuests->quests, isRare)) count -= 2;
        const int previous = listPlayerQuests->previousPack;
        // With ten templates, no rare prize before and 3 as the previous index, count falls to 9
        // and entries 3 and 9 change places. The draw from 0 to 8 then cannot hit what stood at 3.
        if (previous >= 0 && previous < std::ssize(rewardsTemplate) && --count >= 0)
            std::swap(rewardsTemplate[count], rewardsTemplate[previous]);
    }
    pack->previousPack = GetRandomWeightedIndexForReward(count);
    const auto& drawn = rewardsTemplate[pack->previousPack];
    // The shortest list sets the end, and tasks beyond it keep the reward INVALID with quantity 0.
    for (size_t i = 0; i < std::min({drawn.rewards.size(), drawn.values.size(), pack->quests.size()}); ++i)
        pack->quests[i].rewards = {QuestRewardType(drawn.rewards[i]), drawn.values[i]};
    return pack;
}

int QuestManager::GetRandomWeightedIndexForReward(int count) const {
    int total = 0;
    for (int i = 0; i < count; ++i) total += rewardsTemplate[i].percent;
    for (int i = 0; i < count - 1; ++i) {
        // Each entry is drawn against the weights still left. With 50, 30 and 20 the first wins 50
        // of 100, the second 30 of the remaining 50, which is 30 percent overall, and the last
        // takes the rest. The weights need not add up to 100.
        if (Random::Int(0, total) < rewardsTemplate[i].percent) return i;
        total -= rewardsTemplate[i].percent;
    }
    // The last entry needs no draw of its own. A count of 0 gives index 0, so the caller must have
    // at least one template.
    return std::max(count - 1, 0);
}

}  // namespace player
