/*
 * Checks where a material's values come from, who owns copies of it, and what look results for
 * drawing. The fixture registers a shader and a material as JSON text before each test, and
 * materials are then made from the shader or found by path. Renderers share a material until they
 * ask for their own copy, and may lay values of their own over it. Scene files bring sky, ambient
 * light and fog, which stay changeable until another scene is loaded.
 */
#include "engine/render/Material.h"

#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "engine/render/SceneLook.h"
#include "engine/render/SurfaceLook.h"
#include "engine/storage/Resources.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct Materials : testing::Test {
    void SetUp() override {
        // The texture property is declared without a picture, so reading it gives null. The other
        // properties carry defaults that materials fall back on.
        Resources::Provide("Shaders/Paint.json", R"({"asset": "Shader", "name": "Test/Paint", "program": "unlit",
            "blend": "alpha", "queue": 3000,
            "properties": {"_Color": [1, 0, 0, 1], "_MainTex": "texture", "_Shine": 0.25}})");
        // The colour has three numbers and alpha becomes 1, which the comparison with plain blue
        // depends on. The shader does not declare _Extra, but its value is kept and can be read.
        Resources::Provide("Paints/Blue.json", R"({"asset": "Material", "shader": "Test/Paint",
            "values": {"_Color": [0, 0, 1], "_Extra": 7}})");
    }
};

}  // namespace

TEST_F(Materials, ReadWrittenThenShadersThenPlainValues) {
    EXPECT_EQ(Shader::Find("Test/Unknown"), nullptr);
    Material* material = Make<Material>(Shader::Find("Test/Paint"));
    EXPECT_EQ(material->GetColor("_Color"), Color::Red);
    EXPECT_EQ(material->GetFloat("_Shine"), 0.25f);
    // Neither written nor declared, a colour reads as white and a number as 0.
    EXPECT_EQ(material->GetColor("_Other"), Color::White);
    EXPECT_EQ(material->GetFloat("_Other"), 0);
    EXPECT_EQ(material->GetTexture("_MainTex"), nullptr);
    EXPECT_EQ(material->RenderQueue(), 3000);

    material->SetFloat("_Other", 3.5f);
    EXPECT_EQ(material->GetFloat("_Other"), 3.5f);
    // Has asks about what the shader declares: a value written under another name can be read back
    // but does not count, while a declared one counts without being written.
    EXPECT_FALSE(material->Has("_Other"));
    EXPECT_TRUE(material->Has("_Shine"));

    Material* blue = Resources::Find<Material>("Paints/Blue");
    ASSERT_TRUE(blue);
    EXPECT_EQ(blue->GetColor("_Color"), Color::Blue);
    EXPECT_EQ(blue->GetInt("_Extra"), 7);
}

TEST_F(Materials, OwnCopiesLeaveTheSharedOneAlone) {
    Material* shared = Make<Material>(Shader::Find("Test/Paint"));
    auto* first = SceneObject::Create("First")->Add<MeshRenderer>();
    auto* second = SceneObject::Create("Second")->Add<MeshRenderer>();
    first->SetMaterial(shared);
    second->SetMaterial(shared);

    // The first call makes a copy and puts it in the renderer's place for the shared material.
    // Later calls return that same copy, so changes to it stay with this renderer.
    Material* own = first->OwnMaterial();
    own->SetColor("_Color", Color::Green);
    EXPECT_EQ(second->FirstMaterial()->GetColor("_Color"), Color::Red);
    EXPECT_EQ(first->OwnMaterial(), own);
    EXPECT_EQ(first->FirstMaterial(), own);

    MeshRenderer* twin = Copy(first);
    // A copied renderer at first shows the original's material without owning it. Its own call
    // then makes a further copy, which starts from the green already set, so this check has to
    // come before that call.
    EXPECT_EQ(twin->FirstMaterial(), own);
    EXPECT_NE(twin->OwnMaterial(), own);
    EXPECT_EQ(twin->OwnMaterial()->GetColor("_Color"), Color::Green);

    first->SetMaterial(shared);
    // Setting a material ends the claim to the earlier copy, so the next call makes a new one.
    EXPECT_NE(first->OwnMaterial(), own);
}

TEST_F(Materials, OwnCopiesGoOnceANewSceneDoesNotShowThem) {
    Resources::Provide("Scenes/Next.json", R"({"scene": "Next", "objects": []})");
    auto* kept = SceneObject::Create("Kept")->Add<MeshRenderer>();
    auto* first = SceneObject::Create("First")->Add<MeshRenderer>();
    first->SetMaterials({Make<Material>(Shader::Find("Test/Paint")), Make<Material>(Shader::Find("Test/Paint"))});
    // References, because they turn false when their material is destroyed. The first copy is also
    // shown by the object that outlives the scene; the second has no user once its renderer is
    // gone.
    const Ref<Material> lent = first->OwnMaterial(0), unused = first->OwnMaterial(1);
    kept->SetMaterial(lent);
    Scenes::Keep(kept->Host());
    Scenes::Load("Next");
    // The load and the clearing up after it happen while frames run, so the references are checked
    // after two of them.
    RunFrames(2);
    EXPECT_TRUE(lent);
    EXPECT_FALSE(unused);
}

