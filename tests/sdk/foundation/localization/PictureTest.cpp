/*
 * Draws a wrapped hint in three languages, saves the picture, reads it back and counts the bright
 * pixels inside and outside the boxes. It needs a graphics device and stops at once without one.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/support/OffscreenDevice.h"
#include "tests/support/Screen.h"
#include "tests/support/SpokenTexts.h"

using namespace engine;
using Quorvane::Localization::Internal::WrapMode;
using Quorvane::UI::Label;

/// The same hint in three languages, one below the other. LABELS_PICTURE names a file to look at.
TEST(LabelPicture, ShowsWrappedTextsInsideTheirBoxes) {
    const OffscreenDevice device;
    ASSERT_TRUE(device.isOpen);
    auto& speech = StartSpeaking();
    Screen screen;
    SceneObject::Create("Camera")->Add<Camera>()->background = Color::Black;
    float y = 640;
    for (const char* language : {"English", "Polish", "Arabic"}) {
        SceneObject* object = Element(language, screen).At(0, y).Size(900, 400);
        object->SetActive(false);
        auto* label = object->Add<Label>();
        label->SetFont(Font::BuiltIn());
        label->defaultFontSize = 90;
        label->align = Align::Center;
        label->labelController.wrapMode = WrapMode::Allowed;
        object->SetActive(true);
        speech.SetActiveLanguage(language);
        // The text is fetched here and set as a literal, so earlier labels keep their language
        // when the next one is chosen.
        label->SetTextDirectly(speech.GetString("hint"));
        y -= 640;
    }
    RunFrames(2);

    const char* wanted = std::getenv("LABELS_PICTURE");
    const std::string path = wanted ? wanted : Paths::Root() + "/labels.png";
    ASSERT_TRUE(Render::SavePicture(path));
    const Texture* picture = Texture::Decode(Files::Read(path));
    ASSERT_TRUE(picture);
    int inside[3] = {}, outside = 0;
    for (int row = 0; row < picture->Height(); ++row)
        for (int column = 0; column < picture->Width(); ++column) {
            if (picture->Pixels()[size_t(row * picture->Width() + column)].r < 128) continue;
            // Boxes of 900 by 400 stand centred in bands 640 rows high: columns 90 to 989, and
            // rows 120 to 519 of each band. This takes the picture to be 1080 by 1920, so that row
            // / 640 is the index of the label.
            const bool isInBox = column >= 90 && column < 990 && row % 640 >= 120 && row % 640 < 520;
            ++(isInBox ? inside[row / 640] : outside);
        }
    EXPECT_EQ(outside, 0);
    // A picture without any text would pass the check above, so each box must hold some too.
    for (const int lit : inside) EXPECT_GT(lit, 2000);
}
