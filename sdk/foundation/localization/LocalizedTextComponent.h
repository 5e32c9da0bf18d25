#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "sdk/foundation/localization/ILanguageChangeObserver.h"
#include "sdk/foundation/localization/LocalizedText.h"

namespace Quorvane::Localization {

/// Keeps a text in the player's language.
class LocalizedTextComponent : public engine::Component, public ILanguageChangeObserver {
public:
    LocalizedText localizedText;

    bool RegisteredInLocalizationService() const { return registeredInLocalizationService; }

    void OnStart() override;
    void OnDestroy() override { Deinitialize(); }
    void OnRegisteredToLanguageChanges() override { registeredInLocalizationService = true; }
    void OnUnregisteredFromLanguageChanges() override { registeredInLocalizationService = false; }
    void OnLanguageChanged(ILanguage* language) override;
    void OnLanguageChanged(const std::string&) override { OnLanguageChanged(nullptr); }

protected:
    virtual void Initialize();
    virtual void Deinitialize();
    virtual void TextUpdated() = 0;

private:
    void Listen();

    bool registeredInLocalizationService = false;
};

namespace Internal {

/// Hands every new string to what a scene wires to it.
class LocalizedTextSetter : public LocalizedTextComponent {
public:
    engine::SceneEvent<const std::string&> textChanged;
    std::string localizedStringKey;  ///< from older scenes; moves into the text

protected:
    void Initialize() override;
    void TextUpdated() override { textChanged.Raise(localizedText.Value()); }
};

}  // namespace Internal
}  // namespace Quorvane::Localization
