// A small record in an enciphered file of its own: the wallet, the level, the action log.
//
//     auto wallet = LoadSaved<CurrencySaveData>("CurrencyServiceSave");
//     WriteSaved(wallet, "CurrencyServiceSave");
//
// It goes the way of all saves (Saves.h): together with whatever else changes in the same frame.
#pragma once
#include "engine/data/Record.h"
#include "player/Room.h"

namespace player {

// Hands the text of the file, then that of its copy, to `read`, until that answers true.
bool ReadSavedText(const std::string& fileName, const std::function<bool(const std::string&)>& read);
void WriteSavedText(std::string text, const std::string& fileName, bool isEnciphered = true);

template <class T>
T LoadSaved(const std::string& fileName) {
    T record;
    ReadSavedText(fileName, [&](const std::string& text) { return ReadRecord(text, record, {.allOrNothing = true}); });
    return record;
}

template <class T>
void WriteSaved(const T& record, const std::string& fileName) {
    WriteSavedText(WriteRecord(record), fileName);
}

}  // namespace player
