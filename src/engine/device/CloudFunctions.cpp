/*
 * Answers cloud calls locally: after a delay a function set by Answer is tried first, then the
 * data file, and a name found in neither gives an error.
 */
#include "engine/device/CloudFunctions.h"

#include "engine/task/Worker.h"

namespace engine {

std::shared_ptr<CloudFunctions> CloudFunctions::MakeStandIn() { return std::make_shared<CloudFunctionsStandIn>(); }

void CloudFunctionsStandIn::Answer(const std::string& name, std::function<Json(const Json&)> answer) {
    answers[name] = std::move(answer);
}

Task<CloudAnswer> CloudFunctionsStandIn::Call(std::string name, Json parameters) {
    Note("Call " + name + " " + parameters.Write());
    co_await Delay();
    if (failing) co_return CloudAnswer{"No connection", {}};
    if (const auto found = answers.find(name); found != answers.end()) {
        CloudAnswer answer;
        try {
            // The job holds its own copies of function and parameters, so setting another answer
            // meanwhile does not touch it. What it throws becomes the error text.
            answer.result = co_await OnWorker([make = found->second, parameters] { return make(parameters); });
        } catch (const std::exception& failure) {
            answer.error = failure.what();
        }
        co_return answer;
    }
    const auto file = Data("cloud_functions");
    // `result` points into `file`, which must live until the copy is made.
    if (const auto* result = file.Find(name)) co_return CloudAnswer{"", *result};
    co_return CloudAnswer{"There is no cloud function \"" + name + "\"", {}};
}

}  // namespace engine
