// The cards of the suggested songs below a result. What they are, and what stands above them, is up to the scope's
// IResultSongListController.
#pragma once
#include "engine/scene/Container.h"
#include "results/IResultSongListController.h"

namespace results {

class ResultSongContainer : public Component, public IResultSongContainer {
public:
    void Fill();             // once the run is booked
    Task<> PlayAnimation();  // once its numbers have counted

    Ref<RectTransform> EventProgressContainer() override { return eventProgress; }
    Ref<RectTransform> Header() override { return header; }
    static void Describe(TypeBuilder<ResultSongContainer>& t);

private:
    Ref<SceneObject> card;                     // the template
    Ref<RectTransform> eventProgress, header;  // inactive until somebody puts something there
    Ref<IResultSongListController> _controller;
    Ref<Container> _resolver;
};

}  // namespace results
