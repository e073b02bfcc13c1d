// A row for each column of the table of texts. A tap chooses that language for good.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class ChooseLanguagePopUp : public navigation::SVView {
public:
    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<ChooseLanguagePopUp>& t);

private:
    void Choose(const std::string& language);

    Ref<SceneObject> row;  // inactive; it is copied
    std::vector<Ref<SceneObject>> rows;
};

}  // namespace home
