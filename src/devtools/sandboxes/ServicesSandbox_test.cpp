/*
 * Takes the sandbox popup through one whole use: it opens the popup, types an address, clicks the
 * button, and checks both the shown answer and the request that the test server received. Going
 * back must then close the popup.
 */
#include "devtools/sandboxes/ServicesSandbox.h"

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"

namespace devtools {
namespace {

TEST(ServicesSandboxPopup, AButtonTakesWhatIsTypedAndShowsItsAnswer) {
    standin::StandInForTests servers;
    app::Phone phone;
    phone.isDrawing = std::getenv("LOOK") != nullptr;
    phone.KnowTheGame();
    phone.TurnOn();
    ASSERT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    phone.app->RunSeconds(1);
    ServicesSandbox::Open();
    phone.app->RunSeconds(1);
    const auto popup = Scenes::FindFirst<ServicesSandbox>();
    ASSERT_TRUE(popup);

    popup->field->SetText("https://geolocation.invalid/ip?typed=1");
    const auto title = phone.Find("Servers: ask the typed address");
    ASSERT_TRUE(title);
    // What is found is the label; the button is on its parent, as Init looks for the label among
    // the button's children.
    title->Object()->Parent()->GetComponent<Button>()->Click();
    phone.app->RunSeconds(0.5);
    EXPECT_THAT(popup->answer->Text(), testing::HasSubstr("countryCode"));
    // The default address has no such query, so this proves that the typed one was asked.
    EXPECT_EQ(servers.Calls("geolocation").back().Query("typed"), "1");
    if (phone.isDrawing) phone.app->WritePicture(std::getenv("LOOK") + std::string("/services-sandbox.png"));

    phone.app->Back();
    phone.app->RunSeconds(1);
    EXPECT_FALSE(phone.Find("Services"));
}

}  // namespace
}  // namespace devtools
