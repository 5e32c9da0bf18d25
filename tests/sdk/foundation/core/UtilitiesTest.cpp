/*
 * Exercises small helpers of the SDK core: counted entries, base-62 ids, object pools, waits for
 * scenes, module versions, the platform lookup and the task worker. Tests that use the running SDK
 * call Core::IsInitialized() before anything that depends on it. Work spread over frames is driven
 * by RunFrames, so its results are checked only after some frames have passed.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/ActivityService.h"
#include "sdk/foundation/core/AsyncOperationYieldInstruction.h"
#include "sdk/foundation/core/CoreModuleInfo.h"
#include "sdk/foundation/core/ObjectPool.h"
#include "sdk/foundation/core/Platform.h"
#include "sdk/foundation/core/SimpleGuid.h"
#include "sdk/foundation/core/Worker.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Quorvane;
using testing::ElementsAre;

TEST(ActivityService, AnExitWaitsForTheLastEntry) {
    Exceptions::Initialize(nullptr);  // errors are thrown
    ActivityService service;
    IActivityService& activity = service;
    std::vector<std::string> heard;
    const auto note = [&](std::string what) {
        return [&heard, what](bool succeeded) { heard.push_back(what + (succeeded ? " yes" : " no")); };
    };
    activity.Exit(note("too early"));
    activity.Enter(note("in"));
    activity.Enter(note("in again"));
    activity.Exit(note("out"));
    // An exit with nothing entered is refused at once. Two entries and one exit leave one entry
    // open, so "out" is not heard yet.
    EXPECT_THAT(heard, ElementsAre("too early no", "in yes", "in again yes"));
    EXPECT_TRUE(activity.IsEntered());
    // This brings the entries from one to zero, and only now is the callback of the earlier exit
    // told.
    activity.Exit();
    EXPECT_EQ(heard.back(), "out yes");
    EXPECT_FALSE(activity.IsEntered());
}

TEST(SimpleGuid, CountsInBase62) {
    using Utility::SimpleGuid;
    // Digits run from 0 to 9, A to Z and a to z, and the last one counts fastest. In "Zz" the z
    // wraps to 0 and carries Z to a, giving "a0". When there are only z's, a longer id of zeros
    // follows: "zz" gives "000", not "100".
    const std::pair<const char*, const char*> cases[] = {{"", "0"},   {"0", "1"},   {"9", "A"},    {"Z", "a"},
                                                         {"z", "00"}, {"Zz", "a0"}, {"zz", "000"}, {"0zz", "100"}};
    for (const auto& [previous, next] : cases) EXPECT_EQ(SimpleGuid::NextGuid(previous), next);
    // The successor "000" needs three characters where two are allowed.
    EXPECT_THROW(SimpleGuid::NextGuid("zz", 2), std::length_error);
    EXPECT_EQ(SimpleGuid::NextGuidOfLength("z", 3), "000");
}

TEST(ObjectPool, KeepsNoMoreThanItMay) {
    int destroyed = 0;
    // The third argument resets a value, the fourth is told of each one the pool gives up.
    ObjectPool<int> pool([] { return std::make_shared<int>(); }, 0, [](int& value) { value = 0; },
                         [&](int&) { ++destroyed; });
    pool.MaximumInactiveElements = 1;
    const auto first = pool.Get(), second = pool.Get();
    *first = 5;
    pool.Release(first);
    pool.Release(second);
    // The pool already holds first and may keep one, so second was destroyed a line above.
    // Returning it again must not destroy it twice.
    pool.Release(second);
    EXPECT_EQ(destroyed, 1);
    EXPECT_EQ(pool.Count(), 1u);
    EXPECT_EQ(pool.Get(), first);
    EXPECT_EQ(*first, 0);
}

TEST(ObjectPool, KeepsWhatIsReturnedWhileItMakesAnother) {
    ObjectPool<int>* pool = nullptr;
    std::shared_ptr<int> first;
    ObjectPool<int> made([&] {
        // On the second Get() the maker itself returns first, so the pool changes while it is
        // still busy making another element.
        if (first) pool->Release(first);
        return std::make_shared<int>();
    });
    pool = &made;
    first = made.Get();
    made.Get();
    // The count covers the idle element and the one handed out.
    EXPECT_EQ(made.Count(), 2u);
    EXPECT_EQ(made.Get(), first);
}

TEST(TemplateObjectPool, LeavesOutWhatWasDestroyedMeanwhile) {
    TemplateObjectPool pool(SceneObject::Create("Crate"));
    pool.Populate(2);
    const auto taken = pool.Get();
    EXPECT_TRUE(taken->IsActive());
    pool.Release(taken);
    EXPECT_FALSE(taken->IsActive());
    // The destroyed object was already back in the pool. Get() has to pass over it and hand out
    // the other of the two, which leaves a count of one.
    Destroy(taken);
    RunFrames(1);
    EXPECT_TRUE(pool.Get());
    EXPECT_EQ(pool.Count(), 1u);
}

static Routine ChangeScenes(std::vector<std::string>* told) {
    WaitForSceneUnload closing("Arena");
    // Subscribed before the wait starts, so the final progress of 1 can't be missed. Any other
    // value would show up as "?" in the list.
    closing.ProgressChangedTo.Subscribe([told](float progress) { told->push_back(progress == 1 ? "closed" : "?"); });
    co_await closing;
    told->push_back(Scenes::Find("Arena").IsOpen() ? "open" : "gone");
    co_await WaitForSceneLoad("Main");
    told->push_back(Scenes::Active().Name());
}

TEST(SceneWaits, EndWithTheScenesChange) {
    Resources::Provide("Scenes/Main.json", R"({"scene": "Main", "objects": []})");
    Scenes::Create("Arena");
    Core::IsInitialized();
    std::vector<std::string> told;
    Core::HostComponent()->StartRoutine(ChangeScenes(&told));
    EXPECT_TRUE(told.empty());
    RunFrames(5);
    EXPECT_THAT(told, ElementsAre("closed", "gone", "Main"));
}

TEST(CoreModuleInfo, ReadsVersionsAsTheInstallerWritesThem) {
    Resources::Provide("Core/CoreModuleVersions.json", R"([
        {"id":"web","version":"1.2.3/45","displayName":"Web","subscriptionStream":"public"},
        {"id":"ads","version":"1.2.3.4.5","displayName":"ads","subscriptionStream":"alpha"},
        {"id":"old","version":"7","displayName":"Ads","subscriptionStream":"team"}])");
    std::vector<std::string> sorted;
    for (const auto& module : ModuleInfo::CoreModuleInfo::ModulesSorted())
        sorted.push_back(module.id + " " + module.Version() + (module.IsCustomStream() ? " custom" : ""));
    // What follows the slash is cut, a fifth number is dropped, and "7" alone is no full version
    // and reads as 0.0.0. Of the three streams only "team" counts as custom.
    EXPECT_THAT(sorted, ElementsAre("ads 1.2.3.4", "old 0.0.0 custom", "web 1.2.3"));
    EXPECT_TRUE(ModuleInfo::CoreModuleInfo::HasKey("web"));
}

TEST(Platform, IsReadFromThePackage) {
    EXPECT_EQ(Platform::Current(), Platform::MissingPlatformFile);
    const std::pair<const char*, const char*> cases[] = {
        {"3", "Android"}, {"5", "WSAPlayer"}, {"6", "Unknown"}, {"12", "Nintendo Switch"}, {"phone", "Unknown"}};
    for (const auto& [text, name] : cases) {
        Resources::Provide("Core/BuildDefines/platformInfo.txt", text);
        // The platform was looked up before this text was provided, so it has to be read again.
        Platform::ReloadCurrentPlatformFile();
        EXPECT_EQ(Platform::CurrentPlatformName(), name);
    }
}

namespace {
/// "+A" puts a thing there, "-A" takes it away.
class Move : public Worker::Task {
public:
    std::vector<std::string>* done;
    std::string name;

    Move(std::vector<std::string>& done, std::string name) : done(&done), name(std::move(name)) {}
    void Execute() override {
        Task::Execute();
        done->push_back(name);
        Success();
    }
    // Opposite signs on the same letter undo each other: "+C" and "-C" do, "+C" and "-D" don't.
    // The cast requires that the worker holds nothing but Move tasks, and names need a sign and a
    // letter.
    bool WouldCancel(const Task& task) const override {
        const std::string& other = static_cast<const Move&>(task).name;
        return other[0] != name[0] && other[1] == name[1];
    }
    bool IsTheSameAs(const Task& task) const override { return static_cast<const Move&>(task).name == name; }
};
}  // namespace

TEST(Worker, RunsOnlyWhatIsNeeded) {
    Core::IsInitialized();
    std::vector<std::string> done;
    Worker::Worker<Move> worker;
    // While locked, the worker accepts tasks without running them, so the whole list can be
    // reduced first.
    worker.Lock();
    for (const char* name : {"+A", "+B", "+A", "+C", "-C", "+D"})
        EXPECT_TRUE(worker.RegisterTask(std::make_shared<Move>(done, name)));
    const auto last = std::make_shared<Move>(done, "+E");
    EXPECT_TRUE(worker.RegisterTask(last));
    // The same object can't be registered twice, whereas a second object with an equal name was
    // accepted above.
    EXPECT_FALSE(worker.RegisterTask(last));
    RunFrames(3);
    EXPECT_TRUE(done.empty());
    worker.Unlock();
    RunFrames(5);
    // The repeated "+A" leaves a single one and takes the "+B" in between with it; "+C" and "-C"
    // cancel out. That leaves three of the seven tasks.
    EXPECT_THAT(done, ElementsAre("+A", "+D", "+E"));
}

TEST(Worker, GoesOnAfterARestartOfTheSdkAndATaskThatThrew) {
    struct Endless : Move {
        using Move::Move;
        // Success() is not called here, so neither task reports its end, and nothing is added to
        // the list.
        void Execute() override {
            Task::Execute();
            if (name == "+!") throw std::runtime_error("broken");
        }
    };
    Core::IsInitialized();
    std::vector<std::string> done;
    Worker::Worker<Move> worker;
    worker.RegisterTask(std::make_shared<Endless>(done, "+?"));
    RunFrames(2);
    // The restart comes while "+?" is still unfinished; the worker has to accept and run tasks
    // afterwards.
    Core::Deinitialize([] { Core::Initialize(); });
    worker.RegisterTask(std::make_shared<Endless>(done, "+!"));
    RunFrames(2);
    worker.RegisterTask(std::make_shared<Move>(done, "+A"));
    RunFrames(2);
    // Only a plain Move notes its name, so "+A" shows that neither earlier task blocks the queue.
    EXPECT_THAT(done, ElementsAre("+A"));
}
