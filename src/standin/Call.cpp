/*
 * Takes requests apart and puts answers together. Call::Read cuts the target into service, path
 * and query and decodes them, and the lookups by name then work on the lists of fields it has
 * filled. The makers of Answer pair a body with its type, which comes from the one table in
 * ContentType.
 */
#include "standin/Call.h"

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/WebRequest.h"

namespace standin {
namespace {

// The plus signs become spaces before the unescaping, so that an escaped plus survives:
// "a+b=1%2B1&c" gives "a b" with "1+1", and "c" with an empty value.
Fields ReadFields(std::string_view text) {
    Fields fields;
    for (const auto& field : Split(Replace(text, "+", " "), '&')) {
        if (field.empty()) continue;
        const auto sign = field.find('=');
        // Without a "=" the position is npos, and the whole field is taken as the name.
        fields.emplace_back(UnescapeUrl(field.substr(0, sign)),
                            sign == field.npos ? "" : UnescapeUrl(field.substr(sign + 1)));
    }
    return fields;
}

// Of several fields with the same name the first one counts.
std::string FieldOf(const Fields& fields, std::string_view name) {
    const auto found = std::ranges::find(fields, name, &Fields::value_type::first);
    return found == fields.end() ? "" : found->second;
}

std::string HeaderOf(const Fields& headers, std::string_view name) {
    for (const auto& [some, value] : headers)
        if (EqualIgnoringCase(some, name)) return value;
    return {};
}

// The "&" has to go first, or the one in "&lt;" would be escaped again. Quotes stay as they are,
// so this is for text between tags and not for attributes.
std::string EscapeHtml(std::string_view text) { return Replace(Replace(text, "&", "&amp;"), "<", "&lt;"); }

const char* ContentType(std::string_view file) {
    static constexpr std::pair<std::string_view, const char*> types[] = {
        {".png", "image/png"},
        {".jpg", "image/jpeg"},
        {".ogg", "audio/ogg"},
        {".mid", "audio/midi"},
        {".json", "application/json"},
        {".html", "text/html; charset=utf-8"},
        {".txt", "text/plain; charset=utf-8"},
        {".csv", "text/csv; charset=utf-8"},
        {".tsv", "text/tab-separated-values; charset=utf-8"},
    };
    for (const auto& [extension, type] : types)
        if (file.ends_with(extension)) return type;
    return "application/octet-stream";
}

}  // namespace

// From "/ranking/top/7?count=10" come the service "ranking", the path "/top/7" and the query field
// "count". For "/ranking" alone the path is "/", so it is never empty.
Call Call::Read(std::string method, std::string_view target, Fields headers, std::string body) {
    Call call{.method = std::move(method), .headers = std::move(headers), .body = std::move(body)};
    const auto mark = target.find('?');
    if (mark != target.npos) call.query = ReadFields(target.substr(mark + 1));
    auto path = target.substr(0, mark);
    if (path.starts_with('/')) path.remove_prefix(1);
    call.service = path.substr(0, path.find('/'));
    path.remove_prefix(call.service.size());
    // Unescaped only after the cuts, so an escaped "?" does not begin a query. An escaped slash
    // does become a plain one here and parts segments for the router.
    call.path = path.empty() ? "/" : UnescapeUrl(path);
    // Compared by its beginning, as a charset may follow the type. The headers have to be in the
    // call by now, because Header searches them.
    if (Lower(call.Header("Content-Type")).starts_with("application/x-www-form-urlencoded"))
        call.form = ReadFields(call.body);
    return call;
}

std::string Call::Part(std::string_view name) const { return FieldOf(parts, name); }
std::string Call::Query(std::string_view name) const { return FieldOf(query, name); }
std::string Call::Form(std::string_view name) const { return FieldOf(form, name); }
std::string Call::Header(std::string_view name) const { return HeaderOf(headers, name); }
Json Call::JsonBody() const { return ReadJson(body).value_or(Json()); }

Answer Answer::Of(const Json& json, int status) {
    return {status, {{"Content-Type", ContentType(".json")}}, json.Write()};
}

Answer Answer::Text(std::string text, int status) {
    return {status, {{"Content-Type", ContentType(".txt")}}, std::move(text)};
}

Answer Answer::Page(std::string_view title, const std::vector<std::string>& lines) {
    auto page = "<!doctype html>\n<meta name=\"viewport\" content=\"width=device-width\">\n<title>" +
                EscapeHtml(title) +
                "</title>\n<body style=\"max-width:32em;margin:4em auto;padding:0 1em;font:1.2em/1.5 sans-serif;"
                "background:#141833;color:#FFF4DF\">\n<h1>" +
                EscapeHtml(title) + "</h1>\n";
    for (const auto& line : lines) page += "<p>" + EscapeHtml(line) + "</p>\n";
    page += "<p style=\"opacity:.6\">This is Lampfall's stand-in server. It runs on this machine only.</p>\n";
    return {200, {{"Content-Type", ContentType(".html")}}, std::move(page)};
}

Answer Answer::File(const std::string& name) {
    // Only a whole segment of two dots counts, so "a..b.png" is let through. Backslashes are taken
    // for slashes first.
    const bool leadsOut = std::ranges::count(Split(Replace(name, "\\", "/"), '/'), "..") > 0;
    const auto path = leadsOut ? "" : Files::Packaged(name);
    auto file = Files::Read(path);
    if (!file) return Text("There is no such file.", 404);
    // This is the form HTTP uses for dates. It goes down to the second, so two changes within one
    // second give the same text.
    const auto date = ToText(DateTime::FromUnixMs(Files::Info(path).modified), "ddd, dd MMM yyyy HH:mm:ss 'GMT'");
    return {200, {{"Content-Type", ContentType(path)}, {"Last-Modified", date}}, std::move(file.bytes)};
}

std::string Answer::Header(std::string_view name) const { return HeaderOf(headers, name); }

}  // namespace standin
