// Carries the requests of APIRankingController: a form with the access key, the version and JSON data. Every request
// is answered once, within 10 s; without a readable answer its record has the code DataError and the cause as detail.
#pragma once
#include "engine/data/Record.h"
#include "engine/scene/Component.h"
#include "rankings/seasons/SeasonRecords.h"

namespace rankings {

class APIRankingClient : public Component {
public:
    static constexpr int TIME_2_SYNC_DATA = 60;  // seconds

    void Initialize(std::string key) { accessKey = std::move(key); }

    // What callers may keep here; no request goes by it.
    const Shared<UserRankingModel>& UserRankingData() const { return userRankingData; }
    void SetUserRankingData(Shared<UserRankingModel> data);
    std::string uri;
    bool needUpdate = false;  // the player's data have been set
    bool isInited = false;
    Shared<SeasonRanking> sessionRanking;

    // T is a ResultData. Data that is null is not sent.
    template <class T>
    void SendRequest(std::string url, Json data, Callback<T> callback) {
        const auto read = [callback](const Json& answer) { callback(ReadRecord<T>(answer).value_or(T())); };
        RunRoutine(IESendRequest(std::move(url), std::move(data), {this, read}));
    }

    static void Describe(TypeBuilder<APIRankingClient>& t) { t.Base<Component>(); }

private:
    Routine IESendRequest(std::string url, Json data, Callback<Json> callback);

    std::string accessKey;
    Shared<UserRankingModel> userRankingData;
};

}  // namespace rankings
