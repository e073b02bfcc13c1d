// Turns a run, a place on a board or a duel into a picture to show around. The share service draws it:
//
//     auto request = ShareDataRepones::Of(TYPESCENESHARE::rankUp);
//     request.rawDataUser = {me, overtaken};
//     if (SocialPost::Instance()->CheckNetwork()) SocialPost::Instance()->ShareScreenshot(request);
//
// The picture appears in SharePopUp, or in the profile screen while that is open, and the system's sheet then takes it
// to others; whatever goes wrong ends in a message. One share at a time: it lasts until its picture is closed or
// another screen comes, and answers to an earlier one are dropped.
#pragma once
#include "app/Singletons.h"
#include "social/share/ShareRecords.h"

namespace social {

class SocialPost : public app::MonoSingleton<SocialPost> {
public:
    void ShareScreenshot(const ShareDataRepones& request);
    // Ends the share and tells the player why. Without an action the button closes the message, whether that is a scene
    // or a view; an action must close the scene itself.
    void ShowpopUpResultShare(const std::string& message, Callback<> onConfirm = {});
    bool CheckNetwork();  // false, with the message, when the device has none
    void EndProgress();
    // For whoever has shown the picture: frees it and ends the share.
    void Release(IResultShareRequest& shown);
    bool IsBusy() const { return isBusy; }

    static std::string ParseNameUserToShare(std::string_view name);
    static void EventCallShare(TYPESCENESHARE kind, bool isShared = false);
    static std::string ParseDatatoJson(const ShareDataRepones& request);
    static std::optional<IResultShareRequest> DeserializeShare(const std::string& text);

    void OnCreate() override;
    static void Describe(TypeBuilder<SocialPost>& t);

private:
    Routine RequestURLShare(std::string json, int share);
    void GetImageInServer(const IResultShareRequest& response, int share);
    void OnImage(IResultShareRequest response, int share);
    Routine OfferToOthers(Shared<IResultShareRequest> shown);
    void Fail(int share, const char* textKey);
    void StopWaiting();
    bool IsCurrent(int share) const { return isBusy && share == shareCount; }

    bool isBusy = false;
    bool isWaiting = false;  // behind the loading overlay
    int shareCount = 0;
    std::string currentUrl;
};

}  // namespace social
