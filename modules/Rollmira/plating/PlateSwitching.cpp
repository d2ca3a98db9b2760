#include "modules/Rollmira/plating/PlateSwitching.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

std::span<const EnumName> EnumNames(PlateType) {
  static constexpr EnumName names[] = {{"None", 0}, {"Porcelain", 1}, {"Wood", 2}};
  return names;
}

static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }
static const Toolkit::Vector3AnimationCurve& PlatingCurve(const char* name) {
  return (*Curves().plating)[name];
}
static bool IsWooden(const PresentationPlate& plate) { return plate.plateType == PlateType::Wood; }

void PlateSwitching::Fields(FieldVisitor& f) {
  f("plateSwitchingCollider", plateSwitchingCollider), f("plateStand", plateStand),
      f("spinningPlate", spinningPlate);
  f("mainFoodGrid", mainFoodGrid), f("presentationPlates", presentationPlates), f("stackScale", stackScale);
  f("liftAmount", liftAmount), f("pathTime", pathTime);
}

PlateSwitching::Plate PlateSwitching::Make(size_t index) {
  Plate plate = Instantiate(presentationPlates[index], plateStand.Get())->Get<PresentationPlate>();
  plate->index = index;
  plate->Owner().SetLocalPosition({});
  plate->Owner().SetLocalScale(0.001f);
  return plate;
}

void PlateSwitching::Setup() {
  Refill();
  for (size_t i = 0; i < pile_.size(); ++i) {
    pile_[i]->Owner().SetLocalPosition(StandOf(i));
    pile_[i]->Owner().SetLocalScale(stackScale);
  }
}

void PlateSwitching::Refill() {
  for (; pile_.size() < kStack; next_ = (next_ + 1) % presentationPlates.size()) pile_.push_back(Make(next_));
}

Vector3 PlateSwitching::StandOf(size_t slot) const {
  constexpr float kThick = 0.07f;
  return {0, kThick * static_cast<float>(kStack - 1 - std::min(slot, kStack - 1)), 0};
}

// --- A finger

bool PlateSwitching::IsTouchingPlateStack(const STTouch& touch) const {
  RaycastHit3D hit;
  return plateSwitchingCollider->Raycast(touch.ToRay(), 100, hit);
}

void PlateSwitching::OnTouchStart(STTouch& touch) {
  if (touch_) return;
  touch_ = &touch;
  touch.Used = true;
  AudioManager::PlayEffect(
      IsWooden(*pile_.front()) ? Sounds().plateStackTouchDownWood : Sounds().plateStackTouchDownPorcelain,
      &touch);
}

void PlateSwitching::OnTouchUpdate(STTouch& touch) {
  if (touch_ != &touch || switchTime_ >= 0) return;
  constexpr float kFar = 0.25f;
  Vector2 way = touch.Position - touch.StartPosition;
  drag_ = PlatingCurve("plateSwitchLiftDragCurve")
              .x(way.x / static_cast<float>(Screen::Width()) - way.y / static_cast<float>(Screen::Height()));
  if (drag_ <= kFar || !SwitchPlate()) return;
  touch_ = nullptr;
  drag_ = 0;
}

void PlateSwitching::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  constexpr float kBegun = 0.05f;
  touch_ = nullptr;
  bool switched = drag_ > kBegun && SwitchPlate();
  drag_ = 0;
  if (!switched && IsTouchingPlateStack(touch)) ScrapTopPlate();
}

// --- Plates come and go

bool PlateSwitching::SwitchPlate() {
  if (switchTime_ >= 0 || removeTime_ >= 0) return false;
  previous_ = selected_;
  if (previous_) removeTime_ = 0;
  selected_ = pile_.front();
  pile_.erase(pile_.begin());
  Refill();
  switchTime_ = 0;
  switchStart_ = selected_->Owner().Position();
  selected_->Owner().SetParent(spinningPlate->plateTransform.Get());
  mainFoodGrid->CloneSettingsFromGrid(*selected_->foodGrid);
  if (Ref<PlatingTool> tool = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)) {
    tool->JumpUpAll();
    tool->SetStackGridPositions();
  }
  AudioManager::PlayEffect(Sounds().plateThrowIn, selected_->Owner().Position());
  return true;
}

