#include <gmock/gmock.h>

#include "engine/outside/ImmersiveAds.h"
#include "engine/storage/Resources.h"
#include "engine/ui/UiRect.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(ImmersiveAds, ALoaderFindsNoAdUnlessThereAreSome) {
    std::string error;
    Ref<ImmersiveAd> ad;
    ImmersiveLoader loader("unit", ImmersiveKind::Canvas, 6, 5);
    loader.LoadFailed.Subscribe([&](const std::string& text) { error = text; });
    loader.Loaded.Subscribe([&](Ref<ImmersiveAd> loaded) { ad = loaded; });
    loader.Load();
    EXPECT_EQ(error, "");
    RunFor(0.4);
    EXPECT_EQ(error, "no fill");

    ImmersiveAds::fills = true;
    loader.Load();
    RunFor(0.4);
    ASSERT_TRUE(ad);
    EXPECT_FLOAT_EQ(ad->AspectRatio(), 1.2f);
    EXPECT_TRUE(ad->Get<UiRect>());
    EXPECT_FALSE(ad->Host()->IsActive());
    ad->Show();
    ad->KeepAcrossScenes();
    Resources::Provide("Scenes/Elsewhere.json", R"({"scene": "Elsewhere", "objects": []})");
    const Ref<SceneObject> other = SceneObject::Create("Other");
    Scenes::Load("Elsewhere");
    RunFrames(2);
    EXPECT_FALSE(other);
    ASSERT_TRUE(ad);
    EXPECT_TRUE(ad->Host()->IsActive());
    ad->Destroy();
    RunFrames(1);
    EXPECT_FALSE(ad);
}

TEST(ImmersiveAds, APlacementShowsItsAdBelowItself) {
    ImmersiveAds::fills = true;
    auto* placement = SceneObject::Create("Board")->Add<ImmersivePlacement>();
    placement->selectedIndex = 7;
    placement->Load();
    RunFor(0.4);
    ASSERT_TRUE(placement->loadedAd);
    EXPECT_EQ(placement->loadedAd->Host()->Parent(), placement->Host());
    EXPECT_TRUE(placement->loadedAd->Host()->IsActive());
    placement->DestroyAd();
    RunFrames(1);
    EXPECT_EQ(placement->Host()->ChildCount(), 0);
}
