// A small record in an enciphered file of its own: the wallet, the level, the action log.
//
//     auto wallet = LoadSaved<CurrencySaveData>("CurrencyServiceSave");
//     if (!WriteSaved(wallet, "CurrencyServiceSave")) ...
//
// Each save leaves a second copy beside the file. A file that cannot be read is set aside, and that copy counts;
// without either the record is a new one.
#pragma once
#include "engine/data/Record.h"
#include "player/Room.h"

namespace player {

// Hands the text of the file, then that of its copy, to `read`, until that answers true.
void ReadSavedText(const std::string& fileName, const std::function<bool(const std::string&)>& read);
// True once the disk has it. What it has no room for is tried again every 20 seconds, until it is there or the file is
// written anew.
bool WriteSavedText(std::string_view text, const std::string& fileName);
// That and the profile, as soon as one of them finds room: coins and what they are for come back together.
void WriteUnwritten();

template <class T>
T LoadSaved(const std::string& fileName) {
    T record;
    ReadSavedText(fileName, [&](const std::string& text) { return ReadRecord(text, record, {.allOrNothing = true}); });
    return record;
}

template <class T>
bool WriteSaved(const T& record, const std::string& fileName) {
    return WriteSavedText(WriteRecord(record), fileName);
}

}  // namespace player
