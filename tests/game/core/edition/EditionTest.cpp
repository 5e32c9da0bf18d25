/*
 * Checks how the project type in a build's setting decides its groups, its displayed name and
 * which objects a screen shows. Each case starts a fresh world with its own setting, because the
 * answers are read through static calls that take no setting as an argument. The last test drives
 * a component whose lists are applied when its screen is activated.
 */
#include <gtest/gtest.h>

#include "game/core/edition/DisableOnChineseBuild.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "tests/support/Edition.h"

using namespace engine;
using MultiProject::MultiProjectTypeConfig;

namespace {

/// A build whose setting holds this; empty: a build without one.
void PlayBuild(const std::string& projectType) {
    // Drops the setting of the case before; without this the build that has none could still find
    // the old one.
    World::StartAfresh();
    if (!projectType.empty())
        Resources::Provide("MultiProjectTypeConfig.json",
                           R"({"asset": "MultiProjectTypeConfig", "projectType": ")" + projectType + "\"}");
}

}  // namespace

TEST(Edition, BelongsToItsGroupsOnly) {
    const struct {
        const char* projectType;
        bool isRagdoll, isRamp, isRestricted;
    } cases[] = {{"7", false, false, true},   {"16", false, true, false},  {"48", true, false, false},
                 {"64", false, false, false}, {"-1", false, false, false}, {"", false, false, false}};
    for (const auto& [projectType, isRagdoll, isRamp, isRestricted] : cases) {
        PlayBuild(projectType);
        EXPECT_EQ(ProjectTypeHelper::IsRagdollGroup(), isRagdoll) << projectType;
        EXPECT_EQ(ProjectTypeHelper::IsRampGroup(), isRamp) << projectType;
        EXPECT_EQ(MultiProjectTypeConfig::ItsChineseBuild(), isRestricted) << projectType;
        // An empty list of editions matches no build, whatever its setting.
        EXPECT_FALSE(MultiProjectTypeConfig::ItsProjectType({})) << projectType;
    }
    // The last case of the loop was the build without a setting.
    EXPECT_EQ(ProjectTypeHelper::Type(), MultiProject::MultiProjectTypeEnum::Unknown);
    PlayEdition(Edition03);  // a missing setting is looked for again
    EXPECT_EQ(ProjectTypeHelper::Type(), Edition03);
}

TEST(Edition, HasANameOrANumber) {
    // Type 3 has a name, while 64 has none and shows its number in the same bold tags.
    for (const auto& [projectType, name] : {std::pair("3", "<b>Edition03</b>"), std::pair("64", "<b>64</b>")}) {
        PlayBuild(projectType);
        EXPECT_EQ(MultiProjectTypeConfig::Instance()->ProjectName(), name);
    }
}

TEST(DisableOnChineseBuild, DrivesItsListsBothWays) {
    for (const bool isRestricted : {false, true}) {
        PlayBuild(isRestricted ? "7" : "0");
        SceneObject *ad = SceneObject::Create("Ad"), *notice = SceneObject::Create("Notice");
        // Both objects start in the state opposite to the expected one, so a list that isn't
        // applied fails the test.
        ad->SetActive(isRestricted);
        notice->SetActive(!isRestricted);
        SceneObject* screen = SceneObject::Create("Screen");
        // The screen stays inactive until both lists are filled, so that activating it finds them
        // complete.
        screen->SetActive(false);
        auto* choice = screen->Add<MultiProject::DisableOnChineseBuild>();
        // The null entry must be passed over without stopping the rest.
        choice->disableObjects = {ad, nullptr};
        choice->enableObjects = {notice};
        screen->SetActive(true);
        EXPECT_EQ(screen->IsActive(), !isRestricted);
        EXPECT_EQ(ad->IsActive(), !isRestricted);
        EXPECT_EQ(notice->IsActive(), isRestricted);
    }
}
