#include "modules/Rollmira/tray/TrayFood.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::CurveTable& TrayCurves() { return *Curves().tray; }
static constexpr float kBetweenTrayAndScene = 0.75f;

void TrayFood::SetFoodInstance(const Ref<FoodInstance>& food) {
  foodInstance = food;
  Owner().SetName(NameOf(food->blueprint->type));
  Owner().SetLayerBelow(Layer::kPlatesTray);
  meshRenderer->SetSharedMesh(food->displayMesh);
  meshRenderer->SetSharedMaterial(FoodManager::GetMaterial(*food));
  meshRenderer->SetPropertyBlock(food->GetPropertyBlock());
  ResetJump();
  FetchRotation();
}

void TrayFood::ResetJump() {
  jump = {.time = 0, .delay = Random::Range(0.f, 0.05f), .speed = Random::Range(0.9f, 1.1f)};
}

void TrayFood::OnFoodGrab() {
  ResetJump();
  TheGame().trayManager->MoveToOverlayLayer(*this, false);
}

void TrayFood::SetTrayPlate(TrayPlate& plate) {
  if (trayPlate) trayPlate->RemoveFood(*foodInstance);
  if (plate.plateType == TrayPlateType::TrashCan) ResetJump();
  trayPlate = lastTrayPlate = &plate;
  trayPlateStartTime = static_cast<float>(Time::Now());
  FetchRotation();
}

void TrayFood::GrabFromTrayPlate(const TrayPlate& plate) {
  if (trayPlate == &plate) trayPlate = nullptr;
  shadow = shadowBefore = 0;
  foodInstance->SetShadowStrength(0);
}

// Round food is tilted; long food lies across, a little turned. On the plate for leftovers it stands.
void TrayFood::FetchRotation() {
  Vector3 size = foodInstance->GetCombinedLocalBounds().Size();
  float aspect = std::max(size.x, size.y) / std::max(std::min(size.x, size.y), 1e-4f);
  bool isCompact = aspect <= 1.3f, isUpright = size.y > size.x;
  Quaternion flip =
      foodInstance->blueprint->upSideSign < 0 ? Quaternion::AngleAxis(180, {1, 0, 0}) : Quaternion();
  Quaternion across = isUpright ? Quaternion::AngleAxis(90, {0, 0, 1}) : Quaternion();
  if (isCompact)
    originalTrayRotation_ = Quaternion::Euler(25, 0, 0) * flip;
  else if (trayPlate && trayPlate->plateType == TrayPlateType::Temporal)
    originalTrayRotation_ =
        Quaternion::Euler(25, 0, 0) * flip * Quaternion::AngleAxis(90, {0, 0, 1}) * across;
  else
    originalTrayRotation_ = Quaternion::Euler(30, 15, 0) * flip *
                            Quaternion::AngleAxis(Random::Range(-45.f, 45.f), {0, 0, 1}) * across;
  originalTrayRotation_ = originalTrayRotation_ * foodInstance->TipToShowCut();
}

void TrayFood::TeleportTo(const Vector3& position) {
  Owner().SetPosition(position);
  if (Ref<TrayFoodDragger> holder = dragger.As<TrayFoodDragger>()) holder->TeleportTo(position);
}

// --- How large it is

void TrayFood::AnimateScale(const char* curve, float factor) {
  scaleCurve_ = &TrayCurves()[curve];
  scaleTime_ = 0;
  scaleOffsetStart_ = scaleOffset_;
  scaleOffsetEnd_ = (startScale_ - originalScale) * factor;
}

void TrayFood::SetTransitionScaleToTrayScale() {
  startScale_ = Owner().LocalScale();
  scaleOffset_ = startScale_ - originalScale;
  isOverTray_ = true;
  AnimateScale("foodTransitionFromSceneToTrayScaleCurve", 0);
}

Vector3 TrayFood::StepScale() {
  const TrayManager& tray = *TheGame().trayManager;
  bool isOver = !dragger || TheGame().stationManager->station->foodCanBeSpawned ||
                tray.IsTrayFoodOverTray(*this, isOverTray_ ? 0.05f : 0);
  if (isOver != isOverTray_) {
    isOverTray_ = isOver;
    if (isOver)
      AnimateScale("foodTransitionFromSceneToTrayScaleCurve", 0);
    else
      AnimateScale("foodTransitionFromTrayToSceneScaleCurve",
                   kBetweenTrayAndScene * (foodInstance->IsRoll() ? 0.5f : 1));
  }
  if (scaleTime_ >= 0) {
    scaleTime_ += Time::DeltaTime();
    Vector3 share(scaleCurve_->x(scaleTime_), scaleCurve_->y(scaleTime_), scaleCurve_->x(scaleTime_));
    scaleOffset_ = Utils::MemberWiseLerp(scaleOffsetStart_, scaleOffsetEnd_, share);
    if (scaleTime_ > scaleCurve_->Duration()) scaleTime_ = -1;
  }
  Vector3 base =
      trayPlate && trayPlate->plateType != TrayPlateType::TrashCan ? trayFoodCountTargetScale : originalScale;
  return (base + scaleOffset_) * (trayPlate ? trayPlate->GetAnimatedScaleFactor(*this) : 1);
}

