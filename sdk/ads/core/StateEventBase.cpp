/*
 * Holds a provider's state and tells the subscribers of each SetState, even if the value stays the
 * same. SetStateWithoutNotify changes it without telling them.
 */
#include "sdk/ads/core/StateEventBase.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements {

void StateEventBase::SetState(AdState newState) {
    // Logged before the assignment, because LogChange compares the new state with the old one.
    if (AdvertisementsExtensions::ConfigNode()->debugProviderStateChanges) LogChange(newState);
    // Stored before the event, so it holds even if a handler throws.
    state = newState;
    try {
        StateChanged.RaiseOrThrow(newState);
    } catch (const std::logic_error& error) {
        // Only a plain std::logic_error is logged and dropped; a derived one such as
        // std::invalid_argument goes on to the caller.
        if (typeid(error) != typeid(std::logic_error)) throw;  // wrong arguments are the caller's affair
        Log::ErrorFormat("[Advertisements:{0}] Exception captured {1}", GetType().name, error.what());
    }
}

void StateEventBase::LogChange(AdState newState) const {
    const std::string& name = GetType().name;
    if (newState == AdState::WillShow || newState == AdState::Showing || newState == AdState::Finished)
        Log::InfoFormat("[Advertisements:{0}] SetState {1} subscribers={2}", name, newState,
                        StateChanged.SubscriberCount());
    if (newState == state)
        Log::InfoFormat("[Advertisements:{0}] Warning, state was already {1}", name, newState);
    else
        Log::InfoFormat("[Advertisements:{0}] SetState -> setting state {1} ", name, newState);
}

void StateEventBase::SetStateWithoutNotify(AdState newState) {
    // Logged whatever debugProviderStateChanges says, as no event shows this change.
    Log::InfoFormat("[Advertisements:{0}] : {1} : {2}: was {3} [silent state change]", GetType().name, "SetState",
                    newState, state);
    state = newState;
}

DESCRIBE(StateEventBase, IAdUnitProvider) {}

}  // namespace Quorvane::Advertisements
