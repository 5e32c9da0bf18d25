/*
 * Picks among the children from FirstIndex up to, but not including, EndIndex. The flags let at
 * most one of creation, enabling and start do this by itself, and shuffleOnlyManually leaves it to
 * callers. With a positive count the picks add up; otherwise one pick sets the state of every
 * child in the range.
 */
#include "game/vehicles/props/EnableRandomChild.h"

#include "engine/math/Random.h"

using namespace engine;

SceneObject* EnableRandomChild::TrashParent() {
    if (!trashParent) {
        trashParent = SceneObject::Create("[EnableRandomChild] [Trash]");
        trashParent->SetActive(false);
    }
    return trashParent;
}

void EnableRandomChild::OnCreate() {
    if (runOnAwake && !shuffleOnEnable && !shuffleOnlyManually) EnableRandom();
}

void EnableRandomChild::OnEnable() {
    // Removed children could not come back in a later shuffle, so destroyUnusedChilds rules this
    // moment out.
    if (shuffleOnEnable && !destroyUnusedChilds && !shuffleOnlyManually) EnableRandom();
}

void EnableRandomChild::OnStart() {
    if (!shuffleOnEnable && !runOnAwake && !shuffleOnlyManually) EnableRandom();
}

int EnableRandomChild::EndIndex() const {
    const int count = Host()->ChildCount();
    // With the first child bypassed, a limit of 3 and ten children, this is min(1 + 3, 10) = 4, so
    // children 1 to 3 take part.
    return includeOnlyFirstXChilds == -1 ? count : std::min(FirstIndex() + includeOnlyFirstXChilds, count);
}

void EnableRandomChild::EnableRandom() {
    if (runCount > 0)
        for (int i = FirstIndex(); i < Host()->ChildCount(); ++i) Host()->Child(i)->SetActive(false);
    EnableRandom(runCount);
}

void EnableRandomChild::EnableRandom(int enableCount) {
    if (FirstIndex() >= EndIndex()) return;
    const bool addsUp = enableCount >= 1;
    // Runs once even for a count of 0. Random picks may hit the same child twice, so fewer than
    // enableCount may show.
    do {
        randIndex = PickIndex();
        if (addsUp)
            Host()->Child(randIndex)->SetActive(true);
        else
            for (int i = FirstIndex(); i < EndIndex(); ++i) Host()->Child(i)->SetActive(i == randIndex);
    } while (--enableCount >= 1);
    if (destroyUnusedChilds) RemoveUnused();
}

int EnableRandomChild::PickIndex() {
    const int first = FirstIndex(), end = EndIndex();
    if (!enableSequentially) return Random::Shared().Range(first, end);
    ++sequentialIndex;
    if (sequentialIndex < first || sequentialIndex >= end) sequentialIndex = first;
    return sequentialIndex;
}

void EnableRandomChild::RemoveUnused() const {
    // Runs backwards, because taking a child out moves the later ones down by one index.
    for (int i = EndIndex() - 1; i >= FirstIndex(); --i)
        if (SceneObject* child = Host()->Child(i); !child->IsActiveSelf()) child->SetParent(TrashParent());
}

DESCRIBE(EnableRandomChild, engine::Component) {
    FIELDS(bypassFirstChild, includeOnlyFirstXChilds, enableSequentially, shuffleOnEnable, shuffleOnlyManually,
           runOnAwake, destroyUnusedChilds, runCount);
    OPERATION_AS(EnableRandom, static_cast<void (EnableRandomChild::*)()>(&EnableRandomChild::EnableRandom));
    OPERATIONS(ResetSequentialIndex);
}
