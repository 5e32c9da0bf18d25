/*
 * Checks that the filter holds back the ad of an installed app and lets others through.
 */
#include "sdk/crosspromo/core/LocalAdFilter.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Java.h"

TEST(LocalAdFilter, OffersWhatIsNotKnownToBeInstalled) {
    engine::Device::facts.installedApps = {"com.demo.here"};
    const Quorvane::CrossPromo::LocalAdFilter filter;
    Quorvane::CrossPromo::AdFilterArgs here, missing;
    here.bundleId = "com.demo.here";
    missing.bundleId = "com.demo.missing";
    EXPECT_FALSE(filter.CanShowAd(here));
    EXPECT_TRUE(filter.CanShowAd(missing));
    // Without the host activity even the ad of an installed app is offered.
    engine::Java::Remove(engine::Java::HostActivity);
    EXPECT_TRUE(filter.CanShowAd(here));
}
