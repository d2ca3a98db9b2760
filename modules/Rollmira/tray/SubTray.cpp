#include "modules/Rollmira/tray/SubTray.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "modules/Rollmira/tray/Condiment.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

static constexpr float kHidden = 2;  // so much higher looks the camera then

TrayManager& SubTray::Tray() const { return static_cast<TrayManager&>(*master); }

void SubTray::Setup() { cameraPosition_ = cameraHome_ = camera->Owner().LocalPosition(); }

void SubTray::Show(bool animate) {
  isShowing_ = true;
  Animate("subTrayShowOffsetCurve", cameraHome_.y, animate);
}
void SubTray::Hide(bool animate) {
  isShowing_ = false;
  Animate("subTrayHideOffsetCurve", cameraHome_.y + kHidden, animate);
}
void SubTray::Toggle() {
  if (isShowing_)
    Hide(true);
  else
    Show(true);
}

void SubTray::Animate(const char* curve, float target, bool animate) {
  curve_ = &(*Curves().tray)[curve];
  time_ = animate ? 0 : curve_->Duration();
  start_ = cameraPosition_.y;
  end_ = target;
  camera->SetEnabled(true);
}

void SubTray::Tick() {
  if (time_ >= 0) {
    time_ += Time::DeltaTime();
    cameraPosition_.y = start_ + (end_ - start_) * curve_->x(time_);
    if (time_ > curve_->Duration()) {
      time_ = -1;
      if (!isShowing_) {
        Tray().SwitchDepth();
        camera->SetEnabled(false);
      }
    }
  }
  camera->Owner().SetLocalPosition(cameraPosition_);
  if (isVisible_ == Tray().IsVisible()) return;
  isVisible_ = Tray().IsVisible();
  camera->SetEnabled(isVisible_ && (isShowing_ || IsAnimating()));
}

PlatesTray::PlatesTray() : SubTray(Layer::kPlatesTray) {}

// --- The bottles

CondimentsTray::CondimentsTray() : SubTray(Layer::kCondimentsTray) {}

void CondimentsTray::Fields(FieldVisitor& f) {
  SubTray::Fields(f);
  f("shelf", shelf);
}

void CondimentsTray::Setup() {
  SubTray::Setup();
  for (SceneObject* child : itemsGroup->Children())
    if (Ref<Condiment> condiment = child->Get<Condiment>()) condiments_.push_back(condiment);
  itemsGroup->SetLayerBelow(layer);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &CondimentsTray::OnTouch},
                                                     STTouchPriority::GUI - 1);
}

void CondimentsTray::Spread(float from, float to) {
  constexpr float kLeast = 0.7f, kMost = 1.2f;
  if (condiments_.size() < 2) return;
  if (usualWidth_ == 0) {
    usualWidth_ = condiments_.back()->Home().x - condiments_.front()->Home().x;
    shelfScale_ = shelf->LocalScale();
  }
  float share = std::min((to - from) / usualWidth_, kMost), middle = (from + to) / 2;
  float width = usualWidth_ * share, step = width / static_cast<float>(condiments_.size() - 1);
  for (size_t i = 0; i < condiments_.size(); ++i) {
    Vector3 place = condiments_[i]->Home();
    place.x = middle - width / 2 + step * static_cast<float>(i);
    condiments_[i]->UpdatePosition(place, Clamp(share, kLeast, 1.f));
  }
  shelf->SetLocalScale({shelfScale_.x * share, shelfScale_.y, shelfScale_.z});
  shelf->SetPosition({middle, shelf->Position().y, shelf->Position().z});
}

void CondimentsTray::Hide(bool) {
  SubTray::Hide(true);
  ReleaseTouches();
}

void CondimentsTray::ReleaseTouches() {
  for (const Ref<Condiment>& condiment : condiments_) condiment->ReleaseTouch();
  touches_.clear();
}

bool CondimentsTray::TakeTouch(STTouch& touch) {
  RaycastHit3D hit = Physics3D::Raycast(touch.ToRay(camera.Get()), 100, {.layers = Layer::Mask(layer)});
  if (!hit) return false;
  for (const Ref<Condiment>& condiment : condiments_)
    if (condiment->HasCollider(hit.collider.Get()) && !condiment->GetTouch()) {
      condiment->PassTouch(touch);
      return true;
    }
  return false;
}

void CondimentsTray::OnTouch(const Toolkit::TouchList& touches) {
  if (IsShowing() && Tray().IsOpen())
    for (STTouch* touch : touches) {
      if (touch->Used) continue;
      if (touch->State == STTouchState::Press && TakeTouch(*touch)) {
        touches_.emplace_back(touch);
        touch->Used = true;
      } else if (Tray().IsScreenPositionOverTray(touch->Position, 0, -1)) {
        touch->Used = true;
      }
    }
  for (const Ref<Condiment>& condiment : condiments_) condiment->TouchTick();
  std::erase_if(touches_, [](const Ref<STTouch>& touch) { return !touch || touch->Ended(); });
}

