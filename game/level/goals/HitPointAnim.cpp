/*
 * Shows a label at full strength, then fades and lifts it until it switches itself off. Both Show
 * overloads run SetUp and end in Begin, which refills factor; OnUpdate drains it in unscaled time.
 */
#include "game/level/goals/HitPointAnim.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiOutline.h"
#include "engine/ui/UiText.h"

using namespace engine;

void HitPointAnim::SetUp() {
    // Show may come before OnCreate, and a second pass would take already faded colours for the
    // full ones.
    if (awaked) return;
    awaked = true;
    trans = UiRect::Of(Host());
    c1 = txt->color;
    outline = txt->Get<UiOutline>();
    if (outline) cb1 = outline->color;
}

void HitPointAnim::Show(Vector2 pos, const std::string& txtVal, bool useTransformPosition,
                        bool forceLocalPosZToMinusOne) {
    SetUp();
    txt->SetText(txtVal);
    if (useTransformPosition)
        SetPosition(pos);
    else
        trans->SetAnchorOffset(pos);
    if (forceLocalPosZToMinusOne) {
        const Vector3 place = Host()->LocalPosition();
        Host()->SetLocalPosition({place.x, place.y, -1});
    }
    Begin();
}

void HitPointAnim::Show(Vector2 pos) {
    SetUp();
    trans->SetAnchorOffset(pos);
    Begin();
}

void HitPointAnim::Begin() {
    // Tint clamps at 1, so the part above 1 is a short hold: at speed 4 the label stays full for
    // 0.05 seconds and is gone after 0.3.
    factor = 1.2f;
    Tint(1);
    Host()->SetActive(true);
}

void HitPointAnim::Tint(float share) {
    const auto fade = [share](const Color& full) { return Color(full.r, full.g, full.b, full.a * Clamp01(share)); };
    txt->color = fade(c1);
    // The image takes the text's colour, not its own.
    if (img) img->color = fade(c1);
    if (outline) outline->color = fade(cb1);
}

void HitPointAnim::OnUpdate() {
    factor -= Clock::UnscaledFrameTime() * speed;
    Tint(factor);
    Host()->Move(Vector3::Up * (translateSpeed * (factor + 0.33f)));
    if (factor <= 0) Host()->SetActive(false);
}

DESCRIBE(HitPointAnim, Component) {
    FIELDS(speed, translateSpeed, txt, img);
}
