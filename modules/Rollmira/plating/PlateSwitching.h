#pragma once
// A short pile of plates beside the turntable. The top one is dragged there in place of the one that is
// there; a tap throws it away.
#include "modules/Rollmira/plating/FoodGrid.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/splines/RudizazevaSpline.h"
#include "toolkit/touch/STTouch.h"

namespace engine {
class Collider3D;
}

namespace Rollmira {

class SpinningPlate;

enum class PlateType { None, Porcelain, Wood };

// On each plate.
class PresentationPlate final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("plateType", plateType), f("foodGrid", foodGrid); }
  void DoShadow(float plane);
  void RemoveShadow() { shadow_.Drop(); }
  size_t Index() const { return index_; }  // of its kind
  PlateType plateType = PlateType::Porcelain;
  engine::Ref<FoodGrid> foodGrid;

 private:
  friend class PlateSwitching;
  Toolkit::OwnShadow shadow_;
  size_t index_ = 0;
  float lift_ = 0, appearTime_ = 1, scrapTime_ = 0, jumpTime_ = 1, scaleOnSelect_ = 1;
};

class PlateSwitching final : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Plate = engine::Ref<PresentationPlate>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  bool IsTouchingPlateStack(const STTouch& touch) const;
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  void ForceTouchRelease() { LetGo(); }
  bool SwitchPlate();
  bool IsSwitchingPlate() const { return pathTime_ >= 0 || removeTime_ >= 0; }
  bool HasCurrentPlate() const { return static_cast<bool>(selected_); }
  Plate ReleaseCurrentPresentationPlate();  // it is served

 private:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  static constexpr size_t kStack = 4;
  Plate Make(size_t index);
  size_t KindAfter(size_t index) const;
  void AddToPile();
  void ScrapTopPlate();
  void LetGo();
  void TickPile();
  void TickScrapped();
  void TickRemoval();
  void TickSwitchingIn();
  void TickLift();
  void TickTopPlate();
  void TickSelected();
  Vector3 StandOf(size_t slot) const;
  Quaternion OutwardTurn(float time) const;

  engine::Ref<engine::Collider3D> plateSwitchingCollider;
  engine::Ref<engine::SceneObject> plateStand;
  // To the turntable, and away into the room.
  engine::Ref<Toolkit::RudizazevaSpline> plateInPath, plateOutPath;
  engine::Ref<SpinningPlate> spinningPlate;
  engine::Ref<FoodGrid> mainFoodGrid;
  std::vector<engine::Ref<engine::SceneObject>> presentationPlates;  // templates
  float stackScale = 0.5f, liftAmount = 0.5f, shadowPlane = 0.905f;
  float liftTime = 0.3f, dropTime = 0.4f, liftDropWeightTime = 0.2f, pathTime = 0.5f,
        bouncePlateInTime = 0.5f, removePreviousPlateTime = 0.5f, appearNextPlateTime = 0.5f,
        scrapNextPlateTime = 0.5f;  // seconds

  std::vector<Plate> pile_, scrapped_;  // the pile from the top
  Plate selected_, previous_;
  engine::Ref<STTouch> touch_;
  engine::Vector2 reposition_;  // of the touch, in shares of the screen
  bool hintsSwitch_ = false;    // the finger has begun to draw the plate over
  // Shares of their times; those below 0 don't run.
  float pathTime_ = -1, bounceTime_ = 0, removeTime_ = -1, lift_ = 0, liftWeight_ = 0;
  float drag_ = 0, scrappedAt_ = -1;
};

}  // namespace Rollmira
