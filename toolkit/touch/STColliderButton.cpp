/*
 * Turns the router's touches into button events, with a ray against the object's own collider
 * deciding whether a finger is on it. Without a touch it searches the list for one to claim; with
 * one it ignores the list and reads the held record until that has ended. The layer written into a
 * record lets other buttons of that layer accept the same finger later. The switch takesTouches
 * gates the router's calls, while CaptureTouch goes past it.
 */
#include "toolkit/touch/STColliderButton.h"

#include "engine/physics3d/Physics3D.h"

using namespace engine;

namespace Toolkit {

static constexpr float kReach = 100;

void STColliderButton::Fields(FieldVisitor& f) {
  f("AllowRollover", AllowRollover), f("AllowRollout", AllowRollout), f("AllowMouseout", AllowMouseout);
  f("AllowHandover", AllowHandover);
  f("MainCamera", MainCamera), f("Priority", Priority), f("takesTouches", takesTouches);
  f.Operation("Enable", this, &STColliderButton::Enable);
  f.Operation("Disable", this, &STColliderButton::Disable);
}

void STColliderButton::OnStart() {
  coll_ = Get<Collider3D>();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &STColliderButton::OnTouch}, Priority);
}

void STColliderButton::OnDestroy() {
  if (const Ref<RoradeVoriz>& router = RoradeVoriz::Instance())
    router->RemoveTouchDelegate({this, &STColliderButton::OnTouch});
}

void STColliderButton::OnTouch(const TouchList& touches) {
  if (takesTouches) Process(touches);
}

bool STColliderButton::Hits(const STTouch& touch) const {
  RaycastHit3D hit;
  // Only this collider is tested, so an object in front of it doesn't block the finger.
  return coll_->Raycast(touch.ToRay(MainCamera.Get()), kReach, hit);
}

void STColliderButton::Process(const TouchList& touches) {
  if (touch) return Follow();
  for (STTouch* candidate : touches) {
    if (!Wants(*candidate)) continue;
    touch = candidate;
    candidate->Used = true;
    isInside_ = true;
    OnSTColliderButtonPress(this, candidate);
    return;
  }
}

bool STColliderButton::Wants(STTouch& candidate) {
  if (candidate.Ended()) return false;
  bool pressed = candidate.State == STTouchState::Press;
  // With AllowRollover, a touch that somebody else has used is accepted as well.
  if (AllowRollover || (pressed && !candidate.Used)) {
    Rollover = !pressed;
    if (!Hits(candidate)) return false;
    candidate.HolderLayer = Owner().Layer();
    return true;
  }
  // It slides over from another button of this layer.
  return AllowHandover && !pressed && candidate.HolderLayer == Owner().Layer() && Hits(candidate);
}

void STColliderButton::Follow() {
  STTouch* held = touch.Get();
  if (held->Ended()) {
    bool released = Hits(*held) || AllowRollout;
    (released ? OnSTColliderButtonRelease : OnSTColliderButtonCancel)(this, nullptr);
    // Cleared after the event, so IsDown is still true in the handlers.
    touch = nullptr;
  } else if (held->State == STTouchState::Hold && AllowMouseout) {
    // Inside, outside, outside, inside gives Mouseout once, then nothing, then Mousein, or
    // MouseMove when nobody listens for Mousein.
    bool wasInside = std::exchange(isInside_, Hits(*held));
    if (isInside_)
      (!wasInside && !OnSTColliderButtonMousein.Empty() ? OnSTColliderButtonMousein
                                                        : OnSTColliderButtonMouseMove)(this, held);
    else if (wasInside)
      OnSTColliderButtonMouseout(this, held);
  }
}

void STColliderButton::Drop() {
  if (touch) touch->Used = false;
  touch = nullptr;
}

void STColliderButton::Disable() {
  Drop();
  takesTouches = false;
}

void STColliderButton::ReleaseTouch() {
  STTouch* held = touch.Get();
  if (held) held->Used = false;
  // Told even when no touch is held; its second argument is null then.
  OnSTColliderButtonMouseout(this, held);
  touch = nullptr;
}

}  // namespace Toolkit
