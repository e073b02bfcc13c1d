/*
 * Plays a chart's events against the music's clock and shows the progress as text. Load gives each
 * event a time in seconds, MoveTo raises those that are due, and the panel notes tempo and
 * division from them, then writes its labels in the late frame, when the sequencer has already
 * moved.
 */
#include "themes/audio/MidiEventInfo.h"

#include "app/LogV2.h"
#include "engine/data/Files.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"

namespace themes {

void MidiSequencer::OnCreate() {
    if (chart.empty()) return;
    const auto file = ReadMidi(Files::Read(Files::Packaged(chart, {".mid"})).bytes);
    file ? Load(*file) : app::LogV2::LogError("There is no chart " + chart);
}

void MidiSequencer::Load(const MidiFile& file) {
    // At least 1, because the ticks are divided by it below.
    division = std::max(file.ticksPerQuarter, 1);
    events.clear();
    next = 0;
    time = noteCounter = 0;
    // Half a second a quarter, 120 beats a minute, is what MIDI assumes until a tempo event comes.
    double seconds = 0, quarter = 0.5;
    for (const auto& event : MergeTracks(file.tracks).events) {
        // The wait before a tempo event still counts at the old tempo, so the new one is taken
        // only after the event is stored. 480 ticks at division 240 and 0.5 s a quarter are 1 s.
        seconds += quarter * event.delta / division;
        events.emplace_back(seconds, event);
        if (event.Is(MidiMeta::Tempo)) quarter = event.MicrosecondsPerQuarter() / 1e6;
    }
}

void MidiSequencer::OnFrame() {
    if (const auto core = gameplay::GamePlayCore::Instance()) MoveTo(core->GetAudioTime() * core->CurrentScale());
}

void MidiSequencer::MoveTo(double seconds) {
    // Going back starts again from the first event, so listeners hear those up to the new time
    // once more.
    if (seconds < time) next = noteCounter = 0;
    time = std::clamp(seconds, 0.0, Length());
    for (; IsPlaying() && events[next].first <= time; ++next) {
        noteCounter += events[next].second.IsNoteOn();
        OnMidiEvent.Raise(events[next].second);
    }
}

void MidiSequencer::Describe(TypeBuilder<MidiSequencer>& t) {
    t.Base<Component>();
    t.Field<&MidiSequencer::chart>();
}
REGISTER_COMPONENT(MidiSequencer);

// --- the panel

void MidiEventInfo::OnCreate() { sequencer->OnMidiEvent.Add(this, &MidiEventInfo::OnMidiEvent); }

void MidiEventInfo::OnMidiEvent(const MidiEvent& event) {
    if (!IsActiveAndEnabled()) return;
    hasHeard = true;
    if (sequencer->IsPlaying()) {
        divisions = sequencer->Division();
        noteCounterMax = noteCounter;
    }
    if (!event.Is(MidiMeta::Tempo)) return;
    const int quarter = event.MicrosecondsPerQuarter();
    // 500000 microseconds a quarter give 120 beats a minute; a tempo of 0 would divide by zero.
    tempoText->SetText(std::to_string(quarter == 0 ? 0 : 60000000 / quarter));
}

void MidiEventInfo::OnLateFrame() {
    if (!hasHeard || !sequencer) return;
    const double time = sequencer->Time();
    // Without events the length is 0 and cannot be divided by.
    const int progress = sequencer->Length() > 0 ? static_cast<int>(time / sequencer->Length() * 100) : 0;
    const int hundredths = static_cast<int>(time * 100);
    noteCounter = sequencer->NoteCounter();
    timeText->SetText(Format("{0:00}:{1:00}.{2:00}", hundredths / 6000, hundredths / 100 % 60, hundredths % 100));
    noteCountMaxText->SetText(std::to_string(noteCounterMax));
    noteCountText->SetText(std::to_string(noteCounter));
    progressText->SetText(std::to_string(progress) + "%");
    divisionsText->SetText(std::to_string(divisions));
}

void MidiEventInfo::Describe(TypeBuilder<MidiEventInfo>& t) {
    using M = MidiEventInfo;
    t.Base<Component>();
    t.Fields<&M::sequencer, &M::noteCountText, &M::noteCountMaxText, &M::timeText, &M::tempoText, &M::divisionsText,
             &M::progressText>();
}
REGISTER_COMPONENT(MidiEventInfo);

}  // namespace themes
