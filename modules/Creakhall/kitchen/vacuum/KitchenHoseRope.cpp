#include "modules/Creakhall/kitchen/vacuum/KitchenHoseRope.h"

#include "engine/core/Fields.h"

using namespace engine;

namespace Creakhall {

void VerletPoint::MoveTo(const Vector3& place) {
  pos = place;
  pinned = true;
}

void VerletPoint::Update(float damping, float gravityMultiplier) {
  const Vector3 speed = pos - oldPos;
  const float step = 1 / 60.0f;
  acceleration += Vector3(0, -9.81f, 0) * (gravityMultiplier * mass);
  oldPos = pos;
  if (!pinned) pos += speed * 0.98f + acceleration * (damping * step * step);
  acceleration = {};
}

void VerletEdge::Update(float stiffness) const {
  const Vector3 way = v2->pos - v1->pos;
  const Vector3 change = way.Normalized() * ((way.Length() - origDistance) * 0.5f * stiffness);
  if (!v1->pinned) v1->pos += change * (v2->pinned ? 2 : 1);
  if (!v2->pinned) v2->pos -= change * (v1->pinned ? 2 : 1);
}

void KitchenHoseRope::Fields(FieldVisitor& f) {
  f("points", points), f("root", root), f("targetTransform", targetTransform), f("stiffness", stiffness);
  f("damping", damping), f("mass", mass), f("gravityMultiplier", gravityMultiplier);
}

void KitchenHoseRope::Setup() {
  for (const Ref<SceneObject>& bone : points) {
    const Vector3 place = bone->Position();
    _verletPoints.push_back({bone, place, place, {}, mass});
  }
  _verletPoints.back().mass *= 5;
  for (size_t i = 0; i + 1 < _verletPoints.size(); ++i)
    _verletEdges.push_back(
        {&_verletPoints[i], &_verletPoints[i + 1], Distance(_verletPoints[i].pos, _verletPoints[i + 1].pos)});
  _originalEndPos = root->Position();
  _originalStartPos = _verletPoints.back().pos;
  _localPosition = targetTransform->InverseTransformPoint(_originalStartPos);
  rest_ = points.back()->Rotation();
}

// The held end gives way a little, too.
void KitchenHoseRope::PinEndTo(const Vector3& place) {
  const Vector3 way = place - _originalStartPos;
  _verletPoints.front().MoveTo(_originalEndPos + Vector3(way.x * 0.2f, std::abs(way.y) * 0.1f, way.z));
  _verletPoints.back().MoveTo(place);
}

void KitchenHoseRope::LateTick() {
  PinEndTo(targetTransform->TransformPoint(_localPosition));
  for (VerletPoint& point : _verletPoints) point.Update(damping, gravityMultiplier);
  for (int round = 0; round < 4; ++round)
    for (size_t i = _verletEdges.size(); i-- > 0;) _verletEdges[i].Update(stiffness);
  Bend();
}

// The bones hang on each other from the nozzle on, so that one goes before the others.
void KitchenHoseRope::Bend() const {
  for (size_t i = _verletPoints.size(); i-- > 0;) {
    const VerletPoint &point = _verletPoints[i], &other = _verletPoints[i == 0 ? 1 : i - 1];
    const Vector3 up = i == 0 ? point.pos - other.pos : other.pos - point.pos;
    point.trans->SetPosition(point.pos);
    if (i + 1 < _verletPoints.size() && up.Length() > 0.001f)
      point.trans->SetRotation(Quaternion::FromTo({0, 1, 0}, up.Normalized()) * rest_);
  }
}

}  // namespace Creakhall