bool CondimentsTray::IsCondimentGrabbedOverScene(float minDist) const {
  return std::any_of(condiments_.begin(), condiments_.end(), [&](const Ref<Condiment>& condiment) {
    const STTouch* touch = condiment->GetTouch();
    return touch && !Tray().IsScreenPositionOverTray(touch->Position, 0, minDist);
  });
}

// --- What comes out of them

ParticleSystem& CondimentsTray::GetParticleSystem(Condiment& condiment, int wanted) {
  const CondimentParticles& settings = condiment.particles;
  auto found = std::find_if(particles_.begin(), particles_.end(), [&](const ParticleEntry& entry) {
    return entry.prefab == settings.particleSystemPrefab && entry.layer == wanted;
  });
  if (found == particles_.end()) {
    Ref<ParticleSystem> instance = Instantiate(settings.particleSystemPrefab, trans);
    instance->Owner().SetLayerBelow(wanted < 0 ? 0 : wanted);
    instance->Owner().GetOrAdd<CondimentCollisionDetection>()->isOverScene = wanted < 0;
    particles_.push_back({settings.particleSystemPrefab, instance, wanted});
    found = particles_.end() - 1;
  }
  ParticleSystem& system = *found->instance;
  system.Get<CondimentCollisionDetection>()->condiment = &condiment;
  const MainModule& own = settings.particleSystemPrefab->main;
  system.main.startSpeed = Utils::Scaled(own.startSpeed, settings.emitSpeed.value());
  // On a table that is seen from above they go into the picture.
  bool isFlat = wanted < 0 && TheGame().stationManager->station->IsFlipped();
  system.main.gravityModifier = Utils::Scaled(own.gravityModifier, isFlat ? 0 : settings.gravityFactor);
  system.main.startColor = settings.color;
  system.shape.radius = settings.emitRadius;
  return system;
}

// Above what lies under the bottle, as the child sees it.
void CondimentsTray::PlaceOverScene(Condiment& condiment, SceneObject& particles) const {
  const Station& station = *TheGame().stationManager->station;
  const Camera& camera = *TheGame().cameraManager->mainCamera;
  Vector3 place = Tray().TrayPosToScenePos(condiment.GetParticlesSpawnPosition(), condiment.GetLayer(),
                                           station.IsFlipped() ? 0.3f : 0);
  if (station.type == StationType::PlatePresentation) {
    Vector3 hit;
    Ref<PlatingTool> plating = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating);
    if (plating && plating->Raycast(camera.ScreenRay(camera.WorldToScreen(place).XY()), hit))
      place = hit + Vector3(0, 0.4f, 0);
  }
  particles.SetPosition(place);
  // Down onto the table, wherever that is.
  particles.SetEulerAngles(station.IsFlipped() ? Vector3(0, 0, 0) : Vector3(90, 0, 0));
}

void CondimentsTray::Emit(Condiment& condiment, int emitLayer) {
  ParticleSystem& system = GetParticleSystem(condiment, emitLayer);
  if (emitLayer < 0) {
    PlaceOverScene(condiment, system.Owner());
  } else {
    system.Owner().SetPosition(condiment.GetParticlesSpawnPosition());
    system.Owner().SetEulerAngles({90, 0, 0});
  }
  system.Emit(RoundToInt(condiment.particles.emitCount.value()));
}

// --- The flap

void TrayFlap::Setup() {
  home_ = hidePivot->LocalRotation();
  animatedHome_ = animatedPivot->LocalRotation();
}

void TrayFlap::Tick() {
  const TrayManager& tray = static_cast<const TrayManager&>(*master);
  turned_ = MoveTowards(turned_, isShowing_ ? 0 : 1, Time::DeltaTime() / 0.25f);
  animatedPivot->SetLocalRotation(animatedHome_ * Quaternion::Euler(0, 180 * SmoothStep(0, 1, turned_), 0));
  if (tray.IsOpen() != isTrayOpen_) {
    isTrayOpen_ = tray.IsOpen();
    time_ = 0;
    start_ = hidePivot->LocalRotation();
    target_ = isTrayOpen_ ? home_ : home_ * Quaternion::AngleAxis(45, {1, 0, 0});
  }
  if (time_ < 0) return;
  time_ += Time::DeltaTime();
  hidePivot->SetLocalRotation(Slerp(start_, target_, Clamp01(time_ / 0.2f)));
  if (time_ > 0.2f) time_ = -1;
}

}  // namespace Rollmira
