/*
 * Prepares the debug panel at start, links its toggles to the switches in DebugController, and
 * lets remote configuration decide about the panel and the debug mode, at once or when it arrives.
 */
#include "game/services/bridge/DebugEnabler.h"

#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void DebugEnabler::OnStart() {
    if (debugPanel) debugPanel->SetActive(false);
    DebugController::Init();
    for (int i = 0; i < int(DebugValueType::LENGTH); ++i) FollowToggle(DebugValueType(i));
    if (TQPluginsBinding::IsReady())
        Refresh();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &DebugEnabler::Refresh);
}

void DebugEnabler::FollowToggle(DebugValueType valueType) {
    // The list may be shorter than the enum and may have empty slots; such a switch simply has no
    // toggle.
    if (size_t(valueType) >= debugToggles.size()) return;
    Toggle* toggle = debugToggles[size_t(valueType)];
    if (!toggle) return;
    // The present value is set before subscribing, so this assignment cannot reach the handler
    // below.
    toggle->SetOn(DebugController::GetDebugValue(valueType));
    toggle->changed.Subscribe([valueType](bool on) { DebugController::SetDebugValue(valueType, on); });
}

void DebugEnabler::Refresh() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &DebugEnabler::Refresh);
    // A missing parameter counts as false, which leaves the panel hidden and the debug mode off.
    const bool isDebug = Utils::RemoteValue::GetParameter(DebugParameterKey, false);
    if (debugPanel) debugPanel->SetActive(isDebug);
    DebugController::ChangeDebugState(isDebug);
}

void DebugEnabler::OnDestroy() {
    for (Toggle* toggle : debugToggles)
        if (toggle) toggle->changed.Clear();
}

void DebugEnabler::AddCoins(int amount) {
    if (auto* wallet = CoinsManager::Instance()) wallet->AddCoins(amount, true, true);
}

DESCRIBE(DebugEnabler, Component) {
    FIELDS(debugPanel, debugToggles);
    OPERATIONS(SetDebugValue);
    // AddCoins is overloaded, so the casts choose which version each entry registers.
    OPERATION_AS(AddCoins, static_cast<void (DebugEnabler::*)()>(&DebugEnabler::AddCoins));
    OPERATION_AS(AddCoins, static_cast<void (DebugEnabler::*)(int)>(&DebugEnabler::AddCoins));
}
