/*
 * Turns a music file into notes for the board and keeps them in a file, so that the same music
 * need not be analysed again. When there is no usable record, IGetNoteData decodes the music, lets
 * AudioInfo find the peaks and hands on their times; CreatePINoteData then adds lanes and types
 * and saves the result. Decoding and the search for peaks run on a worker, and results come
 * through callbacks. A failure goes to onError, and then nothing is saved.
 */
#include "songs/own/AudioNoteGenerator.h"

#include "app/Async.h"
#include "app/LogV2.h"
#include "assets/files/FileUtilities.h"
#include "config/GameConst.h"
#include "engine/base/Random.h"
#include "engine/data/Files.h"
#include "engine/sound/SoundFile.h"
#include "engine/task/Worker.h"
#include "songs/own/AudioInfo.h"

namespace songs {

using app::LogV2;
using assets::FileUtilities;

namespace {

using Generator = AudioNoteGenerator;

constexpr float shortestHold = 0.3f;  // seconds
// Counts the samples of all channels, enough for the longest song in stereo at 48 kHz. At twice
// that rate, half the length reaches the limit.
constexpr std::int64_t mostOwnSamples = std::int64_t(Generator::LongestSong) * 48000 * 2;

// `failure` means something only while `sound` is null.
struct Decoded {
    enum { Unread, NoSound, TooLong } failure = Unread;
    WaveformPointer sound;
};

// A small file can hold hours, so its length is asked before it is decoded.
Decoded Decode(std::string path) {
    const std::string_view scheme = config::GameConst::FILE_PATH;
    if (path.starts_with(scheme)) path.erase(0, scheme.size());
    const auto file = Files::Read(path);
    if (!file) return {Decoded::Unread, nullptr};
    if (ReadSoundLength(file.bytes) > Generator::LongestSong) return {Decoded::TooLong, nullptr};
    auto sound = ReadSound(file.bytes);
    // The length alone doesn't bound the memory: a high rate or many channels make a short song
    // large.
    if (sound && sound->Size() > mostOwnSamples) return {Decoded::TooLong, nullptr};
    // Also the way out when all went well; the caller looks at `sound` first.
    return {Decoded::NoSound, std::move(sound)};
}

std::string ClipInfoError(const std::string& path) { return "====> Get clip info error!\n" + path; }

// None when it is missing, or holds what the board can't play.
Shared<Generator::SaveNoteData> ReadNoteFile(const std::string& fileName) {
    // One bad note is enough to refuse the whole record, and the music is then analysed anew. A
    // time that is not a number is refused as well, since it fails both comparisons.
    const auto record = MakeShared<Generator::SaveNoteData>();
    const auto text = FileUtilities::LoadFile(fileName);
    if (!text || !ReadRecord(*text, *record) || record->data.empty() || record->bpm <= 0) return nullptr;
    const auto isSound = [](const Shared<Cantivo::NoteData>& note) {
        const auto isTime = [](float seconds) { return seconds >= 0 && seconds <= Generator::LongestSong; };
        return note && note->laneIndex >= 0 && note->laneIndex <= 3 && isTime(note->timeAppear) &&
               isTime(note->timeAppearScaleApplied) && isTime(note->duration) && isTime(note->durationScaleApplied) &&
               (note->type == Cantivo::NoteDataType::Single || note->type == Cantivo::NoteDataType::Multi);
    };
    return std::ranges::all_of(record->data, isSound) ? record : nullptr;
}

}  // namespace

void AudioNoteGenerator::SaveNoteData::Describe(TypeBuilder<SaveNoteData>& t) {
    t.Fields<&SaveNoteData::bpm, &SaveNoteData::duration, &SaveNoteData::data>();
}

// "music/my.song.mp3" gives "my.song": only the last dot counts. A name without a dot stays whole.
std::string AudioNoteGenerator::NameWithoutExtension(std::string_view path) {
    const auto name = path.substr(path.rfind('/') + 1);
    return std::string(name.substr(0, name.rfind('.')));
}

std::string AudioNoteGenerator::NoteFileOf(std::string_view path) { return NameWithoutExtension(path) + ".local"; }

// Makes sure that a note file exists, without reading it. True means that onComplete has already
// been called; false means that onStart has, and that onComplete or onError comes later.
bool AudioNoteGenerator::GetNoteData(const std::string& path, Callback<> onComplete, OnError onError,
                                     Callback<> onStart) {
    const auto fileName = NoteFileOf(path);
    if (!path.empty() && FileUtilities::IsFileExist(fileName)) {
        onComplete();
        return true;
    }
    onStart();
    const auto host = app::Async::Api();
    // Captures by value, because the routine goes on after this call has returned and its
    // arguments are gone.
    const auto keep = [=](const Asset<AudioClip>& clip, const std::vector<NoteData>& beats, int bpm) {
        CreatePINoteData(clip, beats, fileName, bpm);
        onComplete();
    };
    host->RunRoutine(NoteGenerator2::IGetNoteData(path, {host, keep}, onError));
    return false;
}

// Unlike the other overload it reads the stored record, sets currentNoteData and hands over the
// clip. A record that can't be used leads to the same analysis as none.
void AudioNoteGenerator::GetNoteData(const std::string& path, Callback<Asset<AudioClip>, NoteList, int> onComplete,
                                     OnError onError) {
    const auto fileName = NoteFileOf(path);
    const auto host = app::Async::Api();
    const auto analyse = [=] {
        const auto keep = [=](const Asset<AudioClip>& clip, const std::vector<NoteData>& beats, int bpm) {
            currentNoteData = CreatePINoteData(clip, beats, fileName, bpm);
            onComplete(clip, CurrentNoteData()->data, bpm);
        };
        host->RunRoutine(NoteGenerator2::IGetNoteData(path, {host, keep}, onError));
    };
    const auto record = ReadNoteFile(fileName);
    if (!record) return analyse();

    // Set before the clip is checked; if the lengths differ, the analysis replaces it once it is
    // done.
    currentNoteData = record;
    // With a stored duration of 180 s, a clip of 180.05 s keeps its notes, and one of 185 s is
    // analysed.
    const auto check = [=](const Asset<AudioClip>& clip) {
        // The player may have put other music into his file.
        if (!(std::abs(clip->Length() - record->duration) <= 0.1)) return analyse();
        onComplete(clip, record->data, record->bpm);
    };
    host->RunRoutine(ILoadAudioClip(path, {host, check}, onError));
}

Shared<AudioNoteGenerator::SaveNoteData> AudioNoteGenerator::CreatePINoteData(const Asset<AudioClip>& clip,
                                                                              const std::vector<NoteData>& beats,
                                                                              const std::string& fileName, int bpm) {
    const auto record = MakeShared<SaveNoteData>();
    record->bpm = bpm;
    record->duration = float(clip->Length());
    for (const auto& beat : beats) {
        const auto note = MakeShared<Cantivo::NoteData>();
        // Equals the note's place in the list, as it is taken before the note is added.
        note->nodeID = note->noteOrder = int(record->data.size());
        note->timeAppear = note->timeAppearScaleApplied = beat.timeAppear;
        note->duration = note->durationScaleApplied = beat.duration;
        note->indexTrack = 1;
        // Drawn anew on each analysis; only the saved file brings back the same lanes.
        // ReadNoteFile takes none but 0 to 3.
        note->laneIndex = Random::Int(0, 4);
        // At 120 BPM a lone window lasts 0.25 s and gives a Single; merged with the next it lasts
        // 0.5 s and gives a Multi.
        note->type = beat.duration >= shortestHold ? Cantivo::NoteDataType::Multi : Cantivo::NoteDataType::Single;
        record->data.push_back(note);
    }
    auto json = ToJson(ValueTypeOf<SaveNoteData>(), record.Get());
    // Removed from the text alone; the notes of the returned record stay as they are.
    for (auto& note : json.Edit("data").EditItems()) note.Remove("dataDic");
    FileUtilities::SaveFile(json.Write(), fileName);
    return record;
}

// Calls exactly one of the two callbacks, once the worker has finished.
Routine AudioNoteGenerator::ILoadAudioClip(std::string path, Callback<Asset<AudioClip>> onComplete, OnError onError) {
    const auto decoded = co_await OnWorker([path] { return Decode(path); });
    if (decoded.sound) co_return onComplete(Asset<AudioClip>(new AudioClip(decoded.sound)));
    switch (decoded.failure) {
        case Decoded::Unread:
            LogV2::LogError("====> Get audio clip error!\n" + path);
            co_return onError("Get audio clip error!");
        case Decoded::NoSound:
            LogV2::LogError("====> Clip is null!");
            co_return onError("====> Clip is null!");
        case Decoded::TooLong:
            co_return onError(ClipInfoError(path));
    }
}

Routine NoteGenerator2::IGetNoteData(std::string path, OnComplete onComplete, AudioNoteGenerator::OnError onError) {
    co_await Seconds(1);
    Tracked loading;
    Asset<AudioClip> clip;
    co_await Generator::ILoadAudioClip(path, {&loading, [&clip](Asset<AudioClip> music) { clip = std::move(music); }},
                                       onError);
    // ILoadAudioClip has already told onError, so a second call here would report one failure
    // twice.
    if (!clip) co_return;
    if (clip->Length() < Generator::ShortestSong) co_return onError(ClipInfoError(path));

    AudioInfo info;
    co_await info.Create(path, clip);
    // The worker gets a copy, because GeneratePeaks writes to the record it runs on. What it
    // writes there is dropped; the BPM used below was set by Create.
    const auto peaks =
        co_await OnWorker([info]() mutable { return info.GeneratePeaks(*info.Data, info.Channels, true); });
    // So it is for music without a tempo, and for silence.
    if (peaks.empty()) co_return onError("====> Init audio info error!\n" + path);

    std::vector<Generator::NoteData> notes;
    // A note begins with its peak and lasts until the end of the last window merged into it.
    for (const auto& peak : peaks)
        notes.push_back({.duration = float(peak.GetDuration()), .timeAppear = float(peak.begin.timeAppear)});
    onComplete(clip, std::move(notes), info.BPM);
}

}  // namespace songs
