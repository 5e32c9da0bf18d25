/*
 * Exercises the template and scene loaders by starting loads, running a set number of frames and
 * counting what the callbacks report. Templates are text placed in Resources under the path plus
 * ".json", while scenes are registered by name through MainScene. The callbacks write into
 * captured counters and locals, so these have to live until the frames are over. Vector3Utils is
 * tested directly, without frames.
 */
#include <gtest/gtest.h>

#include "engine/storage/Resources.h"
#include "game/core/flow/SceneLoader.h"
#include "game/core/flow/TemplateLoader.h"
#include "game/core/flow/Vector3Utils.h"
#include "tests/support/Frames.h"
#include "tests/support/MainScene.h"

using namespace engine;
using GameCore::Utils::SceneLoader;
using GameCore::Utils::TemplateLoader;

namespace {

// Both callbacks capture this, so the object must stay where it is until the load has reported; a
// copy would keep counters that the pending callbacks don't reach.
struct Loading {
    TemplateLoader* loader = SceneObject::Create("Loader")->Add<TemplateLoader>();
    int completed = 0, failed = 0;

    void Load(const std::string& path) {
        loader->templatePath = path;
        loader->Load([this](SceneObject*) { ++completed; }, [this] { ++failed; });
    }
};

}  // namespace

TEST(TemplateLoader, PlacesOneCopyAndReportsOnce) {
    Resources::Provide("Cars/Truck.json", R"({"template": "Truck", "objects": [{"name": "Truck"}]})");
    Loading loading;
    loading.Load("Cars/Truck");
    // Asked again before a frame has run, so the first load is still pending; one report in total
    // is expected, not two.
    loading.Load("Cars/Truck");
    RunFrames(5);
    EXPECT_EQ(loading.completed, 1);
    EXPECT_EQ(loading.loader->LoadedObject->Parent(), loading.loader->Host());

    loading.loader->Unload();
    RunFrames(1);
    EXPECT_EQ(loading.loader->Host()->ChildCount(), 0);
}

TEST(TemplateLoader, AMissingTemplateFailsOnceAndLeavesTheLoaderReady) {
    Loading loading;
    loading.Load("Cars/None");
    RunFrames(5);
    loading.Load("");
    // No frame runs after the empty path, so that failure has to be reported inside Load itself.
    // It also shows that the earlier failure did not leave the loader busy.
    EXPECT_EQ(loading.failed, 2);
    EXPECT_FALSE(loading.loader->IsLoaded);
}

TEST(TemplateLoader, UnloadingStopsALoadUnderWay) {
    Resources::Provide("Cars/Truck.json", R"({"template": "Truck", "objects": [{"name": "Truck"}]})");
    Loading loading;
    loading.Load("Cars/Truck");
    loading.loader->Unload();
    RunFrames(5);
    // Neither counter is ever lowered, so a sum of 0 means that neither callback ran: a cancelled
    // load is not a failure.
    EXPECT_EQ(loading.completed + loading.failed, 0);
    EXPECT_EQ(loading.loader->Host()->ChildCount(), 0);
}

TEST(SceneLoader, AnEmptySceneCountsAsFailed) {
    MainScene::ProvideScene("Full", R"({"name": "A"}, {"name": "B"})");
    MainScene::ProvideScene("Empty", "");
    size_t roots = 0;
    bool hasFailed = false;
    const auto onSuccess = [&](const std::vector<SceneObject*>& found) { roots = found.size(); };
    const auto onFail = [&] { hasFailed = true; };
    SceneLoader::Instance()->LoadScene("Full", onSuccess, onFail, false);
    RunFrames(2);
    EXPECT_EQ(roots, 2u);
    // Checked before the second load starts, because both loads share the flag and the root count.
    EXPECT_FALSE(hasFailed);

    SceneLoader::Instance()->LoadSceneAsync("Empty", onSuccess, onFail, false);
    RunFrames(4);
    EXPECT_TRUE(hasFailed);
    EXPECT_EQ(SceneLoader::Instance()->LoadedScene(), "");
}

TEST(SceneLoader, ASecondLoadInTheSameFrameReportsOnce) {
    MainScene::ProvideScene("Full", R"({"name": "A"})");
    int reports = 0;
    const auto count = [&](const std::vector<SceneObject*>&) { ++reports; };
    for (int i = 0; i < 2; ++i) SceneLoader::Instance()->LoadScene("Full", count, nullptr, false);
    RunFrames(4);
    EXPECT_EQ(reports, 1);
}

TEST(Vector3Utils, DropsSmallPartsOfADirection) {
    EXPECT_EQ(Vector3Utils::NormalizeApproximately({0.001f, 2, 0}, 0.01f), Vector3(0, 1, 0));
    // Normalized first, the three parts would be about 0.577 and well above 0.01. The zero result
    // shows that the limit applies to the raw parts.
    EXPECT_EQ(Vector3Utils::NormalizeApproximately({0.001f, 0.001f, 0.001f}, 0.01f), Vector3::Zero);
}
