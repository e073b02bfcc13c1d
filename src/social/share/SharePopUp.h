// Shows the picture of a share, on the root of the scene ShowImageShare. SocialPost opens it; when it goes, the picture
// is freed and the next share may begin.
#pragma once
#include "social/share/ShareRecords.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Image;
}

namespace social {

class SharePopUp : public navigation::SSController {
public:
    Ref<Image> picture;

    void ClosePopUpShare();

    void OnSet(const Value& data) override;
    void OnDisable() override;
    void OnKeyBack() override { ClosePopUpShare(); }
    static void Describe(TypeBuilder<SharePopUp>& t);

private:
    Shared<IResultShareRequest> response;
};

}  // namespace social
