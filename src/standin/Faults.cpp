/*
 * Keeps the rules with the newest in front, so that the first one that fits is the one to use.
 * Rules come in as text or ready-made, and Take hands out a copy of the fault and counts down its
 * times.
 */
#include "standin/Faults.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace standin {
namespace {

// Each numeric word is stored first and then checked, so after false the fault may hold a bad
// value and has to be thrown away. What is no whole number becomes -1, which fails every range
// here; only the delay may be a fraction.
bool ReadFaultWord(const std::string& word, Fault& fault) {
    if (word == "garbage") return fault.garbage = true;
    if (word == "page") return fault.page = true;
    if (word == "drop") return fault.drop = true;
    const auto sides = Split(word, '=');
    if (sides.size() != 2) return false;
    const auto& name = sides[0];
    const int number = ParseInt(sides[1]).value_or(-1);
    if (name == "delay") return (fault.delay = ParseDouble(sides[1]).value_or(0)) > 0;
    if (name == "status") return (fault.status = number) >= 200 && number < 600;
    if (name == "cut") return (fault.cut = number) >= 0;
    if (name == "stall") return (fault.stall = number) >= 0;
    return name == "times" && (fault.times = number) > 0;
}

// Zero is a real value for cut and stall, so their "off" is -1.
bool ActsOnMessages(const Fault& fault) {
    return fault.delay > 0 || fault.cut >= 0 || fault.stall >= 0 || fault.garbage || fault.drop;
}

}  // namespace

void Faults::Add(std::string beginning, const Fault& fault) {
    rules.emplace(rules.begin(), std::move(beginning), fault);
}

bool Faults::Add(std::string_view rule) {
    auto words = Split(Trim(rule), ' ');
    std::erase(words, "");
    std::string beginning;
    Fault fault;
    for (std::size_t i = 0; i < words.size(); ++i) {
        if (ReadFaultWord(words[i], fault)) continue;
        // Only the first word may be the beginning, and only without a "=". A misspelt "dely=3" is
        // thus refused and not taken for a path.
        if (i > 0 || words[i].find('=') != std::string::npos) return false;
        beginning = words[i];
    }
    // A rule with nothing but a beginning or "times=2" would do nothing, so it is refused.
    if (!fault.IsAnswer() && !ActsOnMessages(fault)) return false;
    Add(beginning, fault);
    return true;
}

Fault Faults::Take(std::string_view where, Occasion occasion) {
    // A rule that cannot act on this occasion is passed over without losing one of its times, and
    // an older one may fit instead.
    const auto rule = std::ranges::find_if(rules, [&](const auto& some) {
        const auto& [beginning, fault] = some;
        if (occasion == Occasion::Handshake && !fault.IsAnswer()) return false;
        if (occasion == Occasion::Message && !ActsOnMessages(fault)) return false;
        return where.starts_with(beginning);
    });
    if (rule == rules.end()) return {};
    // Copied before the rule may be erased. With times=2 the second call still gets the fault and
    // removes the rule.
    const auto fault = rule->second;
    if (fault.times > 0 && --rule->second.times == 0) rules.erase(rule);
    return fault;
}

std::string Faults::Garbage(bool isText) {
    std::string bytes(isText ? 64 : 2048, 0);
    for (auto& byte : bytes) byte = char(isText ? random.Int(' ', '~') : random.Int(0, 256));
    return bytes;
}

}  // namespace standin
