// A call that stands in data: what a button, a clip or an event trigger sets off without any code for it.
//
//     "onClick": [ { "target": "@play:PlayButton", "call": "OnClickPlay", "argument": 3 } ]
//
// Only described operations can be called. One that takes an argument gets the constant that stands beside it,
// else what the caller has to tell: a toggle its new state, a trigger the pointer event, a button itself.
#pragma once
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

namespace engine {

struct Binding {
    Ref<Tracked> target;  // a component; an object stands for all its components, and for itself
    std::string call;
    Json argument;
    Ref<Tracked> object;  // an argument that is an object or a component: "object": "@panel"

    // False, with a line in the log, when there is no such operation or the argument does not fit.
    bool Run(const Value& told = {}) const;

    static void Describe(TypeBuilder<Binding>& t);
};

// A constant in data as a value of the type that is wanted, assets by their paths; none when it does not fit.
std::optional<Value> ReadConstant(const Json& json, const ValueType& type);

// All of them in their order; each is guarded, so the rest runs on when one fails.
void RunAll(const std::vector<Binding>& bindings, const Value& told = {});

}  // namespace engine
