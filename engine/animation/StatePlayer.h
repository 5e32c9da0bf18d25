#pragma once
#include <string>
#include <unordered_map>

#include "engine/core/Containers.h"
#include "engine/scene/Component.h"

namespace engine {

/// Animates a figure by parameters: "Speed", "Grounded", "Jump", "FreeFall" and "MotionSpeed".
/// It poses through the clips "Idle", "Walk", "Run", "Jump" and "Fall" of a clip player on its object.
/// Switched off it is frozen in its pose.
class StatePlayer final : public Component {
public:
    struct StateFade {
        std::string state;
        float normalizedSeconds = 0;
        int layer = 0;
    };

    Map<std::string, Ref<SceneObject>> bones;  ///< the rig's table: "Hips", "Head"
    bool rootMotion = false;                   ///< kept only

    static int ParameterId(const std::string& name);
    float GetFloat(int id) const;
    void SetFloat(int id, float value) { floats[id] = value; }
    bool GetBool(int id) const;
    void SetBool(int id, bool value) { bools[id] = value; }

    /// Kept only.
    void CrossFade(const std::string& state, float normalizedSeconds, int layer = 0);
    const StateFade& LastCrossFade() const { return lastCrossFade; }

    /// Null when the rig has none of that name.
    SceneObject* Bone(const std::string& name) const;

    void OnDisable() override;

    /// One frame of all players, before the clip players pose.
    static void AdvanceAll();

private:
    DESCRIBED;
    void ChooseClips();
    void ShowClip(const std::string& name, float weight);
    void Walk(float seconds);
    void Land();

    std::unordered_map<int, float> floats;
    std::unordered_map<int, bool> bools;
    StateFade lastCrossFade;
    std::string airClip;  ///< of the jump or fall under way
    float cycle = 0;      ///< share of the walking cycle, 0..1
    bool wasGrounded = false, hasLeftGround = false;
};

}  // namespace engine
