/*
 * Prepares the 3D text of an object for the label controller and carries out the controller's
 * choice of font. The first successful OnEnable settles the default scale, size and style, writes
 * them to the mesh and then starts the controller; later ones only update what is dirty.
 */
#include "sdk/foundation/localization/LocalizedTextMesh.h"

#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization {

engine::Text3D* LocalizedTextMesh::TextMesh() const {
    if (!textMesh) textMesh = Get<engine::Text3D>();
    return textMesh;
}

void LocalizedTextMesh::OnEnable() {
    if (Initialize()) labelController.UpdateIfDirty();
}

bool LocalizedTextMesh::Initialize() {
    if (isInitialized) return true;
    engine::Text3D* mesh = TextMesh();
    // The flag stays false without a 3D text, so the next OnEnable tries again.
    if (!mesh) {
        Log::Error("TextMesh is missing on LocalizedTextMesh!", this);
        return false;
    }
    // The defaults are read from the mesh before Apply writes them back to it. The scale ends up
    // above 0, which MaximumWidth and MaximumHeight need, as they divide by it.
    if (defaultCharacterScale <= 0) defaultCharacterScale = mesh->characterSize > 0 ? mesh->characterSize : 1;
    if (defaultFontSize <= 1) defaultFontSize = FontSize();
    if (defaultFontStyle == FontStyleNone || defaultFontStyle == engine::FontStyle::Normal)
        defaultFontStyle = mesh->fontStyle;
    Apply(Font());
    labelController.Initialize(this);
    return isInitialized = true;
}

void LocalizedTextMesh::OnDestroy() {
    if (isInitialized) labelController.Deinitialize();
    isInitialized = false;
}

engine::Font* LocalizedTextMesh::Font() const {
    return TextMesh()->font ? TextMesh()->font.Get() : engine::Font::BuiltIn();
}

int LocalizedTextMesh::FontSize() const {
    // A size of 0 on the mesh stands for the font's own size.
    return TextMesh()->fontSize != 0 ? TextMesh()->fontSize : Font()->ownSize;
}

void LocalizedTextMesh::Apply(engine::Font* font) {
    engine::Text3D* mesh = TextMesh();
    mesh->font = font;
    mesh->fontSize = defaultFontSize;
    mesh->fontStyle = defaultFontStyle;
}

void LocalizedTextMesh::SetFont(engine::Font* now) {
    if (now == Font()) return;
    TextMesh()->font = now;
    // Before initialization the mesh alone keeps the font, and Initialize takes it from there.
    if (!isInitialized) return;
    Apply(now);
    labelController.SetInitialFont(now);
}

void LocalizedTextMesh::ShowFont(engine::Font* font) {
    if (font == Font()) return;
    // Raised while the mesh still has the former font; Apply changes it afterwards.
    FontChanged.Raise(this);
    Apply(font);
}

DESCRIBE(LocalizedTextMesh, engine::Component) {
    FIELDS(labelController, maximumWidth, maximumHeight, defaultCharacterScale, defaultFontSize, defaultFontStyle);
}

}  // namespace Quorvane::Localization
