/*
 * Builds ropes and hoses as a row of units, each pointing to the next, and sends a lump along
 * them. AddBodies and AddAlong append to the same row but link only the units of their own call;
 * Update then stretches each middle towards the next link. PositionAt turns a share of the row
 * into a point, which HoseBulge::Tick passes to the hose's materials.
 */
#include "toolkit/ropes/LinkChain.h"

#include <algorithm>

#include "engine/physics2d/Joints2D.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Toolkit {

static const Quaternion kUpright = Quaternion::AngleAxis(90, {1, 0, 0});  // links reach along their y

void ChainUnit::SetChild(const Place& next) {
  if (!next) return;
  child = next;
  float distance = Distance(transform->Position(), child->Position());
  // Taken from the pose at this moment, so the links must already stand in place: a middle scaled
  // 0.5 over a distance of 0.25 gives 2, and at 0.3 it is later scaled to 0.6.
  if (middle && distance > 0) rescaleFactor = middle->LocalScale().y / distance;
}

void ChainUnit::Update() const {
  if (!child || child->Destroyed()) return;
  Vector3 from = transform->Position(), way = child->Position() - from;
  // Links in the same spot give no direction to turn to, so the parts keep their last pose.
  if (way.SqrLength() < 1e-10f) return;
  Quaternion turn = Quaternion::LookRotation(way) * kUpright;
  if (middle) {
    middle->SetPosition(from + way / 2);
    middle->SetRotation(turn);
    Vector3 scale = middle->LocalScale();
    middle->SetLocalScale({scale.x, way.Length() * rescaleFactor, scale.z});
  }
  if (end) {
    end->SetPosition(from);
    end->SetRotation(turn);
  }
}

static ChainUnit Unit(SceneObject& link) {
  ChainUnit unit;
  unit.transform = &link;
  unit.rigidbody = link.Get<Rigidbody2D>();
  if (link.ChildCount() > 0) unit.middle = &link.Child(0);
  if (link.ChildCount() > 1) unit.end = &link.Child(1);
  return unit;
}

void LinkChain::AddBodies(SceneObject& pivot, const ChainUnit::Place& last) {
  size_t first = units_.size();
  for (SceneObject* link : pivot.Children())
    if (link->Get<Rigidbody2D>()) units_.push_back(Unit(*link));
  // A closing unit without a child: it gives the last link something to reach for, and Update
  // leaves it alone.
  units_.push_back({.end = last, .transform = last});
  for (size_t i = first; i + 1 < units_.size(); ++i) {
    units_[i].SetChild(units_[i + 1].transform);
    if (Ref<SpringJoint2D> spring = units_[i].transform->Get<SpringJoint2D>()) {
      // The spacing found now becomes the spring's length, so the links must hang as they should
      // rest.
      spring->SetDistance(
          Distance(units_[i].transform->Position().XY(), units_[i + 1].transform->Position().XY()));
      spring->SetAutoConfigureDistance(false);
    }
  }
}

void LinkChain::AddAlong(RudizazevaSpline& path, SceneObject& pivot, float segmentLength) {
  constexpr float kStep = 0.01f;
  Ref<SceneObject> link = &pivot.Child(0);
  size_t first = units_.size();
  for (float at = 0; at < 1;) {
    if (units_.size() > first) link = Instantiate(&*link, &pivot);
    link->SetPosition(path.GetPoint(at));
    link->SetRotation(Quaternion::LookRotation(path.GetDirection(at)) * kUpright);
    units_.push_back(Unit(*link));
    // Walks the spline in steps of 0.01 until a segment is covered, so links may stand up to a
    // step too far apart: steps 0.02 long and a segment of 0.05 give 0.06. Only this loop moves
    // `at`, so segmentLength must be above 0.
    for (float way = 0; at < 1 && way < segmentLength; at += kStep)
      way += Distance(path.GetPoint(at), path.GetPoint(std::min(at + kStep, 1.f)));
  }
  for (size_t i = first; i + 1 < units_.size(); ++i) units_[i].SetChild(units_[i + 1].transform);
}

void LinkChain::Update() const {
  for (const ChainUnit& unit : units_) unit.Update();
}

Vector3 LinkChain::PositionAt(float share) const {
  if (units_.empty()) return {};
  float place = share * static_cast<float>(units_.size());
  // With 5 units a share of 0.5 gives place 2.5: index 2, halfway to the next link. A share of 1
  // gives 5, held at index 4, whose unit may have no child and then reaches one unit along its own
  // up.
  size_t index = static_cast<size_t>(std::clamp(place, 0.f, static_cast<float>(units_.size() - 1)));
  const ChainUnit& unit = units_[index];
  Vector3 from = unit.transform->Position();
  Vector3 to = unit.child ? unit.child->Position() : from + unit.transform->Up();
  return from + (to - from) * Clamp01(place - static_cast<float>(index));
}

// --- The lump

void HoseBulge::Use(SceneObject& hose) {
  for (const Ref<Renderer>& renderer : hose.GetAllBelow<Renderer>(Inactive::kInclude))
    materials_.Use(*renderer);
}

void HoseBulge::Scale(float factor) {
  materials_.ForEach([=](Material& material) {
    // Multiplies the present value, so repeated calls build up.
    material.SetFloat("_DeformStrength", material.GetFloat("_DeformStrength") * factor);
  });
}

void HoseBulge::Animate(const Curve& way) {
  if (time_ >= 0) return;
  // Only the address is kept, so the curve must live until the run is over.
  way_ = &way;
  time_ = 0;
}

void HoseBulge::Tick(const LinkChain& chain, float seconds) {
  if (time_ < 0) return;
  time_ += seconds;
  Vector3 place = chain.PositionAt((*way_)(time_));
  materials_.ForEach([&](Material& material) { material.SetVector("_DeformPosition", Vector4(place, 0)); });
  // A negative time means idle, which lets Animate start again; the materials keep the last place.
  if (time_ > way_->Duration()) time_ = -1;
}

}  // namespace Toolkit
