// Three overrides for testers, and the panel's screen where they set them: another bundle server, from the next start
// on; one theme for every song; a song list from a sheet, for this run.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace devtools {

class TestAssetBundle : public Component {
public:
    static constexpr auto PREF_TEST_ASSETBUNDLE_URL = "PREF_TEST_ASSETBUNDLE_URL",
                          PREF_PRODUCTION_ASSETBUNDLE_URL = "PREF_PRODUCTION_ASSETBUNDLE_URL",
                          PREF_OVERRIDE_THEME = "PREF_OVERRIDE_THEME",
                          PREF_TEST_SONGLIST_URL = "PREF_TEST_SONGLIST_URL",
                          PREF_PRODUCTION_SONGLIST_URL = "PREF_PRODUCTION_SONGLIST_URL";
    static constexpr auto DEFAULT_TEST_SONGLIST_URL = "https://sheets.invalid/songs/edit?usp=sharing";

    // ---- what the game asks; blank is no override

    static std::string GetAppliedAssetBundleURL();
    static std::string GetOverrideTheme();
    static std::string GetTestSonglistUrl();
    // The first one is kept, as the way back.
    static void StoreProductionAssetBundleURL(const std::string& url);
    static void StoreProductionSonglistUrl(const std::string& url);

    // ---- the screen

    Ref<InputField> assetBundleUrl, theme, songlist;
    Ref<Label> message;

    void CopyAssetBundleUrl();
    void ClearAssetBundleUrl();
    void FillDevelopment();
    void FillQC();
    void FillProduction();
    void ApplyAssetBundleUrl();  // and quits

    void CopyTheme();
    void ClearTheme();
    void ApplyTheme();

    void CopySonglistUrl();
    void ClearSonglistUrl();
    void FillProductionSonglist();
    void FillDefaultSonglist();
    void ApplySonglist();

    void Close() { Object()->SetActive(false); }

    void OnEnable() override;
    static void Describe(TypeBuilder<TestAssetBundle>& t);

private:
    void Fill(const Ref<InputField>& field, const std::string& text, const char* told);
    void Copy(const Ref<InputField>& field, const char* told);
    Routine LoadSheet(std::string url);
    void OnSonglistLoaded(const std::string& url);
};

}  // namespace devtools
