/*
 * Reads and writes whole zip archives in memory with libzip. Both ways open the archive over a
 * source through OpenZip, which leaves source and archive each with a reference of its own.
 * ReadZip returns files only if every entry it visits is sound and within the limit; WriteZip
 * returns the archive's bytes, or an empty string at any failure.
 */
#include "engine/data/Zip.h"

#include <sys/stat.h>
#include <zip.h>

#include <algorithm>
#include <memory>

namespace engine {
namespace {

constexpr zip_int64_t mostZipEntries = 20'000;
// Day in the lowest five bits, month in the next four, years since 1980 above: 0, 1 and 1 make 33.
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
    // The caller has sized bytes to what the archive declares. An entry declared as 5 must give 5
    // bytes and then none; shorter or longer ones fail.
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive, index, 0), zip_fclose);
    char beyond;
    return file && zip_fread(file.get(), bytes.data(), bytes.size()) == zip_int64_t(bytes.size()) &&
           zip_fread(file.get(), &beyond, 1) == 0;
}

bool IsZipLink(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    // Archives made on Unix keep the file mode in the upper 16 bits.
    return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

}  // namespace

std::optional<std::vector<ZipEntry>> ReadZip(std::string_view bytes, size_t limit, const ZipReading& how) {
    if (bytes.empty()) return std::nullopt;
    const ZipSource source(zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr), zip_source_free);
    const auto archive = OpenZip(source, ZIP_RDONLY);
    const auto count = archive ? zip_get_num_entries(archive.get(), 0) : -1;
    if (count < 0 || count > mostZipEntries) return std::nullopt;
    if (!how.password.empty()) zip_set_default_password(archive.get(), how.password.c_str());

    std::vector<ZipEntry> files;
    for (zip_uint64_t index = 0; index < zip_uint64_t(count); ++index) {
        zip_stat_t facts;
        // The limit is for all files together and is checked before memory is taken: with 100,
        // files of 60 and 50 fail at the second, as only 40 are left.
        if (zip_stat_index(archive.get(), index, 0, &facts) != 0 || facts.size > limit) return std::nullopt;
        if (std::string_view(facts.name).ends_with('/')) continue;
        limit -= facts.size;
        files.push_back({facts.name, std::string(facts.size, '\0'), IsZipLink(archive.get(), index)});
        if (!ReadZipEntry(archive.get(), index, files.back().bytes)) return std::nullopt;
        // Folders were skipped above, so this is the first real file.
        if (how.onlyFirst) break;
    }
    return files;
}

std::string WriteZip(std::vector<ZipEntry> files, const ZipWriting& how) {
    // The order in which the files are handed in thus makes no difference to the archive.
    std::ranges::sort(files, {}, &ZipEntry::name);
    const ZipSource target(zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    auto archive = OpenZip(target, ZIP_TRUNCATE);
    if (!archive || files.empty()) return {};

    for (const auto& [name, bytes, isLink, modified] : files) {
        // The bytes are not copied but read in zip_close, so files must stay unchanged until then.
        auto* content = zip_source_buffer(archive.get(), bytes.data(), bytes.size(), 0);
        const auto index = content ? zip_file_add(archive.get(), name.c_str(), content, ZIP_FL_ENC_UTF_8) : -1;
        // The archive owns the content only once it is added; until then it has to be freed here.
        // A name given twice also fails at this point.
        if (index < 0) return zip_source_free(content), std::string();
        const auto entry = zip_uint64_t(index);
        zip_set_file_compression(archive.get(), entry, how.level > 0 ? ZIP_CM_DEFLATE : ZIP_CM_STORE, how.level);
        if (modified > 0) {
            zip_file_set_mtime(archive.get(), entry, modified, 0);
        } else {
            zip_file_set_dostime(archive.get(), entry, 0, firstDosDate, 0);
        }
        if (!how.password.empty() &&
            zip_file_set_encryption(archive.get(), entry, ZIP_EM_TRAD_PKWARE, how.password.c_str()) != 0)
            return {};
    }
    // Success frees the archive, so the pointer must let go of it without discarding. After a
    // failure it still exists and is discarded on return.
    if (zip_close(archive.get()) != 0) return {};
    (void)archive.release();

    zip_stat_t facts;
    // The target outlives the archive through the reference OpenZip added, and now holds the
    // finished bytes.
    if (zip_source_stat(target.get(), &facts) != 0 || zip_source_open(target.get()) != 0) return {};
    std::string written(facts.size, '\0');
    const bool isWhole = zip_source_read(target.get(), written.data(), written.size()) == zip_int64_t(written.size());
    zip_source_close(target.get());
    return isWhole ? written : std::string();
}

}  // namespace engine
