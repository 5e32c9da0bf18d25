#pragma once
#include "engine/render/Text3D.h"
#include "sdk/foundation/localization/ILabel.h"

namespace Quorvane::Localization {

/// Writes a text in the player's language into the 3D text on its object, fitted to a box.
class LocalizedTextMesh : public engine::Component, public UI::Internal::ILabel {
public:
    static constexpr engine::FontStyle FontStyleNone{-1};

    float maximumWidth = 0, maximumHeight = 0;           ///< of the box, in the object's units
    float defaultCharacterScale = 0;                     ///< at scale 1; 0: the 3D text's own
    int defaultFontSize = 0;                             ///< up to 1: the 3D text's own
    engine::FontStyle defaultFontStyle = FontStyleNone;  ///< none or normal: the 3D text's own

    /// Null without one.
    engine::Text3D* TextMesh() const;

    engine::Font* Font() const override;
    /// The font that the text is designed with; another one is shown where this one lacks letters.
    void SetFont(engine::Font* now);
    float LineSpacing() const override { return TextMesh()->lineSpacing; }
    int FontSize() const override;
    float MaxWidth() const { return maximumWidth; }
    void SetMaxWidth(float now) { labelController.Change(maximumWidth, now); }
    float MaxHeight() const { return maximumHeight; }
    void SetMaxHeight(float now) { labelController.Change(maximumHeight, now); }
    /// Kept for older callers; the text decides.
    bool AlwaysApplyBiDi() const { return false; }
    void SetAlwaysApplyBiDi(bool) {}

    void OnEnable() override;
    void OnDestroy() override;

protected:
    /// After every layout.
    virtual void UpdatedInternal() {}

private:
    bool Initialize();
    void Apply(engine::Font* font);

    float MaximumWidth() const override { return maximumWidth / defaultCharacterScale; }
    float MaximumHeight() const override { return maximumHeight / defaultCharacterScale; }
    bool Resize() const override { return true; }
    bool IsActive() const override { return IsOn(); }
    bool SupportRichText() const override { return TextMesh()->richText; }
    engine::FontStyle FontStyle() const override { return TextMesh()->fontStyle; }
    const engine::SceneObject* Context() const override { return Host(); }
    float FontPixelScale() const override { return 0.1f; }
    void ShowFont(engine::Font* font) override;
    void ApplyScale(float scale) override { TextMesh()->characterSize = defaultCharacterScale * scale; }
    void ShowText(const std::string& text) override { TextMesh()->text = text; }
    void Updated() override { UpdatedInternal(); }

    mutable engine::Ref<engine::Text3D> textMesh;  // found on first use
    bool isInitialized = false;
};

}  // namespace Quorvane::Localization
