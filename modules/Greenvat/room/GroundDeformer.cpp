#include "modules/Greenvat/room/GroundDeformer.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kPause = 0.1f, kStays = 0.4f;

void GroundDeformer::Fields(FieldVisitor& f) {
  f("bulge", bulge), f("distanceToStrengthCurve", distanceToStrengthCurve),
      f("bulgeAppearCurve", bulgeAppearCurve);
}

float GroundDeformer::DistanceToPlant(const Vector3& place) const {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return 0;
  const Vector3 way = plant->Movement().position - place;
  return Vector2(way.x, way.z).Length();
}

void GroundDeformer::SetTarget(const Vector3& target) {
  if (sinceTarget_ > kPause) {
    _deflating = true;
    moves_ = 1;
  }
  const float seconds = Time::DeltaTime();
  moves_ = Lerp(moves_, std::min(Distance(Owner().Position(), target), 1.0f), Clamp01(5 * seconds));
  Sounds().PlayLoop("labDirtTouch", dirt_, target, moves_ * _strength);
  _targetPos = {target.x, Owner().Position().y, target.z};
  sinceTarget_ = 0;
}

void GroundDeformer::OnFrame() {
  const float seconds = Time::DeltaTime();
  sinceTarget_ += seconds;
  if (_deflating) {
    _strength *= 1 - Clamp01(25 * seconds);
    if (_strength <= 0.01f) {
      _deflating = false;
      Owner().SetPosition(_targetPos);
      _goingToInflationTime = 0;
      _goingToInflatedValue = distanceToStrengthCurve(DistanceToPlant(_targetPos));
    }
  } else {
    Owner().SetPosition(Lerp(Owner().Position(), _targetPos, Clamp01(20 * seconds)));
    const float near = distanceToStrengthCurve(DistanceToPlant(Owner().Position()));
    _goingToInflationTime += seconds;
    if (_goingToInflationTime <= bulgeAppearCurve.Duration())
      _strength = _goingToInflatedValue * bulgeAppearCurve(_goingToInflationTime);
    else
      _strength = sinceTarget_ > kStays ? _strength * (1 - Clamp01(5 * seconds))
                                        : Lerp(_strength, near, Clamp01(20 * seconds));
  }
  bulge->SetActive(_strength > 0.02f);
  bulge->SetLocalScale({0.6f + 0.4f * _strength, std::max(0.01f, _strength), 0.6f + 0.4f * _strength});
}

}  // namespace Greenvat
