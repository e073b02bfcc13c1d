// The kinds of action, and what their records hold under "param". ActionSystem makes them.
#pragma once
#include "app/actions/ActionSystem.h"
#include "engine/data/Record.h"

namespace navigation {
enum class MergeSceneType : int;
}

namespace app {

struct TypeDataOnly {
    std::string type;
    static void Describe(TypeBuilder<TypeDataOnly>& t);
};

template <class T>
struct ActionSystemData {
    std::string type;
    std::optional<T> param;
};

struct ANavigateData {
    std::string path;  // a tab, and a way inside it: "DISCOVERY/ARTIST/17"
    static void Describe(TypeBuilder<ANavigateData>& t);
};

struct APlaySongData {
    std::string songID;
    static void Describe(TypeBuilder<APlaySongData>& t);
};

struct APlaySongPreviewData {
    std::string songId;
    static void Describe(TypeBuilder<APlaySongPreviewData>& t);
};

struct AOpenUrlData {
    std::string url;
    static void Describe(TypeBuilder<AOpenUrlData>& t);
};

struct AOpenStoreData {};

// What all kinds do alike, whatever their data: number, placement, log, and that only the first answer counts.
class ActionCore : public IAction {
public:
    void Run(Callback<> onSuccess = {}, Callback<> onFail = {}) override;
    std::string GetDescription() override { return Description(); }
    void SetPlacement(std::string from) override { placement = std::move(from); }
    std::string GetID() const override { return id; }

protected:
    explicit ActionCore(std::string_view name) : name(name) {}
    virtual void Execute(Callback<> onSuccess, Callback<> onFail) = 0;
    virtual std::string Description() = 0;

    std::string placement;
    std::string id;

private:
    std::string_view name;  // of its class
};

template <class T>
class BaseAction : public ActionCore {
public:
    void InitData(const std::string& json) override {
        const auto record = ReadJson(json).value_or(Json());
        actionSystemData = {.type = record["type"].Text()};
        if (record["param"].IsObject()) actionSystemData.param = ReadRecord<T>(record["param"], {.exactNames = true});
        if (!Param()) Log::Error(Format("[AS] Cant serialize action data class: {0}", TypeName<T>()));
        id = ToText((*ActionSystem::actionCount)++);
    }

protected:
    using ActionCore::ActionCore;
    const std::optional<T>& Param() const { return actionSystemData.param; }

    ActionSystemData<T> actionSystemData;
};

// Opens the home on a tab and follows a path there, from any screen. It has no time limit.
class ANavigate : public BaseAction<ANavigateData> {
public:
    ANavigate() : BaseAction("ANavigate") {}
    bool CheckParam();  // whether the path begins with a tab

    // From the start of a navigation until two seconds after its end, in which popups should keep away.
    static inline Static<bool> isNavigating{false};

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
    std::string Description() override;

private:
    navigation::MergeSceneType startScene{};
    std::vector<std::string> paths;
    bool hasParse = false;
};

// Fails during a song.
class APlaySong : public BaseAction<APlaySongData> {
public:
    explicit APlaySong(std::string_view name = "APlaySong") : BaseAction(name) {}
    bool IsParamValid() const;

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
    std::string Description() override { return "ap"; }
};

// The song is the player's for good, also when it cannot be started now.
class APlaySongAndUnlock : public APlaySong {
public:
    APlaySongAndUnlock() : APlaySong("APlaySongAndUnlock") {}

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
};

// Always ends in onFail, also when the preview plays: the player has not been led anywhere.
class APlaySongPreview : public BaseAction<APlaySongPreviewData> {
public:
    APlaySongPreview() : BaseAction("APlaySongPreview") {}
    bool IsParamValid() const;  // by the song's id at the content service

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
    std::string Description() override { return "ap"; }
};

// Only pages of the web and of the store.
class AOpenURL : public BaseAction<AOpenUrlData> {
public:
    AOpenURL() : BaseAction("AOpenURL") {}

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
    std::string Description() override { return "web"; }
};

class AOpenStore : public BaseAction<AOpenStoreData> {
public:
    AOpenStore() : BaseAction("AOpenStore") {}
    static std::string STORE_URL();  // the game's own page

protected:
    void Execute(Callback<> onSuccess, Callback<> onFail) override;
    std::string Description() override { return "store"; }
};

}  // namespace app
