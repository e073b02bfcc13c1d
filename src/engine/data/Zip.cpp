#include "engine/data/Zip.h"

#include <zip.h>

#include <algorithm>
#include <memory>

namespace engine {
namespace {

constexpr zip_int64_t mostZipEntries = 20'000;
constexpr zip_uint16_t firstDosDate = 1 << 5 | 1;  // 1 January 1980

using ZipArchive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using ZipSource = std::unique_ptr<zip_source_t, decltype(&zip_source_free)>;

ZipArchive OpenZip(const ZipSource& source, int flags) {
    ZipArchive archive(source ? zip_open_from_source(source.get(), flags, nullptr) : nullptr, zip_discard);
    if (archive) zip_source_keep(source.get());  // the archive frees it, too
    return archive;
}

// The checksum is compared by the read that finds the end.
bool ReadZipEntry(zip_t* archive, zip_uint64_t index, std::string& bytes) {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive, index, 0), zip_fclose);
    char beyond;
    return file && zip_fread(file.get(), bytes.data(), bytes.size()) == zip_int64_t(bytes.size()) &&
           zip_fread(file.get(), &beyond, 1) == 0;
}

}  // namespace

std::optional<std::vector<ZipEntry>> ReadZip(std::string_view bytes, size_t limit) {
    if (bytes.empty()) return std::nullopt;
    const ZipSource source(zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr), zip_source_free);
    const auto archive = OpenZip(source, ZIP_RDONLY);
    const auto count = archive ? zip_get_num_entries(archive.get(), 0) : -1;
    if (count < 0 || count > mostZipEntries) return std::nullopt;

    std::vector<ZipEntry> files;
    for (zip_uint64_t index = 0; index < zip_uint64_t(count); ++index) {
        zip_stat_t facts;
        if (zip_stat_index(archive.get(), index, 0, &facts) != 0 || facts.size > limit) return std::nullopt;
        if (std::string_view(facts.name).ends_with('/')) continue;
        limit -= facts.size;
        files.push_back({facts.name, std::string(facts.size, '\0')});
        if (!ReadZipEntry(archive.get(), index, files.back().bytes)) return std::nullopt;
    }
    return files;
}

std::string WriteZip(std::vector<ZipEntry> files) {
    std::ranges::sort(files, {}, &ZipEntry::name);
    const ZipSource target(zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    auto archive = OpenZip(target, ZIP_TRUNCATE);
    if (!archive || files.empty()) return {};

    for (const auto& [name, bytes] : files) {
        auto* content = zip_source_buffer(archive.get(), bytes.data(), bytes.size(), 0);
        const auto index = content ? zip_file_add(archive.get(), name.c_str(), content, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0) return zip_source_free(content), std::string();
        zip_set_file_compression(archive.get(), zip_uint64_t(index), ZIP_CM_STORE, 0);
        zip_file_set_dostime(archive.get(), zip_uint64_t(index), 0, firstDosDate, 0);
    }
    if (zip_close(archive.get()) != 0) return {};
    (void)archive.release();

    zip_stat_t facts;
    if (zip_source_stat(target.get(), &facts) != 0 || zip_source_open(target.get()) != 0) return {};
    std::string written(facts.size, '\0');
    const bool isWhole = zip_source_read(target.get(), written.data(), written.size()) == zip_int64_t(written.size());
    zip_source_close(target.get());
    return isWhole ? written : std::string();
}

}  // namespace engine
