/*
 * Keeps the content of a label and decides when it is laid out again. Setters end in MarkDirty,
 * and UpdateIfDirty calls LayOut once the label is active and the SDK with its localization is up;
 * until then the dirty mark stays. Registering as an observer brings language changes in by the
 * same path.
 */
#include "sdk/foundation/localization/LocalizedLabelController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/LocalizationSelectors.h"

namespace Quorvane::Localization::Internal {

// Lays nothing out itself; isDirty starts as true, so the first UpdateIfDirty that finds the label
// active does. The font that the label has now becomes the initial one.
void LocalizedLabelController::Initialize(ILocalizedLabel* shownBy) {
    label = shownBy;
    initialFont = label->Font();
    usingReplacementFont = false;
    Register();
}

void LocalizedLabelController::Deinitialize() {
    // Cleared first, because unregistering calls OnUnregisteredFromLanguageChanges, which would
    // otherwise subscribe this object to the next start.
    label = nullptr;
    auto* localization = registeredInLocalizationService ? Core::Localization() : nullptr;
    if (localization) localization->UnregisterILanguageChangeObserver(this);
}

void LocalizedLabelController::Register() {
    // The service's callback sets the flag, so calling this again does not register twice.
    auto* localization = registeredInLocalizationService ? nullptr : Core::Localization();
    if (localization) localization->RegisterILanguageChangeObserver(this);
}

/// The service stops; the next one may speak another language.
void LocalizedLabelController::OnUnregisteredFromLanguageChanges() {
    registeredInLocalizationService = false;
    isDirty = true;
    if (label) Core::InitializationSucceeded.Subscribe(this, &LocalizedLabelController::UpdateIfDirty);
}

void LocalizedLabelController::SetText(const std::string& key, const std::vector<std::string>& newParameters) {
    useNonLocalizedTextInput = false;
    localizedStringKey = key;
    SetParameters(newParameters);
}

void LocalizedLabelController::SetNonLocalizedText(const std::string& text,
                                                   const std::vector<std::string>& newParameters) {
    useNonLocalizedTextInput = true;
    nonLocalizedText = text;
    SetParameters(newParameters);
}

void LocalizedLabelController::SetParameters(const std::vector<std::string>& values) {
    // The list grows but does not shrink: {"x"} written over {"a", "b"} leaves {"x", "b"}.
    if (parameters.size() < values.size()) parameters.resize(values.size());
    std::ranges::copy(values, parameters.begin());
    MarkDirty();
}

void LocalizedLabelController::SetParameterValue(int index, const std::string& value) {
    if (index < 0) return Exceptions::Throw(std::invalid_argument("Index has to be greater than 0"));
    // Index 2 on an empty list makes three places, the first two of them empty.
    if (size_t(index) >= parameters.size()) parameters.resize(size_t(index) + 1);
    parameters[size_t(index)] = value;
    MarkDirty();
}

void LocalizedLabelController::SetInitialFont(engine::Font* font) {
    initialFont = font;
    MarkDirty();
}

void LocalizedLabelController::MarkDirty() {
    isDirty = true;
    UpdateIfDirty();
}

void LocalizedLabelController::UpdateIfDirty() {
    if (!isDirty || !label || !label->IsActive() || !initialFont) return;
    Register();
    // Dropped before it may be added again, so that waiting twice does not leave two
    // subscriptions.
    Core::InitializationSucceeded.Unsubscribe(this, &LocalizedLabelController::UpdateIfDirty);
    if (!Core::IsInitialized() || !Core::Localization())
        return Core::InitializationSucceeded.Subscribe(this, &LocalizedLabelController::UpdateIfDirty);
    LayOut();
    // Cleared last, so that a layout that throws is tried again at the next call.
    isDirty = false;
}

ENUM(WrapMode, NotAllowed, Allowed);
DESCRIBE(LocalizedLabelController, engine::Object) {
    FIELDS(wrapMode, useNonLocalizedTextInput, nonLocalizedText, useLanguageFontForNonLocalized);
    FIELD(localizedStringKey).With(LocalizedStringIdentifierSelectorAttribute());
    FIELDS(parameters, maxWrapLines, caseFormat);
}

}  // namespace Quorvane::Localization::Internal
