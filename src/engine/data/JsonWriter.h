// Writes JSON text piece by piece; trees are written with it, and records, which need no tree for it:
//
//     json.Open('{');
//     json.Name("coin");
//     json.Put(5);
//     json.Close('}');
//
// Invalid UTF-8 is replaced. Only the sources of this folder see this.
#pragma once
#include "engine/data/Json.h"

namespace engine {

class JsonWriter {
public:
    explicit JsonWriter(bool indented) : indented(indented) {}

    void Put(const Json& value);  // also whole trees
    void PutText(std::string_view value);
    void Name(std::string_view name);  // of the member that comes next
    void Open(char bracket);
    void Close(char bracket);

    std::string text;

private:
    void Begin();
    void NewLine();
    void Digits(auto number);
    void Real(double number);
    void Quoted(std::string_view value);
    void Escaped(char c);

    bool indented;
    bool isNamed = false;  // the name of the next value stands there already
    bool isFirst = true;   // in the innermost open list or object
    int depth = 0;
};

}  // namespace engine
