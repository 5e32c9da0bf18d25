#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// Swaps objects of a scene while the store reviews this version of the app.
/// The answer may come late, so it asks a few times before it settles.
class InReviewObjectActivator : public engine::Component {
public:
    struct ReviewScale {
        engine::Ref<engine::SceneObject> trans;
        engine::Vector3 inReviewScale;
        engine::Vector3 defaultScale;  ///< taken at the start
    };

    std::vector<engine::Ref<engine::SceneObject>> objectsToEnableIfInReview, objectsToDisableIfInReview;
    std::vector<ReviewScale> reviewScales;
    engine::SceneEvent<> OnReviewEnabled, OnReviewDisabled;
    float checkInterval = 1;  ///< seconds
    int checkCount = 5;       ///< how often it may find the app in review

    void OnStart() override;
    void OnUpdate() override;

private:
    void Check();
    void Apply(bool inReview);

    double nextCheckTime = 0;
    int checkState = -1;  ///< last applied; -1 = none yet
};
