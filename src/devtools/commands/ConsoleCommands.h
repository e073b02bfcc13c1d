// Turns a typed line into a call:
//
//     ConsoleCommands::ExecuteCommand("coin 5000");      ConsoleCommands::ExecuteCommand("logevent [CheckQuality]");
//
// Blanks part the items; "a quote" is one item, [a line] or {a line} is run first and gives its result, (1 2) is a
// group. A line reaches only what a provider has listed. Only the developers' own tools may call this: no action,
// link, notification or remote value ever does. Main thread only.
#pragma once
#include <functional>
#include <memory>
#include <stdexcept>

#include "devtools/commands/ConsoleTypeConversion.h"
#include "engine/base/Format.h"

namespace devtools {

struct ConsoleCommandException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One overload of a command.
struct CmdMethodInfo {
    std::string className, name;
    std::string declaration;  // "coin (Int32 rb)"
    std::string briefDescription, detailDescription;
    bool hasSecrets = false;  // its arguments go neither into the log nor into an answer
    // With the items behind the name; gives the result, or none, without a call, when they do not fit.
    std::function<std::optional<std::string>(const ArgumentList&)> call;
};

// What a provider fills, a line for each command:
//
//     t.Add("coin", {"rb"}, "Adds coins", [](int rb) { ... });
class CommandTable {
public:
    using Names = std::initializer_list<std::string_view>;

    template <class F>
    CmdMethodInfo& Add(std::string name, Names parameters, std::string help, F function) {
        return AddTyped(std::move(name), parameters, std::move(help), std::function(std::move(function)));
    }

    std::vector<CmdMethodInfo> methods;

private:
    template <class R, class... Args>
    CmdMethodInfo& AddTyped(std::string name, Names parameters, std::string help, std::function<R(Args...)> function) {
        auto& method = Declare(std::move(name), {ConsoleTypeConversion::NameOf<std::decay_t<Args>>()...}, parameters);
        method.briefDescription = std::move(help);
        method.call = [function](const ArgumentList& args) -> std::optional<std::string> {
            std::tuple<std::decay_t<Args>...> values;
            std::size_t index = 0;
            const auto convert = [&](auto&... each) {
                return (ConsoleTypeConversion::ConvertToType(args, index, each) && ...);
            };
            if (!std::apply(convert, values) || index != args.size()) return std::nullopt;
            if constexpr (std::is_void_v<R>)
                return std::apply(function, values), "";
            else
                return Format("{0}", std::apply(function, values));
        };
        return method;
    }
    CmdMethodInfo& Declare(std::string name, const std::vector<std::string>& types, Names parameters);
};

class CommandProvider {
public:
    virtual ~CommandProvider() = default;
    virtual std::string ClassName() const = 0;  // "GMCommand.coin" names a command, too
    virtual void ListCommands(CommandTable& t) = 0;
};

class ConsoleCommands {
public:
    using Overloads = std::vector<CmdMethodInfo>;
    static constexpr int MostLevels = 16;  // of commands within commands

    // It is kept from now on. Twice is twice.
    static void AddCommandProvider(const std::shared_ptr<CommandProvider>& provider);

    // The command's result, or "ERROR: " and why nothing was called. What a command throws passes out.
    static std::string ExecuteCommand(const std::string& cmd);
    // Without a line in the log; the commands that `instance` has act on it, in place of their provider.
    static std::string ExecuteCommand(const std::string& cmd, CommandProvider* instance);

    static const Overloads* GetCommand(std::string_view cmd);  // in any letter case; or none
    static std::vector<const Overloads*> GetAllCommands();     // by name
    static std::string GetAllCommandHelps();
    static std::string GetCommandHelp(const std::string& cmd);

    static ArgumentList Parse(std::string_view line);
};

}  // namespace devtools
