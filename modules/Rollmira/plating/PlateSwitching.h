#pragma once
// A short pile of plates beside the turntable. The top one is dragged there in place of the one that is
// there; a tap throws it away.
#include "engine/core/Fields.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace engine {
class Collider3D;
}

namespace Rollmira {

class SpinningPlate;

enum class PlateType { None, Porcelain, Wood };
std::span<const engine::EnumName> EnumNames(PlateType);

// On each plate.
class PresentationPlate final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("plateType", plateType), f("foodGrid", foodGrid); }
  PlateType plateType = PlateType::Porcelain;
  engine::Ref<FoodGrid> foodGrid;
  size_t index = 0;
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
  bool SwitchPlate();
  bool HasCurrentPlate() const { return static_cast<bool>(selected_); }
  Plate ReleaseCurrentPresentationPlate();  // it is served

 private:
  static constexpr size_t kStack = 4;
  Plate Make(size_t index);
  void Refill();
  void ScrapTopPlate();
  void TickPile();
  void TickFlight();
  engine::Vector3 StandOf(size_t slot) const;
  engine::Ref<engine::Collider3D> plateSwitchingCollider;
  engine::Ref<engine::SceneObject> plateStand;
  engine::Ref<SpinningPlate> spinningPlate;
  engine::Ref<FoodGrid> mainFoodGrid;
  std::vector<engine::Ref<engine::SceneObject>> presentationPlates;  // templates
  float stackScale = 0.5f, liftAmount = 0.25f, pathTime = 0.5f;
  struct Scrapped {
    Plate plate;
    float time;
  };
  std::vector<Plate> pile_;  // from the top
  std::vector<Scrapped> scrapped_;
  Plate selected_, previous_;
  engine::Ref<STTouch> touch_;
  size_t next_ = 0;
  float drag_ = 0, lift_ = 0, switchTime_ = -1, removeTime_ = -1, bounceTime_ = 1;
  engine::Vector3 switchStart_;
};

}  // namespace Rollmira
