#pragma once
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"

/// Gives an object another look while the vehicle is inside.
class ChangeMaterialTrigger : public engine::Component {
public:
    engine::Ref<engine::Material> materialOnEnter;
    engine::Ref<engine::Material> materialOnExit;   ///< the one that the renderer has at the start
    engine::Ref<engine::Renderer> rendererToApply;  ///< unset: its own
    bool onlyEnable = false;                        ///< keeps the new look
    bool setExitAfterSceneWin = false;              ///< a won run ends it

    bool triggerEntered = false;
    int enterCounter = 0;
    engine::Ref<engine::Collider> collider;

    void HandleWin(engine::SceneObject* rigidObject);

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Apply(engine::Material* material) const;
};
