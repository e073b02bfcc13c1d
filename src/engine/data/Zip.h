// ZIP archives in memory, for packs of assets. Callable from any thread.
#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct ZipEntry {
    std::string name;  // as the archive has it: one from outside goes through Files::Inside before it becomes a path
    std::string bytes;
    bool isLink = false;   // when read: the bytes are the path to which it leads
    int64_t modified = 0;  // for writing: Unix time in seconds; 0 is no date
    bool operator==(const ZipEntry&) const = default;
};

struct ZipReading {
    std::string password;
    bool onlyFirst = false;
};

struct ZipWriting {
    int level = 0;         // of deflate, 1 to 9; 0 stores
    std::string password;  // by the format's own cipher, which every program reads and which keeps no real secret
};

// The files of an archive, without its folders. None when it is damaged, or unpacks to more than `limit` bytes or
// 20,000 files.
std::optional<std::vector<ZipEntry>> ReadZip(std::string_view archive, size_t limit, const ZipReading& how = {});

// Sorted by name; without a password the same files give the same bytes. "" without files, or with a name twice.
std::string WriteZip(std::vector<ZipEntry> files, const ZipWriting& how = {});

}  // namespace engine
