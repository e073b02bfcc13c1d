// Rules that something from outside must keep before it is used, one after the other: the first that is broken answers.
//
//     const auto rules = ValidatorExtensions::BuildChain<Song>({MakeShared<HasId>(), MakeShared<HasMusic>()});
//     if (const auto result = rules->Validate(song); !result.IsValid) Log::Warning(result.ErrorMessage);
#pragma once
#include "app/Room.h"
#include "engine/base/Value.h"

namespace app::kit {

struct ValidationResult {
    bool IsValid = false;
    std::string ErrorMessage;
    Value Context;  // what it is about, as the song that failed

    static ValidationResult Success() { return {true, {}, {}}; }
    static ValidationResult Fail(std::string error, Value context = {}) {
        return {false, std::move(error), std::move(context)};
    }
};

template <class T>
class Validator {
public:
    virtual ~Validator() = default;

    // Gives the next one, so that calls can be chained.
    const Shared<Validator>& SetNext(const Shared<Validator>& next) { return nextValidator = next; }
    virtual ValidationResult Validate(const T& input) {
        auto result = DoValidate(input);
        return result.IsValid && nextValidator ? nextValidator->Validate(input) : result;
    }

protected:
    virtual ValidationResult DoValidate(const T& input) = 0;

private:
    Shared<Validator> nextValidator;
};

class ValidatorExtensions {
public:
    // Gives the first; none for an empty list.
    template <class T>
    static Shared<Validator<T>> BuildChain(const std::vector<Shared<Validator<T>>>& validators) {
        for (std::size_t i = 1; i < validators.size(); ++i) validators[i - 1]->SetNext(validators[i]);
        return validators.empty() ? nullptr : validators[0];
    }
    template <class T, class... Others>
    static Shared<Validator<T>> Chain(const Shared<Validator<T>>& first, const Others&... others) {
        return BuildChain<T>({first, others...});
    }
};

}  // namespace app::kit