// --- Into the scene

void TrayFood::LerpIntoScene(const Ref<SceneFood>& food, float transitionDuration,
                             bool disableMakingKinematic) {
  target_ = food;
  flies_ = true;
  flightTime_ = 0;
  flightDuration_ = TrayCurves()["foodJumpToSceneCurve"].Duration() * transitionDuration;
  flightStart_ = Owner().Position();
  flightStartRotation_ = Owner().Rotation();
  flightStartScale_ = Owner().LocalScale();
  foodInstance->EnableRendering(false, disableMakingKinematic);
  Vector3 there = TheGame().trayManager->ScenePosToTrayPos(food->Owner().Position(), Owner().Layer());
  if (foodInstance->foodGameObject && Distance(there.XY(), flightStart_.XY()) < 2)
    foodInstance->foodGameObject->EnablePhysics();
}

void TrayFood::StopLerpIntoSceneAndTransitionToTray() {
  flies_ = false;
  target_ = nullptr;
  SetTransitionScaleToTrayScale();
}

// On the plate that is where it will lie: it is on its way there itself.
Vector3 TrayFood::FlightTarget() const {
  const Ref<PlatingFood>& plated = foodInstance->platingFood;
  return plated && plated->HasParent() ? plated->RestPose().Point({}) : target_->Owner().Position();
}

bool TrayFood::StepFlight() {
  TrayManager& tray = *TheGame().trayManager;
  flightTime_ += Game::deltaTime;
  if (flightTime_ > flightDuration_ || !target_) {
    foodInstance->EnableRendering(true);
    TheGame().foodManager->DestroyTrayFood(this);
    return false;
  }
  float time = flightTime_ / flightDuration_ * TrayCurves()["foodJumpToSceneCurve"].Duration();
  const Camera& camera = tray.GetTrayCamera(Owner().Layer());
  Vector3 there = FlightTarget(), end = tray.ScenePosToTrayPos(there, Owner().Layer());
  Vector3 share = TrayCurves()["foodJumpToSceneCurve"].Evaluate(time);
  Owner().SetPosition({flightStart_.x + (end.x - flightStart_.x) * share.x,
                       flightStart_.y + (end.y - flightStart_.y) * share.y, flightStart_.z});
  Quaternion turn = camera.Owner().Rotation() *
                    TheGame().cameraManager->mainCamera->Owner().Rotation().Inverse() *
                    target_->Owner().Rotation() * foodInstance->TipToShowCut();
  Owner().SetRotation(Utils::SlerpUnclamped(flightStartRotation_, turn,
                                            TrayCurves()["foodJumpToSceneRotationCurve"].x(time)));
  Bounds box = foodInstance->GetCombinedLocalBounds();
  Vector3 side = target_->Owner().TransformVector({box.Size().x, 0, 0});
  float width = (tray.ScenePosToTrayPos(there + side, Owner().Layer()) - end).XY().Length();
  float scale = box.Size().x > 0 ? width / box.Size().x : 1;
  Owner().SetLocalScale(flightStartScale_ + (Vector3(1, 1, 1) * scale - flightStartScale_) *
                                                TrayCurves()["foodJumpToSceneScaleCurve"].x(time));
  return true;
}

void TrayFood::OnLateFrame() {
  if (!foodInstance) return;
  if (dragger && dragger->GetTouch() && dragger->GetTouch()->Age() > Toolkit::STTouch::timeForTap)
    ResetJump();
  if (flies_) {
    if (!StepFlight()) return;
  } else {
    Owner().SetLocalScale(StepScale());
  }
  if (seenLook_ != foodInstance->LookVersion()) {
    seenLook_ = foodInstance->LookVersion();
    meshRenderer->SetPropertyBlock(foodInstance->GetPropertyBlock());
  }
  meshRenderer->SetEnabled(Owner().LossyScale().x > 0.01f);
  if (meshRenderer->Enabled()) foodInstance->RenderAttachments(Owner(), MaterialType::Normal);
}

}  // namespace Rollmira
