#pragma once
#include "sdk/foundation/core/Semaphore.h"
#include "sdk/foundation/localization/LocalizedEntry.h"

namespace Quorvane::Localization {

/// A text with parameters, each a key or a literal, as one string that follows every change.
/// The string stays in logical order.
class LocalizedText {
public:
    LocalizedEntry localizedEntry;
    std::vector<LocalizedEntry> localizedTextParams;  ///< for the places {0}, {1} ...

    engine::Event<> BecameDirty;   ///< the description changed
    engine::Event<> ValueUpdated;  ///< the string was worked out anew

    LocalizedText() = default;
    explicit LocalizedText(LocalizedEntry entry, std::vector<LocalizedEntry> parameters = {})
        : localizedEntry(std::move(entry)), localizedTextParams(std::move(parameters)) {}
    explicit LocalizedText(const std::string& text, bool isKey = true, std::vector<LocalizedEntry> parameters = {})
        : LocalizedText(LocalizedEntry(text, isKey), std::move(parameters)) {}
    LocalizedText(const LocalizedText&) = delete;
    LocalizedText& operator=(const LocalizedText&) = delete;

    const std::string& Value();
    /// As last worked out.
    const std::string& ToString() const { return value; }
    /// In the player's language.
    std::vector<std::string> Parameters() const;

    void SetLocalizedStringKey(const std::string& key) { Set({key}); }
    void SetRawString(const std::string& text) { Set({text, false}); }
    /// Parameters before a new one are empty.
    void SetLocalizedStringParameter(int index, const std::string& key) { SetParameter(index, {key}); }
    void SetRawStringParameter(int index, const std::string& text) { SetParameter(index, {text, false}); }

    // Older forms.
    void SetLocaleKey(const std::string& key) { SetLocalizedStringKey(key); }
    void SetLocaleKeyParameter(int index, const std::string& key) { SetLocalizedStringParameter(index, key); }

    /// Changes between these two are worked out at the end, once. They nest.
    void BeginBatchEdit() { batchEditingSemaphore.Raise(); }
    void EndBatchEdit();
    void MarkDirty();

private:
    void Set(LocalizedEntry entry);
    void SetParameter(int index, LocalizedEntry parameter);
    void UpdateValue();

    bool isDirty = true;
    Semaphore batchEditingSemaphore;
    std::string value;
};

}  // namespace Quorvane::Localization
