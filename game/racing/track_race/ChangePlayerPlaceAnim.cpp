/*
 * Writes the player's place, its ordinal ending and the number of racers into texts, and shows the
 * object that belongs to the place. It listens to one of two sources: OnStart follows the track
 * race if there is one, and InitInCorvallo the current runner. Both lead to OnPositionChange,
 * which does all the writing.
 */
#include "game/racing/track_race/ChangePlayerPlaceAnim.h"

#include "engine/text/Format.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

void ChangePlayerPlaceAnim::OnStart() {
    gameAnim = GameplayAnimController::Instance();
    if (!gameAnim) return;
    gameAnim->OnPositionChangeEvent.Subscribe(this, &ChangePlayerPlaceAnim::OnPositionChange);
    // The old place isn't used by the handler, so 0 will do; this first showing plays the
    // animation as well.
    if (setAtStart) OnPositionChange(0, gameAnim->CurrentPlaceIndex());
}

void ChangePlayerPlaceAnim::InitInCorvallo() {
    runners = CorvalloManager::Instance();
    auto* player = runners ? runners->CurrentPlayerController() : nullptr;
    if (!player) return;
    // Each start of a run comes here, maybe with the same runner.
    player->OnPositionChangeEvent.Unsubscribe(this, &ChangePlayerPlaceAnim::OnPositionChange);
    // Must come after the Unsubscribe, or a runner that is followed again could report each change
    // twice.
    player->OnPositionChangeEvent.Subscribe(this, &ChangePlayerPlaceAnim::OnPositionChange);
    if (setAtStart) OnPositionChange(0, player->CurrentPlaceIndex());
}

// Places count from 1 here: place 2 shows positionObjects[1] and hides the others, and place 0
// hides them all.
void ChangePlayerPlaceAnim::OnPositionChange(int, int newPosition) {
    if (!positionTexts.empty()) {
        Write(positionTexts, ToText(newPosition, "N0"));
        // The ending itself is the key for its translation.
        const std::string ordinal = GetOrdinalValue(newPosition);
        Write(ordinalTexts, Utils::Localizations::LocalizeString::GetLocalize(ordinal, ordinal));
    }
    for (size_t i = 0; i < positionObjects.size(); ++i)
        if (positionObjects[i]) positionObjects[i]->SetActive(newPosition == int(i) + 1);
    Write(maxPositionCount, RacerCount());
    if (anim) anim->Enable();
}

// The bounds keep the lookup inside the table: 0 gets no ending, 2 gets "nd" and 5 gets "th".
std::string ChangePlayerPlaceAnim::GetOrdinalValue(int place) {
    static constexpr const char* first[]{"", "st", "nd", "rd"};
    return place >= 0 && place <= 3 ? first[place] : "th";
}

void ChangePlayerPlaceAnim::Write(const Refs<UiText>& texts, const std::string& text) const {
    for (UiText* title : texts)
        if (title) title->SetText(canUseUpperCase ? Upper(text) : text);
}

// The track race goes first; without it and without a current runner the text is empty.
std::string ChangePlayerPlaceAnim::RacerCount() const {
    if (gameAnim) return ToText(gameAnim->AllPlaceIndex, "N0");
    return runners && runners->CurrentPlayerController() ? ToText(runners->AllPlaceIndex, "N0") : "";
}

DESCRIBE(ChangePlayerPlaceAnim, Component) {
    FIELDS(setAtStart, canUseUpperCase, anim, positionTexts, ordinalTexts, positionObjects, maxPositionCount);
}
