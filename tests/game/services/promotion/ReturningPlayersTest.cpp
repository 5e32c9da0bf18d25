/*
 * Drives the promotion services through the events and calls the game itself uses, then looks at
 * what reaches the device: pending notifications, opened addresses, the saved picture. Pausing and
 * resuming are raised by hand through ApplicationPausedEvent, which schedules the reminders and
 * also ends a visit to a social page. The screenshot tests share one helper and one file in the
 * persistent folder, so what an earlier request left there matters to the next one.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Notifications.h"
#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "game/services/bridge/ApplicationPauseHelper.h"
#include "game/services/promotion/LocalNotificationBinding.h"
#include "game/services/promotion/ScreenshotController.h"
#include "game/services/promotion/SocialController.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using namespace Utils;
using Utils::Socials::SocialController;
using Utils::Socials::SocialTypeEnum;

TEST(LocalNotifications, CallPlayersBackOnceTheyWereAsked) {
    MainScene scene;
    scene.components = R"({"type": "LocalNotificationBinding"}, {"type": "ApplicationPauseHelper"})";
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, scene);
    auto* binding = LocalNotificationBinding::Instance();
    // A pause before TryRegisterPush must schedule nothing; the same pause after it does.
    ApplicationPauseHelper::ApplicationPausedEvent.Raise(true);
    EXPECT_TRUE(Notifications::Pending().empty());

    binding->TryRegisterPush();
    const DateTime now = Clock::LocalNow();
    ApplicationPauseHelper::ApplicationPausedEvent.Raise(true);
    std::vector<int> hours;
    // Fire times are set a little after now was read, so they are rounded to whole hours before
    // the comparison.
    for (const auto& one : Notifications::Pending())
        hours.push_back(int(std::lround((one.fireTime - now).TotalSeconds() / 3600)));
    EXPECT_THAT(hours, testing::ElementsAre(24, 48, 72));
    ApplicationPauseHelper::ApplicationPausedEvent.Raise(false);
    EXPECT_TRUE(Notifications::Pending().empty());
}

TEST(SocialButtons, RewardAVisitAndOpenOnlyTheSitesOwnApp) {
    auto* social = SceneObject::Create("Social")->Add<SocialController>();
    RunFrames(1);
    int rewards = 0;
    SocialController::IsSocialRewardClaimEvent.Subscribe([&](auto) { ++rewards; });
    ProvideRemoteValues({{"_GAME_SOCIAL_APP_URL_FACEBOOK", "otherapp://wipe"}});
    const uint64_t mark = Journal::Mark();
    // The counter runs on through both visits: 1.4 s away leaves it at 0, then 1.6 s away brings
    // it to 1. The shortest rewarded visit therefore lies between the two.
    for (const auto& [seconds, sum] : {std::pair(1.4, 0), std::pair(1.6, 1)}) {
        social->ShowSocial(SocialTypeEnum::FACEBOOK);
        RunFor(1);
        ApplicationPauseHelper::ApplicationPausedEvent.Raise(true);
        RunFor(seconds);
        ApplicationPauseHelper::ApplicationPausedEvent.Raise(false);
        EXPECT_EQ(rewards, sum) << seconds;
    }
    // The remote address has a foreign scheme, so it is passed over and the Facebook page is
    // opened instead. The mark keeps entries from before the visits out of the search.
    EXPECT_FALSE(Journal::Has("OpenUrl(\"otherapp", mark));
    EXPECT_TRUE(Journal::Has("facebook.example.invalid", mark));
}

static Utils::Screenshot::ScreenshotController* PlaceScreenshotController() {
    auto* controller = SceneObject::Create("Screenshot")->Add<Utils::Screenshot::ScreenshotController>();
    controller->screenshotContent = SceneObject::Create("Stage");
    controller->screenshotCamera = SceneObject::Create("Camera")->Add<Camera>();
    controller->screenshotSize = {64, 32};
    return controller;
}

TEST(Screenshot, IsSavedByALaterRequestWhenTheFirstFails) {
    auto* controller = PlaceScreenshotController();
    const std::string path = Paths::Persistent() + "/screenshot.png";
    // Making a folder below the path turns screenshot.png itself into a folder, so the picture
    // cannot be written there. Deleting it clears the way for the second request.
    Files::CreateFolder(path + "/taken");
    int told = 0;
    controller->pictureSaved.Subscribe([&] { ++told; });
    controller->OpenSharePanel();
    RunFrames(5);
    EXPECT_FALSE(Files::Exists(path));
    EXPECT_EQ(told, 0);
    Files::DeleteFolder(path);
    controller->OpenSharePanel();
    RunFrames(5);
    EXPECT_EQ(told, 1);
    const auto* saved = Texture::Decode(Files::Read(path));
    ASSERT_TRUE(saved);
    EXPECT_EQ(std::pair(saved->Width(), saved->Height()), std::pair(64, 32));
}

TEST(Screenshot, StaysOnThePhoneUntilTheNextOne) {
    const std::string path = Paths::Persistent() + "/screenshot.png";
    PlaceScreenshotController()->OpenSharePanel();
    RunFrames(5);
    const Bytes first = Files::Read(path);

    Device::Restart();
    EXPECT_EQ(Files::Read(path), first);
    auto* controller = PlaceScreenshotController();
    // Another size makes the new file differ from the first even if both pictures show the same
    // empty stage.
    controller->screenshotSize = {16, 16};
    controller->OpenSharePanel();
    RunFrames(5);
    EXPECT_NE(Files::Read(path), first);
}
