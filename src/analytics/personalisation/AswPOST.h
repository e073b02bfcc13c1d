// Posts a JSON text to the inference service, signed after Signature Version 4 with the keys of the deployment.
// Nothing is tried twice, and neither keys nor signature go into the log.
#pragma once
#include "analytics/Room.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace assets {
class WWW;
}

namespace analytics {

class AswPOST : public Component {
public:
    using OnAnswer = Callback<std::optional<std::string>>;  // none after any failure
    using Text = const std::string&;

    std::string method = "POST", service = "sagemaker", region = "us-east-1", content_type = "application/json";
    std::string host, endpoint, access_key, secret_key;
    std::string request_parameters = "{JsonData}";  // the last body

    void SendAmasonS3Request(Text jsonData, const OnAnswer& callback);
    std::string Authorization(Text body, DateTime utc) const;

    void OnCreate() override;
    static void Describe(TypeBuilder<AswPOST>& t) { t.Base<Component>(); }

private:
    std::string getSignatureKey(Text dateStamp) const;
    static Routine WaitForRequest(assets::WWW request, OnAnswer callback);
};

}  // namespace analytics
