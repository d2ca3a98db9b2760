#pragma once
// A plate of the tray with a pile of food. The one for leftovers is there only while it holds some.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/tray/TrayFood.h"
#include "modules/Rollmira/tray/TrayPlateType.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class TrayManager;

class TrayPlate : public Toolkit::MasterBehaviour {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;

  virtual void SetupTrayPlate(int index);
  virtual void UpdateTrayPlate();  // by the tray, one after the other
  virtual void AddTrayFood(TrayFood& food);
  virtual void RemoveFood(const FoodInstance& food);
  virtual bool IsEmpty() const { return trayFoods.empty(); }
  virtual bool IsVisible() const { return true; }
  virtual Vector3 GetTargetPosition() const { return Owner().Position(); }
  virtual float GetAnimatedScaleFactor(const TrayFood&) const { return 1; }
  virtual void OnFoodImpactPlate() {}
  virtual void Pressed(STTouch&) {}
  float GetSize() const;
  engine::Vector2 WayTo(const Vector3& place) const;  // from the nearest of its middles
  float GetTopDepthToRenderOverFood() const;
  Ref<FoodInstance> RemoveTopFood();
  bool HasFoodWithBlueprint(const FoodBlueprint& blueprint) const;

  // Told in each frame in which one is held over it.
  void HoveringFood(const Ref<TrayFood>& food, STTouch* touch);
  bool HasHoveringFood() const;

  std::vector<Ref<TrayFood>> trayFoods;  // the lowest first
  TrayPlateType plateType = TrayPlateType::Normal;
  bool isDinamicallyPositioned = false;  // stands beside the one before it
  int plateIndex = 0;
  float halfBoard = 0;  // how much farther than a plate it reaches to both sides

 protected:
  static constexpr float kDepth = 0.3f;  // between two foods
  void UpdateFoodPositions();
  void TickHovering();
  bool IsFoodLanding() const { return isFoodLanding_; }
  bool IsHovered() const { return hoveringTouch_ || hoveringFood_; }
  float HoveringWeight() const { return hoveringWeight_; }
  float HoveringLoopTime() const { return hoveringLoopTime_; }
  Ref<engine::SceneObject> graphicsPivot, shadowPivot;
  Ref<engine::Renderer> highlightRenderer;

 private:
  struct Place {
    Vector3 offset, scale;
    engine::Quaternion rotation;
    float shadow;
  };
  void SpreadAfter(float seconds);
  Place PlaceOf(size_t index) const;
  float WidthOf(size_t index) const;
  void StartJump(TrayFood& food, const Vector3& target) const;
  void StepJump(TrayFood& food, const Vector3& target, const engine::Quaternion& rotation);
  void TickWobble();
  void TickShadow();
  void TickHighlight();
  Vector3 originalScale_{1, 1, 1}, originalOffset_, wobbleFactor_, shadowScale_, highlightScale_;
  engine::Quaternion originalRotation_;
  float wobbleTime_ = -1, shadow_ = 0, highlight_ = 0, highlightTime_ = -1, spreadTime_ = 0;
  Ref<STTouch> hoveringTouch_;
  Ref<TrayFood> hoveringFood_;
  int64_t hoveringFrame_ = -1;
  float hoveringWeight_ = 0, hoveringLoopTime_ = 0;
  bool isFoodLanding_ = false;
};

class TemporalTrayPlate final : public TrayPlate {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetupTrayPlate(int index) override;
  void UpdateTrayPlate() override;
  void AddTrayFood(TrayFood& food) override;
  void RemoveFood(const FoodInstance& food) override;
  bool IsVisible() const override { return !IsEmpty() || isAllwaysVisible || lastFoodPiece_; }

 private:
  void Show(bool show);
  bool isAllwaysVisible = false, isShown_ = false;
  Ref<engine::SceneObject> plateFrontPivot;      // its rim, before all food
  Ref<engine::Renderer> frontHighlightRenderer;  // the ring's front half, too
  Ref<FoodInstance> lastFoodPiece_;  // that was taken last: the plate waits until it lies elsewhere
  Vector3 fullScale_{1, 1, 1}, startScale_;
  float time_ = -1;
};

}  // namespace Rollmira
