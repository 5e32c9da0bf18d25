#pragma once
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "tests/support/Frames.h"

/// An edition as it is delivered, with the answers of its outside services, on one phone.
struct PackagedGame : testing::Test {
    const std::string package = engine::Paths::Root() + "/package";

    void Install(const std::string& edition) {
        engine::Device::facts.headless = true;
        engine::Package::Build(PROJECT_SOURCES "/content", edition, package);
    }
    /// A new life of the process on the same phone, until the services have answered.
    void Start() {
        engine::World::Restart();
        engine::Device::UsePackage(package);
        engine::Http::LoadPackagedRules();
        engine::Scenes::Load(engine::Package::Fact("firstScene"));
        RunFor(8);
    }
};
