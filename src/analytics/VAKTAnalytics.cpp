#include "analytics/VAKTAnalytics.h"

#include "analytics/personalisation/AswPOST.h"
#include "app/LogV2.h"
#include "assets/files/FileUtilities.h"
#include "config/AbtestController.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"

namespace analytics {

REGISTER_COMPONENT(VAKTAnalytics);

namespace {

int VaktOption() {
    const auto tests = config::AbtestController::Instance();
    return tests ? tests->GetOptionAb(config::ABName::AB_VAKT_GROUP) : -1;
}

void LogVakt(const std::string& text) { app::LogV2::Log(app::LogV2Type::VAKT, text); }

void AddToCounter(int& counter, std::int64_t amount) {
    counter = int(std::min<std::int64_t>(counter + amount, std::numeric_limits<int>::max()));
}

std::string listToString(const std::vector<int>& indices, std::string_view separator) {
    std::vector<std::string> texts;
    for (const int index : indices) texts.push_back(ToText(index));
    return Join(texts, separator);
}

// Without the parts that are no numbers.
std::vector<int> stringToListInt(const std::string& text, char separator) {
    std::vector<int> indices;
    for (const auto& part : Split(text, separator))
        if (const auto index = ParseInt(part)) indices.push_back(*index);
    return indices;
}

}  // namespace

// ---- the record

VAKTModel* VAKTAnalytics::Record() {
    if (VaktOption() < 0) return nullptr;
    if (!std::exchange(isLoaded, true)) {
        const auto text = assets::FileUtilities::LoadFile(VAKT_DATA_LOCAL);
        if (!text || !text->empty()) vaktModel = VAKTModel::FromJson(text.value_or("{}")).value_or(VAKTModel());
    }
    return vaktModel ? &*vaktModel : nullptr;
}

int VAKTAnalytics::CheckTimePass() {
    const auto now = DateTime::UtcNow().UnixMs() / 1000;
    if (!Settings::Has(TIME_LEFT_FOR_VAKT)) Settings::SetInt(TIME_LEFT_FOR_VAKT, int(now));
    return int(now - Settings::GetInt(TIME_LEFT_FOR_VAKT)) / 3600;
}

std::string VAKTAnalytics::ValidateFirebaseName(const std::string& name, const Parameters& parameters) {
    const auto key = Replace(Replace(name, " ", "_"), "-", "_");
    const bool hasPackage =
        (key == "Coin_exchange_Diamond" || key == "Coin_exchange_Life") && parameters.Has("Package");
    return hasPackage ? key + "_" + parameters.Get("Package").Get<std::string>("") : key;
}

void VAKTAnalytics::CountEvent(const std::string& name, const Parameters& parameters) {
    Guarded([&] {
        const auto self = VaktOption() >= 0 ? Instance() : nullptr;
        if (!self || !self->isVAKTEnable()) return;
        const auto key = ValidateFirebaseName(name, parameters);
        auto* counter = self->vaktModel->Field(key);
        if (!counter) return;
        AddToCounter(*counter, 1);
        LogVakt(Format("VAKT:: increase {0} {1}", key, *counter));
    });
}

void VAKTAnalytics::SetBattleModePlay() { Settings::SetInt(VAKT_IS_BATTLE_MODE_PLAY, 1); }
void VAKTAnalytics::SetLeadboardSong_click() { Settings::SetInt(VAKT_IS_LEADERBOARD_SONG_CLICK, 1); }

void VAKTAnalytics::LogEngagement() {
    if (!isVAKTEnable()) return;
    const auto now = DateTime::UtcNow();
    const auto seconds = ToLong((now - std::exchange(timeStart, now)).TotalSeconds());
    AddToCounter(*vaktModel->Field("sum_engagement_time_sec"), std::max<std::int64_t>(seconds, 0));
}

void VAKTAnalytics::Save() {
    if (!Record()) return;
    LogEngagement();
    const auto json = vaktModel->ToJson();
    LogVakt("Save " + json);
    assets::FileUtilities::SaveFile(json, VAKT_DATA_LOCAL);
}

// Time in the background is no engagement.
void VAKTAnalytics::OnPauseApp(bool paused) {
    if (paused)
        Save();
    else
        timeStart = DateTime::UtcNow();
}

// ---- the choice

void VAKTAnalytics::GetData(const Callback<std::optional<Choice>>& result) {
    const int option = VaktOption();
    if (option < 0) return;
    if (option != 3 && !isVAKTEnable()) return result(std::nullopt);
    if (option == 1) return result(indexTop3Item = KeptRandomChoice());
    if (option == 2 || option == 3) return result(indexTop3Item = getListRandom());
    if (option != 0) return;

    SendData();
    const auto chosen = Settings::GetText(ListCacheData);
    result(chosen.empty() ? std::nullopt : std::optional(stringToListInt(chosen, '_')));
}

VAKTAnalytics::Choice VAKTAnalytics::getListRandom() {
    Choice list{0, 2, 3};
    Random::Shuffle(list);
    return list;
}

VAKTAnalytics::Choice VAKTAnalytics::KeptRandomChoice() {
    const auto kept = Settings::GetText(VAKT_GROUP_2_DATA);
    if (kept.empty() || kept.find_first_of("15") != kept.npos) {
        const auto drawn = getListRandom();
        Settings::SetText(VAKT_GROUP_2_DATA, listToString(drawn, "-"));
        Settings::Flush();
        return drawn;
    }
    const auto parts = Split(kept, '-').size();
    if (parts < 3) return LogVakt("listVAKTDataStr null or empty"), indexTop3Item;
    const auto read = stringToListInt(kept, '-');
    if (read.size() < parts) return LogVakt("TryParse listVAKTDataStr error"), Choice{0, 2, 3};
    return read;
}

// ---- the model

void VAKTAnalytics::SendData() {
    LogEngagement();
    const auto body = vaktModel->ToJson();
    LogVakt(" SendData to server " + body);
    if (const auto aswPost = GetComponent<AswPOST>())
        aswPost->SendAmasonS3Request(body, {this, &VAKTAnalytics::OnCompleteGetDataAws});
}

void VAKTAnalytics::OnCompleteGetDataAws(std::optional<std::string> answer) {
    LogVakt(" OnCompleteGetDataAws data " + answer.value_or(""));
    const auto data = ReadRecord<VAKTServerData>(answer.value_or(""));
    if (!data) return;
    vaktServerData = *data;
    Settings::SetText(VAKT_DATA_SERVER, *answer);
    if (const auto best = GetIndexTop3(data->outputs.output.floatVal)) {
        indexTop3Item = *best;
        Settings::SetText(ListCacheData, listToString(*best, "_"));
    }
}

std::optional<VAKTAnalytics::Choice> VAKTAnalytics::GetIndexTop3(const std::vector<float>& scores) {
    if (scores.size() < 5) return std::nullopt;
    auto best =
        scores[FB_LOGIN_INDEX] > scores[Leadboard_INDEX] ? Choice{FB_LOGIN_INDEX, 2, 3} : Choice{2, 3, Leadboard_INDEX};
    std::ranges::stable_sort(best, std::greater(), [&](int index) { return scores[index]; });
    return best;
}

}  // namespace analytics
