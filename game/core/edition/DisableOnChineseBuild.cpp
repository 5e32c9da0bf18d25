/*
 * Sets once, on creation, which objects are active, according to the kind of build.
 */
#include "game/core/edition/DisableOnChineseBuild.h"

#include "game/core/edition/MultiProjectTypeConfig.h"

namespace MultiProject {

void DisableOnChineseBuild::OnCreate() {
    const bool restricted = MultiProjectTypeConfig::ItsChineseBuild();
    // Elsewhere the object is left as it is, whereas the lists below are switched either way.
    if (restricted && disableThisObject) Host()->SetActive(false);
    for (engine::SceneObject* object : disableObjects)
        if (object) object->SetActive(!restricted);
    for (engine::SceneObject* object : enableObjects)
        if (object) object->SetActive(restricted);
}

DESCRIBE(DisableOnChineseBuild, engine::Component) {
    FIELDS(disableThisObject, disableObjects, enableObjects);
}

}  // namespace MultiProject
