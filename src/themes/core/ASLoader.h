// Fetches a template from the game's store of assets, by a name in the folder of its kind.
//
//     loader = MakeShared<ChorusASLoader>();
//     loader->OnLoaded({this, &Board::ShowChorus}).OnError({this, &Board::ShowPlain}).StartLoad("waves");
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/LoadingStatus.h"
#include "themes/Room.h"

namespace themes {

class ASLoader : public Tracked {
public:
    ASLoader& OnError(Callback<std::string> callback);
    ASLoader& OnLoaded(Callback<Asset<Template>> callback);
    ASLoader& OnProgress(Callback<float> callback);
    void StartLoad(const std::string& id);

    std::string GenerateLink(const std::string& name) const { return _prefix + "/" + name; }
    gameplay::LoadingStatus State() const { return _state; }

protected:
    explicit ASLoader(std::string prefix) : _prefix(std::move(prefix)) {}

private:
    void Complete(const Asset<Template>& loaded);
    void Fail(const std::string& message);
    void Report(float progress) { _onProgress(progress); }

    gameplay::LoadingStatus _state = gameplay::LoadingStatus::Idle;
    std::string _prefix;
    Callback<std::string> _onError;
    Callback<Asset<Template>> _onLoaded;
    Callback<float> _onProgress;
};

class ChorusASLoader : public ASLoader {
public:
    ChorusASLoader() : ASLoader("chorus") {}
};

}  // namespace themes
