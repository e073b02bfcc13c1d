// A page of the panel for a tool that must go on working when the page has gone. The tool is made at the first showing
// and stays below the panel's object; its child "Screen", a copy of developer/kept_screen, is seen while this page is.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace devtools {

class KeptPage : public Component {
public:
    std::string tool;  // the path of its template

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<KeptPage>& t);

private:
    Ref<SceneObject> screen;
    static inline Static<Ref<KeptPage>> newest;
};

}  // namespace devtools
