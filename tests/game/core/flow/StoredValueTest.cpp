/*
 * Checks when StoredValue writes to the settings store, how it keeps a bool, and when it reads a
 * value again or holds on to a default.
 */
#include "game/core/flow/StoredValue.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"

using namespace engine;

TEST(StoredValue, WritesOnlyWhatIsNew) {
    StoredValue lives("lives", 3);
    // Store entries are counted from this mark on, so earlier writes don't matter.
    const uint64_t mark = Journal::Mark();
    EXPECT_EQ(lives.ValueInt(), 3);
    lives.SetInt(3);
    EXPECT_TRUE(Journal::Since(mark, {Journal::Kind::Store}).empty());
    lives.SetInt(4);
    EXPECT_EQ(Journal::Since(mark, {Journal::Kind::Store}).size(), 1u);
    EXPECT_EQ(SettingsStore::GetInt("lives"), 4);
}

TEST(StoredValue, KeepsEachTypeItsOwnWay) {
    StoredValue on("on", true);
    EXPECT_TRUE(on.ValueBool());
    on.SetBool(false);
    // The fallback of -1 tells a stored 0 apart from a key that was not written.
    EXPECT_EQ(SettingsStore::GetInt("on", -1), 0);

    StoredValue best("best", 1.5f);
    SettingsStore::SetFloat("best", -1);  // the value that means "not read yet" is read again each time
    EXPECT_EQ(best.ValueFloat(), -1);
    SettingsStore::SetFloat("best", 7);
    EXPECT_EQ(best.ValueFloat(), 7);

    StoredValue name("name", "");
    EXPECT_EQ(name.GetString("x"), "x");
    // The default passed to GetString has been kept, so the plain read returns it as well.
    EXPECT_EQ(name.ValueString(), "x");
}
