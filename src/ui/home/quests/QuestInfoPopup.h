// Explains missions: when they are first seen, and on request.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class QuestInfoPopup : public navigation::SVView {
public:
    static void Show();
    static void Describe(TypeBuilder<QuestInfoPopup>& t) { t.Base<SVView>(); }
};

}  // namespace home
