#include "modules/Gizmoro/characters/StretchMan.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/map/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>, kHighest = 3.99f;

void StretchMan::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("head", head), f("stretchRoot", stretchRoot), f("leanParent", leanParent), f("ball", ball),
      f("rotationY", rotationY);
  f("marker", marker), f("rolling", rolling);
}

void StretchMan::OnStart() {
  Character::OnStart();
  bounds = {0.425f, 0.5f, 0.425f};
  marker->SetActive(false);
  UpdateNeck();
}
void StretchMan::willBecomeActive() {
  Character::willBecomeActive();
  coasts_ = false;
}
// It rolls on until it has come to rest.
void StretchMan::willDeactivateCharacter() {
  Vector2 drive = ballRotationSpeed;
  Character::willDeactivateCharacter();
  ballRotationSpeed = drive;
  coasts_ = true;
  marker->SetActive(false);
}

int StretchMan::HeightOverHead() const {
  for (int level = 2; level < 7; ++level)
    if (Blocks().Has(Place(), level)) return level;
  return 7;
}

void StretchMan::ForceUpdateHeight(float newHeight) {
  height = actualHeight_ = newHeight;
  UpdateNeck();
}

void StretchMan::OnFrame() {
  if (Time::DeltaTime() <= 0) return;
  if (!IsActiveCharacter() && !coasts_) return;
  EaseDrive(coasts_);
  UpdateHeight();
  UpdateNeck();
  Move();
  if (coasts_ && ballRotationSpeed.Length() < 0.05f) coasts_ = false;
  bool nearBlocks = false;
  for (int x = -1; x <= 1; ++x)
    for (int z = -1; z <= 1; ++z)
      nearBlocks |= Blocks().Height(Place() + Vector3(static_cast<float>(x), 0, static_cast<float>(z))) > 0;
  marker->SetActive(IsActiveCharacter() && nearBlocks && !isDroppingBlock_);
  marker->SetPosition({Snap(Place().x), Snap(actualHeight_) + 1, Snap(Place().z)});
  marker->SetRotation(Quaternion());
}

void StretchMan::UpdateHeight() {
  int over = HeightOverHead();
  height = std::clamp(std::min(height, static_cast<float>(over - 2)), 0.f, kHighest);
  actualHeight_ += (height - actualHeight_) * Clamp01(18 * Time::DeltaTime());
  maxHeight = std::min(over - 2, 4);
  if (int index = static_cast<int>(actualHeight_ / 0.3f); index != heightIndex_) {
    heightIndex_ = index;
    Sounds::Play("stretchOneStep", 0.8f + 0.03f * static_cast<float>(index));
  }
  bounds.y = (height + 1) / 2;
}

// Its bars fold like scissors.
void StretchMan::UpdateNeck() {
  constexpr float kBar = 0.36f;
  head->SetLocalPosition({0, actualHeight_ + 0.35f, 0});
  int bars = stretchRoot->ChildCount();
  float step = (actualHeight_ + 0.1f) / static_cast<float>(bars - 1);
  float angle = std::asin(std::min(step / kBar, 1.f)) * kDegrees;
  for (int i = 0; i < bars; ++i) {
    stretchRoot->Child(i).SetLocalPosition({0, static_cast<float>(i) * step, 0});
    stretchRoot->Child(i).SetLocalEulerAngles({i % 2 ? -angle : angle, 0, 0});
  }
}

void StretchMan::Move() {
  float seconds = Time::DeltaTime();
  Vector3 step = CameraRelative(ballRotationSpeed * 0.5f) * seconds;
  if (isDroppingBlock_)
    step = MoveTowards(Place(), {Snap(Place().x), 0, Snap(Place().z)}, 3 * seconds) - Place();
  Vector3 moved = Roll(step);
  ball->RotateAround(ball->Position(), {1, 0, 0}, moved.z * 150);
  ball->RotateAround(ball->Position(), {0, 0, -1}, moved.x * 150);
  Lean(moved);
  if (rolling) RollingSound(*rolling, moved.Length() / seconds, 0.4f, 0.5f);
}

// Forward as it goes, and it turns to where it goes.
void StretchMan::Lean(const Vector3& moved) {
  Vector3 speed = isDroppingBlock_ ? Vector3() : moved / Time::DeltaTime();
  lean_ = Lerp(lean_, speed * 3.5f, 5 * Time::DeltaTime());
  leanParent->SetRotation(Quaternion::Euler({lean_.z, 0, -lean_.x}));
  if (speed.Length() < 0.3f) return;
  float yaw = std::atan2(speed.x, speed.z) * kDegrees;
  rotationY->SetLocalEulerAngles(
      {0, MoveTowardsAngle(rotationY->LocalEulerAngles().y, yaw, 360 * Time::DeltaTime()), 0});
}

void StretchMan::ButtonPressed(bool pressed) {
  if (!pressed || isDroppingBlock_) return;
  int over = HeightOverHead(), level = static_cast<int>(Snap(actualHeight_));
  if (over >= level + 3)
    StartRoutine(DropBlock());
  else if (over == level + 2 && !AnyAbove(Place() + Vector3(0, height + 1, 0)))
    SmashBlock();
}

Routine StretchMan::DropBlock() {
  isDroppingBlock_ = true;
  ballRotationSpeed = {};
  Play("Create");
  Block block;
  block.type = static_cast<uint8_t>(CurrentType());
  Ref<CraneBlock> held = CraneBlock::Make(head->Position() + Vector3(0, 0.65f, 0), block, head.Get());
  for (float time = 0; time < 0.7f; time += Time::DeltaTime()) {
    held->Owner().SetLocalScale(Clamp01(time / 0.5f));
    co_await NextFrame();
  }
  Destroy(&held->Owner());
  Blocks().Add(Place(), block, static_cast<int>(Snap(height)) + 1);
  Sounds::Play("blockPlacedStretch");
  isDroppingBlock_ = false;
}

void StretchMan::SmashBlock() {
  Play("Destroy");
  int level = static_cast<int>(Snap(actualHeight_)) + 2;
  BlockExplosion::Explode({Snap(Place().x), static_cast<float>(level - 1), Snap(Place().z)},
                          Blocks().Remove(Place(), level));
}

}  // namespace Gizmoro
