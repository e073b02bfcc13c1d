/*
 * Reads a typed line as a command with arguments and runs the first registered method that accepts
 * them. Providers list their methods in a CommandTable, from which they go into one map of
 * overloads. RunLine parses the line, runs the commands in brackets first and puts their results
 * in place, then finds the candidates by name and tries them in turn. Errors of the console itself
 * come back as text. The map and the list of providers are shared by the whole program without a
 * lock, so they must not be used from two threads at once.
 */
#include "devtools/commands/ConsoleCommands.h"

#include "engine/base/Log.h"
#include "engine/base/Static.h"

namespace devtools {

namespace {

using Overloads = ConsoleCommands::Overloads;
constexpr auto Nowhere = std::string_view::npos;

Static<std::map<std::string, Overloads>> consoleMethods;  // by the name in lower case
// Shared ownership keeps a provider alive for as long as its methods can be called.
Static<std::vector<std::shared_ptr<CommandProvider>>> commandProviders;

// The place of what closes the quote, bracket or parenthesis that the text begins with.
std::size_t FindClosing(std::string_view text) {
    // The text must not be empty. Parentheses do not nest, so the first ")" closes them, while
    // brackets and braces are counted.
    const char open = text.front();
    if (open == '(') return text.find(')');
    if (open != '"' && open != '[' && open != '{') return Nowhere;
    const char close = open == '[' ? ']' : '}';
    // In "[a [b] c] d" the depth rises to 2 at place 3, falls to 1 at 5 and to 0 at 8, which is
    // returned. A quote after a backslash does not close the text.
    for (std::size_t at = 1, depth = 1; at < text.size(); ++at) {
        if (open == '"') {
            if (text[at] == '"' && text[at - 1] != '\\') return at;
        } else if (text[at] == open) {
            ++depth;
        } else if (text[at] == close && --depth == 0) {
            return at;
        }
    }
    // What is never closed is no error: Parse then takes the opening sign as part of a plain word.
    return Nowhere;
}

// Turns parsed items back into text, for the command's name and for error messages. Quotes are not
// put back, so "a b" comes out as two plain words.
std::string TextOfItems(std::span<const ConsoleArgument> args) {
    std::vector<std::string> texts;
    for (const auto& [item] : args) {
        if (const auto* text = std::get_if<std::string>(&item)) texts.push_back(*text);
        if (const auto* nested = std::get_if<ConsoleCommandWrapper>(&item))
            texts.push_back("[" + nested->command + "]");
        if (const auto* group = std::get_if<ArgumentList>(&item)) texts.push_back("(" + TextOfItems(*group) + ")");
    }
    return Join(texts, " ");
}

// Up to the first command that takes a secret, however deep it is nested.
std::string WithoutSecrets(std::string line) {
    // If "login" takes a secret, "Login bob pw" becomes "Login ...". The search goes on in the
    // shortened line, so a name that stands earlier cuts it again.
    for (const auto& [name, overloads] : *consoleMethods) {
        if (!std::ranges::any_of(overloads, &CmdMethodInfo::hasSecrets)) continue;
        const auto found = std::ranges::search(line, name, {}, [](unsigned char c) { return char(std::tolower(c)); });
        // A name at the very end has nothing after it to hide.
        if (found && found.end() != line.end()) line = std::string(line.begin(), found.end()) + " ...";
    }
    return line;
}

Overloads CandidatesFor(const std::string& name, CommandProvider* instance) {
    const auto parts = Split(name, '.');
    Overloads candidates;
    // The whole name is tried first. Otherwise "Audio.mute" looks up "mute" and keeps the
    // overloads whose class is Audio, in either case of letters.
    if (const auto* registered = ConsoleCommands::GetCommand(name)) {
        candidates = *registered;
    } else if (const auto* methods = parts.size() == 2 ? ConsoleCommands::GetCommand(parts[1]) : nullptr) {
        std::ranges::copy_if(*methods, std::back_inserter(candidates),
                             [&](const auto& method) { return EqualIgnoringCase(method.className, parts[0]); });
    }
    if (!instance) return candidates;

    // Methods with the same declaration are called on the given instance instead of the registered
    // provider. What the instance lists beyond the registered candidates is not added.
    CommandTable own;
    instance->ListCommands(own);
    for (auto& candidate : candidates) {
        const auto same = std::ranges::find(own.methods, candidate.declaration, &CmdMethodInfo::declaration);
        if (same != own.methods.end()) candidate.call = same->call;
    }
    return candidates;
}

std::string RunLine(std::string_view line, CommandProvider* instance, int level) {
    // The typed line is level 0, so exactly MostLevels levels of nesting still run; the limit
    // keeps a long row of brackets from using up the stack.
    if (level > ConsoleCommands::MostLevels)
        throw ConsoleCommandException(Format("Commands are nested more than {0} levels", ConsoleCommands::MostLevels));
    auto args = ConsoleCommands::Parse(line);
    if (args.empty()) return "";
    // Nested commands run from left to right before the outer name is looked up, so even the name
    // may be the result of one. An error in one of them ends the whole line.
    for (auto& [item] : args)
        if (const auto* nested = std::get_if<ConsoleCommandWrapper>(&item))
            item = RunLine(nested->command, instance, level + 1);

    const auto name = TextOfItems(std::span(args).first(1));
    const auto candidates = CandidatesFor(name, instance);
    if (candidates.empty()) throw ConsoleCommandException("Unknown command \"" + WithoutSecrets(name) + "\"");
    args.erase(args.begin());

    // Taken after the erase, which moves the items. For "add (1 2)" the overloads are first
    // offered one group, and if none accepts it, the two items 1 and 2.
    const auto* group = args.empty() ? nullptr : std::get_if<ArgumentList>(&args.front().item);
    for (const auto* items : {&std::as_const(args), group})
        for (const auto& candidate : candidates)
            if (auto result = items ? candidate.call(*items) : std::nullopt) return *result;

    // One overload with secrets is enough to hide the parameters, since it is not known which one
    // was meant.
    const bool isSecret = std::ranges::any_of(candidates, &CmdMethodInfo::hasSecrets);
    throw ConsoleCommandException(
        Format("Could not find matching parameter list for command \"{0}\" with parameters [{1}].", name,
               isSecret ? "..." : WithoutSecrets(TextOfItems(args))));
}

std::string HelpLines(const CmdMethodInfo& method) {
    return "> " + method.declaration + "\n> " + method.briefDescription + "\n";
}

}  // namespace

CmdMethodInfo& CommandTable::Declare(std::string name, const std::vector<std::string>& types, Names parameters) {
    if (types.size() != parameters.size()) throw std::invalid_argument(name + " must name each of its parameters");
    std::vector<std::string> declared;
    // The size so far is the index of the type that belongs to this parameter: "add" with two int
    // parameters a and b is declared as "add (int a, int b)".
    for (const auto parameter : parameters) declared.push_back(types[declared.size()] + " " + std::string(parameter));
    auto& method = methods.emplace_back();
    method.declaration = name + (declared.empty() ? "()" : " (" + Join(declared, ", ") + ")");
    // Moved last, because the declaration above is still built from the name.
    method.name = std::move(name);
    return method;
}

void ConsoleCommands::AddCommandProvider(const std::shared_ptr<CommandProvider>& provider) {
    if (!provider) return;
    commandProviders->push_back(provider);
    CommandTable table;
    provider->ListCommands(table);
    for (auto& method : table.methods) {
        method.className = provider->ClassName();
        // Methods that differ only in the case of their names become overloads of one entry, tried
        // in the order in which they were added.
        auto& overloads = (*consoleMethods)[Lower(method.name)];
        overloads.push_back(std::move(method));
    }
}

// The line say "a b" [now] (1 2) gives the word say, the text a b, the command now, still unrun,
// and a group of 1 and 2.
ArgumentList ConsoleCommands::Parse(std::string_view line) {
    ArgumentList args;
    while (!(line = Trim(line)).empty()) {
        const auto closing = FindClosing(line);
        // A plain word runs to the next space, so a quote inside it opens nothing: x"a b" becomes
        // x"a and b". The line is trimmed, so the word has at least one character and the loop
        // moves on.
        if (closing == Nowhere) {
            const auto word = line.substr(0, line.find(' '));
            args.push_back({std::string(word)});
            line.remove_prefix(word.size());
            continue;
        }
        const auto inner = line.substr(1, closing - 1);
        if (line.front() == '"')
            args.push_back({Replace(inner, "\\\"", "\"")});
        else if (line.front() == '(')
            args.push_back({Parse(inner)});  // which has no ")", and so no group
        else
            args.push_back({ConsoleCommandWrapper{std::string(Trim(inner))}});
        line.remove_prefix(closing + 1);
    }
    return args;
}

std::string ConsoleCommands::ExecuteCommand(const std::string& cmd) {
    // Logged before it runs, so that the line is on record even if the command does not return.
    Log::Info("Execute:" + WithoutSecrets(cmd));
    return ExecuteCommand(cmd, nullptr);
}

// Only a ConsoleCommandException turns into text; what a command itself throws otherwise goes on
// to the caller.
std::string ConsoleCommands::ExecuteCommand(const std::string& cmd, CommandProvider* instance) {
    try {
        return RunLine(cmd, instance, 0);
    } catch (const ConsoleCommandException& error) {
        return std::string("ERROR: ") + error.what();
    }
}

// Gives nullptr for an unknown name. The pointer leads into the map, where it stays valid while
// other commands are added.
const Overloads* ConsoleCommands::GetCommand(std::string_view cmd) {
    const auto found = consoleMethods->find(Lower(cmd));
    return found == consoleMethods->end() ? nullptr : &found->second;
}

std::vector<const Overloads*> ConsoleCommands::GetAllCommands() {
    std::vector<const Overloads*> all;
    for (const auto& [name, overloads] : *consoleMethods) all.push_back(&overloads);
    // An entry is made together with its first method, so front() exists. That method's own
    // spelling decides the order, not the lower-case key.
    std::ranges::sort(all, [](auto* a, auto* b) { return CompareForReading(a->front().name, b->front().name) < 0; });
    return all;
}

std::string ConsoleCommands::GetAllCommandHelps() {
    std::vector<std::string> helps;
    for (const auto* overloads : GetAllCommands())
        for (const auto& method : *overloads) helps.push_back(HelpLines(method));
    return std::string(23, '-') + "\n" + Join(helps, "\n") + std::string(22, '-') + "\n";
}

// Looks up the plain name alone; the form with a class in front, which RunLine accepts, is not
// found here.
std::string ConsoleCommands::GetCommandHelp(const std::string& cmd) {
    const auto* overloads = GetCommand(cmd);
    if (!overloads) return "Command \"" + cmd + "\" not found.";
    std::vector<std::string> helps;
    for (const auto& method : *overloads)
        helps.push_back(HelpLines(method) +
                        (method.detailDescription.empty() ? "" : "> " + method.detailDescription + "\n"));
    const auto rule = std::string(89, '-') + "\n";
    return rule + Join(helps, "\n") + rule;
}

}  // namespace devtools
