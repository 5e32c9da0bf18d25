/*
 * Checks decoration that changes its look by itself: props that draw a random material, a banner
 * that slides its texture, and lights that run in turn. The material tests compare pointers where
 * the same material is meant and colours where a tint is enough. Their props are set up while
 * inactive and draw when they are activated, whereas banner and lights are sampled as time passes.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/level/decoration/LightsAnim.h"
#include "game/level/decoration/RandomMaterial.h"
#include "game/level/decoration/StadionBannerSwapUV.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

// Makes a new material on each call, so two paints of the same colour can still be told apart by
// their pointers.
Material* Paint(const Color& color) {
    auto* paint = Make<Material>();
    paint->SetColor("_Color", color);
    return paint;
}

/// A prop whose settings stand before its look is drawn.
template <class Settings>
RandomMaterial* PlaceProp(Settings settings) {
    auto* object = SceneObject::Create("Prop");
    // While the object is inactive nothing is drawn, which leaves time to add the renderer and
    // fill in the settings.
    object->SetActive(false);
    object->Add<MeshRenderer>();
    auto* prop = object->Add<RandomMaterial>();
    settings(*prop);
    // The draw has to happen within this call, because some tests read the look straight
    // afterwards without running a frame.
    object->SetActive(true);
    return prop;
}

Material* LookOf(const Component* prop, size_t slot = 0) {
    return prop->Get<Renderer>()->Materials().at(slot);
}

}  // namespace

TEST(RandomMaterial, PropsCanShareALook) {
    RandomMaterial* leader = nullptr;
    SceneObject* hidden = SceneObject::Create("Later");
    // The leader stays inactive, so it has no look yet that the follower could take over.
    hidden->SetActive(false);
    leader = hidden->Add<RandomMaterial>();
    hidden->Add<MeshRenderer>();
    // Five paints of one grey: if the follower got another one than the leader, the colour would
    // hide it but the pointer would not.
    for (int i = 0; i < 5; ++i) leader->materials.push_back({-1, {}, {Paint(Color::Grey)}});
    // The entry names the leader and brings no material, so the follower has nothing else to draw
    // from.
    auto* follower = PlaceProp([&](RandomMaterial& prop) { prop.materials = {{-1, leader, {}}}; });
    RunFrames(3);
    EXPECT_TRUE(follower->Get<Renderer>()->Materials().empty()) << "it waits";
    hidden->SetActive(true);
    RunFrames(2);
    EXPECT_NE(LookOf(leader), nullptr);
    EXPECT_EQ(LookOf(follower), LookOf(leader));
}

TEST(RandomMaterial, FillsSingleSlotsAndTintsOthersAlike) {
    const Ref<Material> glass = Paint(Color::White), shared = Paint(Color::White);
    const Refs<Material> paints{Paint(Color::Red), Paint(Color::Green), Paint(Color::Blue)};
    auto* flag = SceneObject::Create("Flag")->Add<MeshRenderer>();
    flag->SetMaterial(shared);
    auto* prop = PlaceProp([&](RandomMaterial& all) {
        all.Get<Renderer>()->SetMaterials({glass, glass});
        // The leading 1 picks the slot to fill. Slot 0 has to keep its glass, while slot 1 gets
        // one of the three paints; the draw is random, so any of them will do.
        all.materials = {{1, {}, paints}};
        // The flag takes over the colour of the drawn paint, not the paint itself. It started with
        // a shared material, which must stay white, so the tint has to go into a material of the
        // flag's own.
        all.rendsToColorize = {{-1, {flag}}};
    });
    EXPECT_EQ(LookOf(prop, 0), glass.Get());
    EXPECT_NE(std::find(paints.begin(), paints.end(), LookOf(prop, 1)), paints.end());
    EXPECT_EQ(flag->FirstMaterial()->GetColor("_Color"), LookOf(prop, 1)->GetColor("_Color"));
    EXPECT_EQ(shared->GetColor("_Color"), Color::White) << "others use it too";
}

TEST(RandomMaterial, WithoutMaterialsTheLookStays) {
    const Ref<Material> paint = Paint(Color::White);
    // Three ways of having nothing to draw: no entry, an entry for no single slot without
    // materials, and an entry for slot 0 without materials. Each must leave the very same paint in
    // place.
    for (const std::vector<RandomMaterial::MaterialList>& none :
         {std::vector<RandomMaterial::MaterialList>{}, {{-1, {}, {}}}, {{0, {}, {}}}}) {
        auto* prop = PlaceProp([&](RandomMaterial& all) {
            all.Get<Renderer>()->SetMaterials({paint});
            all.materials = none;
        });
        EXPECT_EQ(LookOf(prop), paint.Get());
    }
}

TEST(Decoration, BannerSlidesToAndFro) {
    auto* renderer = SceneObject::Create("Banner")->Add<MeshRenderer>();
    renderer->SetMaterial(Paint(Color::White));
    auto* banner = renderer->Host()->Add<StadionBannerSwapUV>();
    banner->uv1 = {0.5f, 0};
    banner->pauseDuration = 1;
    banner->wrapMode = StadionBannerSwapUV::WrapMode::pingpong;
    // The waits add up, so the samples fall at 0.12, 0.72, 1.12, 1.72 and 2.92 s. Being halfway at
    // 0.12 s means a slide of about 0.25 s, followed by 1 s of rest: the banner rests at 0.5 until
    // about 1.25 s, is back at 0 by 1.5 s, and has reached 0.5 again at the last sample.
    const auto offsetAfter = [&](double seconds) {
        RunFor(seconds);
        return renderer->FirstMaterial()->GetOffset("_MainTex").x;
    };
    EXPECT_NEAR(offsetAfter(0.12), 0.25f, 0.05f);
    EXPECT_EQ(offsetAfter(0.6), 0.5f);
    EXPECT_EQ(offsetAfter(0.4), 0.5f);
    EXPECT_EQ(offsetAfter(0.6), 0);
    EXPECT_EQ(offsetAfter(1.2), 0.5f);
}

TEST(Decoration, LightsRunInTurn) {
    // A chase without lights has to run along without trouble.
    SceneObject::Create("Dark chase")->Add<LightsAnim>();
    auto* chase = SceneObject::Create("Chase")->Add<LightsAnim>();
    for (int i = 0; i < 3; ++i) chase->lights.push_back(SceneObject::Create("Light"));
    std::string seen;
    for (int i = 0; i < 13; ++i) {
        RunFor(0.1);
        int lit = 0;
        // Writes the lit lights as digits, 1 to 3, and 0 when it is dark. Two lights at once would
        // add a second digit, as in 12, and so break the pattern below.
        for (int light = 0; light < 3; ++light)
            if (chase->lights[light]->IsActive()) lit = lit * 10 + light + 1;
        seen += std::to_string(lit);
    }
    EXPECT_EQ(seen.substr(0, 2), "00");
    // Each light is on for two samples, or 0.2 s, and then all are dark for as long. The pattern
    // may begin anywhere after the dark start; 13 samples leave room for it.
    EXPECT_NE(seen.find("11223300"), std::string::npos) << seen;
}
