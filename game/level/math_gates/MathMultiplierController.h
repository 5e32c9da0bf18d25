#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/render/Material.h"
#include "game/core/flow/SceneSingleton.h"

class MathWallRow;

/// The math gates of a level and the multiplier that the vehicle collects at them.
/// Its mere presence changes how the vehicle steers on the run-up, the camera and the time scale.
class MathMultiplierController : public Utils::SceneSingleton<MathMultiplierController> {
public:
    enum class MathActionEnum : int32_t { add, multiply, subtract, divide };

    /// What one gate does to the multiplier.
    struct MathActionParams {
        MathActionEnum mathAction;
        int mathValue;
        std::string mathActionSign;

        /// By chance; the first row of a level only adds.
        explicit MathActionParams(bool isFirstRow);
        explicit MathActionParams(MathActionEnum action);
        MathActionParams(MathActionEnum action, int value);
    };

    /// Old and new value.
    static inline engine::Static<engine::Event<int, int>> MultiplierValueChangedEvent;

    engine::Ref<engine::Material> matPositive;  ///< of gates that add and multiply
    engine::Ref<engine::Material> matNegative;
    float minMaxPosDiffX = 2.5f;  ///< metres that the vehicle can steer to either side
    int multiplierValue = 0;

    static int MultiplierValue() { return Instance() ? Instance()->multiplierValue : 0; }
    static float MinMaxPosDiffX() { return Instance() ? Instance()->minMaxPosDiffX : 0; }

    void DoMath(const MathActionParams& action);
    void AddCustomValue(int value);
    engine::Material* MathMaterial(MathActionEnum action) const;

    void OnCreate() override;
    void OnStart() override;

private:
    void ChangeTo(int64_t value);

    std::vector<engine::Ref<MathWallRow>> wallRows;
};
