// Tables of song parameters that take the place of those which the content service gives, as CSV or as JSON.
// A reader takes what it can: rows without an id are passed over, and of two rows with one id the later counts.
#pragma once
#include "content/SongData.h"

namespace content {

class ISongReader {
public:
    virtual ~ISongReader() = default;

    int ContentSize() const { return _size; }  // in characters
    const std::string& ContentHash() const { return _hash; }
    float ReadTime() const { return _readTime; }  // seconds
    int SongCount() const { return int(_paramsById.size()); }
    const std::vector<std::string>& GetLykSongIds() const { return _lykIds; }      // as read, repeated ones too
    const std::vector<SongParam>* GetSongParams(const std::string& songId) const;  // null without a row

protected:
    bool Add(const std::string& songId, std::vector<SongParam> parameters);  // false when it replaces a row
    void HasRead(std::string_view text, double startTime);

private:
    std::vector<std::string> _lykIds;
    std::map<std::string, std::vector<SongParam>> _paramsById;
    float _readTime = 0;
    int _size = 0;
    std::string _hash;
};

// A header line names the parameters; one of its columns holds the songs' ids.
class SongReaderCSV : public ISongReader {
public:
    enum class Delimiter { AutoDetect = 0, Comma = 1, Tab = 2 };

    // Every delimiter but Comma is a tab.
    static Shared<SongReaderCSV> ReadFromText(std::string_view content, Delimiter delimiter, std::string_view idHeader);
    static char Separator(Delimiter delimiter) { return delimiter == Delimiter::Comma ? ',' : '\t'; }

    static Delimiter GetDelimiter(const std::vector<std::string>& lines);
    static std::string FindLykIdHeader(const std::vector<std::string>& cells);  // "" when there is none
    static bool HasLykIdHeader(const std::vector<std::string>& cells, std::string_view name);

private:
    void Read(std::string_view content, char separator, std::string_view idHeader);
};
void Describe(EnumBuilder<SongReaderCSV::Delimiter>& e);

// Reads a SongParamConfig.
class SongReaderJSON : public ISongReader {
public:
    static Shared<SongReaderJSON> ReadFromJson(std::string_view json);
};

}  // namespace content
