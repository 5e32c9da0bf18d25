/*
 * Shows the number of the current level, counted from one: a stored level of 0 reads as 1. It is
 * written once, at creation.
 */
#include "game/racing/match/MatchRacerLevelTitle.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/racing/match/CarTypeController.h"
#include "game/services/bridge/SetTextParameter.h"

using namespace engine;

void MatchRacerLevelTitle::OnCreate() {
    const std::string number = ToText(CarTypeController::Instance()->CurrentLevel() + 1, "N0");
    Utils::Localizations::SetTextParameter::SetValueTxt(Get<UiText>(), number, "LEVEL: ", "");
}

DESCRIBE(MatchRacerLevelTitle, Component) {}
