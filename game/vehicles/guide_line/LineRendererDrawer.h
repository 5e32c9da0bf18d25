#pragma once
#include "engine/math/Curve.h"
#include "engine/render/effects/Line.h"
#include "game/economy/roster/NewCarCounterManager.h"

/// The guide line along the ramp, coloured by how far the vehicle is off its middle.
class LineRendererDrawer : public engine::Component {
public:
    float simplifyTolerance = 0.5f;  ///< metres
    engine::Ref<engine::Line> line;  ///< none: the own one
    bool addThisObjectPos = false;
    engine::Ref<engine::SceneObject> startTransPos, endTransPos;
    engine::Vector3 fixPosOffset{0, 0.01f, 0};  ///< every other point lies to the other side by it
    int linePoints = 50;
    engine::Curve lineHeightCurve = engine::Curve::EaseInOut(0, 0, 1, -150);
    bool useMaterialColor = true;
    bool useTintColor = false;
    float correctTolerance = 5;  ///< metres off the middle that give the wrong colour
    engine::Color correctColor = engine::Color::Green, wrongColor = engine::Color::Red;

    void OnCreate() override;
    void OnUpdate() override;

    void Calculate();
    void Simplify();

private:
    void HandleSelectedCar(const NewCarCounterManager::CarSettings& settings);
    engine::Line* OwnLine();

    engine::Ref<engine::Material> material;
    engine::Ref<RearWheelDrive> vehicle;
};
