/*
 * Covers the start of the game with a logo, hiding the world and muting the sound meanwhile.
 * OnCreate decides between ShowLogo and HideLogo from stored settings, which UpdateRemoteValues
 * refreshes from the remote configuration. OnUpdate then holds the logo until the SDK has started
 * or the wait runs out, counts the display time and lets Fade bring back picture, input and sound.
 * World hiding and master volume are global, so whatever ends the logo has to restore them.
 */
#include "game/core/ui/StartLogoController.h"

#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/render/Render.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiGroup.h"
#include "game/core/ui/AnimLists.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;
using Utils::RemoteValue;

namespace {
// In the settings store and in the remote configuration alike.
constexpr const char* EnabledKey = "_GAME_START_LOGO_ENABLED";
constexpr const char* DurationKey = "_GAME_START_LOGO_DURATION";
constexpr const char* HideDurationKey = "_GAME_START_LOGO_HIDE_DURATION";

constexpr double LongestHold = 15;  // seconds for which a silent SDK start may keep the player waiting
}  // namespace

void StartLogoController::OnCreate() {
    IsShowed = false;
    Host()->SetLocalPosition(Vector3::Zero);
    // Read before UpdateRemoteValues, which writes this very key and would make a first launch
    // look like a later one.
    const bool itsFirstLaunchEver = !SettingsStore::Has(EnabledKey);
    if (!itWasUpdatedValues) {
        if (TQPluginsBinding::IsReady())
            UpdateRemoteValues();
        else
            TQPluginsBinding::InitializationEvent.Subscribe(this, &StartLogoController::UpdateRemoteValues);
    }
    if (!itWasCalledBefore) {
        itWasCalledBefore = true;
        ShowLogosOfLaunch(itsFirstLaunchEver);
        // A missing key counts as enabled, so the logo appears at a first launch whose remote
        // values haven't arrived yet.
        if (canUseLogo && SettingsStore::GetInt(EnabledKey, 1) == 1) return ShowLogo();
    }
    HideLogo();
}

void StartLogoController::OnDestroy() {
    // Destruction may come in the middle of the logo, and both settings outlive this object.
    Render::isWorldHidden = false;
    if (isMuting) Audio::masterVolume = 1;
}

void StartLogoController::ShowLogosOfLaunch(bool first) {
    SetAllActive(logosAtFirstLaunch, first);
    SetAllActive(logosAfterFirstLaunch, !first);
}

void StartLogoController::UpdateRemoteValues() {
    itWasUpdatedValues = true;
    // Only stored here: ShowLogo reads the durations when it begins, so values that arrive later
    // don't alter a logo already on screen.
    SettingsStore::SetInt(EnabledKey, RemoteValue::GetParameter(EnabledKey, false));
    SettingsStore::SetFloat(DurationKey, Clamp(RemoteValue::GetParameter(DurationKey, displayDuration), 0.5f, 5.0f));
    SettingsStore::SetFloat(HideDurationKey,
                            Clamp(RemoteValue::GetParameter(HideDurationKey, hideAnimDuration), 0.0f, 3.0f));
}

void StartLogoController::ShowLogo() {
    // Leaves the logo off for later launches unless the remote configuration enables it.
    if (!SettingsStore::Has(EnabledKey)) SettingsStore::SetInt(EnabledKey, 0);
    Audio::masterVolume = 0;
    isMuting = true;
    displayDuration = SettingsStore::GetFloat(DurationKey, displayDuration);
    hideAnimDuration = SettingsStore::GetFloat(HideDurationKey, hideAnimDuration);
    showedCounter = 0;
    Cover();
    SetEnabled(true);
    holdUntil = Clock::RealTime() + LongestHold;
    Core::InitializationFailed.Subscribe(this, &StartLogoController::StopHolding);
}

void StartLogoController::ForceShowLogo() {
    ShowLogosOfLaunch(false);
    Cover();
    // Without OnUpdate nothing times this logo out; it stays until it is hidden from elsewhere.
    SetEnabled(false);
}

void StartLogoController::Cover() {
    canvasGroup->alpha = 1;
    canvasGroup->blocksInput = true;
    canvasGroup->Host()->SetActive(true);
    Host()->SetActive(true);
    IsShowed = true;
    Render::isWorldHidden = true;
}

void StartLogoController::HideLogo() {
    // The scene may load anew behind an ad, which keeps the game silent.
    if (std::exchange(isMuting, false)) Audio::masterVolume = 1;
    canvasGroup->Host()->SetActive(false);
    IsShowed = Render::isWorldHidden = false;
    Host()->SetActive(false);
}

void StartLogoController::OnUpdate() {
    // Keeps the count near zero while waiting, so the display time runs from the end of the wait.
    // If the SDK is ready after 2 seconds and the duration is 1.5, fading begins at about 3.5.
    if (!Core::IsInitialized() && Clock::RealTime() < holdUntil) showedCounter = 0;
    if (showedCounter >= displayDuration) {
        IsShowed = false;  // the game may start under the fading logo
        Fade();
    }
    showedCounter += Clock::StepTime();
}

void StartLogoController::Fade() {
    // With a display of 2 seconds and a fade of 0.5, a count of 2.25 gives alpha 0.5 and half
    // volume. A fade of zero skips the division and hides the logo at once.
    const float alpha = hideAnimDuration > 0 ? 1 - (showedCounter - displayDuration) / hideAnimDuration : 0;
    canvasGroup->alpha = Clamp01(alpha);
    Render::isWorldHidden = false;
    canvasGroup->blocksInput = false;  // the menu can be seen, so it answers
    Audio::masterVolume = Clamp01(1 - alpha);
    if (alpha <= 0) HideLogo();
}

DESCRIBE(StartLogoController, Component) {
    FIELDS(canUseLogo, canvasGroup, displayDuration, hideAnimDuration, logosAtFirstLaunch, logosAfterFirstLaunch);
    OPERATIONS(ShowLogo, HideLogo, ForceShowLogo);
}
