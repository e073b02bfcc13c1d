/*
 * Shapes a chart in one walk: each note is tried in turn as a chord over all lanes, a row of
 * repeats, the head of a slide, an accompaniment and an accent. NoteShaping does the work and
 * keeps the state, while the order of the steps is set here. Init must come before IsLaneForced,
 * which looks up the ticks gathered there.
 */
#include "songs/charts/MidiParserDefault.h"

#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"
#include "songs/charts/NoteShaping.h"

namespace songs {

using enum Cantivo::NoteDataType;

void MidiParserDefault::Init(const MidiTrack* mainTrack, const MidiTrack* supportTrack, const MidiTrack* relationTrack,
                             const MidiTrack* motifTrack) {
    AMidiParser::Init(mainTrack, supportTrack, relationTrack, motifTrack);
    motifTicks.clear();
    if (!motifTrack) return;
    for (const auto& event : motifTrack->events)
        if (event.IsNoteOn()) motifTicks.push_back(int(event.tick));
}

// The binary search needs ascending ticks, so the motif events must come in that order.
bool MidiParserDefault::IsLaneForced(int tick) const {
    return rules.forceMotif || (rules.intensity && std::ranges::binary_search(motifTicks, tick));
}

void MidiParserDefault::GenerateGameModeME(NoteList& list) {
    NoteShaping notes(list, rules);
    for (int at = 0, last = 0; at < notes.Count(); at = last + 1) {
        last = at;
        if (notes.Skip(at)) continue;
        // The chord takes in the three places behind it: from place 4 the walk goes on at 8 or
        // later.
        if (notes.TryMergeAllLaneStrongNote(at)) last += 3;
        if (notes.MergeRepeats(at, last)) continue;

        int end = NoteShaping::End(notes[at]);
        if (notes[at].type == Multi) {
            const auto run = notes.FindRun(at, last, end, 0);
            if (!run.empty() && !rules.sliderTile) {
                notes.SplitRun(at, run);
                continue;
            }
            if (!run.empty()) notes.CombineSegmentNote(at, run, Slide, false);
        }
        // By now end is that of the whole slide, as FindRun has moved it on.
        if (notes.MeetCompanions(at, end)) continue;
        notes.GenerateDoubleTile(at);
        notes.Leave(at);
    }
    list = notes.Finish();
}

void MidiParserDefault::CheckTutorials(NoteList& notes) {
    QueueTutorials(notes, {{1, {Slide}}, {2, {Companion_Tile}}, {3, {Big_Tile}}});
    const auto session = player::GlobalService::Instance();
    if (!session->music_tut_list.empty()) session->music_tut = session->music_tut_list.back();

    // Serves both as the number of the tutorial and as its bit in the setting.
    constexpr int Companions = 2;
    const bool hasCompanions = std::ranges::any_of(notes, [](const auto& note) { return note->inCompanionPhase; });
    if (hasCompanions && !(Settings::GetInt(config::GameConst::MUSIC_TUT) & Companions))
        session->music_tut = Companions;
}

}  // namespace songs
