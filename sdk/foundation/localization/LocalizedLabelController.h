#pragma once
#include <vector>

#include "sdk/foundation/localization/ILanguageChangeObserver.h"
#include "sdk/foundation/localization/ILocalizedLabel.h"
#include "sdk/foundation/localization/TextUtility.h"
#include "sdk/foundation/localization/WordLayout.h"

namespace Quorvane::Localization::Internal {

/// What happens to a text that is larger than its label's box.
enum class WrapMode {
    NotAllowed,  ///< it shrinks
    Allowed      ///< its lines are broken where that lets it stay larger
};

/// Makes what a label shows: the text of a key in the player's language, or a literal text, with its parameters, in a
/// font that has its letters, in the order in which they are drawn, fitted to the label's box.
/// Every change lays the text out at once; while the label is inactive or the SDK not started, that waits.
class LocalizedLabelController : public engine::Object, public ILanguageChangeObserver {
public:
    // As a scene sets them.
    WrapMode wrapMode = WrapMode::NotAllowed;
    bool useNonLocalizedTextInput = false;  ///< shows the literal text
    std::string nonLocalizedText;
    bool useLanguageFontForNonLocalized = false;  ///< chooses the font for a literal text as for a translated one
    std::string localizedStringKey;
    std::vector<std::string> parameters;  ///< for the places {0}, {1} ...
    int maxWrapLines = 0;                 ///< 0 for any number
    Utility::TextCaseFormat caseFormat = Utility::TextCaseFormat::Raw;

    LocalizedLabelController() = default;
    LocalizedLabelController(const LocalizedLabelController&) = delete;
    LocalizedLabelController& operator=(const LocalizedLabelController&) = delete;

    void Initialize(ILocalizedLabel* shownBy);
    void Deinitialize();

    /// Shows the text of a key. Parameters stay until others are written over them.
    void SetText(const std::string& key, const std::vector<std::string>& newParameters = {});
    /// Shows a text as it stands.
    void SetNonLocalizedText(const std::string& text, const std::vector<std::string>& newParameters = {});
    /// From the first one on; further ones stay.
    void SetParameters(const std::vector<std::string>& values);
    void SetParameterValue(int index, const std::string& value);

    /// Writes a setting and lays the text out anew if that changed it.
    template <class T>
    void Change(T& setting, const T& now) {
        if (setting == now) return;
        setting = now;
        MarkDirty();
    }
    void MarkDirty();
    void UpdateIfDirty();

    void SetInitialFont(engine::Font* font);

    /// For drawing from left to right.
    static std::string ApplyBidiToText(const std::string& text) { return Utility::TextUtility::ToVisualOrder(text); }

    /// How large another text would be in the label's box, 1 being the size that it is designed with.
    float ScaleOf(const std::string& text, const ILocalizedLabel& box) const;

    /// Of the last layout at scale 1, in the label's units.
    float PreferredWidth() const { return preferredSize.x; }
    float PreferredHeight() const { return preferredSize.y; }
    bool UsingReplacementFont() const { return usingReplacementFont; }
    bool RegisteredInLocalizationService() const { return registeredInLocalizationService; }

    void OnRegisteredToLanguageChanges() override { registeredInLocalizationService = true; }
    void OnUnregisteredFromLanguageChanges() override;
    void OnLanguageChanged(ILanguage*) override { MarkDirty(); }
    void OnLanguageChanged(const std::string&) override { MarkDirty(); }

private:
    void Register();
    void LayOut();
    FittedText Fit(const std::string& text, const ILocalizedLabel& box) const;
    /// The final text in logical order.
    std::string GetText() const;
    std::string GetTranslatedString() const;
    void ChooseFont(const std::string& visualText);
    static float GetRealLineHeight(const engine::Font& font);

    ILocalizedLabel* label = nullptr;       // owns this object
    engine::Ref<engine::Font> initialFont;  // the one that the label was designed with
    bool usingReplacementFont = false;
    bool registeredInLocalizationService = false;
    engine::Vector2 preferredSize;
    bool isDirty = true;
};

}  // namespace Quorvane::Localization::Internal
