// ZIP archives that come from servers and tools, with or without a password. Nothing is ever written outside the folder
// that was named, and an archive that would unpack to more than MostBytes is refused.
#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace navigation {

class zipit {
public:
    static constexpr std::size_t MostBytes = 256 << 20;

    struct Error : std::runtime_error {
        using runtime_error::runtime_error;
    };

    enum class ResExtractType { Error = 0, File = 1, Directory = 2 };
    struct ExtractInfo {
        ResExtractType resultType = ResExtractType::Error;
        std::vector<std::string> Directorys;
        std::vector<std::string> Files;

        std::optional<std::string> GetFileExtractPath() const {
            return Files.empty() ? std::nullopt : std::optional(Files.front());
        }
    };

    // These throw Error.
    static std::string UnZip(std::string_view bytes);  // the archive's first file
    // Writes the first file, under its own name, into this folder of the saves.
    static void UnZip(const std::string& source, const std::string& destination);
    static void Zip(const std::string& source, const std::string& destination);
    // All files below the folder; the password may be "".
    static void CreateSample(const std::string& outPath, const std::string& password, const std::string& folder);

    // All files; none when one of them is refused. A failure is logged.
    static bool ExtractZipFileAndSave(std::string_view bytes, const std::string& password,
                                      const std::string& outFolder);
};

}  // namespace navigation
