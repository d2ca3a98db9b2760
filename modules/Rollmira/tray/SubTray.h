#pragma once
// The two things that the tray can hold: plates, or bottles. Each has a camera of its own, which slides it
// in.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "toolkit/loop/SubComponent.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Toolkit {
struct Vector3AnimationCurve;
}

namespace Rollmira {

class Condiment;
class TrayManager;
enum class StationType;

class SubTray : public Toolkit::SubComponent {
 public:
  using Vector3 = engine::Vector3;
  explicit SubTray(int layer) : layer(layer) {}
  void Fields(engine::FieldVisitor& f) override { f("camera", camera), f("itemsGroup", itemsGroup); }
  void Setup() override;
  void Tick() override;

  virtual void Show(bool animate);
  virtual void Hide(bool animate);
  virtual void OnOpenMainTray() { camera->SetEnabled(true); }
  virtual void OnCloseMainTray() {}
  void Toggle();
  void SetHorizontalPosition(float x) { cameraPosition_.x = x; }
  void SwitchDepth() { camera->depth = isShowing_ ? 12 : 11; }
  bool IsAnimating() const { return time_ >= 0; }
  bool IsShowing() const { return isShowing_; }

  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::SceneObject> itemsGroup;
  const int layer;

 protected:
  TrayManager& Tray() const;

 private:
  void Animate(const char* curve, float target, bool animate);
  const Toolkit::Vector3AnimationCurve* curve_ = nullptr;
  float time_ = -1, start_ = 0, end_ = 0;
  bool isShowing_ = true, isVisible_ = false;
  Vector3 cameraPosition_, cameraHome_;
};

class PlatesTray final : public SubTray {
 public:
  PlatesTray();
};

class CondimentsTray final : public SubTray {
 public:
  CondimentsTray();
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Hide(bool animate) override;
  void OnOpenMainTray() override {}
  void OnCloseMainTray() override { ReleaseTouches(); }

  // The bottles stand between these two places in the world, closer together and smaller if they must.
  void Spread(float from, float to);
  // A puff of what is in the bottle: onto the tray, or with layer -1 into the station.
  void Emit(Condiment& condiment, int layer);
  bool IsCondimentGrabbedOverScene(float minDist) const;
  const std::vector<engine::Ref<Toolkit::STTouch>>& Touches() const { return touches_; }

 private:
  struct ParticleEntry {
    engine::Ref<engine::ParticleSystem> prefab, instance;
    int layer;
  };
  void OnTouch(const Toolkit::TouchList& touches);
  bool TakeTouch(Toolkit::STTouch& touch);
  void ReleaseTouches();
  void PlaceOverScene(Condiment& condiment, engine::SceneObject& particles) const;
  engine::ParticleSystem& GetParticleSystem(Condiment& condiment, int layer);
  engine::Ref<engine::SceneObject> shelf;
  Vector3 shelfScale_;
  float usualWidth_ = 0;  // from the first bottle to the last
  std::vector<engine::Ref<Condiment>> condiments_;
  std::vector<ParticleEntry> particles_;
  std::vector<engine::Ref<Toolkit::STTouch>> touches_;
};

// Tells what the tray holds, and lies down when it closes.
class TrayFlap final : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("animatedPivot", animatedPivot), f("hidePivot", hidePivot);
  }
  void Setup() override;
  void Tick() override;
  void Toggle() { isShowing_ = !isShowing_; }

  engine::Ref<engine::SceneObject> animatedPivot, hidePivot;

 private:
  bool isShowing_ = true, isTrayOpen_ = true;
  float turned_ = 0, time_ = -1;
  engine::Quaternion home_, start_, target_, animatedHome_;
};

}  // namespace Rollmira
