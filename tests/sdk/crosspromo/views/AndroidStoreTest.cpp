/*
 * Checks how store links are built, how opening a store reaches the phone's Java side, and which
 * promoted apps the Android filter lets through. StoreCalls lists the calls that the phone
 * received for "Store", so a test can tell a real opening from one that was refused or merely
 * logged.
 */
#include "sdk/crosspromo/views/AndroidStore.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Java.h"
#include "sdk/crosspromo/views/AdFilterAndroid.h"
#include "tests/support/PhoneCalls.h"

using engine::Device;
using engine::Journal;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using namespace Quorvane::CrossPromo;
using namespace Quorvane::CrossPromo::Android;

static std::vector<std::string> StoreCalls() {
    return PhoneCalls("Store");
}

TEST(AndroidStore, KnowsThePagesOfThreeStores) {
    EXPECT_THAT(AndroidStore::GetStoreLink("app", "com.android.vending", ""), EndsWith("/store/apps/details?id=app"));
    EXPECT_THAT(AndroidStore::GetStoreLink("app", "com.amazon.venezia", "us"),
                EndsWith("/gp/mas/dl/android?p=app&utm_source=us"));
    EXPECT_EQ(AndroidStore::GetStoreLink("app", "com.sec.android.app.samsungapps", "us"),
              "samsungapps://ProductDetail/app&utm_source=us");
    // The ampersand becomes %26 so that it can't end the utm_source value, while %20 counts as
    // escaped already and doesn't turn into %2520.
    EXPECT_THAT(AndroidStore::GetStoreLink("app", "com.android.vending", "a&b%20c"),
                EndsWith("?id=app&utm_source=a%26b%20c"));
    try {
        // An unknown vendor throws before the phone is called, as the empty call list below
        // confirms.
        AndroidStore::OpenStore("app", "com.other.store", "");
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "Store no supported! Vendor bundle id: com.other.store.");
    }
    EXPECT_THAT(StoreCalls(), IsEmpty());
}

TEST(AndroidStore, OpensStoresThroughThePhone) {
    const std::string store = "com.sec.android.app.samsungapps";
    AndroidStore::OpenStore("app", store, "");
    AndroidStore::OpenStore(store, "link", true);
    AndroidStore::OpenAppDirectly("app");
    // The last argument of the deeplink call isn't passed by the test; AndroidStore adds the
    // game's own bundle id.
    EXPECT_THAT(StoreCalls(),
                ElementsAre("Open(\"" + store + "\", \"samsungapps://ProductDetail/app\")",
                            "OpenDeeplinkWithIntent(\"" + store + "\", \"link\", true, \"com.demo.game\")",
                            "OpenAppDirectly(\"app\")"));
    // The three calls must leave no Java reference behind.
    EXPECT_EQ(engine::Java::LiveRefs(), 0);
}

TEST(AndroidStore, OpensNoStoreElsewhere) {
    Device::facts.platform = engine::Platform::Desktop;
    AndroidStore::OpenStore("app", "com.android.vending", "");
    EXPECT_TRUE(Journal::Has("On Android platform native store would be opened."));
    // In the editor the log carries the link itself, and the phone still gets no call.
    Device::facts.inEditor = true;
    AndroidStore::OpenStore("com.android.vending", "https://link.example.org", false);
    EXPECT_TRUE(Journal::Has("\"https://link.example.org\""));
    EXPECT_THAT(StoreCalls(), IsEmpty());
}

TEST(AdFilterAndroid, OffersWhatIsNeitherInstalledNorFiltered) {
    Device::facts.installedApps = {"com.demo.here"};
    AdFilterAndroid filter;
    AdFilterArgs here, missing;
    here.bundleId = "com.demo.here";
    missing.bundleId = "com.demo.missing";
    EXPECT_FALSE(filter.IsTargetAppNotInstalled(here));
    EXPECT_TRUE(filter.IsTargetAppNotInstalled(missing));
    filter.AddToFilter(missing);
    EXPECT_FALSE(filter.IsTargetAppNotInstalled(missing));
    missing.name = "Another";
    EXPECT_TRUE(filter.IsTargetAppNotInstalled(missing)) << "only exactly the same arguments";

    // Without the activity the lookup throws. The filter catches that, logs it and answers as if
    // the app weren't installed, so the result for "here" turns from false to true.
    engine::Java::Remove(engine::Java::HostActivity);
    EXPECT_TRUE(filter.IsTargetAppNotInstalled(here));
    EXPECT_TRUE(Journal::Has("Caught exception in AdFilterAndroid"));
}
