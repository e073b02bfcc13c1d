// JSON requests of the shared services. Each is a routine for the caller to run, and calls `res` exactly once, with
// either data or an error.
//
//     RunRoutine(WebRequestHelper::Get(address, token, {this, &Passport::OnAnswer}));
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/task/Routine.h"

namespace app {

struct ErrorResponseData {
    std::string error, message;
    std::int64_t statusCode = 0;  // of POST and PUT
    static void Describe(TypeBuilder<ErrorResponseData>& t);
};

struct ResponseData {
    Value data;  // the text, or an Asset<Texture>
    std::optional<ErrorResponseData> error;
};

class WebRequestHelper {
public:
    using Answered = Callback<ResponseData>;

    static Routine Get(std::string uri, std::string token, Answered res);
    static Routine Post(std::string uri, std::string data, Answered res);  // without a token
    static Routine Put(std::string uri, std::string token, std::string data, Answered res);
    static Routine DownloadImage(std::string imageUrl, Answered res);

    // An empty record for a body that is none.
    static ErrorResponseData ParseError(std::string_view rawError);
};

}  // namespace app
