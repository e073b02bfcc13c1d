// Tells services of one type apart in a container: a text, an enumeration value, a number, a pair of these or a class.
//
//     builder.Register<CoinRewardItem>(Lifetime::Transient).As<RewardItem>().Keyed(LevelRewardType::Coin);
//     auto item = container->TryResolve<RewardItem>(LevelRewardType::Coin);
#pragma once
#include <string>

#include "engine/base/TypeName.h"

namespace engine {

class ServiceKey {
public:
    ServiceKey() = default;  // none
    ServiceKey(const char* text) : text(text) {}
    ServiceKey(std::string text) : text(std::move(text)) {}
    template <class T>
        requires(std::is_enum_v<T> || std::is_integral_v<T>)
    ServiceKey(T value) : text(std::string(FullTypeName<T>()) + ' ' + std::to_string(static_cast<long long>(value))) {}
    ServiceKey(const ServiceKey& first, const ServiceKey& second) : text(first.text + " + " + second.text) {}
    template <class T>
    static ServiceKey Of() {
        return std::string(FullTypeName<T>());
    }

    bool IsNone() const { return text.empty(); }
    const std::string& Text() const { return text; }
    friend bool operator==(const ServiceKey&, const ServiceKey&) = default;

private:
    std::string text;
};

}  // namespace engine