TEST_F(Materials, OneRenderersValuesGoBeforeItsMaterial) {
    Material* material = Make<Material>(Shader::Find("Test/Paint"));
    auto* renderer = SceneObject::Create("Box")->Add<MeshRenderer>();
    renderer->SetMaterial(material);
    ShaderValues values = renderer->GetValues();
    values.Set("_Color", Color::Blue);
    const auto look = [&] { return SurfaceLook::Of(material, renderer->Overrides(), {}); };
    // Still red: the values fetched are a separate set, and changing them does nothing until they
    // are handed back with SetValues.
    EXPECT_EQ(look().color, Color::Red);
    renderer->SetValues(values);
    EXPECT_EQ(look().color, Color::Blue);
    EXPECT_EQ(material->GetColor("_Color"), Color::Red);
    material->SetFloat("_Alpha", 0.25f);
    // The renderer overrides the colour but not _Alpha, so the material's alpha still comes
    // through.
    EXPECT_EQ(look().color.a, 0.25f);

    EXPECT_TRUE(look().IsBlended());
    // Source 1 and target 0 mean that the new colour replaces the old one, so these values
    // overrule the alpha blending named by the shader.
    material->SetInt("_SrcBlend", 1);
    material->SetInt("_DstBlend", 0);
    material->SetInt("_ZWrite", 1);
    EXPECT_FALSE(look().IsBlended());
    EXPECT_TRUE(look().writesDepth);
}

TEST_F(Materials, TintDyesOrCoversByItsAlpha) {
    Material* material = Make<Material>(Shader::Find("Test/Paint"));
    const auto color = [&] { return SurfaceLook::Of(material, {}, {}).color; };
    material->SetColor("_TintColor", {0.5f, 1, 1, 0.5f});
    // Without the keyword the tint multiplies: red (1, 0, 0, 1) times (0.5, 1, 1, 0.5) is (0.5, 0,
    // 0, 0.5).
    EXPECT_EQ(color(), (Color{0.5f, 0, 0, 0.5f}));
    material->EnableKeyword("USE_TINT");
    // With it, the tint's alpha says how far the colour moves toward the tint: halfway from 1 to
    // 0.5 is 0.75, and from 0 to 1 is 0.5. The colour's own alpha stays 1.
    EXPECT_EQ(color(), (Color{0.75f, 0.5f, 0.5f, 1}));
}

TEST_F(Materials, ARingIsOpenAsFarAsItsAngle) {
    Resources::Provide("Shaders/Ring.json",
                       R"({"asset": "Shader", "name": "Test/Ring", "properties": {"_Arc2": 360}})");
    Material* material = Make<Material>(Shader::Find("Test/Ring"));
    // The cut is the angle's share of a full turn, so 90 of 360 gives 0.25. An angle of 0 still
    // has to leave a little above 0, or pixels with no alpha would pass.
    const auto cut = [&] { return SurfaceLook::Of(material, {}, {}).alphaCut; };
    EXPECT_EQ(cut(), 1);
    material->SetFloat("_Arc2", 90);
    EXPECT_EQ(cut(), 0.25f);
    material->SetFloat("_Arc2", 0);
    EXPECT_GT(cut(), 0) << "what surrounds the ring never shows";
}

TEST_F(Materials, ASceneBringsItsLook) {
    Resources::Provide("Scenes/Foggy.json", R"({"scene": "Foggy", "settings": {"sky": "Paints/Blue",
        "ambient": [0.1, 0.2, 0.3], "fog": {"on": true, "start": 50}, "values": {"_Wind": 2}}, "objects": []})");
    Resources::Provide("Scenes/Plain.json", R"({"scene": "Plain", "objects": []})");
    Scenes::Load("Foggy");
    RunFrames(1);
    EXPECT_EQ(SceneLook::Current().ambient, (Color{0.1f, 0.2f, 0.3f}));
    EXPECT_EQ(SceneLook::Current().sky, Resources::Find<Material>("Paints/Blue"));
    EXPECT_TRUE(SceneLook::Current().fog.on);
    EXPECT_EQ(SceneLook::Current().fog.start, 50);
    // The scene gives no end for its fog, so this is the default.
    EXPECT_EQ(SceneLook::Current().fog.end, 300);
    SceneLook::Current().fog.end = 90;
    RunFrames(1);
    // The scene's settings are applied when it is loaded and not again each frame, so a change
    // made by code lasts.
    EXPECT_EQ(SceneLook::Current().fog.end, 90);
    Scenes::Load("Plain");
    RunFrames(1);
    // A scene without settings goes back to the defaults instead of keeping the fog and sky of the
    // one before.
    EXPECT_FALSE(SceneLook::Current().fog.on);
    EXPECT_FALSE(SceneLook::Current().sky);
}
