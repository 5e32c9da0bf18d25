/*
 * Checks two components that change objects by the loaded level. LevelBasedActivator is driven
 * through LevelLoadedEvent or, where a test raises no event, through the state of
 * LevelSelectController. ObjectsPerLevel is called directly: SetCustomParticles blends particle
 * and trail colours towards those of a ground and back, and RefreshObjectsPerLevel switches
 * objects by level name. The two calls must not disturb each other, so the last test mixes them on
 * one vehicle.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/ParticleSystem.h"
#include "game/level/variants/LevelBasedActivator.h"
#include "game/level/variants/ObjectsPerLevel.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

// An activator with a child of its own and a separate target, which have to be switched alike. The
// blank name and the null target are there on purpose: the first must match no level, the second
// must be passed over. The activator is declared first because the child is created under its
// host.
struct Dressing {
    LevelBasedActivator* activator = SceneObject::Create("Dressing")->Add<LevelBasedActivator>();
    SceneObject* child = SceneObject::Create("Child", activator->Host());
    SceneObject* sign = SceneObject::Create("Sign");

    Dressing() {
        activator->levelNames = {"Desert", "  "};
        activator->targets = {sign, nullptr};
    }
    // Announces a level as loaded, checks that child and sign agree and returns their common
    // state. It reads the objects' own flags, so a hidden parent does not alter the answer.
    bool ShownOn(const std::string& level) const {
        LevelSelectController::LevelLoadedEvent.Raise(level, true, {});
        EXPECT_EQ(child->IsActiveSelf(), sign->IsActiveSelf());
        return sign->IsActiveSelf();
    }
};

}  // namespace

TEST(LevelBasedActivator, FollowsTheLoadedLevel) {
    const Dressing dressing;
    EXPECT_TRUE(dressing.ShownOn("dESERT"));
    EXPECT_FALSE(dressing.ShownOn("Desert2"));
    EXPECT_FALSE(dressing.ShownOn("  ")) << "blank names never match";

    dressing.activator->mode = LevelBasedActivator::Mode::DeactivateOnListedLevels;
    EXPECT_FALSE(dressing.ShownOn("desert"));
    EXPECT_TRUE(dressing.ShownOn("City"));
    // The second argument says whether loading succeeded. Desert would hide the sign in this mode,
    // but a failed load leaves it as City left it.
    LevelSelectController::LevelLoadedEvent.Raise("Desert", false, {});
    EXPECT_TRUE(dressing.sign->IsActiveSelf()) << "that level did not come";
    dressing.activator->SetEnabled(false);
    // A disabled activator no longer reacts, so the sign stays shown although Desert is listed.
    EXPECT_TRUE(dressing.ShownOn("Desert"));
}

// The test raises no event itself, so the activator has to learn of the level from IsLevelLoaded.
// In the first round the flag is set before the activator exists; in the second it is set while
// the activator's host is inactive. Both times the loaded level is not the listed one, so the sign
// must go out.
TEST(LevelBasedActivator, KnowsALevelThatCameBeforeItOrWhileItWasHidden) {
    MainScene().Open();
    for (const bool isHidden : {false, true}) {
        LevelSelectController::Instance()->IsLevelLoaded = !isHidden;
        const Dressing dressing;
        dressing.activator->levelNames = {"Level02"};
        RunFrames(1);
        dressing.activator->Host()->SetActive(!isHidden);
        LevelSelectController::Instance()->IsLevelLoaded = true;
        RunFrames(1);
        EXPECT_FALSE(dressing.sign->IsActiveSelf()) << isHidden;
    }
}

TEST(Ground, ParticlesTakeItsColoursAndGiveThemBack) {
    using Ground = ObjectsPerLevel::ParticleCustomTypeEnum;
    SceneObject* vehicle = SceneObject::Create("Vehicle");
    // Kept inactive until the groups are filled, so that the component wakes with its settings
    // complete.
    vehicle->SetActive(false);
    auto* sets = vehicle->Add<ObjectsPerLevel>();
    auto* dust = SceneObject::Create("Dust", vehicle)->Add<ParticleSystem>();
    auto* sand = SceneObject::Create("Sand", vehicle)->Add<ParticleSystem>();
    auto* spray = SceneObject::Create("Spray", vehicle)->Add<Trail>();
    spray->gradient = Gradient(Color::Grey);
    dust->startColor = Color::White;
    ObjectsPerLevel::ParticlesColorEnumParams onSand;
    onSand.particleCustomType = Ground::SAND;
    onSand.startColor = Color::Yellow;
    onSand.additionalParticles = {sand};
    ObjectsPerLevel::ParticlesColorParams group;
    group.particles = {dust};
    group.trails = {spray};
    group.colorForEnums = {onSand};
    sets->particlesColorParams = {group};
    ObjectsPerLevel::LevelObjectParameters beach;
    beach.activeOnLevel = "Beach";
    beach.enableObjects = {SceneObject::Create("Surfboard")};
    sets->objectsPerLevel = {beach};
    vehicle->SetActive(true);

    EXPECT_FALSE(sand->emitting);
    sets->SetCustomParticles(Ground::SAND, false, 1, false);
    RunFor(0.5);
    // Halfway through the blend of 1 s: blue has gone from white's 1 about half of the way to
    // yellow.
    EXPECT_NEAR(dust->startColor.colorMax.b, 0.5f, 0.05f);
    EXPECT_TRUE(sand->emitting);
    RunFor(0.6);
    EXPECT_EQ(dust->startColor.colorMax, Color::Yellow);
    // What a trail shows is its start colour times its gradient. The gradient is grey at first, so
    // setting the start colour alone to yellow would give a darker product.
    const auto colorOfSpray = [spray] { return spray->startColor * spray->gradient.Evaluate(0); };
    EXPECT_EQ(colorOfSpray(), Color::Yellow);

    // Level names match whatever their case. The local copy beach holds the same object pointer as
    // the component, so it shows the change.
    sets->RefreshObjectsPerLevel("BEACH");
    EXPECT_TRUE(beach.enableObjects[0]->IsActive());
    EXPECT_EQ(dust->startColor.colorMax, Color::Yellow) << "still on sand";
    sets->RefreshObjectsPerLevel("Hills");
    EXPECT_FALSE(beach.enableObjects[0]->IsActive());

    // Here the second argument is true, which brings the first colours back, and a duration of 0
    // does so without a frame in between.
    sets->SetCustomParticles(Ground::SAND, true, 0, false);
    EXPECT_EQ(dust->startColor.colorMax, Color::White);
    EXPECT_EQ(colorOfSpray(), Color::Grey);
    EXPECT_FALSE(sand->emitting);
}
