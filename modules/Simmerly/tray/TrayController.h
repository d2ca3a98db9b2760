#pragma once
// A drawer that comes up from below: spices, and plates for food. It stays while the tools change, so food on
// it gets from one to the other.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tray/TrayGrip.h"
#include "modules/Simmerly/tray/TrayShadow.h"

namespace Simmerly {

class TrayItem;
class TraySpot;

// Food on a plate, or on its way there.
class TrayFood : public engine::Component {
 public:
  static engine::Ref<TrayFood> Create(const engine::Ref<FoodInstance>& food, TraySpot& spot, float degrees);
  void OnStart() override;
  void OnFrame() override;
  void SetOrder(int order) { order_ = order; }
  void MoveTo(TraySpot& spot);
  void StartAt(engine::Vector2 place, float scale);  // where it was seen in the kitchen
  void SetArbsorbing();                              // it leaps up there and drops into its spot
  bool IsLayingStill() const { return !grip_.Holds(); }
  engine::Ref<FoodInstance> Instance;
  engine::Ref<TraySpot> Spot;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Leave(Toolkit::STTouch* touch);  // into the kitchen
  engine::Ref<FoodView> view_;
  engine::Ref<TrayShadow> trayShadow_;
  TrayGrip grip_;
  engine::Vector2 absorbStartPosition_;
  float scale_ = 1, currentLerpTime_ = -1;  // below 0: it isn't absorbed
  int order_ = 0;
};

// A plate. Temporary ones come with food that has no other place, and go with it.
class TraySpot : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("IsTemporary", IsTemporary), f("plate", plate); }
  void OnStart() override;
  void OnFrame() override;
  engine::Ref<TrayFood> AddFood(const engine::Ref<FoodInstance>& food, float degrees = 0);
  void AddFood(TrayFood& food);  // from another one
  void DetachFood(TrayFood& food);
  bool Accepts(const FoodInstance& food) const;
  bool Has(int originInstanceID) const;
  bool Hits(engine::Vector2 at) const;
  bool TakesTouches() const;  // soon after it has appeared
  const std::vector<engine::Ref<TrayFood>>& GetTrayFoods() const { return foods_; }
  bool IsTemporary = false;

 private:
  engine::Ref<engine::SceneObject> plate;
  std::vector<engine::Ref<TrayFood>> foods_;
  void Arrange();
  double startTime_ = 0;
  float scale_ = 0, TouchDelay = 0.3f;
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
  void LoseScrollTouch() { scrollTouch_ = nullptr; }

  void AbsorbFood(FoodGameObject& food);  // from the kitchen
  bool GotFood() const;                   // on its own plates
  int FoodCount() const;                  // on all plates
  bool HasItemInScene() const;            // a spice is in use
  TraySpot* FindClosestAvailablePlateForFood(const FoodInstance& food, engine::Vector2 at) const;
  void Remove(TraySpot& spot);
  bool IsOverPlate(engine::Vector2 at) const;
  engine::Curve FoodAbsorbCurve = engine::Curve("0:0 1:1 2:1");
  float LerpTime = 1;  // seconds of that flight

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
  engine::Ref<TrayFood> PutOnSpot(const engine::Ref<FoodInstance>& food, float turned = 0);
  TraySpot& AddSpot(bool temporary);

  engine::Ref<engine::SceneObject> TrayShelf, TrayStuffHolder, PlatePrefab, TempSpotPrefab;
  engine::Ref<TrayShadow> hoverShadow_;
  engine::Curve RubberCurve = engine::Curve("0:0/1.6 1:1/0");
  float InitialRotationRange = 30, CondimentWidth = 7, OpenTrayDelay = 0.5f, height = 2.8f, openTimer_ = 0;
  std::vector<engine::Ref<TraySpot>> spots_;  // temporary ones first
  engine::Ref<FoodGameObject> hovering_;
  engine::Ref<Toolkit::STTouch> scrollTouch_, openTouch_;
  float scrollStart_ = 0, scrollFinger_ = 0, target_ = 0;
};

}  // namespace Simmerly
