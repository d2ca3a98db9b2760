/*
 * Turns height in the picture into z, where a smaller z is nearer, and settles who is in front
 * when areas overlap. Handlers register in the static list all_ as raw pointers. DepthCollide
 * finds the overlaps, notes each on both sides, lets Resolve choose depth and lift, and then drops
 * those that have ended. A pinned handler ignores SetDepth until it is released.
 * SetScaleFromHeight works apart from this and scales a thing by its height between the floor's
 * edge and the foot of the view.
 */
#include "modules/Hushwick/movement/DepthHandler.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Hushwick {

static bool Has(const std::vector<DepthHandler*>& list, const DepthHandler* one) {
  return std::find(list.begin(), list.end(), one) != list.end();
}

DepthHandler::DepthHandler(SceneObject* transform, CBArea* area, const Options& options)
    : LightComponentBase(transform), areaTest_(area), options_(options) {
  if (area && area->TestType != AreaTestType::Box)
    Log::Error("CBArea TestType must be Box for DepthHandler: " + transform->Name());
  // Who comes during a close-up must not take that for the room.
  if (Container::screenBounds == Vector3()) Container::UpdateScreenBounds();
  AddToList();
  InitDepth();
}

DepthHandler::DepthHandler(SceneObject* transform, CBArea* area, const Options& options, float pinnedDepth)
    : DepthHandler(transform, area, options) {
  ForceToValue(pinnedDepth);
  OnSetDepth();
}

DepthHandler::~DepthHandler() {
  RemoveFromList();
  // RemoveFromList clears only the touching_ lists. The others may still point here through
  // behind_ and origoBehindArea_, which would dangle once this is gone.
  for (DepthHandler* other : all_) {
    std::erase(other->behind_, this);
    if (other->origoBehindArea_ == this) other->origoBehindArea_ = nullptr;
  }
}

void DepthHandler::AddToList() {
  if (!Has(all_, this)) all_.push_back(this);
}
void DepthHandler::RemoveFromList() {
  for (DepthHandler* other : all_) std::erase(other->touching_, this);
  std::erase(all_, this);
  touching_.clear();
}

float DepthHandler::Feet() const {
  // The box's lower edge is relative to the transform; without an area the transform itself counts
  // as the feet.
  return myTransform->Position().y + (areaTest_ ? areaTest_->boxTestRect.blPos.y : 0);
}
void DepthHandler::PutAtDepth(float z) {
  Vector3 at = myTransform->Position();
  myTransform->SetPosition({at.x, at.y, z});
}

// From -1 at the top of the room to -2 at its bottom.
void DepthHandler::SetDepth(Vector3 point) {
  if (depthForced_ || !myTransform) return;
  float top = Container::screenBounds.y, bottom = Container::screenBottom;
  // With the top at 4 and the bottom at -4, a point at 0 gives a share of 0.5 and z = -1.5. Bounds
  // without any height give 0, and so z = -1.
  float share = top > bottom ? Clamp01((top - point.y) / (top - bottom)) : 0;
  PutAtDepth(-1 - share);
  OnSetDepth();
}
void DepthHandler::InitDepth() { SetDepth({0, Feet(), 0}); }
void DepthHandler::ForceToValue(float value) {
  PutAtDepth(value);
  depthForced_ = true;
}

void DepthHandler::ForceToFront() {
  // Neighbours placed by height are passed by going just below their feet. Pinned ones can't be
  // passed that way: one at -2.1 gives a limit of -2.11, and this handler is then pinned there as
  // well. With no pinned neighbour the limit stays infinite and nothing is pinned.
  if (touching_.empty()) return;
  float limit = std::numeric_limits<float>::infinity(), height = Feet();
  for (auto at = touching_.rbegin(); at != touching_.rend(); ++at)
    if ((*at)->depthForced_)
      limit = std::min(limit, (*at)->Depth()) - 0.01f;
    else
      height = std::min(height, (*at)->Feet() - options_.collisionThickness);
  SetDepth({0, height, 0});
  if (limit < Depth()) ForceToValue(limit);
}

bool DepthHandler::IsDepthAreaBehindOther(const DepthHandler* other) const { return Has(behind_, other); }

bool DepthHandler::Hides(DepthHandler& other) {
  for (const std::string& tag : options_.NeverBehindTags)
    if (other.myTransform->HasTag(tag)) return false;
  // Noted even when the test below fails, so the stored handler means "hidden by this one" only
  // together with origoBehindOther_.
  origoBehindArea_ = &other;
  return other.areaTest_ && other.areaTest_->Contains(myTransform->Position());
}

