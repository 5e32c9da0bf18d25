#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Shows one or several of its children, at random or in turn, so that a level looks another way each time.
class EnableRandomChild : public engine::Component {
public:
    bool bypassFirstChild = false;
    int includeOnlyFirstXChilds = -1;  ///< -1: all
    bool enableSequentially = false;
    bool shuffleOnEnable = false;
    bool shuffleOnlyManually = false;
    bool runOnAwake = false;           ///< else at the start
    bool destroyUnusedChilds = false;  ///< takes them out of the level
    int runCount = 0;                  ///< picks that add up; 0: exactly one child shows

    int randIndex = 0;         ///< picked last
    int sequentialIndex = -1;  ///< picked last in turn

    /// The hidden holder of what is not used.
    static engine::SceneObject* TrashParent();

    void EnableRandom();
    void EnableRandom(int enableCount);
    void ResetSequentialIndex() { sequentialIndex = -1; }

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

private:
    int FirstIndex() const { return bypassFirstChild ? 1 : 0; }
    int EndIndex() const;
    int PickIndex();
    void RemoveUnused() const;

    static inline engine::Static<engine::Ref<engine::SceneObject>> trashParent;
};
