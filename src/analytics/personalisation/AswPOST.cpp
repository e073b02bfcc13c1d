/*
 * Signs a JSON body, sends it and hands the answer to the caller's callback. OnCreate has to run
 * first, because it fills in the address, the host name and both keys that signing needs. A send
 * reads the clock once; Authorization turns body and time into a header, and WaitForRequest then
 * calls back with the text, or with nothing when the request reports an error.
 */
#include "analytics/personalisation/AswPOST.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "assets/download/WWW.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/WebRoutes.h"

namespace analytics {

using app::LogV2;

REGISTER_COMPONENT(AswPOST);

namespace {

// Signing needs these names in lower case and in alphabetical order, the same order in which the
// canonical text lists the header lines.
constexpr auto InferencePath = "/endpoints/result-screen/invocations", SignedHeaders = "content-type;host;x-amz-date";

std::string DateStampOf(DateTime utc) { return ToText(utc, "yyyyMMdd"); }
std::string AmzDateOf(DateTime utc) { return DateStampOf(utc) + "T" + ToText(utc, "HHmmss") + "Z"; }
std::string ComputeSha256Hash(std::string_view text) { return ToHex(Sha256(text)); }

}  // namespace

void AswPOST::OnCreate() {
    endpoint = app::ServiceAddress("inference", InferencePath);
    // The name by which the service knows itself is signed, also where the stand-in answers for it.
    const auto& hosts = WebRoutes::Current().hosts;
    const auto deployed = hosts.find("inference");
    host = deployed == hosts.end() ? "inference.invalid" : Split(Split(deployed->second, "://").back(), '/').front();
    access_key = app::PackagedKey("inferenceAccessKey");
    secret_key = app::PackagedKey("inferenceSecretKey");
}

std::string AswPOST::getSignatureKey(Text dateStamp) const {
    auto key = "AWS4" + secret_key;
    // Each raw digest is the key of the next round, so the order of date, region, service and end
    // mark must not change.
    for (const auto& part : {dateStamp, region, service, std::string("aws4_request")}) key = HmacSha256(key, part);
    return key;
}

std::string AswPOST::Authorization(Text body, DateTime utc) const {
    const auto amzDate = AmzDateOf(utc);
    // The blank line after the path is the empty query; the one after the header lines ends their
    // list.
    const auto canonical = Format("{0}\n{1}\n\ncontent-type:{2}\nhost:{3}\nx-amz-date:{4}\n\n{5}\n{6}", method,
                                  InferencePath, content_type, host, amzDate, SignedHeaders, ComputeSha256Hash(body));
    const auto scope = Format("{0}/{1}/{2}/aws4_request", DateStampOf(utc), region, service);
    const auto toSign = Format("AWS4-HMAC-SHA256\n{0}\n{1}\n{2}", amzDate, scope, ComputeSha256Hash(canonical));
    return Format("AWS4-HMAC-SHA256 Credential={0}/{1}, SignedHeaders={2}, Signature={3}", access_key, scope,
                  SignedHeaders, ToHex(HmacSha256(getSignatureKey(DateStampOf(utc)), toSign)));
}

void AswPOST::SendAmasonS3Request(Text jsonData, const OnAnswer& callback) {
    if (jsonData.empty()) return callback(std::nullopt);
    request_parameters = jsonData;
    // Header and signature must share one time; two readings could fall on either side of a second
    // and not match.
    const auto now = DateTime::UtcNow();
    LogV2::Log("Date: " + AmzDateOf(now) + " --- " + DateStampOf(now));
    LogV2::LogError("ASW content_type:" + content_type);
    LogV2::LogError("ASW amz_date:" + AmzDateOf(now));
    LogV2::LogError("ASW request_parameters:" + request_parameters);
    const WebFields headers{{"Content-Type", content_type},
                            {"x-amz-date", AmzDateOf(now)},
                            {"Authorization", Authorization(jsonData, now)}};
    RunRoutine(WaitForRequest(assets::WWW(endpoint, jsonData, headers), callback));
}

Routine AswPOST::WaitForRequest(assets::WWW request, OnAnswer callback) {
    co_await request;
    if (request.error().empty()) {
        LogV2::LogError("ASW:" + request.text());
        callback(request.text());
    } else {
        LogV2::Log(app::LogV2Type::VAKT, "AswPOST call www error " + request.error() + "  " + request.text());
        callback(std::nullopt);
    }
}

}  // namespace analytics
