/*
 * Lays a guide line between two points and tints it by how far the car is from x = 0. Calculate
 * builds the points on request and Simplify thins them. The tint needs a car: OnCreate switches
 * updates off, and HandleSelectedCar switches them on once there is a line whose material it may
 * colour.
 */
#include "game/vehicles/guide_line/LineRendererDrawer.h"

#include "engine/core/Log.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void LineRendererDrawer::OnCreate() {
    SetEnabled(false);
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &LineRendererDrawer::HandleSelectedCar);
}

Line* LineRendererDrawer::OwnLine() {
    if (!line) line = Get<Line>();
    return line;
}

void LineRendererDrawer::HandleSelectedCar(const NewCarCounterManager::CarSettings&) {
    vehicle = CurrentVehicle();
    if (!useMaterialColor || !OwnLine()) return;
    material = line->OwnMaterial();
    SetEnabled(true);
}

void LineRendererDrawer::OnUpdate() {
    if (!vehicle || !material) return;
    // With a tolerance of 2, a car at x = 1 or -1 gives 0.5, halfway between the colours.
    const float toleranceFactor = std::fabs(vehicle->Position().x / correctTolerance);
    material->SetColor(useTintColor ? "_TintColor" : "_Color", Lerp(correctColor, wrongColor, toleranceFactor));
}

void LineRendererDrawer::Calculate() {
    if (!startTransPos || !endTransPos) return Log::Error("[ZENTOR] Please add 'startTransPos' and/or 'endTransPos'!");
    if (!OwnLine()) return;
    const Vector3 scale = Host()->LocalScale();
    Host()->SetLocalScale(Vector3::One);  // the ends may hang below
    const Vector3 start = startTransPos->Position(), end = endTransPos->Position();
    line->worldSpace = true;
    line->points.clear();
    for (int i = 0; i < linePoints; ++i) {
        // Five points give 0, 0.25, 0.5, 0.75 and 1; a single one gets 0 instead of a division by
        // zero.
        const float share = linePoints > 1 ? float(i) / float(linePoints - 1) : 0;
        const Vector3 onCurve(start.x, start.y + lineHeightCurve.Evaluate(share), Lerp(start.z, end.z, share));
        // x stays at the start's, so the end gives only z. Even points shift by -fixPosOffset and
        // odd ones by +fixPosOffset, a zigzag about the curve.
        const Vector3 point = onCurve + fixPosOffset * (i % 2 ? 1.0f : -1.0f);
        line->points.push_back(addThisObjectPos ? point + Position() : point);
    }
    Host()->SetLocalScale(scale);
}

void LineRendererDrawer::Simplify() {
    if (OwnLine()) line->Simplify(simplifyTolerance);
}

DESCRIBE(LineRendererDrawer, Component) {
    FIELDS(simplifyTolerance, line, addThisObjectPos, startTransPos, endTransPos, fixPosOffset, linePoints,
           lineHeightCurve, useMaterialColor, useTintColor, correctTolerance, correctColor, wrongColor);
    OPERATIONS(Calculate, Simplify);
}
