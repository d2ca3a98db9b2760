#include "modules/Greenvat/title/TitleEyeController.h"

#include <algorithm>

#include "engine/animation/Curve.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFollows = 1.2f, kFar = 10;

void TitleEyeController::OnStart() {
  body_ = Owner().GetBelow<Toolkit::LivingBody>();
  place_ = Owner().LocalPosition();
  const PlantBlueprint& kind = plantHub->BlueprintOf(species);
  attachmentPoints_.Setup(body_->Owner(), *plantHub, kind);
  attachmentPoints_.AttachPrefilled(kind);
  _random = Random::Range(0.8f, 1.2f);
}

void TitleEyeController::Watch(const Vector3& place) {
  if (_touchTimer < 0) body_->Jiggle(0.15f);
  _touchPos = place;
  if (!_isSurprised) _touchTimer = _random * kFollows;
}

void TitleEyeController::Surprise() {
  _isSurprised = true;
  _touchTimer = 1000;
  hop_ = 0;
  attachmentPoints_.AnimateEyeReaction("EyeReactSurprised");
}

void TitleEyeController::LookAt(const Vector3& place) {
  const float seconds = Time::DeltaTime();
  body_->LookAt(place);
  attachmentPoints_.LookAt(true, place, seconds);
  attachmentPoints_.ShowFace(0, _isSurprised ? 1 : 0, seconds);
}

void TitleEyeController::OnFrame() {
  static const Curve kHop("0:0 0.06:-0.2 0.25:1.3 0.45:0 0.52:-0.15 0.6:0");
  const float seconds = Time::DeltaTime();
  hop_ += seconds;
  Owner().SetLocalPosition(place_ + Vector3(0, kHop(hop_), 0));
  const Vector3 eyes = Owner().Position() + Vector3(0, 3, 0);
  if ((_touchTimer -= seconds) >= 0) {
    Vector3 watched = _touchPos;
    if (isSleepy && !_isSurprised) watched.y = std::min(watched.y, eyes.y);
    return LookAt(watched);
  }
  if ((_eyeDirTimer -= seconds) <= 0) {
    _eyeDirTimer = Random::Range(0.4f, 2.0f);
    const float angle = Random::Value() * 2 * kPi;
    _eyeDir = {4 * std::sin(angle), isSleepy ? -std::abs(3 * std::cos(angle)) : 3 * std::cos(angle), 0};
  }
  LookAt(eyes + Vector3(0, 0, -kFar) + _eyeDir);
}

}  // namespace Greenvat
