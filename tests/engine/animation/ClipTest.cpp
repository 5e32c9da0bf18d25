/*
 * Checks clips by themselves: how a time outside the length is wrapped, how a clip read from a
 * file poses a tree of objects, and how values between keys are formed. Sampling poses an object
 * directly at a given time, so hardly any frames need to run.
 */
#include <gtest/gtest.h>

#include "engine/storage/Resources.h"
#include "tests/engine/animation/Clips.h"

using namespace engine;

namespace {
struct Lamp : Component {
    float intensity = 0;
};
// The description lets a track reach the field by the name "Lamp.intensity".
DESCRIBE(Lamp, engine::Component) {
    FIELDS(intensity);
}
}  // namespace

TEST(AnimationClip, SamplingLeavesPlayersAlone) {
    AnimationClip* clip = MovingClip("Loop", 1, WrapMode::Loop);
    ClipPlayer* player = PlayerWith({clip});
    player->Play();
    RunFrames(2, 0.05);
    // In a loop of one second, -0.25 is the same as 0.75. The object takes that pose, while the
    // player's own time stays at the 0.1 it reached in two frames.
    clip->Sample(player->Host(), -0.25f);
    EXPECT_NEAR(X(player), 0.75f, 1e-5f);
    EXPECT_NEAR(player->State("Loop")->Time(), 0.1f, 1e-5f);
}

TEST(AnimationClip, OutsideTimesFollowTheWrap) {
    struct Case {
        WrapMode wrap;
        float time, expected;
    };
    // All for a length of 2. PingPong at 2.5 is 0.5 past the end on the way back, so 1.5; at 4.5 a
    // whole round of 4 is over and 0.5 remains.
    for (const Case& one :
         {Case{WrapMode::Once, 2.5f, 2}, Case{WrapMode::ClampForever, -1, 0}, Case{WrapMode::Loop, 4.5f, 0.5f},
          Case{WrapMode::PingPong, 2.5f, 1.5f}, Case{WrapMode::PingPong, 4.5f, 0.5f}})
        EXPECT_FLOAT_EQ(AnimationClip::WrapTime(one.time, 2, one.wrap), one.expected) << one.time;
}

TEST(AnimationClip, FilePosesChildrenAndFields) {
    Resources::Provide("Clips/Door.json", R"({ "asset": "AnimationClip", "length": 4, "wrap": "Loop",
        "tracks": [ { "value": "position", "keys": [[0, 0, 0, 0], [4, 0, 2, 90]] },
                    { "path": "Body/Wheel", "value": "rotation", "keys": [[0, 0, 350, 0], [2, 0, 10, 0]] },
                    { "path": "Body", "value": "active", "keys": [[0, 1], [3, 0]] },
                    { "path": "Gone", "value": "position", "keys": [[0, 1, 1, 1]] },
                    { "path": "Lamp", "value": "Lamp.intensity", "curve": {"line": [0, 0, 4, 8]} } ],
        "events": [ { "at": 0.5, "call": "Open", "with": "slowly" } ] })");
    auto* clip = Resources::Find<AnimationClip>("Clips/Door");
    ASSERT_TRUE(clip);
    // The file gives no name, so the clip takes that of its path.
    EXPECT_EQ(clip->name, "Door");
    ASSERT_EQ(clip->events.size(), 1u);
    EXPECT_TRUE(clip->events[0].with);

    auto* root = SceneObject::Create("Root");
    auto* body = SceneObject::Create("Body", root);
    auto* wheel = SceneObject::Create("Wheel", body);
    auto* lamp = SceneObject::Create("Lamp", root)->Add<Lamp>();
    // One second is a quarter of the way for the position: 2 gives 0.5 and 90 gives 22.5. The
    // wheel is half way from 350 to 10 degrees, which is 0 and not 180. The track for "Gone" has
    // no object yet and is passed over.
    clip->Sample(root, 1);
    EXPECT_EQ(root->LocalPosition(), Vector3(0, 0.5f, 22.5f));
    EXPECT_EQ(wheel->LocalRotation(), Quaternion::Identity) << "the short way";
    EXPECT_FLOAT_EQ(lamp->intensity, 2);
    // The key at 3 switches the body off, and 3.5 lies after it.
    clip->Sample(root, 3.5f);
    EXPECT_FALSE(body->IsActive());

    // A changed tree is looked at anew.
    auto* gone = SceneObject::Create("Gone", root);
    clip->Sample(root, 0);
    EXPECT_EQ(gone->LocalPosition(), Vector3(1, 1, 1));
}

TEST(AnimationClip, KeysAreJoinedSmoothlyUnlessStraight) {
    auto* object = SceneObject::Create("Object");
    for (const bool linear : {false, true}) {
        auto* clip = Make<AnimationClip>("Bend", 2.0f);
        clip->tracks = {{.value = "position", .keys = {{0, 0}, {1, 1}, {2, 0}}, .linear = linear}};
        clip->Sample(object, 0.5f);
        // Smooth joining gives the middle key a slope of 0, as its neighbours are equal, and the
        // first key a slope of 1. Half way, the difference of the slopes adds an eighth to the
        // straight 0.5, which makes 0.625.
        EXPECT_FLOAT_EQ(object->LocalPosition().x, linear ? 0.5f : 0.625f);
    }
}
