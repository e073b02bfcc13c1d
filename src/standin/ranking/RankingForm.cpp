/*
 * Wraps a service's answer into a route that checks the form's key, then the size, and parses the
 * JSON only after both; it also builds the coded results.
 */
#include "standin/ranking/RankingForm.h"

#include "engine/data/Files.h"

namespace standin {

Router::Handler RankingForm(std::function<Json(const Json& data)> answer) {
    static const auto key = ReadJson(Files::Read(Files::Packaged("settings/deployment.json")).bytes)
                                .value_or(Json())["keys"]["access_key_ranking"]
                                .Text();
    // The handler outlives this call, so it holds its own copy of answer; the static key needs no
    // capture.
    return [answer](const Call& call) {
        if (call.Form("accessKey") != key) return Answer::Of(RankingResult(-1, {{"detail", "wrong access key"}}));
        if (call.body.size() > 10'000) return Answer::Of(RankingResult(-3, {{"detail", "too large"}}));
        return Answer::Of(answer(ReadJson(call.Form("data")).value_or(Json())));
    };
}

Json RankingResult(int code, std::initializer_list<Json::Member> more) {
    auto result = Json::Object({{"result_code", code}});
    for (const auto& [name, value] : more) result.Set(name, value);
    return result;
}

}  // namespace standin
