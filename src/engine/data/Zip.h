// ZIP archives in memory, for packs of assets. Callable from any thread.
#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct ZipEntry {
    std::string name;  // as the archive has it: one from outside goes through Files::Inside before it becomes a path
    std::string bytes;
    bool operator==(const ZipEntry&) const = default;
};

// The files of an archive, without its folders. None when it is damaged, or unpacks to more than `limit` bytes or
// 20,000 files.
std::optional<std::vector<ZipEntry>> ReadZip(std::string_view archive, size_t limit);

// Stored, sorted by name and without dates: the same files give the same bytes. "" without files, or with a name twice.
std::string WriteZip(std::vector<ZipEntry> files);

}  // namespace engine
