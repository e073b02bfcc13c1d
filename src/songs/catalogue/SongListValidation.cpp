/*
 * Checks a song table for its length and then for the content of its first songs, which
 * SongItemValidator judges one by one. A result that fails because of a song carries that song as
 * its context, and LogOnValidationFailed reads it from there to name the song in the analytics
 * event.
 */
#include "songs/catalogue/SongListValidation.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"

namespace songs {

using app::kit::ValidationResult;

ValidationResult SongListLengthValidator::DoValidate(const Shared<ConfigSongData>& songs) {
    // A null table fails like one that is too short.
    if (songs && songs->Count() >= _minLength) return ValidationResult::Success();
    return ValidationResult::Fail(Format("Song list must contain at least {0} songs.", _minLength));
}

ValidationResult SongListDataValidator::DoValidate(const Shared<ConfigSongData>& songs) {
    // A shorter table is checked to its end: with a limit of 10 and 7 songs, i runs from 0 to 6.
    // The table must not be null here, which is why the length check stands first in the chain.
    for (int i = 0; i < std::min(_validateLength, songs->Count()); ++i) {
        const auto& song = songs->records[i];
        if (const auto result = _innerValidator->Validate(song); !result.IsValid)
            return ValidationResult::Fail("Invalid song data: " + result.ErrorMessage, song);
    }
    return ValidationResult::Success();
}

ValidationResult SongItemValidator::DoValidate(const Shared<ConfigSongDataItem>& song) {
    // The first problem in this order is the one reported. The null test has to lead, as the
    // others read from the song.
    const char* problem = !song                         ? "Song item cannot be null."
                          : song->id < 1                ? "Song ID must be greater than zero."
                          : song->GetMidiUrl().empty()  ? "Song Midi URL cannot be empty."
                          : song->GetAudioUrl().empty() ? "Song audio URL cannot be empty."
                          : song->difficulty.empty()    ? "Song difficulty cannot be empty."
                                                        : nullptr;
    // No problem means a null pointer, which makes the result valid with an empty message.
    return {!problem, problem ? problem : "", song};
}

SongListValidationManager::SongListValidationManager(std::string cachedSongListUrl)
    : _cacheSongListUrl(std::move(cachedSongListUrl)) {
    analytics::MyFireBaseAnalytic::Whitelist->insert(EVENT_ON_FAIL_VALIDATION);
}

Shared<CatalogueValidator> SongListValidationManager::BuildValidator() const {
    using Config = SongListValidatorConfig;
    return app::kit::ValidatorExtensions::BuildChain<Shared<ConfigSongData>>(
        {MakeShared<SongListLengthValidator>(Config::MinLength),
         MakeShared<SongListDataValidator>(MakeShared<SongItemValidator>(), Config::DataValidateLength)});
}

void SongListValidationManager::LogOnValidationFailed(const ValidationResult& result) const {
    analytics::AnalyticsHelper::Parameters parameters = {{"url_error", _cacheSongListUrl},
                                                         {"reason", result.ErrorMessage}};
    // A failure of the length check has no song, and the event then tells just the link and the
    // reason.
    if (const auto song = result.Context.Get<Shared<ConfigSongDataItem>>()) {
        parameters.Set("song_id", song->IdToString());
        parameters.Set("song_name", song->songName);
    }
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(EVENT_ON_FAIL_VALIDATION, parameters);
}

}  // namespace songs
