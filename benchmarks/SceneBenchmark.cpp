#include "benchmarks/Compare.h"
#include "engine/scene/FileReader.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

struct Silent : Component {
    float size = 1;
};
struct Counting : Component {
    int frames = 0;
    void OnUpdate() override { ++frames; }
};

struct Crate : Component {
    Vector3 size;
    float mass = 1;
    bool breaks = false;
    Ref<SceneObject> next;
    void OnCreate() override { mass *= 2; }
};
DESCRIBE(Crate, engine::Component) {
    FIELDS(size, mass, breaks, next);
}
struct Sound : Component {
    std::string clip;
    float volume = 1;
};
DESCRIBE(Sound, engine::Component) {
    FIELDS(clip, volume);
}

void BeginWorld() {
    World::StartAfresh();
    Clock::ByHand();
}

/// A level as designers write it.
std::string LevelOf(int objects) {
    std::string text = R"({"scene": "Level", "objects": [)";
    for (int i = 0; i < objects; ++i) {
        const std::string number = std::to_string(i);
        text += (i ? "," : "") + std::string("\n{\"name\": \"Crate ") + number +
                "\", \"layer\": \"Ground\", \"at\": [" + number +
                ", 1.5, 20.25], \"turn\": [0, 90, 0],\n \"components\": [{\"type\": \"Crate\", \"size\": [4, 1, 8], "
                "\"mass\": 12.5, " +
                "\"breaks\": true, \"next\": \"#Crate " + std::to_string((i + 1) % objects) +
                "\"},\n  {\"type\": \"Sound\", \"clip\": \"Sounds/crash\", \"volume\": 0.8}]}";
    }
    return text + "]}";
}

/// Frames of 0.1 ms, far below any real one, on top of what the engine does in them.
double RunShortFrames() {
    return TimeOf([] {
        for (int i = 0; i < 20; ++i) {
            for (const auto start = Steady::now(); Steady::now() - start < std::chrono::microseconds(100);) {
            }
            Loop::Step(0.02);
        }
    });
}

/// Components that override no callback cost a frame next to nothing.
void SilentComponents(benchmark::State& state) {
    const auto withThem = [] {
        BeginWorld();
        SceneObject* crowd = SceneObject::Create("Crowd");
        for (int i = 0; i < 10000; ++i) SceneObject::Create("Silent", crowd)->Add<Silent>();
        Loop::Step(0.02);
        return RunShortFrames();
    };
    const auto withoutThem = [] {
        BeginWorld();
        Loop::Step(0.02);
        return RunShortFrames();
    };
    Compare(state, 1.02, withThem, withoutThem);
}
COMPARES(SilentComponents);

/// The frame loop calls components almost as fast as a plain loop does.
void ComponentUpdates(benchmark::State& state) {
    BeginWorld();
    SceneObject* crowd = SceneObject::Create("Crowd");
    std::vector<Component*> all;
    for (int i = 0; i < 10000; ++i) all.push_back(SceneObject::Create("Counting", crowd)->Add<Counting>());
    Loop::Step(0.02);
    const auto frame = [] { return TimeOf([] { Loop::Step(0.02); }); };
    const auto plainLoop = [&] {
        return TimeOf([&] {
            for (Component* component : all) component->OnUpdate();
        });
    };
    Compare(state, 3, frame, plainLoop, 300);
}
COMPARES(ComponentUpdates);

double LoadNow() {
    return TimeOf([] {
        Scenes::Load("Level");
        Loop::Step(0.02);
    });
}

/// A scene of 2,000 objects that is loaded for the first time, against the parsing of its file.
void FirstLoad(benchmark::State& state) {
    const std::string text = LevelOf(2000);
    const auto load = [&] {
        BeginWorld();
        Resources::Provide("Scenes/Level.json", text);
        return LoadNow();
    };
    const auto parse = [&] { return TimeOf([&] { FileReader(text, "Level"); }); };
    Compare(state, 3, load, parse);
}
COMPARES(FirstLoad);

/// The same scene loaded again, closing the old one included: nothing is parsed.
void Reload(benchmark::State& state) {
    const std::string text = LevelOf(2000);
    BeginWorld();
    Resources::Provide("Scenes/Level.json", text);
    LoadNow();
    const auto parse = [&] { return TimeOf([&] { FileReader(text, "Level"); }); };
    Compare(state, 1, LoadNow, parse);
}
COMPARES(Reload);

}  // namespace
