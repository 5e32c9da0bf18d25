/*
 * Keeps the run's multiplier and gives each gate its operation. OnCreate collects the rows, hands
 * them DoMath as the handler and rolls a random operation for each wall. Gates then call DoMath,
 * other code AddCustomValue, and both end in ChangeTo, which limits the value and raises the event
 * that displays listen to.
 */
#include "game/level/math_gates/MathMultiplierController.h"

#include "engine/math/Random.h"
#include "game/level/math_gates/MathMultiplierIndicator.h"
#include "game/level/math_gates/MathWallRow.h"

using namespace engine;

using MathActionEnum = MathMultiplierController::MathActionEnum;
using MathActionParams = MathMultiplierController::MathActionParams;

static int RollValue(MathActionEnum action) {
    Random& random = Random::Shared();
    switch (action) {
        case MathActionEnum::add:
            return random.Inclusive(5, 20);
        case MathActionEnum::subtract:
            return random.Inclusive(3, 10);
        // Multiply and divide share this range, so a gate may show x1 and change nothing.
        default:
            return random.Inclusive(1, 3);
    }
}

static const char* SignOf(MathActionEnum action) {
    switch (action) {
        case MathActionEnum::add:
            return "+";
        case MathActionEnum::multiply:
            return "x";
        case MathActionEnum::subtract:
            return "-";
        case MathActionEnum::divide:
            return "÷";
    }
    return "";
}

// The range 0 to 4 stands for the four operations numbered 0 to 3; a new one needs a higher bound,
// a sign and a case in DoMath.
MathActionParams::MathActionParams(bool isFirstRow)
    : MathActionParams(isFirstRow ? MathActionEnum::add : MathActionEnum(Random::Shared().Range(0, 4))) {}

MathActionParams::MathActionParams(MathActionEnum action) : MathActionParams(action, RollValue(action)) {}

MathActionParams::MathActionParams(MathActionEnum action, int value)
    : mathAction(action), mathValue(value), mathActionSign(SignOf(action)) {}

void MathMultiplierController::OnCreate() {
    SceneSingleton::OnCreate();
    multiplierValue = 0;
    for (MathWallRow* row : AllBelow<MathWallRow>()) {
        // The handler is passed on before the walls are filled, because MathWall::Init looks up
        // the text and renderer that SetWall writes to.
        row->Init({this, &MathMultiplierController::DoMath});
        for (MathWall* wall : row->walls) {
            // The list is empty only while the first row is filled, so those walls all add. The
            // row must therefore be stored after this loop.
            const MathActionParams action(wallRows.empty());
            wall->SetWall(action, MathMaterial(action.mathAction));
        }
        wallRows.push_back(row);
    }
}

void MathMultiplierController::OnStart() {
    // The indicator sets UsingMph in its OnCreate, so it is read no earlier than here.
    if (MathMultiplierIndicator::UsingMph) AddCustomValue(20);
    // Equal old and new values make the indicator show the number without its pulse.
    MultiplierValueChangedEvent.Raise(multiplierValue, multiplierValue);
}

void MathMultiplierController::DoMath(const MathActionParams& action) {
    // The sum is done in 64 bits: 2,000,000,000 x 3 would overflow an int before ChangeTo could
    // limit it.
    const int64_t old = multiplierValue;
    switch (action.mathAction) {
        case MathActionEnum::add:
            return ChangeTo(old + action.mathValue);
        case MathActionEnum::multiply:
            return ChangeTo(old * action.mathValue);
        case MathActionEnum::subtract:
            return ChangeTo(old - action.mathValue);
        case MathActionEnum::divide:
            // The quotient is rounded, so 20 / 3 gives 7, and a divisor of 0 counts as 1.
            return ChangeTo(RoundToInt(float(old) / float(action.mathValue == 0 ? 1 : action.mathValue)));
    }
}

void MathMultiplierController::AddCustomValue(int value) {
    ChangeTo(int64_t(multiplierValue) + value);
}

void MathMultiplierController::ChangeTo(int64_t value) {
    const int old = multiplierValue;
    // The value stays between 0 and the largest int: 5 - 8 becomes 0, not -3.
    multiplierValue = int(std::clamp<int64_t>(value, 0, std::numeric_limits<int>::max()));
    // Raised even if the limits left the value as it was, so listeners compare the two numbers
    // themselves.
    MultiplierValueChangedEvent.Raise(old, multiplierValue);
}

Material* MathMultiplierController::MathMaterial(MathActionEnum action) const {
    const bool isPositive = action == MathActionEnum::add || action == MathActionEnum::multiply;
    return isPositive ? matPositive : matNegative;
}

DESCRIBE(MathMultiplierController, Component) {
    FIELDS(matPositive, matNegative, minMaxPosDiffX);
    OPERATIONS(AddCustomValue);
}
