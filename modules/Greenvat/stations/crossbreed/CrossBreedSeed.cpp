#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kAppearTime = 0.25f, kRadius = 0.45f, kGravity = 42, kRollSpeed = 15;

void SeedRail::Fields(FieldVisitor& f) { f("from", from), f("to", to); }
bool SeedRail::Covers(float x) const { return x >= std::min(from.x, to.x) && x <= std::max(from.x, to.x); }
float SeedRail::HeightAt(float x) const {
  return Lerp(from.y, to.y, Clamp01((x - from.x) / (to.x - from.x)));
}

CrossBreedSeed::~CrossBreedSeed() { Destroy(object_); }

void CrossBreedSeed::ReadyForRelease() {
  state = StateEnum::None;
  object_->SetActive(false);
}

void CrossBreedSeed::Appear(SceneObject& pivot, int32_t type, SeedType look) {
  plantType = type;
  pivot_ = &pivot;
  state = StateEnum::Appear;
  time_ = weight_ = shownWeight_ = scale_ = 0;
  rail_ = nullptr;
  fallAfterAppear_ = isHopping_ = pressed_ = false;
  const std::string_view name = EnumNames(look)[static_cast<size_t>(look)].name;
  for (SceneObject* child : object_->Children()) child->SetActive(child->Name() == name);
  object_->SetLocalScale(0.01f);
  object_->SetActive(true);
}

void CrossBreedSeed::FallStart() {
  if (state == StateEnum::Appear) fallAfterAppear_ = true;
}
void CrossBreedSeed::HideStart() {
  if (state == StateEnum::Appear && !fallAfterAppear_) state = StateEnum::Hide;
}

// --- Each frame

bool CrossBreedSeed::Tick(float seconds, const std::vector<SeedRail>& rails, const Vector3& funnel) {
  bool isThere = false;
  if (state == StateEnum::Appear) Grow(seconds);
  if (state == StateEnum::Hide) {
    scale_ *= 1 - Clamp01(seconds * 8);
    position_ = pivot_->Position();
    if (scale_ < 0.1f) ReadyForRelease();
  }
  if (state == StateEnum::Fall) isThere = Fall(seconds, rails, funnel);
  if (state == StateEnum::None) return isThere;
  object_->SetPosition(position_);
  object_->SetRotation(Quaternion::Euler(0, 0, turn_));
  object_->SetLocalScale(std::max(0.01f, scale_));
  return isThere;
}

void CrossBreedSeed::Grow(float seconds) {
  time_ += seconds * (fallAfterAppear_ ? 2.5f : 1);
  shownWeight_ += (weight_ - shownWeight_) * Clamp01(seconds * 20);
  const float out = Clamp01(time_ / kAppearTime);
  scale_ = out * (0.7f + 0.3f * shownWeight_) * (pressed_ ? 1 + 0.4f * std::sin(out * kPi) : 1);
  position_ = pivot_->TransformPoint({0, -0.15f - 0.6f * out * (0.4f + shownWeight_), 0});
  if (!fallAfterAppear_ || out < 1) return;
  state = StateEnum::Fall;
  life_ = LIFETIME;
  velocity_ = {0, -3, 0};
  Sounds().PlayEffect("breedSeedJumps", position_);
}

bool CrossBreedSeed::Fall(float seconds, const std::vector<SeedRail>& rails, const Vector3& funnel) {
  if ((life_ -= seconds) < 0) {
    ReadyForRelease();
    return false;
  }
  scale_ += ((isHopping_ ? 0.6f : 1) - scale_) * Clamp01(seconds * 10);
  if (isHopping_) {
    Hop(seconds, funnel);
    return false;
  }
  if (rail_) {
    Roll(seconds, *rail_);
  } else {
    velocity_.y -= kGravity * seconds;
    position_ += velocity_ * seconds;
    position_.z += (funnel.z - position_.z) * Clamp01(seconds * 12);
    for (const SeedRail& rail : rails)
      if (rail.Covers(position_.x) && position_.y < rail.HeightAt(position_.x) + kRadius) {
        rail_ = &rail;
        velocity_ = {};
      }
  }
  const bool isAtFunnel = std::abs(position_.x - funnel.x) < 0.9f && position_.y < funnel.y + 1;
  if (!isAtFunnel) return false;
  isHopping_ = true;
  velocity_ = {(funnel.x - position_.x) * 3, 10, 0};
  life_ = 1;
  return true;
}

void CrossBreedSeed::Roll(float seconds, const SeedRail& rail) {
  const float way = Sign(rail.to.x - rail.from.x);
  velocity_.x += (way * kRollSpeed - velocity_.x) * Clamp01(seconds * 5);
  position_.x += velocity_.x * seconds;
  position_.y = rail.HeightAt(position_.x) + kRadius;
  turn_ -= velocity_.x * seconds / kRadius * kRadToDeg;
}

void CrossBreedSeed::Hop(float seconds, const Vector3& funnel) {
  velocity_.y -= kGravity * seconds;
  position_ += velocity_ * seconds;
  if (velocity_.y < 0) position_.x += (funnel.x - position_.x) * Clamp01(seconds * 14);
  turn_ += 700 * seconds;
  if (position_.y < funnel.y - 6) ReadyForRelease();
}

}  // namespace Greenvat
