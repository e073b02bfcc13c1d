/*
 * Packs and unpacks archives, turning failed results of the file and archive helpers into a thrown
 * Error. Both ways of unpacking go through Unpack, which sets the size limit, and an unpacked file
 * is written only to a path that PathFor has accepted. ExtractZipFileAndSave alone catches Error
 * and answers with false.
 */
#include "ui/navigation/widgets/zip/zipit.h"

#include "app/LogV2.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Zip.h"
#include "ui/navigation/Room.h"

namespace navigation {

namespace {

std::vector<ZipEntry> Unpack(std::string_view bytes, const ZipReading& how) {
    auto files = ReadZip(bytes, zipit::MostBytes, how);
    // ReadZip gives no reason, so one message covers all three.
    if (!files) throw zipit::Error("the archive is damaged or too large, or the password is wrong");
    return std::move(*files);
}

ZipEntry FirstFile(std::string_view bytes) {
    // No password is handed over, so a locked archive ends in an Error here.
    auto files = Unpack(bytes, {.onlyFirst = true});
    if (files.empty()) throw zipit::Error("the archive has no file");
    return std::move(files.front());
}

// Names that another system would read as a way out are refused, too.
std::string PathFor(const ZipEntry& file, const std::string& folder) {
    // Only whole steps count as "..": "a..b/c" passes, while "a/../b" is refused although it would
    // end up inside.
    const bool isPlain = !file.isLink && !file.name.starts_with('/') &&
                         file.name.find_first_of("\\:") == file.name.npos &&
                         std::ranges::count(Split(file.name, '/'), "..") == 0;
    auto path = isPlain ? Files::Inside(folder, file.name) : "";
    if (path.empty()) throw zipit::Error("the archive's \"" + file.name + "\" does not lie inside its folder");
    return path;
}

std::string ReadOrThrow(const std::string& path) {
    auto content = Files::Read(path);
    if (!content) throw zipit::Error(content.message);
    return std::move(content.bytes);
}

void WriteOrThrow(const std::string& path, std::string_view bytes) {
    if (const auto written = Files::Write(path, bytes); !written) throw zipit::Error(written.message);
}

ZipEntry EntryOf(const std::string& path, std::string name) {
    return {.name = std::move(name), .bytes = ReadOrThrow(path), .modified = Files::Info(path).modified / 1000};
}

void Pack(const std::string& path, std::vector<ZipEntry> files, const ZipWriting& how) {
    const auto archive = WriteZip(std::move(files), how);
    // Checked before the write, so that an existing file at this path is not replaced by an empty
    // one.
    if (archive.empty()) throw zipit::Error("there is nothing that could be packed into " + path);
    WriteOrThrow(path, archive);
}

}  // namespace

std::string zipit::UnZip(std::string_view bytes) { return FirstFile(bytes).bytes; }

void zipit::UnZip(const std::string& source, const std::string& destination) {
    // starts_with counts as 0 or 1 here, so one leading slash is dropped: "/first" and "first"
    // name the same folder.
    const auto folder = Files::Persistent(destination.substr(destination.starts_with('/')));
    app::LogV2::Log(folder);
    const auto file = FirstFile(ReadOrThrow(source));
    WriteOrThrow(PathFor(file, folder), file.bytes);
}

void zipit::Zip(const std::string& source, const std::string& destination) {
    // Keeps what follows the last slash. Without a slash rfind gives npos, and npos + 1 wraps
    // round to 0, which keeps the whole name.
    Pack(destination, {EntryOf(source, source.substr(source.rfind('/') + 1))}, {.level = 6});
}

void zipit::CreateSample(const std::string& outPath, const std::string& password, const std::string& folder) {
    std::vector<ZipEntry> files;
    // The listed names are relative to the folder and become the names in the archive.
    for (const auto& name : Files::List(folder, true)) files.push_back(EntryOf(folder + "/" + name, name));
    Pack(outPath, std::move(files), {.level = 3, .password = password});
}

bool zipit::ExtractZipFileAndSave(std::string_view bytes, const std::string& password, const std::string& outFolder) {
    try {
        const auto files = Unpack(bytes, {.password = password});
        std::vector<std::string> paths;
        // All names are checked before the first write, so one bad name among ten leaves nothing
        // on the disk. A write that fails later ends the loop, and the files before it stay.
        for (const auto& file : files) paths.push_back(PathFor(file, outFolder));
        for (std::size_t i = 0; i < files.size(); ++i) WriteOrThrow(paths[i], files[i].bytes);
        return true;
    } catch (const Error& error) {
        app::LogV2::LogError(error.what());
        return false;
    }
}

}  // namespace navigation
