/*
 * Switches or moves level objects by the number of loops that LevelSelectController has counted.
 * The activator and the deactivator compare the count with their threshold once, in OnCreate or in
 * OnStart as their flag says, while GameLoopEvent does so in OnCreate. None of them looks again,
 * so a count that rises later has no effect on objects that exist already.
 */
#include "game/core/levels/GameLoop.h"

#include "engine/physics/Collider.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

static int PassedLoops() {
    LevelSelectController* levels = LevelSelectController::Instance();
    // Without a controller the count is 0: with the default threshold of 1 the activator's object
    // is off and the deactivator's is on.
    return levels ? levels->TotalLoopCount() : 0;
}

void GameLoopActivator::OnCreate() {
    if (useCreationInsteadOfStart) Init();
}
void GameLoopActivator::OnStart() {
    if (!useCreationInsteadOfStart) Init();
}
void GameLoopActivator::Init() {
    const bool isOn = PassedLoops() >= activeFromLoop;
    // Also turns on colliders that the scene had disabled, once the loop is reached.
    for (Collider* collider : AllBelow<Collider>(Inactive::Include)) collider->SetEnabled(isOn);
    Host()->SetActive(isOn);
}

void GameLoopDeactivator::OnCreate() {
    if (useCreationInsteadOfStart) Init();
}
void GameLoopDeactivator::OnStart() {
    if (!useCreationInsteadOfStart) Init();
}
void GameLoopDeactivator::Init() {
    // With a threshold of 2 the object is there at counts 0 and 1 and gone from 2 on.
    Host()->SetActive(PassedLoops() < deactiveFromLoop);
}

void GameLoopEvent::OnCreate() {
    // The scene's pose is noted before the loop count is checked, so the def values are filled in
    // on earlier loops too.
    for (GameLoopTrans& entry : gameLoopTrans) {
        if (!entry.trans) continue;
        entry.defPos = entry.trans->LocalPosition();
        entry.defRot = entry.trans->LocalAngles();
        entry.defScale = entry.trans->LocalScale();
    }
    LevelSelectController* levels = LevelSelectController::Instance();
    if (!levels || levels->TotalLoopCount() < activeFromLoop) return;
    for (const GameLoopTrans& entry : gameLoopTrans) {
        if (!entry.trans) continue;
        // These replace the local pose and are no offsets: a posForLoop left at zero puts the
        // object at its parent's origin.
        entry.trans->SetLocalPosition(entry.posForLoop);
        entry.trans->SetLocalAngles(entry.rotForLoop);
        entry.trans->SetLocalScale(entry.scaleForLoop);
    }
    OnLoopActivated.Raise();
}

DESCRIBE(GameLoopActivator, Component) {
    FIELDS(activeFromLoop, useCreationInsteadOfStart);
}
DESCRIBE(GameLoopDeactivator, Component) {
    FIELDS(deactiveFromLoop, useCreationInsteadOfStart);
}
DESCRIBE(GameLoopEvent::GameLoopTrans) {
    FIELDS(trans, posForLoop, rotForLoop, scaleForLoop);
}
DESCRIBE(GameLoopEvent, Component) {
    FIELDS(activeFromLoop, gameLoopTrans, OnLoopActivated);
}
