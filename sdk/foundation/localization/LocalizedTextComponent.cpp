/*
 * Ties a text to the start of the SDK and to changes of language, so that TextUpdated runs when
 * the string may be new. OnStart subscribes to the text and hands Listen to Core; Listen registers
 * the component with the localization service and refreshes it. Deinitialize undoes these ties.
 * The setter variant first moves a key from an older scene into its text.
 */
#include "sdk/foundation/localization/LocalizedTextComponent.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization {

void LocalizedTextComponent::OnStart() {
    Initialize();
    localizedText.MarkDirty();
    TextUpdated();
}

void LocalizedTextComponent::Initialize() {
    localizedText.ValueUpdated.Subscribe(this, &LocalizedTextComponent::TextUpdated);
    Core::AtEachStart(this, &LocalizedTextComponent::Listen);
}

void LocalizedTextComponent::Listen() {
    auto* localization = Core::Localization();
    if (!localization) return;
    // The flag is set in OnRegisteredToLanguageChanges, not here; it keeps a repeated call from
    // registering the component twice.
    if (!registeredInLocalizationService) localization->RegisterILanguageChangeObserver(this);
    OnLanguageChanged(localization->ActiveLanguage());
}

void LocalizedTextComponent::Deinitialize() {
    // The service is looked up only while the component is registered with it; the two events are
    // left in either case.
    auto* localization = registeredInLocalizationService ? Core::Localization() : nullptr;
    if (localization) localization->UnregisterILanguageChangeObserver(this);
    localizedText.ValueUpdated.Unsubscribe(this, &LocalizedTextComponent::TextUpdated);
    Core::InitializationSucceeded.Unsubscribe(this, &LocalizedTextComponent::Listen);
}

void LocalizedTextComponent::OnLanguageChanged(ILanguage*) {
    localizedText.MarkDirty();
    TextUpdated();
}

DESCRIBE(LocalizedTextComponent, engine::Component) {
    FIELDS(localizedText);
}

namespace Internal {

void LocalizedTextSetter::Initialize() {
    if (!localizedStringKey.empty()) {
        // The old key moves only into an empty text, and the exchange empties it, so a later call
        // finds nothing to move. This precedes the base step, which starts listening for changes.
        if (localizedText.localizedEntry.Value().empty()) {
            localizedText.localizedEntry = std::exchange(localizedStringKey, "");
            localizedText.localizedTextParams.clear();
        } else {
            Log::ErrorFormat(Host(),
                             "LocalizedTextSetter contains legacy localization key ({0}), but it cannot be restored to "
                             "already filled localizedText ({1}).",
                             localizedStringKey, localizedText.localizedEntry.localizedStringKey);
        }
    }
    LocalizedTextComponent::Initialize();
}

DESCRIBE(LocalizedTextSetter, LocalizedTextComponent) {
    FORMERLY("Quorvane.Localization.LocaleTextSetter");
    FIELDS(textChanged, localizedStringKey);
}

}  // namespace Internal
}  // namespace Quorvane::Localization
