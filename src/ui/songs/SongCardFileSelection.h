// For testers of content, on a song card: which of the files that the content service has for the song is played next.
// A card carries two, the first for the level and the second for the music.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "ui/songs/Room.h"
#include "ui/songs/SongCardUGUI.h"

namespace content {
struct Content;
}

namespace songcards {

enum class FileType { AUDIO = 0, LEVEL_DESIGN = 1, OTHERS = 2 };
void Describe(EnumBuilder<FileType>& e);

class SongCardFileSelection : public Component {
public:
    void OnBtnSelectClicked();
    void Offer(const std::vector<content::Content>& files);  // those that are of this kind
    void OnDropdownOpen();
    std::string GetContentId(int index) const;  // "" where there is none
    std::string ChosenContentId() const { return GetContentId(dropdown->Value()); }
    static FileType GetFileType(std::string_view name);

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<SongCardFileSelection>& t);

private:
    FileType fileType = FileType::AUDIO;
    Ref<SongCardUGUI> songCard;
    Ref<Button> btnSelect;
    Ref<Dropdown> dropdown;
    std::vector<std::string> _contents;  // their ids, as the drop-down lists them
    std::string _slotId;
};

}  // namespace songcards
