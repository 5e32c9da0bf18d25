/*
 * Resolves entries to texts and keeps the result in LocalizedText. An edit marks the text dirty
 * and, outside a batch, computes it at once; inside a batch it waits for the end of the batch or
 * for a call of Value, whichever comes first.
 */
#include "sdk/foundation/localization/LocalizedText.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/LocalizationSelectors.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization {

std::string LocalizedEntry::Value(const std::vector<std::string>& parameters, const char* complaint,
                                  const engine::Object* context) const {
    const ILocalizationService* localization = Core::Localization();
    // Parameters are not filled in here, so a {0} in the literal stays visible.
    if (!localization) return Written();
    try {
        // Without parameters a literal is not formatted, so "{{" keeps both brackets.
        if (!parameters.empty())
            return isValueLocalizedStringKey ? localization->GetStringFormat(localizedStringKey, parameters)
                                             : engine::FormatList(rawString, parameters);
    } catch (const engine::FormatError& error) {
        // Goes on to the unformatted text below: "{0} of {1}" with one parameter is shown with its
        // places. Errors of other types pass to the caller.
        Log::Error(engine::Format(complaint, parameters.size(), localizedStringKey, error.what()), 0, context);
    }
    return isValueLocalizedStringKey ? localization->GetString(localizedStringKey) : rawString;
}

const std::string& LocalizedText::Value() {
    if (isDirty) UpdateValue();
    return value;
}

std::vector<std::string> LocalizedText::Parameters() const {
    std::vector<std::string> values;
    // A parameter is a key or a literal too, and is resolved without parameters of its own.
    for (const LocalizedEntry& parameter : localizedTextParams) values.push_back(parameter.Value());
    return values;
}

void LocalizedText::UpdateValue() {
    value = localizedEntry.Value(Parameters(),
                                 "Incorrect parameters count ({0}) in LocalizedText using localized string key "
                                 "\"{1}\". FormatException message: {2}");
    // Cleared before the event, so that a handler that calls Value gets the new text and does not
    // start another update.
    isDirty = false;
    ValueUpdated.Raise();
}

void LocalizedText::Set(LocalizedEntry entry) {
    localizedEntry = std::move(entry);
    MarkDirty();
}

void LocalizedText::SetParameter(int index, LocalizedEntry parameter) {
    if (index < 0) {
        Exceptions::Throw(std::invalid_argument("Index has to be greater than 0"));
    } else {
        // Places in between get default entries: index 2 on an empty list leaves 0 and 1 as
        // entries with an empty key.
        if (size_t(index) >= localizedTextParams.size()) localizedTextParams.resize(size_t(index) + 1);
        localizedTextParams[size_t(index)] = std::move(parameter);
    }
    MarkDirty();
}

void LocalizedText::MarkDirty() {
    isDirty = true;
    BecameDirty.Raise();
    if (batchEditingSemaphore.IsUnlocked()) UpdateValue();
}

void LocalizedText::EndBatchEdit() {
    batchEditingSemaphore.Release();
    // While another batch still holds the semaphore, the text stays dirty. If Value was read after
    // the last edit, there is nothing left to compute.
    if (isDirty && batchEditingSemaphore.IsUnlocked()) UpdateValue();
}

DESCRIBE(LocalizedEntry) {
    FORMERLY("Quorvane.UI.LabelText");
    FIELD(isValueLocalizedStringKey).As("isLocaleKey");
    FIELD(localizedStringKey).As("localeKey").With(LocalizedStringIdentifierSelectorAttribute());
    FIELD(rawString);
}
DESCRIBE(LocalizedText) {
    FORMERLY("Quorvane.UI.LabelContent");
    FIELDS(localizedEntry, localizedTextParams);
}

}  // namespace Quorvane::Localization
