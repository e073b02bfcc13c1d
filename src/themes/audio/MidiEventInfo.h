// For developers: a panel that tells how far a chart has been played, by the clock of the board's music.
#pragma once
#include "engine/data/Midi.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class Label;
}

namespace themes {

// Goes through a MIDI file and tells of each event when its time has come; when the clock goes back, from the start.
class MidiSequencer : public Component {
public:
    std::string chart;  // a packaged file, without its ending
    Event<const MidiEvent&> OnMidiEvent;

    void Load(const MidiFile& file);
    void MoveTo(double seconds);

    bool IsPlaying() const { return next < events.size(); }
    double Time() const { return time; }
    double Length() const { return events.empty() ? 0 : events.back().first; }
    int Division() const { return division; }  // ticks of a quarter note
    int NoteCounter() const { return noteCounter; }

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<MidiSequencer>& t);

private:
    std::vector<std::pair<double, MidiEvent>> events;  // with their times in seconds
    std::size_t next = 0;
    double time = 0;
    int division = 480;
    int noteCounter = 0;
};

class MidiEventInfo : public Component {
public:
    Ref<MidiSequencer> sequencer;
    Ref<Label> noteCountText, noteCountMaxText, timeText, tempoText, divisionsText, progressText;

    void OnMidiEvent(const MidiEvent& event);

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<MidiEventInfo>& t);

private:
    bool hasHeard = false;
    int noteCounter = 0, noteCounterMax = 0;
    int divisions = 480;
};

}  // namespace themes
