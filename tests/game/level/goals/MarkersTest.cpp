/*
 * Checks two markers brought up by Show: a flag that stands on a moving object, and a score label
 * that drifts up and fades. Both tests wire the component's public fields by hand before the first
 * Show, then read back transforms, colour and particle count.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiText.h"
#include "game/level/goals/FlagMarker.h"
#include "game/level/goals/HitPointAnim.h"
#include "tests/support/Bodies.h"
#include "tests/support/CameraRig.h"

using namespace engine;

TEST(Markers, FlagFacesTheCameraAndRidesAlong) {
    SceneObject* ground = Thing("Lorry").At(5, 0, 0).Place();
    ground->SetLocalScale({0.4f, 1, 12});
    CameraMove* camera = PlaceCamera(nullptr);
    camera->SetRotation(Quaternion::Euler(30, 70, 0));
    auto* flag = Thing("Flag").Box(1, 1, 1).Trigger().Dynamic().Place()->Add<FlagMarker>();
    flag->anim = flag->Host()->Add<ClipPlayer>();
    flag->particles = flag->Host()->Add<ParticleSystem>();
    flag->boxCollider = flag->Get<BoxCollider>();
    flag->rigidbody = flag->Get<Body>();
    flag->Show({5, 1, 2}, ground);
    EXPECT_EQ(flag->particles->Count(), 50);
    EXPECT_NEAR(flag->Host()->Angles().x, 0, 0.01f);
    EXPECT_NEAR(flag->Host()->Angles().y, 70, 0.01f);
    EXPECT_NEAR(Distance(flag->Host()->WorldScale(), Vector3::One), 0, 0.01f);
    // The flag was shown 2 m ahead of the ground's origin, so it must land at 10 + 2 = 12; the
    // ground's scale of 12 must not stretch that offset.
    ground->SetPosition({5, 0, 10});
    EXPECT_NEAR(flag->Position().z, 12, 0.001f);
}

TEST(Markers, LabelDriftsUpFadesAndCanBeShownAgain) {
    Screen screen;
    auto* text = Element("Points", screen).Size(100, 40).With<UiText>();
    auto* label = Placed<HitPointAnim>(text->Host(), [&](HitPointAnim& points) { points.txt = text; });
    label->Show({10, 20}, "+500", false, true);
    RunFrames(1, 0.1);
    EXPECT_EQ(text->Text(), "+500");
    EXPECT_NEAR(text->color.a, 0.8f, 0.001f);
    EXPECT_NEAR(UiRect::Of(label->Host())->AnchorOffset().y, 20 + 5 * 1.13f, 0.01f);
    EXPECT_EQ(label->Host()->LocalPosition().z, -1);
    // A second Show in the middle of the fade starts again from full alpha, and 0.4 s later the
    // label has switched itself off.
    label->Show({0, 0});
    EXPECT_EQ(text->color.a, 1);
    RunFrames(4, 0.1);
    EXPECT_FALSE(label->Host()->IsActive());
}
