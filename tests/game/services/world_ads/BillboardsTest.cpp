/*
 * Checks when a billboard shows an ad, when it shows the maker's own app, and which touches it may
 * take. Most of the billboard tests raise the events of the placement and of GadsmeBinding by hand
 * and then look at which objects are active. The initialization event decides whether the
 * billboard appears at all; after that the placement's events switch between the ad and the art.
 * The last test feeds real presses through a camera and listens to what the pointer helper
 * reports.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/outside/Billboards.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/storage/Resources.h"
#include "engine/ui/Button.h"
#include "game/level/props/KinematicRigid.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "game/services/world_ads/GadsmeCrossPromoObject.h"
#include "game/services/world_ads/GadsmePointerBlockHelper.h"
#include "game/services/world_ads/GadsmeSceneObject.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;
using testing::ElementsAre;

namespace {

/// A billboard with a panel of the HUD, and the maker's app in place of an ad.
struct Billboard {
    // Members are initialized in the order they are declared, so the screen must stay before the
    // panel, and the host before the placement and the art that hang below it.
    Screen screen;
    GuiRectAnim* panel = Element("Panel", screen).Size(400, 200).With<GuiRectAnim>();
    GadsmeBinding* binding = SceneObject::Create("Ads")->Add<GadsmeBinding>();
    SceneObject* host = SceneObject::Create("Billboard");
    BillboardPlacement* placement = SceneObject::Create("Place", host)->Add<BillboardPlacement>();
    SceneObject* art = SceneObject::Create("Art", host);
    GadsmeSceneObject* billboard;

    // The config has to be provided and filled before the billboard is placed. Of the two apps,
    // running carries the package id of the device's own app and promoted another one. Only the
    // second is in crossPromoOrder, so a tap has a single possible outcome: com.example.three.
    Billboard() {
        Resources::Provide("DisplayAppCrossPromoConfig.json", R"({"asset": "DisplayAppCrossPromoConfig"})");
        DisplayAppCrossPromoInfo running, promoted;
        running.AppTypeID = running.AdsetName = "PromoApp00";
        running.AppID_GP = Device::facts.packageId;
        promoted.AppTypeID = promoted.AdsetName = "PromoApp03";
        promoted.AppID_GP = "com.example.three";
        promoted.AppIcon = Make<Sprite>(Make<Texture>(4, 4));
        DisplayAppCrossPromoConfig::Instance()->AddAdditionalCrossPromoInfos({running, promoted});
        binding->crossPromoOrder = {DisplayAppEnumType::PromoApp03};
        billboard = Placed<GadsmeSceneObject>(host, [&](GadsmeSceneObject& one) {
            one.crossPromoObject = host->Add<GadsmeCrossPromoObject>();
            one.crossPromoObject->crossPromoContent = art;
            one.guiShowHideWithGadsme = {panel};
        });
    }
    // Enables the binding and its interactions first, since listeners react to the event as soon
    // as it is raised. With useOnlyCP the billboard is kept for the maker's apps.
    void Open(bool useOnlyCP) {
        binding->IsGadsmeEnabled = true;
        binding->SetInteractions(true, false);
        GadsmeBinding::IsInitializedEvent.Raise(true, useOnlyCP, false);
    }
    // Calls the click handler directly, without a finger, and tells by the journal whether the app
    // was opened. The mark makes earlier taps in the same test not count.
    bool OpensAppOnTap() const {
        const uint64_t mark = Journal::Mark();
        billboard->CrossPromoClicked();
        return Journal::Has("com.example.three", mark);
    }
};

}  // namespace

TEST(Billboards, ShowTheMakersAppWhileThereIsNoAd) {
    Billboard one;
    EXPECT_FALSE(one.host->IsActive()) << "before the ads are ready";
    one.Open(false);
    EXPECT_TRUE(one.art->IsActive());
    // Drawing alone is enough to take the art away; ContentLoaded has not been raised yet.
    one.placement->RenderChanged.Raise(true);
    EXPECT_FALSE(one.art->IsActive()) << "something is drawn, whatever it is";
    one.placement->ContentLoaded.Raise();
    EXPECT_FALSE(one.OpensAppOnTap());
    EXPECT_TRUE(one.panel->show);
    // A failure after a loaded ad has to bring back everything: the art is shown, the panel goes
    // away and taps lead to the app again.
    one.placement->ContentFailed.Raise();
    EXPECT_TRUE(one.art->IsActive());
    EXPECT_FALSE(one.panel->show);
    EXPECT_TRUE(one.OpensAppOnTap());
    GadsmeBinding::IsInitializedEvent.Raise(false, false, false);
    EXPECT_FALSE(one.host->IsActive());
}

TEST(Billboards, CanBeKeptForTheMakersApps) {
    Billboard one;
    one.Open(true);
    // A loaded ad changes nothing in this mode: the art stays and the placement's object remains
    // inactive.
    one.placement->ContentLoaded.Raise();
    EXPECT_TRUE(one.art->IsActive());
    EXPECT_FALSE(one.placement->Host()->IsActive());
    EXPECT_FALSE(one.panel->show);
}

TEST(Billboards, TakeTapsInRunsOnlyWhenToldTo) {
    auto* binding = SceneObject::Create("Ads")->Add<GadsmeBinding>();
    binding->IsGadsmeEnabled = true;
    // The first argument of SetInteractions lets taps through whatever ForceClicable says, while
    // the second does so only when it is set. With both false taps end, even in the forced pass,
    // where the call before had just allowed them.
    for (const bool isForced : {false, true}) {
        binding->ForceClicable = isForced;
        binding->SetInteractions(true, false);
        EXPECT_TRUE(Billboards::takesTaps);
        binding->SetInteractions(false, true);
        EXPECT_EQ(Billboards::takesTaps, isForced);
        binding->SetInteractions(false, false);
        EXPECT_FALSE(Billboards::takesTaps);
    }
}

TEST(Billboards, LetTheirPropsGoWithTheVehicle) {
    auto* host = SceneObject::Create("Billboard");
    // The host is inactive while its parts are put together, so it is the initialization event
    // that brings the billboard and its crate to life.
    host->SetActive(false);
    SceneObject::Create("Place", host)->Add<BillboardPlacement>();
    auto* crate = Thing("Crate", host).Box(1, 1, 1).Dynamic(20).Weightless().Place()->Add<KinematicRigid>();
    crate->activeOnlyInGameplay = false;
    Placed<GadsmeSceneObject>(host, [](GadsmeSceneObject& one) { one.enableRigidWithSlay = true; });
    GadsmeBinding::IsInitializedEvent.Raise(true, false, false);
    RunFrames(2);
    // The crate was made dynamic, yet it is held kinematic while the billboard stands;
    // OnRigidReleased hands it back to physics.
    EXPECT_TRUE(crate->rigid->kinematic);
    AnimationBeginningGame::OnRigidReleased.Raise();
    EXPECT_FALSE(crate->rigid->kinematic);
}

TEST(Billboards, TakeNoTapsThatBeginOnTheUiOrOnOtherThings) {
    const Screen screen;
    Element("Button", screen).At(0, -600).Size(300, 200).With<Button>();
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->farPlane = 100;
    const auto placeBox = [](const char* layer, Vector3 position) {
        auto* box = SceneObject::Create(layer)->Add<BoxCollider>();
        box->Host()->layer = Layers::Number(layer);
        box->SetPosition(position);
    };
    placeBox("Billboard", {0, 0, 10});
    placeBox("Ground", {0, 3, 10});
    // Straight behind the billboard on the same ray: only the nearest hit may decide, or the press
    // on the billboard would count as blocked.
    placeBox("Ground", {0, 0, 12});
    placeBox("Ground", {16, 0, 80});  // beyond 0.7 of the camera's reach
    auto* blocker = SceneObject::Create("Blocker")->Add<GadsmePointerBlockHelper>();
    blocker->SetInstance(blocker);
    blocker->UpdateGadsmeCamera(camera);
    blocker->EnableCheckingInput(true, true);
    std::vector<bool> told;
    GadsmePointerBlockHelper::IsPointerBlockEvent.Subscribe([&](bool isBlocked) { told.push_back(isBlocked); });
    RunFrames(2);

    const auto pixel = [&](Vector3 point) { return camera->WorldToScreen(point); };
    struct {
        // Only x and y are used for the press. The button is anchored 600 below the middle of a
        // 1080 by 1920 screen, which gives 540 and 960 - 600 = 360.
        Vector3 pixel;
        bool isBlocked;
        const char* what;
    } const presses[]{{{540, 360}, true, "the button"},
                      {pixel({0, 0, 10}), false, "the billboard"},
                      {pixel({0, 3, 10}), true, "something else"},
                      {pixel({16, 0, 80}), false, "something far away"}};
    for (const auto& press : presses) {
        told.clear();
        Finger finger;
        finger.At(press.pixel.x, press.pixel.y).Down();
        // The flag serves as the length of the vector: one true for a blocked press, an empty
        // vector for a free one.
        EXPECT_EQ(told, std::vector<bool>(press.isBlocked, true)) << press.what;
        finger.Up();
        RunFrames(2);
        // Two frames after the release nothing new has been told, so a block outlives the finger
        // for a moment.
        EXPECT_EQ(told.size(), size_t(press.isBlocked)) << press.what;
        RunFrames(1);
        // The report that the pointer is free comes for unblocked presses too. Those have told
        // nothing until now, so back() relies on it.
        EXPECT_FALSE(told.back()) << "free on the third frame after the release: " << press.what;
    }
}
