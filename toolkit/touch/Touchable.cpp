/*
 * Gives an object one finger at a time and leads subclasses and listeners through start, update
 * and end. While it has no touch, it looks in the router's list for a fresh press that nobody has
 * used; afterwards it follows its own record. A callback may let go of the finger or hand it on,
 * so touch_ is checked again between the steps.
 */
#include "toolkit/touch/Touchable.h"

#include "engine/core/Log.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/physics3d/Physics3D.h"

using namespace engine;

namespace Toolkit {

void Touchable::Fields(FieldVisitor& f) { f("priority", priority), f("camera", camera); }

void Touchable::OnStart() {
  started_ = true;
  Register();
}
void Touchable::OnEnable() {
  if (started_) Register();
}
void Touchable::Register() {
  if (Ref<RoradeVoriz> router = RoradeVoriz::Instance())
    router->AddTouchDelegate({this, &Touchable::OnTouch}, priority);
  else
    Log::Warning("It can't be touched: no scene has a RoradeVoriz.", this);
}
void Touchable::OnDisable() {
  LetGo();
  if (Ref<RoradeVoriz> router = RoradeVoriz::Instance())
    router->RemoveTouchDelegate({this, &Touchable::OnTouch});
}

Vector3 Touchable::PositionOf(const STTouch& touch) const {
  return touch.ScreenPositionAtDepthOnPlane(Owner().Position().z, camera.Get());
}

bool Touchable::Wants(const STTouch& touch) const { return IsOnColliders(Owner(), touch, camera.Get()); }

void Touchable::OnTouch(const TouchList& touches) {
  if (!touch_) {
    STTouch* wanted =
        RoradeVoriz::FilterTouch(touches, STTouchState::Press, [this](STTouch& t) { return Wants(t); });
    if (wanted) Take(*wanted);
  }
  if (!touch_) return;
  Ref<STTouch> touch = touch_;  // what it does may give the touch away
  OnTouchUpdate(*touch);
  touchMoved(this, touch.Get());
  if (touch_ && touch_->Ended()) End(*touch);
}

void Touchable::Take(STTouch& touch) {
  LetGo();
  touch.Used = true;
  // Set before the callback, so that TouchPosition works in OnTouchStart.
  touch_ = &touch;
  OnTouchStart(touch);
  touchStarted(this, &touch);
}

void Touchable::HandOn(Touchable& other) {
  // This one gets no OnTouchEnd: the gesture goes on with the other.
  Ref<STTouch> touch = std::exchange(touch_, nullptr);
  if (touch) other.Take(*touch);
}

void Touchable::LetGo() {
  if (!touch_) return;
  // Cancel is meant for this object's callbacks only. The record is shared with others, so its
  // real state is put back afterwards.
  STTouchState state = std::exchange(touch_->State, STTouchState::Cancel);
  Ref<STTouch> touch = touch_;
  End(*touch);
  touch->State = state;
}

void Touchable::End(STTouch& touch) {
  // Cleared first, so that the callbacks may take another finger. They have to use
  // PositionOf(touch), as TouchPosition has no touch to read now.
  touch_ = nullptr;
  OnTouchEnd(touch);
  touchEnded(this, &touch);
}

bool IsOnColliders(const SceneObject& object, const STTouch& touch, const Camera* camera, float margin) {
  Ray ray = touch.ToRay(camera);
  for (const Ref<Collider3D>& collider : object.GetAllBelow<Collider3D>()) {
    RaycastHit3D hit;
    if (collider->Raycast(ray, 1000, hit)) return true;
  }
  for (const Ref<Collider2D>& collider : object.GetAllBelow<Collider2D>()) {
    // Each flat collider is tested at its own z, since a slanting ray passes different depths at
    // different places.
    Vector2 place = touch.ScreenPositionAtDepthOnPlane(collider->Owner().Position().z, camera).XY();
    if (collider->OverlapPoint(place) ||
        (margin > 0 && Distance(collider->ClosestPoint(place), place) <= margin))
      return true;
  }
  return false;
}

}  // namespace Toolkit
