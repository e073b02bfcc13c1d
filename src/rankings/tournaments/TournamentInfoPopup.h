// How a tournament works, and on its second tab what each of the first twenty ranks wins.
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "rankings/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace rankings {

class TournamentInfoPopup : public navigation::SVView {
public:
    void ChangeTab(int tab);  // 0 the rules, 1 the rewards

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<TournamentInfoPopup>& t);

private:
    Ref<ListRow> MakeRow(int index);

    std::vector<Ref<Button>> tabs;  // each with a label
    std::vector<Ref<SceneObject>> pages;
    Ref<Image> slideBar;
    Ref<ListView> table;
    Ref<RectTransform> bubble;
};

}  // namespace rankings
