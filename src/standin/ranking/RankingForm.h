// How seasons and tournaments are asked: a form with "accessKey" and JSON as "data". Every answer has a "result_code".
#pragma once
#include "engine/data/Json.h"
#include "standin/Router.h"

namespace standin {

// A route that gets the data, null where there is none. A wrong key is answered with the code -1.
Router::Handler RankingForm(std::function<Json(const Json& data)> answer);
// The code, and further members.
Json RankingResult(int code, std::initializer_list<Json::Member> more = {});

}  // namespace standin
