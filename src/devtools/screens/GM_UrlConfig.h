#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

class GM_UrlItemView : public Component {
public:
    Ref<Label> txtTitle;
    Ref<InputField> ipUrl;

    void set(const std::string& title, const std::string& url);
    void Open();  // in the browser; only web addresses

    static void Describe(TypeBuilder<GM_UrlItemView>& t);
};

// From where each table was last loaded, as its loader has noted it.
class GM_UrlConfig : public Component {
public:
    Ref<GM_UrlItemView> gameConfig, songConfig, songpackConfig, levelConfig, gachaConfig, questConfig;
    Ref<Label> countryCodeText;

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_UrlConfig>& t);
};

}  // namespace devtools
