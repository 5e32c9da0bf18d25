/*
 * Follows whole runs with the camera instead of single states. One test drives a car down the ramp
 * and checks the picture in each frame; the other revives a racer in several editions and looks at
 * where the camera is put.
 */
#include <gtest/gtest.h>

#include "tests/support/CameraRig.h"
#include "tests/support/Edition.h"
#include "tests/support/RampLevel.h"
#include "tests/support/Run.h"
#include "tests/support/TrackRace.h"

using namespace engine;

namespace {

// Viewport coordinates run from 0 to 1 across the picture. A point behind the camera can land in
// that range too, so z has to be positive.
bool IsInView(const Camera& camera, const Vector3& place) {
    const Vector3 point = camera.WorldToViewport(place);
    return point.z > 0 && point.x > 0 && point.x < 1 && point.y > 0 && point.y < 1;
}

TEST(CameraRun, SeesTheVehicleFromTheStartToTheEnd) {
    PlayEdition(Edition01);
    RampLevel level;
    RearWheelDrive* car = Vehicle().At(0, 31, -80).Place();
    CameraMove* camera = PlaceCamera(car->rigid);
    RunFor(1);
    GameManager::inGameplay = true;
    car->GameplayStart();
    Input::Feed(InputEvent::Press(0, {500, 500}));

    std::vector<std::string> phases{NameOf(camera->cameraState)};
    // Ends with the run, or after 3600 frames, which are 60 s. Only changes of state are recorded,
    // so a phase that is skipped, repeated or never reached fails the comparison below.
    for (int frame = 0; frame < 60 * 60 && !car->waitForEndGameplay; ++frame) {
        RunFrames(1, 1 / 60.0);
        const std::string phase = NameOf(camera->cameraState);
        if (phase != phases.back()) phases.push_back(phase);
        ASSERT_TRUE(IsInView(*camera->cam, car->Position())) << phase << ", " << frame / 60.0 << " s";
    }
    EXPECT_EQ(phases, (std::vector<std::string>{"start", "downhill", "beforeJump", "jump", "landing", "finish"}));
}

TEST(CameraRun, GoesOnBehindARevivedRacerHoweverItsRigLeans) {
    for (const auto edition : {Edition35, Edition41, Edition47}) {
        World::StartAfresh();
        PlayEdition(edition);
        TrackRace race;
        race.Start();
        CameraMove* camera = PlaceCamera(race.player->playerObject->Add<Body>());
        // Tips the rig back by 65 degrees first; the revive must still put the camera above and
        // behind the racer.
        camera->SetRotation(Quaternion::Euler(-65, 0, 0));
        camera->SetPositionForGameplayAfterRevive();
        const Vector3 place = camera->cam->Position() - race.player->playerObject->Position();
        EXPECT_GT(place.y, 1) << int(edition);
        EXPECT_LT(place.z, 0) << int(edition);
    }
}

}  // namespace
