#pragma once
#include "engine/ui/UiText.h"
#include "sdk/foundation/localization/IContentContainer.h"
#include "sdk/foundation/localization/ILabel.h"

namespace Quorvane::UI {

namespace Internal {
/// Gives `UiText::SetText` another name, because that of a label takes a key.
class LiteralText : public engine::UiText {
public:
    void SetText(const std::string& now) final { SetLiteral(now); }

protected:
    virtual void SetLiteral(const std::string& now) = 0;
};
}  // namespace Internal

/// A text on a canvas in the player's language, fitted to its rectangle.
/// As a plain `UiText` it takes literal texts: `uiText->SetText("3 m")`, but `label->SetText("cancel")`.
class Label : public Internal::LiteralText,
              public Internal::ILabel,
              public IContentContainer<std::string>,
              public IContentContainer<int>,
              public IContentContainer<float> {
public:
    bool fitToRect = true;
    int defaultFontSize = 0;  ///< at scale 1

    Label();

    using ILabel::SetText;

    engine::Font* Font() const override { return UiText::Font(); }
    /// The font that the label is designed with; it shows another one where this one lacks letters.
    void SetFont(engine::Font* now) override;
    int DefaultFontSize() const { return defaultFontSize; }
    void SetDefaultFontSize(int now) { labelController.Change(defaultFontSize, now); }
    /// Kept for older callers; the text decides.
    bool AlwaysApplyBiDi() const { return alwaysApplyBiDi; }
    void SetAlwaysApplyBiDi(bool now) { labelController.Change(alwaysApplyBiDi, now); }

    float PreferredWidth() const override;
    float PreferredHeight() const override;

    using IContentContainer<std::string>::SetContent;
    using IContentContainer<int>::SetContent;
    using IContentContainer<float>::SetContent;
    void SetContent(const std::string& content) override { SetTextDirectly(content); }
    void SetContent(const int& content) override;
    void SetContent(const float& content) override;

    void OnEnable() override;
    void OnDestroy() override;
    void OnRectChanged() override;
    void OnMeasure(engine::Axis axis) override;
    void Draw(const engine::UiBrush& brush) const override;

protected:
    /// After every layout.
    virtual void UpdatedInternal() {}

private:
    void Initialize();
    engine::Routine FollowFirstLayout();
    void TakeSize();

    void SetLiteral(const std::string& now) override { SetTextDirectly(now); }
    void ReadContent(std::string& content) const override { content = Text(); }
    void ReadContent(int& content) const override;
    void ReadContent(float& content) const override;

    float MaximumWidth() const override { return Area()->Width(); }
    float MaximumHeight() const override { return Area()->Height(); }
    float LineSpacing() const override { return lineSpacing; }
    int FontSize() const override { return defaultFontSize; }
    bool Resize() const override { return fitToRect; }
    bool IsActive() const override { return IsOn(); }
    bool SupportRichText() const override { return richText; }
    engine::FontStyle FontStyle() const override { return fontStyle; }
    const engine::SceneObject* Context() const override { return Host(); }
    float FontPixelScale() const override { return 1; }
    void ShowFont(engine::Font* font) override;
    void ApplyScale(float scale) override;
    void ShowText(const std::string& text) override { UiText::SetText(text); }
    void Updated() override { UpdatedInternal(); }

    bool isInitialized = false;
    bool alwaysApplyBiDi = false;
    engine::Vector2 size;  // of the rectangle, as last laid out
};

}  // namespace Quorvane::UI