void DepthHandler::DepthCollide(Vector3) {
  auto meets = [&](const DepthHandler* other) {
    return areaTest_ && other->areaTest_ && other->myTransform && areaTest_->Overlaps(*other->areaTest_);
  };
  for (DepthHandler* other : all_)
    if (other != this && !Has(touching_, other) && meets(other)) {
      // Noted on both sides, so that whichever of the two moves or leaves can undo it.
      touching_.push_back(other);
      other->touching_.push_back(this);
    }
  Resolve();
  // What has just ended still counted in this step.
  std::erase_if(touching_, [&](DepthHandler* other) {
    if (meets(other)) return false;
    std::erase(other->touching_, this);
    return true;
  });
}

void DepthHandler::Resolve() {
  origoBehindOther_ = false;
  if (touching_.empty()) {
    behind_.clear();
    return InitDepth();
  }
  constexpr float kFar = std::numeric_limits<float>::infinity();
  // The infinities stand for "no limit": if no neighbour changes them, the thing keeps its height
  // and its depth follows its own feet.
  float low = kFar, lift = -kFar;
  bool isBehind = false;
  for (auto at = touching_.rbegin(); at != touching_.rend(); ++at) {
    DepthHandler& other = **at;
    if (!other.myTransform) continue;
    // Compares the depths from before this move, so whoever was in front stays there while the two
    // touch. Equal depths count as in front.
    if (Depth() > other.Depth()) {
      // Once one neighbour hides this one, Hides isn't called for the rest, which keeps
      // origoBehindArea_ on the one that was found.
      origoBehindOther_ = origoBehindOther_ || Hides(other);
      if (!Has(behind_, &other)) behind_.push_back(&other);
      if (other.options_.groundedObject)
        lift = std::max(lift, other.Feet() + other.options_.collisionThickness);
      isBehind = true;
    } else {
      if (!origoBehindOther_ && other.options_.hiddenInFront) origoBehindOther_ = Hides(other);
      std::erase(behind_, &other);
      // With its own feet at -1, the other's at -1.2 and a thickness of 0.05, the depth is taken
      // for -1.25, so it stays in front although it stands higher. Only the depth changes, not the
      // height.
      low = std::min({low, Feet(), other.Feet() - options_.collisionThickness});
    }
  }
  if (isBehind) {
    // If a grounded neighbour's feet are at -2 and its thickness is 0.05, the lift is -1.95, and
    // feet at -2.3 are raised by 0.35. It never lowers anything.
    float up = std::max(lift - Feet(), 0.0f);
    myTransform->SetPosition(myTransform->Position() + Vector3(0, up, 0));
    // Keeps the limit from neighbours behind it from pulling it in front of the grounded thing it
    // has just been lifted onto.
    low = std::max(low, lift);
  }
  SetDepth({0, std::min(low, Feet()), 0});
}

// --- Larger when nearer

SetScaleFromHeight::SetScaleFromHeight(SceneObject* transform, Vector2 scales)
    : LightComponentBase(transform), scales_(scales), startScale_(transform->LocalScale()) {
  FindFloorEdge();
  Bus::AddListener(Events::SwitchedRoom.name, OnSwitchedRoom());
}
SetScaleFromHeight::~SetScaleFromHeight() {
  // The bus must not keep a delegate to an object that is gone, so this has to match what the
  // constructor added.
  Bus::RemoveListener(Events::SwitchedRoom.name, OnSwitchedRoom());
}

void SetScaleFromHeight::FindFloorEdge() {
  Ref<Camera> camera = Camera::Main();
  if (!camera)
    return Log::Error(
        "No main camera, unable to setup Scale thingy! Make sure main camera exists before calling this");
  bottomEdge_ = camera->ViewportToWorld({0, 0, 0}).y;
  Ref<SceneObject> edge = World::FindWithTag("FloorEdge");
  // A room without a tagged edge uses the top of the view instead.
  topEdge_ = edge ? edge->Position().y : camera->ViewportToWorld({1, 1, 0}).y;
}
void SetScaleFromHeight::SetScale() {
  float height = topEdge_ - bottomEdge_;
  // With edges at 0 and -5, a height of -2.5 gives a share of 0.5, and scales of 0.8 and 1.2 then
  // give 1.0 times the starting scale. Above the edge the first scale holds.
  float share = height > 0 ? Clamp01((topEdge_ - myTransform->Position().y) / height) : 0;
  myTransform->SetLocalScale(startScale_ * (scales_.x + (scales_.y - scales_.x) * share));
}

}  // namespace Hushwick
