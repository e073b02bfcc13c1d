/*
 * Reads and writes the text of a record, enciphered or plain, through the shared saves.
 */
#include "player/SavedRecord.h"

#include "assets/files/FileUtilities.h"
#include "engine/data/Saves.h"

namespace player {

using assets::FileUtilities;

bool ReadSavedText(const std::string& fileName, const std::function<bool(const std::string&)>& read) {
    return Saves::Load(Files::Persistent(fileName), [&](const std::string& text) {
        // A leading brace marks plain JSON, so files written with isEnciphered off load without a
        // setting.
        return read(text.starts_with('{') ? text : FileUtilities::DecodeData(text));
    });
}

void WriteSavedText(std::string text, const std::string& fileName, bool isEnciphered) {
    // The lambda owns the text, as it may run after this call returns.
    Saves::Put(Files::Persistent(fileName), [text = std::move(text), isEnciphered] {
        return isEnciphered ? FileUtilities::EncodeData(text) : text;
    });
}

}  // namespace player
