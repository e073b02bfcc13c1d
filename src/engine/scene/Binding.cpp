/*
 * Carries out calls that stand in data. RunAll takes a copy of the list and runs one binding after
 * another; Binding::Run picks the parts of the target to try, and RunOn looks up the operation by
 * name, settles its argument and calls it. ReadConstant turns JSON into the operation's parameter
 * type.
 */
#include "engine/scene/Binding.h"

#include "engine/base/Guard.h"
#include "engine/data/Record.h"
#include "engine/scene/TreeReader.h"

namespace engine {

namespace {

struct AssetLinks : Links {
    bool Read(const ValueType& type, void* value, const Json& json) override {
        return json.IsText() && ReadAssetLink(type, value, json.Text());
    }
};

}  // namespace

std::optional<Value> ReadConstant(const Json& json, const ValueType& type) {
    // The deleter gives back raw memory and nothing more, so construct and destroy must frame the
    // use of the value, and Value::From has to come before destroy.
    const std::unique_ptr<void, void (*)(void*)> place(::operator new(type.size),
                                                       [](void* p) { ::operator delete(p); });
    type.construct(place.get());
    AssetLinks links;
    ReadRules rules;
    rules.links = &links;
    std::optional<Value> value;
    if (ReadValue(json, type, place.get(), rules)) value = Value::From(type, place.get());
    type.destroy(place.get());
    return value;
}

namespace {

bool RunOn(Tracked& part, const Type& type, const Binding& binding, const Value& told) {
    const Operation* operation = type.FindOperation(binding.call);
    // No log here: with an object as target, components lacking the operation are normal.
    if (!operation) return false;
    Value argument = told;
    // An object goes before a constant, and a constant before what the caller tells. With
    // "argument": 3 a toggle's new state is ignored; without it, the state is passed on.
    if (binding.object) {
        argument = binding.object;
    } else if (operation->parameter && !binding.argument.IsNull()) {
        const auto constant = ReadConstant(binding.argument, *operation->parameter);
        if (!constant) return false;
        argument = *constant;
    }
    return operation->Run(type.Cast(&part, type.Id()), argument);
}

}  // namespace

bool Binding::Run(const Value& told) const {
    bool ran = false;
    if (const auto component = target.As<Component>()) {
        ran = RunOn(*component, component->ComponentType(), *this, told);
    } else if (const auto object = target.As<SceneObject>()) {
        for (const auto& each : object->Components())
            if (each) ran |= RunOn(*each, each->ComponentType(), *this, told);
        if (!ran) ran = RunOn(*object, TypeOf<SceneObject>(), *this, told);
    }
    if (!ran) Log::Error("the call of " + call + " that stands in data cannot be made" + (target ? "" : ": no target"));
    return ran;
}

void Binding::Describe(TypeBuilder<Binding>& t) {
    t.Fields<&Binding::target, &Binding::call, &Binding::argument, &Binding::object>();
}

void RunAll(const std::vector<Binding>& bindings, const Value& told) {
    const auto now = bindings;  // a call may change or destroy them
    for (const Binding& binding : now) Guarded([&] { binding.Run(told); });
}

}  // namespace engine
