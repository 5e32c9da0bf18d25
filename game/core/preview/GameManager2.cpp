/*
 * Lets a viewer step through a list of effect templates and place copies of them. Keys and clicks
 * end in the same two steps: Move changes the index and the name shown, and Place copies the
 * present template. What a click does depends on the name of the object under it.
 */
#include "game/core/preview/GameManager2.h"

#include "engine/input/Keys.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/render/Camera.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

void GameManager2::OnUpdate() {
    // Move divides by the number of effects and Place reads from the list, so neither may run
    // while it is empty.
    if (particles.empty()) return;
    if (InputWrapper::GetMouseButtonDown(0)) Press();
    if (InputWrapper::GetKeyDown('z') || InputWrapper::GetKeyDown(Keys::Left)) Move(-1, FindObject("UI-arrow-left"));
    if (InputWrapper::GetKeyDown('x') || InputWrapper::GetKeyDown(Keys::Right)) Move(1, FindObject("UI-arrow-right"));
    if (InputWrapper::GetKeyDown(Keys::Space)) Place({});
}

void GameManager2::Press() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector2 point = camera->ScreenToWorld(InputWrapper::mousePosition()).XY();
    const Collider2D* hit = Physics2D::OverlapPoint(point);
    if (!hit) return;
    SceneObject* object = hit->Host();
    if (object->name == "BG") Place(point);
    if (object->name == "UI-arrow-right") Move(1, object);
    if (object->name == "UI-arrow-left") Move(-1, object);
    if (object->name == "Instructions") Destroy(object);
}

void GameManager2::Move(int by, SceneObject* arrow) {
    if (arrow) arrow->Send("Go");
    const int count = int(particles.size());
    currentIndex = (currentIndex + by + count) % count;
    ShowName();
}

void GameManager2::ShowName() {
    // OnStart comes here without the check for an empty list, so the index is tested again.
    if (!text || currentIndex < 0 || currentIndex >= int(particles.size()) || !particles[currentIndex]) return;
    // The number shown counts from 1, so index 0 reads "[1]".
    text->text = "[" + std::to_string(currentIndex + 1) + "] " + particles[currentIndex]->name;
}

void GameManager2::Place(const Vector3& point) {
    if (SceneObject* shown = particles[currentIndex]) CopyAt(shown, point);
}

DESCRIBE(GameManager2, Component) {
    FIELDS(text, particles, currentIndex);
}
