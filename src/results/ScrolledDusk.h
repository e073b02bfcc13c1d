// Comes over the top of a page as it is scrolled up, so that what stays there can be read. At rest nothing is seen of
// it.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace results {
using namespace engine;

class ScrolledDusk : public Component {
public:
    Ref<ScrollView> page;
    Ref<Image> dusk;
    float way = 150;  // units of scrolling after which it is whole

    void OnCreate() override;
    static void Describe(TypeBuilder<ScrolledDusk>& t);

private:
    void Place();
};

}  // namespace results
