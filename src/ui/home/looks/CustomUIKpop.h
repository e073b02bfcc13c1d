// The pieces of the home's second look, which the flag CustomUIKpop switches on. They stand beside the usual ones.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace home {

// Its object stays only while the flag is as this says.
class CustomUIKpop : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<CustomUIKpop>& t);

private:
    bool _isEnabled = false;
};

// A tab button that looks the same whether it is current or not, and can always be tapped.
class BtnMenuKpop : public HomeTabButton {
public:
    void SetActive(bool) override {}

    void OnEnable() override;
    static void Describe(TypeBuilder<BtnMenuKpop>& t);
};

// Seen on the tab of the songs alone.
class CustomUITopBarKpop : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<CustomUITopBarKpop>& t);

private:
    float _delayTime = 0.1f;
};

class LevelUIKpop : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<LevelUIKpop>& t);

private:
    Ref<Label> _txtLevel, _txtExp;
};

// The song that is being loaded.
class SongInfoLoadingKpop : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<SongInfoLoadingKpop>& t);

private:
    Ref<Label> _songName, _authorName;
    Ref<navigation::LoadWebImage> _loadWebImage;
};

}  // namespace home
