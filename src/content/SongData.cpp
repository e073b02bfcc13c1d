/*
 * Lists the fields of the song records for the type system, through which answers of the service
 * are read into them. Records nest, so a song is filled with the help of the lists of its artists,
 * names, parameters and files. A new member has to be added to its list here as well as to the
 * struct.
 */
#include "content/SongData.h"

namespace content {

void SongParam::Describe(TypeBuilder<SongParam>& t) { t.Fields<&SongParam::key, &SongParam::value>(); }

void Content::Describe(TypeBuilder<Content>& t) {
    using S = Content;
    t.Fields<&S::id, &S::name, &S::content_url, &S::file_type, &S::content_type, &S::slot_id>();
}

void ArtistContent::Describe(TypeBuilder<ArtistContent>& t) {
    using S = ArtistContent;
    t.Fields<&S::id, &S::content_url, &S::file_type, &S::content_type, &S::slot_id>();
}

void Artist::Describe(TypeBuilder<Artist>& t) {
    using S = Artist;
    t.Fields<&S::id, &S::name, &S::romanized_name, &S::spotifyPopularity, &S::genres, &S::contents>();
}

void SongName::Describe(TypeBuilder<SongName>& t) { t.Fields<&SongName::name, &SongName::romanized_name>(); }

void SongData::Describe(TypeBuilder<SongData>& t) {
    using S = SongData;
    // Both artist and artists are listed, as they are separate members of the record.
    t.Fields<&S::artist, &S::artists, &S::song_name, &S::bit_rates, &S::speed, &S::duration, &S::file_type, &S::id,
             &S::name, &S::thumbnail_url, &S::version, &S::length, &S::genres, &S::disable_offline_cache,
             &S::song_params, &S::contents>();
}

void ParamConfig::Describe(TypeBuilder<ParamConfig>& t) { t.Fields<&ParamConfig::id, &ParamConfig::song_params>(); }

void SongParamConfig::Describe(TypeBuilder<SongParamConfig>& t) { t.Field<&SongParamConfig::configs>(); }

}  // namespace content
