// Carries the calls to the content service. Its headers go with every request, as they stand when that is made.
// A call never fails: whatever went wrong is told in its HttpResponse. Nothing is tried twice here.
#pragma once
#include "content/client/ApiRecords.h"
#include "engine/task/Task.h"

namespace engine {
class WebRequest;
}

namespace content {

enum class RestType { GET = 0, POST = 1, PUT = 2, DELETE = 3 };
void Describe(EnumBuilder<RestType>& e);

struct HttpResponse {
    std::string Data;  // unpacked
    int64_t Size = 0;  // as the server has declared it
    std::string ContentEncoding;
    int StatusCode = 0;     // 0 without an answer
    int ResponseCode = 0;   // 1000, the service's own code of an error, 408 for a time-out, else 0
    bool HasError = false;  // every status but 200 is one
    std::string ErrorMessage, ErrorDetail;
    std::optional<Observability> observability;
};

class RestAPIHandlerAsync : public Tracked {
public:
    using Values = std::vector<std::string>;

    explicit RestAPIHandlerAsync(int timeoutMs = 60'000) : timeoutMs(timeoutMs) {}

    // Adding leaves a header that is there as it is. A name or value with a control character is refused.
    RestAPIHandlerAsync& AddHeader(const std::string& name, const Values& values);
    RestAPIHandlerAsync& AddHeader(const std::string& name, const std::string& value);
    RestAPIHandlerAsync& AddHeader(const std::vector<std::pair<std::string, Values>>& some);
    RestAPIHandlerAsync& SetHeader(const std::string& name, const std::string& value);
    void RemoveHeader(std::string_view name);
    void ClearHeader() { headers.clear(); }
    std::string DumpHeader() const;  // without the token

    Task<HttpResponse> AsyncCallApi(std::string url, RestType type, std::string json = {});

private:
    bool HasHeader(std::string_view name) const;
    WebRequest MakeRequest(const std::string& method, const std::string& url, const std::string& json) const;

    int timeoutMs;
    std::vector<std::pair<std::string, std::string>> headers;
};

}  // namespace content
