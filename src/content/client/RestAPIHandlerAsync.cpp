/*
 * Sends one call to the content service and turns what comes back into an HttpResponse.
 * AsyncCallApi builds the request from the stored headers, awaits it and unpacks the body, and
 * TakeAnswer then fills in codes, message and trace values. Failures on that path are thrown and
 * end in the one catch of AsyncCallApi, except a time-out, which returns a response of its own.
 * The header methods share one list that holds a name at most once, whatever its case.
 */
#include "content/client/RestAPIHandlerAsync.h"

#include "content/client/LykConstant.h"
#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/WebTransport.h"

namespace content {

namespace {

// 64 MiB, or 67,108,864 bytes. It goes to both unpackers as the bound on the result, since a small
// packed body can grow enormously.
constexpr size_t unpackedAnswerLimit = 64u << 20;

// A line break inside a header would end it and begin another, so such text must not reach the
// request. The cast matters: where char is signed, the bytes of UTF-8 letters would be negative
// and count as control characters.
bool HasControlCharacter(std::string_view text) {
    return std::ranges::any_of(text, [](char c) { return (uint8_t(c) < ' ' && c != '\t') || c == 127; });
}

// For logs and dumps only; the request itself gets the real value.
std::string ShownHeaderValue(std::string_view name, const std::string& value) {
    return EqualIgnoringCase(name, APIHeader::AUTHORIZATION) ? "****" : value;
}

// Whether the bodies of this call hold the access key or tokens.
bool CarriesSecrets(std::string_view url) { return url.ends_with(API::INIT) || url.ends_with(API::REFRESH); }

std::string TextOfAnswer(const WebRequest& request) {
    const auto coding = Lower(request.Header("Content-Encoding"));
    std::optional<std::string> text = request.Body();
    // An empty body stays empty even if the server names a coding, because unpacking nothing would
    // count as a failure.
    if (!text->empty() && coding.find("gzip") != coding.npos) {
        text = Gunzip(*text, unpackedAnswerLimit);
    } else if (!text->empty() && coding.find("deflate") != coding.npos) {
        text = Inflate(*text, unpackedAnswerLimit);
    }
    // Caught in AsyncCallApi before TakeAnswer has run, so StatusCode is still 0 although the
    // server has answered.
    if (!text) throw std::runtime_error("The answer cannot be unpacked");
    // A leading UTF-8 byte order mark is three bytes and no part of the content.
    return text->starts_with("\xEF\xBB\xBF") ? text->substr(3) : *text;
}

Observability ObservabilityOf(const WebFields& headers) {
    using Read = LykExtensionMethods;
    auto processed = Read::Get_StringValue(headers, TraceConstants::HEADER_HONEYCOMB_TIMESTAMP);
    // For example, "1700000000123456" becomes "1700000000123". A value that already has 13 digits
    // is too short for the test and stays whole.
    if (processed.size() >= 16) processed.resize(13);  // microseconds become milliseconds
    return {Read::Get_StringValue(headers, "current-timestamp"),
            processed,
            Read::Get_BoolValue(headers, "x-honeycomb-sampling-status"),
            Read::Get_IntValue(headers, "x-honeycomb-sampling-value"),
            Read::Get_StringValue(headers, APIHeader::CLIENT_SENT),
            Read::Get_StringValue(headers, APIHeader::SERVER_RECEIVE),
            Read::Get_StringValue(headers, APIHeader::SERVER_SENT)};
}

// Reads the body for an error record only when the status is not 200; even a 204 counts as an
// error. The body is moved into the response last, after it has been read.
void TakeAnswer(const WebRequest& request, std::string body, HttpResponse& response) {
    response.StatusCode = request.Status();
    response.HasError = response.StatusCode != 200;
    ErrorResponse said;
    if (response.HasError && !IsBlank(body)) ReadReply(body, said);
    if (!response.HasError) {
        said.error.code = int(ResultCode::Success);
    } else if (said.error.code < 1) {
        // An error without a code of at least 1 gets this one, and any message that came with it
        // is replaced too.
        said.error = {int(ResultCode::ServerUnknownError), "Server Unknown Error", ""};
    }
    response.ResponseCode = said.error.code;
    response.ErrorMessage = said.error.message;
    response.ErrorDetail = said.error.detail;
    response.Data = std::move(body);
    // For a packed answer this is the packed length, so it can differ from Data.size(). It is 0 if
    // the header is missing or no number.
    response.Size = ParseLong(request.Header("Content-Length")).value_or(0);
    response.ContentEncoding = request.Header("Content-Encoding");
    response.observability = ObservabilityOf(request.Headers());
}

}  // namespace

void Describe(EnumBuilder<RestType>& e) {
    using enum RestType;
    e.Values<GET, POST, PUT, DELETE>();
}

bool RestAPIHandlerAsync::HasHeader(std::string_view name) const {
    return std::ranges::any_of(headers, [&](const auto& header) { return EqualIgnoringCase(header.first, name); });
}

// The test for a duplicate comes first, so a second value is dropped without a log entry. A
// refused one is logged, and the chain of calls goes on either way.
RestAPIHandlerAsync& RestAPIHandlerAsync::AddHeader(const std::string& name, const std::string& value) {
    if (HasHeader(name)) return *this;
    if (name.empty() || HasControlCharacter(name) || HasControlCharacter(value)) {
        LykDebug::Error("Cannot add header, key: " + name + ", value: " + ShownHeaderValue(name, value));
    } else {
        headers.emplace_back(name, value);
    }
    return *this;
}

// The values become a single header, so {"a", "b"} is sent as "a, b".
RestAPIHandlerAsync& RestAPIHandlerAsync::AddHeader(const std::string& name, const Values& values) {
    return AddHeader(name, Join(values, ", "));
}

RestAPIHandlerAsync& RestAPIHandlerAsync::AddHeader(const std::vector<std::pair<std::string, Values>>& some) {
    for (const auto& [name, values] : some) {
        // AddHeader passes over a duplicate silently, so it is reported here beforehand.
        LykDebug::LogIf(HasHeader(name), "Header " + name + " already exists in the client's request headers");
        AddHeader(name, values);
    }
    return *this;
}

// The old value must go first, or AddHeader would keep it. If the new one is refused, no header of
// that name remains.
RestAPIHandlerAsync& RestAPIHandlerAsync::SetHeader(const std::string& name, const std::string& value) {
    RemoveHeader(name);
    return AddHeader(name, value);
}

void RestAPIHandlerAsync::RemoveHeader(std::string_view name) {
    std::erase_if(headers, [&](const auto& header) { return EqualIgnoringCase(header.first, name); });
}

std::string RestAPIHandlerAsync::DumpHeader() const {
    auto text = Format("Header({0})\n", headers.size());
    for (const auto& [name, value] : headers) text += "    " + name + " = { " + ShownHeaderValue(name, value) + " }\n";
    return text;
}

WebRequest RestAPIHandlerAsync::MakeRequest(const std::string& method, const std::string& url,
                                            const std::string& json) const {
    // A POST has a body even when json is empty, a PUT only when there is some. For GET and DELETE
    // the json is dropped.
    const bool hasBody = method == "POST" || (method == "PUT" && !json.empty());
    WebRequest request(method, url, hasBody ? json : "");
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    if (hasBody) request.SetHeader("Content-Type", "application/json");
    // Dividing by 1000.0 keeps fractions: 1500 ms gives 1.5 s, where whole numbers would give 1.
    request.SetTimeLimit(timeoutMs / 1000.0);
    return request;
}

// The arguments are taken by value because the coroutine still uses them after it has been
// suspended, when the caller's own may be gone.
Task<HttpResponse> RestAPIHandlerAsync::AsyncCallApi(std::string url, RestType type, std::string json) {
    LykDebug::Log(url);
    HttpResponse response;
    // Four characters such as "KQ47" that tie together the log lines of one call when several run
    // at once.
    const auto tag = "[" + Utils::RandomCode(2) + "] ";
    try {
        if (!Utils::IsInternetReachable()) {
            LykDebug::Error(tag + "No internet connection to call api");
            throw std::runtime_error("No internet connection to call api");
        }
        // A number outside the enum is sent as GET.
        const auto method = ToText(type >= RestType::GET && type <= RestType::DELETE ? type : RestType::GET);
        const bool isSecret = CarriesSecrets(url);
        LykDebug::Log(tag + "Call Api " + method + " " + url +
                      (json.empty() || isSecret ? "" : ", json data: " + json));

        const auto request = MakeRequest(method, url, json);
        co_await request;
        // Must come before the general test below, which would throw and lose the code 408.
        if (request.Error() == WebExchange::TimedOut) {
            LykDebug::Error(tag + "Request timeout, api: " + url);
            co_return HttpResponse{.ResponseCode = 408, .HasError = true, .ErrorMessage = "Request timeout"};
        }
        // An error status is let through, since its body may hold the service's own code and
        // message for TakeAnswer.
        if (request.Failure() != WebFailure::None && request.Failure() != WebFailure::Status)
            throw std::runtime_error(request.Error());
        auto body = TextOfAnswer(request);
        // Logged before the body is moved away on the next line.
        if (LykDebug::IsDebuggable()) LykDebug::Log(tag + "Response data: " + (isSecret ? "" : body));
        TakeAnswer(request, std::move(body), response);
    } catch (const std::exception& failure) {
        LykDebug::Error(tag + "Sending error, api: " + url + "\nException: " + failure.what());
        response.HasError = true;
        response.ErrorMessage = failure.what();
    }
    co_return response;
}

}  // namespace content
