// What a song table from a server must have before it becomes the catalogue: enough songs, and in the first of them all
// that it takes to play them. What the game is packaged with is trusted.
#pragma once
#include "app/kit/Validator.h"
#include "songs/catalogue/ConfigSongData.h"

namespace songs {

using CatalogueValidator = app::kit::Validator<Shared<ConfigSongData>>;
using SongValidator = app::kit::Validator<Shared<ConfigSongDataItem>>;

struct SongListValidatorConfig {
    static constexpr int MinLength = 5;
    static constexpr int DataValidateLength = 10;
};

class SongListLengthValidator : public CatalogueValidator {
public:
    explicit SongListLengthValidator(int minLength) : _minLength(minLength) {}

protected:
    app::kit::ValidationResult DoValidate(const Shared<ConfigSongData>& songs) override;

private:
    int _minLength;
};

// Asks another one about each of the first songs.
class SongListDataValidator : public CatalogueValidator {
public:
    SongListDataValidator(Shared<SongValidator> innerValidator, int validateLength)
        : _innerValidator(std::move(innerValidator)), _validateLength(validateLength) {}

protected:
    app::kit::ValidationResult DoValidate(const Shared<ConfigSongData>& songs) override;

private:
    Shared<SongValidator> _innerValidator;
    int _validateLength;
};

class SongItemValidator : public SongValidator {
protected:
    app::kit::ValidationResult DoValidate(const Shared<ConfigSongDataItem>& song) override;
};

// All of them in their order, and the event that tells analytics of a bad table.
class SongListValidationManager {
public:
    static constexpr const char* EVENT_ON_FAIL_VALIDATION = "song_list_validation_failed";

    explicit SongListValidationManager(std::string cachedSongListUrl);
    Shared<CatalogueValidator> BuildValidator() const;
    void LogOnValidationFailed(const app::kit::ValidationResult& result) const;

private:
    std::string _cacheSongListUrl;
};

}  // namespace songs
