/*
 * Finds named areas on objects, measures what the main camera shows, and does the work of the
 * small helpers that watch tagged objects or a finger. The helpers that watch keep what they saw
 * last and call back only on a change, so their owners have to call them regularly. Listening ends
 * by destroying the kept subscriptions.
 */
#include "modules/Hushwick/game/Container.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using namespace engine;

namespace Hushwick {

// The destructor of each subscription takes its listener off the bus. An override that doesn't
// call this stays subscribed.
void Container::OnDisable() { listening_.clear(); }

void Container::StopListening(const std::string& name) {
  std::erase_if(listening_, [&](const auto& subscription) { return subscription->name == name; });
}

CBArea* Container::FindArea(const std::string& areaName, const SceneObject& object) {
  // The first match in the order of the components wins; a second area of the same name is never
  // found.
  for (Component* component : object.Components())
    if (auto* area = dynamic_cast<CBArea*>(component); area && area->areaName == areaName) return area;
  return nullptr;
}

CBArea* Container::GetCBAreaForTransform(const std::string& areaName, const SceneObject& object) {
  CBArea* area = FindArea(areaName, object);
  if (!area) Log::Info("Found no CBArea called " + areaName + " for: " + object.Name());
  return area;
}

void Container::UpdateScreenBounds() {
  Ref<Camera> camera = Camera::Main();
  // Without a camera the old bounds stay as they were.
  if (!camera)
    return Log::Error(
        "No main camera, unable to setup screen bounds! Make sure main camera exists before calling this");
  // Two opposite corners of the view are enough. A view from (-3, -2) to (3, 2) gives screenBounds
  // (-3, 2, 3) and screenBottom -2.
  Vector3 low = camera->ViewportToWorld({0, 0, 0}), high = camera->ViewportToWorld({1, 1, 1});
  screenBounds = {low.x, high.y, high.x};
  rightCameraEdge = high.x;
  screenBottom = low.y;
}

void ContainsCBArea::UpdateAreas() {
  // The list is a snapshot: objects tagged later are missed until this runs again, and before its
  // first run Contains finds nothing.
  others_.clear();
  for (const Ref<SceneObject>& object : World::FindAllWithTag(tag_))
    if (CBArea* area = Container::GetCBAreaForTransform(otherName_, *object)) others_.emplace_back(area);
}

bool ContainsCBArea::Contains() {
  // Areas that are gone must leave the list before the loop dereferences them.
  std::erase_if(others_, [](const Ref<CBArea>& area) { return !area; });
  for (const Ref<CBArea>& area : others_)
    if (area_ && area_->Overlaps(*area)) return true;
  return false;
}

std::vector<Ref<SceneObject>> ContainsObjectWithTag::TestObjectsInside() const {
  std::vector<Ref<SceneObject>> inside;
  for (const Ref<SceneObject>& object : World::FindAllWithTag(tag_))
    if (area_ && area_->Contains(object->Position())) inside.push_back(object);
  return inside;
}

ContainsObjectWithTagContinuous::ContainsObjectWithTagContinuous(SceneObject* transform, CBArea* containsArea,
                                                                 std::string tagName)
    : LightComponentBase(transform), area_(containsArea), tag_(std::move(tagName)) {
  UpdateTestObjects();
}
void ContainsObjectWithTagContinuous::UpdateTestObjects() { objects_ = World::FindAllWithTag(tag_); }

void ContainsObjectWithTagContinuous::Update() {
  // The search is repeated only while nothing was found. For objects that arrive later, the owner
  // calls UpdateTestObjects.
  if (objects_.empty()) UpdateTestObjects();
  for (const Ref<SceneObject>& object : objects_) {
    if (!object || !area_) continue;
    auto known = std::find(inside_.begin(), inside_.end(), object);
    bool isInside = area_->Contains(object->Position());
    if (isInside == (known != inside_.end())) continue;
    if (isInside)
      inside_.push_back(object);
    else
      inside_.erase(known);
    const ObjectDelegate& told = isInside ? ObjectEnteredCallback : ObjectExitedCallback;
    // The size is read after the change: when two come in it is 1, then 2, and only the first is
    // told; when they leave it is 1, then 0, and only the last is told.
    if (told && inside_.size() == (isInside ? 1u : 0u)) told(*object);
  }
}

size_t GetRandomObjectOfType::AnyOf(size_t count) {
  return static_cast<size_t>(Random::Range(0, static_cast<int>(count)));
}
Ref<SceneObject> GetPositionOfObjectWithTag::FindObject(const std::string& tag) {
  std::vector<Ref<SceneObject>> objects = World::FindAllWithTag(tag);
  if (objects.empty()) Log::Info("no objects found with tag " + tag);
  return objects.empty() ? Ref<SceneObject>() : objects[GetRandomObjectOfType::AnyOf(objects.size())];
}

void ContainsTouch::CheckTouchInside(const VTouch& touch, float offset) {
  Ref<Camera> camera = Camera::Main();
  if (!camera || !area_) return;
  Vector3 point = camera->ScreenToWorld(touch.position);
  bool inside = area_->Contains(point.x, point.y + offset);
  if (inside == inside_) return;
  // Stored before the callback, so that IsInside already gives the new answer in there.
  inside_ = inside;
  const Action& told = inside ? TouchEnteredCallback : TouchExitedCallback;
  if (told) told();
}

}  // namespace Hushwick
