#pragma once
#include "engine/audio/AudioSource.h"
#include "engine/render/Light.h"

/// A storm: now and then a bolt flashes, and thunder follows, the sooner the louder.
class Lightning : public engine::Component {
public:
    float offMin = 10, offMax = 60;  ///< seconds between two bolts
    float onMin = 0.25f, onMax = 2;  ///< seconds that one is seen
    engine::Ref<engine::AudioSource> thunderA, thunderB, thunderC, thunderD;
    engine::Ref<engine::SceneObject> LightningBolt;
    engine::Ref<engine::Light> light;
    float maxBrightness = 0;

    void OnStart() override;

private:
    engine::Routine Storm();
    engine::Routine Flash();
    engine::Routine Thunder();

    float defaultBrightness = 0;
};
