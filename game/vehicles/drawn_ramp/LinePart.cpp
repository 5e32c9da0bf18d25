/*
 * Places a part on the tablet and turns that place into text and back. WakeUp reads the rectangle
 * from the scene, SetPos writes it, and both keep the current values from which GetStringValue
 * makes the text. SetStringValue wakes the part itself, so it also works on a hidden copy.
 */
#include "game/vehicles/drawn_ramp/LinePart.h"

#include <sstream>

#include "engine/text/Format.h"
#include "engine/text/Parse.h"

using namespace engine;

/// The phone may have spoken another language when the text was written: any decimal sign will do.
static std::optional<float> ReadNumber(std::string text) {
    for (const std::string_view sign : {",", "٫"})
        if (const size_t at = text.find(sign); at != std::string::npos) text.replace(at, sign.size(), ".");
    return ParseNumber<float>(text);
}

void LinePart::WakeUp() {
    if (!rectTrans) rectTrans = UiRect::Of(Host());
    currentPos = rectTrans->AnchorOffset();
    currentSize = rectTrans->Size();
    currentRot = Host()->LocalAngles().z;
    if (trans) trans->SetLocalScale(Vector3::One);
}

std::string LinePart::GetStringValue() const {
    return Format(ValueStringFormat, currentPos.x, currentPos.y, currentSize.y, currentRot, Locale::Invariant());
}

void LinePart::SetStringValue(const std::string& text) {
    Host()->SetActive(true);
    WakeUp();
    std::istringstream fields(text);
    std::array<float, 4> values;
    for (float& value : values) {
        std::string field;
        std::getline(fields, field, ';');
        const auto number = ReadNumber(field);
        // Nothing is placed before all four numbers are read, so a broken text leaves the part
        // where it was.
        if (!number) return Host()->SetActive(false);
        value = *number;
    }
    SetPos({values[0], values[1]}, values[2], values[3]);
}

void LinePart::SetPos(Vector2 position, float height, float rotation) {
    // Only the height changes; the width is the one that WakeUp read, so WakeUp must have run.
    currentSize.y = height;
    rectTrans->SetSize(currentSize);
    currentPos = position;
    rectTrans->SetAnchorOffset(position);
    SetRot(rotation);
    // Read back, so that a rotation of -90 is kept as 270.
    currentRot = Host()->LocalAngles().z;
}

Vector3 LinePart::GetEndPos() const {
    return {endPos->AnchorOffset(), endPos->Host()->LocalPosition().z};
}

DESCRIBE(LinePart, Component) {
    FIELDS(rectTrans, trans, endPos);
}
