#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "sdk/foundation/core/Core.h"
#include "engine/storage/Resources.h"

using namespace engine;
TEST(Core, Starts) {
    Resources::Provide("Core/config.json", R"({"logger":{"releaseBuildFilterSettings":{"typeFilter":7}}})");
    EXPECT_TRUE(Core::IsInitialized());
    for (auto& e : Journal::Since(0)) printf("%s\n", e.text.c_str());
}
