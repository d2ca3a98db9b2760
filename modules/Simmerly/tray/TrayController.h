#pragma once
// A drawer that comes up from below: spices, and plates for food. It stays while the tools change, so food on
// it gets from one to the other.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tray/TrayGrip.h"

namespace Simmerly {

class TrayItem;
class TraySpot;

// Food on a plate, or on its way there.
class TrayFood : public engine::Component {
 public:
  static engine::Ref<TrayFood> Create(const engine::Ref<FoodInstance>& food, TraySpot& spot);
  void OnStart() override;
  void OnFrame() override;
  void SetOrder(int order) { order_ = order; }
  void LeapInto(engine::Vector2 from);  // from there
  engine::Ref<FoodInstance> Instance;
  engine::Ref<TraySpot> Spot;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Leave(Toolkit::STTouch* touch);  // into the kitchen
  engine::Ref<FoodView> view_;
  TrayGrip grip_;
  float scale_ = 1, leap_ = 0;
  int order_ = 0;
};

// A plate. Temporary ones come with food that has no other place, and go with it.
class TraySpot : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("IsTemporary", IsTemporary), f("plate", plate); }
  void OnFrame() override;
  engine::Ref<TrayFood> AddFood(const engine::Ref<FoodInstance>& food);
  void AddFood(TrayFood& food);  // from another one
  void DetachFood(TrayFood& food);
  bool Accepts(const FoodInstance& food) const;
  bool Has(int originInstanceID) const;
  const std::vector<engine::Ref<TrayFood>>& GetTrayFoods() const { return foods_; }
  bool IsTemporary = false;

 private:
  engine::Ref<engine::SceneObject> plate;
  std::vector<engine::Ref<TrayFood>> foods_;
  float scale_ = 0;
};

class TrayController : public Toolkit::SingleBehaviour<TrayController> {
 public:
  static constexpr float PLATE_WIDTH = 2.1f;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  engine::Event<> OnTrayOpen, OnTrayClose, OnTrayItemMovedDelegate;
  void Open();
  void Close();
  bool IsClosed = true;
  bool IsOver(engine::Vector2 at) const;   // the tray, as far as it is up
  bool TakeDrag(Toolkit::STTouch& touch);  // scrolls it; false when another finger does

  void AbsorbFood(FoodGameObject& food);  // from the kitchen
  bool GotFood() const;                   // on its own plates
  int FoodCount() const;                  // on all plates
  bool HasItemInScene() const;            // a spice is in use
  TraySpot* FindClosestAvailablePlateForFood(const FoodInstance& food, engine::Vector2 at) const;
  void Remove(TraySpot& spot);

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnToolLoaded();
  void RemoveTempTraySpots();
  void WatchHover(const Toolkit::TouchList& touches);
  void EndHover(bool drop);
  void WatchOpening(const Toolkit::TouchList& touches);
  void WatchScroll(const Toolkit::TouchList& touches);
  void Scroll();
  void Arrange() const;
  TraySpot& SpotFor(const FoodInstance& food);
  TraySpot& AddSpot(bool temporary);

  engine::Ref<engine::SceneObject> TrayShelf, TrayStuffHolder, PlatePrefab, TempSpotPrefab;
  float CondimentWidth = 7, OpenTrayDelay = 0.5f, height = 2.8f, openTimer_ = 0;
  std::vector<engine::Ref<TraySpot>> spots_;  // temporary ones first
  engine::Ref<FoodGameObject> hovering_;
  engine::Ref<Toolkit::STTouch> scrollTouch_, openTouch_;
  float scrollStart_ = 0, target_ = 0;
};

}  // namespace Simmerly
