// Tells that a song found no room on the disk. Closing it leads out of the song.
#pragma once
#include "ui/navigation/SSController.h"

namespace navigation {

class NoticeStoragePopUp : public SSController {
public:
    void OKTap();

    void OnEnableFS() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<NoticeStoragePopUp>& t);
};

}  // namespace navigation
