#pragma once
#include "engine/core/Static.h"
#include "engine/physics/Collider.h"

/// Moves the fog to other distances when the vehicle comes in; one fade at a time in the whole level.
class TriggerFog : public engine::Component {
public:
    struct FogAnimParams {
        engine::Vector2 fogAnimStartEnd;
        float fogAnimSpeed = 0;
    };
    /// The one volume that runs the fade.
    class TriggerFogManager {
    public:
        static constexpr const char* FogAnimCorName = "FogAnimCor";
        static inline engine::Static<engine::Ref<TriggerFog>> corutineObject;

        static void Init(TriggerFog* host);
        static void Deinit() { corutineObject = nullptr; }
        static void DoFogAnim(engine::Vector2 startEnd, float speed);
    };

    float fogAnimSpeed = 4;
    engine::Vector2 fogAnimStartEnd{30, 100};  ///< metres
    bool fogTriggered = false;
    engine::Ref<engine::Collider> coll;

    void OnCreate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine FogAnimCor(FogAnimParams target);
};