void PlateSwitching::ScrapTopPlate() {
  constexpr size_t kAtOnce = 3;
  if (scrapped_.size() > kAtOnce || switchTime_ >= 0) return;
  AudioManager::PlayEffect(Sounds().plateStackThrowAway, plateStand->Position());
  scrapped_.push_back({pile_.front(), 0});
  pile_.erase(pile_.begin());
  Refill();
}

PlateSwitching::Plate PlateSwitching::ReleaseCurrentPresentationPlate() {
  Plate plate = selected_;
  selected_ = nullptr;
  switchTime_ = -1;
  if (plate) plate->Owner().SetParent(nullptr);
  return plate;
}

void PlateSwitching::Tick() {
  TickPile();
  TickFlight();
}

void PlateSwitching::TickPile() {
  float seconds = Time::DeltaTime();
  lift_ = Lerp(lift_, touch_ ? 1 : 0, 10 * seconds);
  for (size_t i = 0; i < pile_.size(); ++i) {
    SceneObject& plate = pile_[i]->Owner();
    Vector3 target = StandOf(i);
    if (i == 0) {
      float sway = 0.02f * static_cast<float>(std::sin(5 * Time::Now()));
      target += Vector3(1.2f * drag_, lift_ * (liftAmount + sway), 0);
    }
    plate.SetLocalPosition(Lerp(plate.LocalPosition(), target, 12 * seconds));
    plate.SetLocalScale(Lerp(plate.LocalScale(), Vector3(1, 1, 1) * stackScale, 8 * seconds));
  }
  for (Scrapped& one : scrapped_) {
    one.time += 2 * seconds;
    SceneObject& plate = one.plate->Owner();
    plate.SetLocalPosition(
        StandOf(0) + Vector3(-3.5f * one.time, 2.4f * one.time * (1 - 0.7f * one.time), -0.6f * one.time));
    plate.SetLocalRotation(Quaternion::Euler(0, 0, 200 * one.time));
    plate.SetLocalScale(stackScale * std::max(PlatingCurve("plateScrapScaleCurve").x(one.time), 0.001f));
  }
  std::erase_if(scrapped_, [](const Scrapped& one) {
    constexpr float kQuiet = 0.4f;
    if (one.time < 1) return false;
    AudioManager::PlayEffect(
        IsWooden(*one.plate) ? Sounds().plateWoodStackDropPlate : Sounds().platePorcelainStackDropPlate,
        one.plate->Owner().Position(), kQuiet);
    Destroy(&one.plate->Owner());
    return true;
  });
}

void PlateSwitching::TickFlight() {
  float seconds = Time::DeltaTime();
  if (removeTime_ >= 0) {
    removeTime_ += 2 * seconds;
    previous_->Owner().SetLocalScale(
        std::max(PlatingCurve("plateSwitchPreviousPlateRemoveCurve").x(removeTime_), 0.001f));
    if (removeTime_ >= 1) {
      Destroy(&previous_->Owner());
      previous_ = nullptr;
      removeTime_ = -1;
    }
  }
  if (switchTime_ < 0) return;
  float before = switchTime_;
  switchTime_ = std::min(switchTime_ + seconds / pathTime, 1.f);
  float share = PlatingCurve("plateSwitchCurrentPlateMoveCurve").x(switchTime_);
  SceneObject& plate = selected_->Owner();
  Vector3 end = spinningPlate->plateTransform->Position();
  plate.SetPosition(switchStart_ + (end - switchStart_) * share +
                    Vector3(0, PlatingCurve("plateSwitchBounceIn").x(switchTime_), 0));
  plate.SetLocalScale(LerpUnclamped(stackScale, 1, share));
  plate.SetLocalRotation(Slerp(plate.LocalRotation(), {}, switchTime_));
  if (before < 0.6f && switchTime_ >= 0.6f)
    AudioManager::PlayEffect(IsWooden(*selected_) ? Sounds().plateWoodImpact : Sounds().platePorcelainImpact,
                             end);
  if (switchTime_ < 1) return;
  plate.SetLocalPosition({});
  switchTime_ = -1;
}

}  // namespace Rollmira
