/*
 * Follows outlines from a material's settings to the drawn pixels, and checks which shader
 * features give way under a limit. A scan or a direct registration gives an outlined renderer a
 * number, a texture holds width and fade under that number, and the camera's command list draws
 * the renderer. The fixture must load the shaders before a material is made. Frames have to run
 * between a scan and a look at the commands, because the drawing is prepared there.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "game/core/outline/UniversalOutlineEffect.h"
#include "game/core/outline/UniversalShaderUtility.h"
#include "tests/support/Frames.h"
#include "tests/support/OffscreenDevice.h"

using namespace engine;
using Feature = UniversalShaderUtility::FeatureName;

namespace {

struct Shaders : testing::Test {
    Camera* camera = nullptr;

    void SetUp() override {
        // The shaders come from the project's own content folder and are provided under the paths
        // the game uses, so the tests run what the game runs.
        for (const std::string path :
             {"Shaders/Universal.json", "Shaders/OutlineMask.json", "Shaders/OutlinePostProcess.json",
              "Programs/OutlineMask.glsl", "Programs/OutlinePostProcess.glsl"}) {
            const Bytes file = Files::Read(PROJECT_SOURCES "/content/common/resources/" + path);
            Resources::Provide(path, std::string(file.begin(), file.end()));
        }
        camera = SceneObject::Create("Camera")->Add<Camera>();
    }

    static Material* Paint() { return Make<Material>(Shader::Find(UniversalShaderUtility::ShaderName)); }
    // An outline needs both the keyword and the property here. Paint sets neither, which makes its
    // boxes the counterexample that a scan has to pass over.
    static Material* Outlined(float width = 4, float fade = 0) {
        Material* material = Paint();
        material->EnableKeyword("USE_OUTLINE");
        material->SetFloat("_OutlineEnabled", 1);
        material->SetFloat("_OutlineWidth", width);
        material->SetFloat("_OutlineFade", fade);
        return material;
    }
    static MeshRenderer* Box(Material* material) {
        auto* box = SceneObject::Create("Box")->Add<MeshRenderer>();
        box->mesh = Mesh::Box();
        box->SetMaterial(material);
        return box;
    }
    // The number must have been set once, as the result of Find is dereferenced unchecked.
    // Unregistering writes 0 instead of removing the value, so it can still be read afterwards.
    static double IdOf(const MeshRenderer* box) { return *box->GetValues().numbers.Find("_OutlineId"); }
    int Drawn() const {
        // With 5 steps in the first list, 3 are draws. The size is cast to int before 2 is taken
        // off, so a list of one step gives 0 and not a huge unsigned number.
        const auto& lists = camera->CommandLists();
        return lists.empty() ? 0 : std::max(int(lists[0]->Steps().size()) - 2, 0);  // target and clearing come first
    }
};

}  // namespace

TEST_F(Shaders, RenderersOfOneMaterialShareANumberThatIsFreedWithTheLast) {
    MeshRenderer* thin = Box(Outlined(0.2f, 1.5f));
    Material* shared = Outlined(40);
    MeshRenderer *left = Box(shared), *right = Box(shared);
    Box(Paint());
    EXPECT_TRUE(UniversalOutlineEffect::FullScanRenderers());
    RunFrames(3);
    auto* effect = UniversalOutlineEffect::Instance();
    // Four boxes stand in the scene, but the one with plain paint gets no draw.
    EXPECT_EQ(Drawn(), 3);
    EXPECT_EQ(IdOf(left), IdOf(right));
    const auto width = [&](int id) { return effect->WidthTexture()->Pixels()[id]; };
    // Red carries the width and green the fade. The width of 0.2 becomes 7, while the fade of 1.5
    // and the other material's width of 40 each fill their byte.
    EXPECT_EQ(width(int(IdOf(thin))), Color32(7, 255, 0));
    const int id = int(IdOf(left));
    EXPECT_EQ(width(id), Color32(255, 0, 0));

    effect->UnregisterRenderers({left});
    // The right box still uses the material, so its number and its texel have to outlive the left
    // box. They are cleared when the last renderer goes.
    EXPECT_EQ(width(id), Color32(255, 0, 0));
    effect->UnregisterRenderers({right});
    EXPECT_EQ(width(id), Color32(0, 0, 0, 0));
    EXPECT_EQ(IdOf(right), 0);
    MeshRenderer* next = Box(Outlined());
    effect->RegisterRenderers({next});
    // A freed number is given out again. Without that, materials that come and go would use up the
    // limited range.
    EXPECT_EQ(IdOf(next), id);
}

TEST_F(Shaders, ALineOfItsColorAndWidthRunsAroundASurface) {
    const OffscreenDevice device;
    ASSERT_TRUE(device.isOpen);
    camera->target = Make<RenderTexture>(100, 100);
    camera->background = Color::Black;
    Material* material = Outlined(6);
    material->SetColor("_OutlineColor", Color::Green);
    Box(material)->Host()->SetPosition({0, 0, 3});  // from pixel 33 to 67
    UniversalOutlineEffect::FullScanRenderers();
    RunFrames(3);
    const auto at = [&](int x) { return camera->target->ReadPixels()[50 * 100 + x]; };
    const Color32 green(0, 255, 0), black(0, 0, 0);
    EXPECT_EQ(at(20), black);
    EXPECT_EQ(at(30), green);
    EXPECT_NE(at(50), green);
    EXPECT_EQ(at(70), green);
    // At width 1 the line no longer reaches pixel 30. No new scan is made, so a change on a
    // registered material has to arrive within a frame.
    material->SetFloat("_OutlineWidth", 1);
    RunFrames(1);
    EXPECT_EQ(at(30), black);
}

TEST_F(Shaders, ARendererThatIsSwitchedOffLosesItsOutline) {
    MeshRenderer* box = Box(Outlined());
    Box(Outlined());
    UniversalOutlineEffect::FullScanRenderers();
    RunFrames(3);
    EXPECT_EQ(Drawn(), 2);
    box->SetEnabled(false);
    RunFrames(2);
    EXPECT_EQ(Drawn(), 1);
    // Switching the renderer on again is enough to get the outline back; the scan is not repeated.
    box->SetEnabled(true);
    RunFrames(3);
    EXPECT_EQ(Drawn(), 2);
}

TEST_F(Shaders, LevelsWithoutOutlinesDontEndThemForLaterOnes) {
    // A scan that finds nothing reports false, and it must not leave behind a state that stops the
    // next scan.
    EXPECT_FALSE(UniversalOutlineEffect::FullScanRenderers());
    Box(Outlined());
    EXPECT_TRUE(UniversalOutlineEffect::FullScanRenderers());
    RunFrames(2);
    // Nothing scans after this, so the effect has to come back by itself while an outlined
    // renderer is still there.
    Destroy(UniversalOutlineEffect::Instance());
    RunFrames(2);
    EXPECT_NE(UniversalOutlineEffect::Instance(), nullptr);
}

TEST_F(Shaders, The256thMaterialGetsNoOutline) {
    // Every box gets a material of its own, so 256 boxes ask for 256 numbers. With 0 meaning no
    // outline, 1 to 255 remain and one box goes without.
    for (int i = 0; i < 256; ++i) Box(Outlined());
    UniversalOutlineEffect::FullScanRenderers();
    EXPECT_EQ(UniversalOutlineEffect::Registry().Renderers().Count(), 255u);
    EXPECT_TRUE(Journal::Has("[UniversalOutlineEffect] Max 255 materials."));
}

TEST_F(Shaders, TheLeastValuableFeaturesGoUntilTheRestFits) {
    Material* material = Paint();
    for (const char* picture : {"_MainTex", "_BumpMap", "_Cube"}) material->SetTexture(picture, Make<Texture>(1, 1));
    using Utility = UniversalShaderUtility;
    material->SetInt("_FeatureMask",
                     Utility::MainTexture | Utility::NormalMap | Utility::CubeReflection | Utility::Outline);
    material->SetInt("_LightMode", int(Utility::LightingMode::BlinnPhong));

    struct Case {
        int limit;
        std::vector<Feature> dropped;
    };
    // Ordered from the least valuable to the most, so the dropped features of a case are the first
    // ones of this list.
    const std::vector<Feature> all = {Feature::Outline, Feature::CubemapReflection, Feature::NormalMap,
                                      Feature::LightingBlinnPhong, Feature::MainTexture};
    // At 300 the outline alone does not free enough, so the reflection goes too; 200 also costs
    // the normal map and 150 the Blinn-Phong light. The main texture stays throughout.
    for (const Case& one : {Case{350, {}}, Case{300, {all[0], all[1]}}, Case{200, {all[0], all[1], all[2]}},
                            Case{150, {all[0], all[1], all[2], all[3]}}}) {
        material->SetInt("_LodLimit", one.limit);
        auto& manager = Utility::FeatureManager();
        manager.UpdateMaterialInstance(material);
        // The full demand stays 350 whatever the limit is, since it is measured before anything is
        // dropped.
        EXPECT_EQ(manager.MaxCurrentLod(), 350);
        for (const Feature feature : all)
            EXPECT_EQ(manager.IsFeatureUsed(feature), std::ranges::find(one.dropped, feature) == one.dropped.end())
                << one.limit << " " << int(feature);
        // Losing Blinn-Phong does not leave the material unlit: Lambert takes its place.
        EXPECT_EQ(manager.IsFeatureUsed(Feature::LightingLambert), one.limit == 150);
    }
}
