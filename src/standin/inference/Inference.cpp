// The model that scores the buttons of the result screen. It checks a request's signature, and gives every player the
// same six scores.
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "standin/Service.h"

namespace standin {

// Works out the Authorization header that a request should have by AWS Signature Version 4, and
// compares it whole with the one that came. The scores don't depend on the body, but the signature
// does.
class Inference : public Service {
    void Routes(Router& r) override {
        r.Post("/endpoints/result-screen/invocations", [](const Call& call) {
            if (!SameSecret(call.Header("Authorization"), AuthorizationFor(call)))
                return Answer::Of(Json::Object({{"message", "The signature does not match."}}), 403);
            return Answer::Of(*ReadJson(R"({
                "outputs": {"output": {"dtype": "DT_FLOAT", "floatVal": [0.2, 0.1, 0.4, 0.8, 0.6, 0.1],
                                       "tensorShape": {"dim": [{"size": "1"}, {"size": "6"}]}}},
                "modelSpec": {"version": "1", "name": "stand-in", "signatureName": "serving_default"}})"));
        });
    }

    static std::string AuthorizationFor(const Call& call) {
        const auto deployment =
            ReadJson(Files::Read(Files::Packaged("settings/deployment.json")).bytes).value_or(Json());
        // "20310405T120000Z" gives the day "20310405".
        const auto time = call.Header("x-amz-date"), day = time.substr(0, 8);
        const std::string scope = day + "/us-east-1/sagemaker/aws4_request", names = "content-type;host;x-amz-date";
        // The empty line after the path stands for an empty query. The headers must be in the
        // order of names, and the host is a fixed one, so a client has to sign that very name.
        const auto request = Format("POST\n{0}\n\ncontent-type:{1}\nhost:inference.invalid\nx-amz-date:{2}\n\n{3}\n{4}",
                                    call.path, call.Header("Content-Type"), time, names, ToHex(Sha256(call.body)));
        auto mac = "AWS4" + deployment["keys"]["inferenceSecretKey"].Text();
        // Each part of the scope, from day to "aws4_request", is signed with the result before it.
        // These are raw bytes; only the final signature is turned into hex.
        for (const auto& part : Split(scope, '/')) mac = HmacSha256(mac, part);
        mac = HmacSha256(mac, Format("AWS4-HMAC-SHA256\n{0}\n{1}\n{2}", time, scope, ToHex(Sha256(request))));
        return Format("AWS4-HMAC-SHA256 Credential={0}/{1}, SignedHeaders={2}, Signature={3}",
                      deployment["keys"]["inferenceAccessKey"].Text(), scope, names, ToHex(mac));
    }
};
REGISTER_SERVICE("inference", Inference);

}  // namespace standin
