// What a client asks of a service, and what the service answers.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "standin/Room.h"

namespace standin {

using Fields = std::vector<std::pair<std::string, std::string>>;  // in order; a name may be there twice

struct Call {
    std::string method;
    std::string service;  // "ranking"
    std::string path;     // "/top/7": below the service, unescaped, without the query
    Fields parts;         // what stood for the "{names}" of the route
    Fields query, form;   // unescaped; the form is that of a body of the type application/x-www-form-urlencoded
    Fields headers;
    std::string body;

    // From a request as it is on the wire: its target is "/ranking/top/7?count=10".
    static Call Read(std::string method, std::string_view target, Fields headers = {}, std::string body = {});

    // Each gives "" for what is not there.
    std::string Part(std::string_view name) const;
    std::string Query(std::string_view name) const;
    std::string Form(std::string_view name) const;
    std::string Header(std::string_view name) const;  // letter case does not matter
    // Null when the body is no JSON.
    Json JsonBody() const;

    // "ranking/top/7": what the rules for faults are compared with.
    std::string Where() const { return service + path; }
};

struct Answer {
    int status = 200;
    // With "Last-Modified" among them, a client that asks with that very date gets 304 instead.
    Fields headers;
    std::string body;

    static Answer Of(const Json& json, int status = 200);
    static Answer Text(std::string text, int status = 200);
    // A page for a browser, which says that it comes from a stand-in. Title and lines are plain text.
    static Answer Page(std::string_view title, const std::vector<std::string>& lines);
    // A packaged file by its name, "covers/default.png", with its type and date; else 404, also for a name with "..".
    static Answer File(const std::string& name);

    std::string Header(std::string_view name) const;
};

}  // namespace standin
