#pragma once
// The buttons of tools whose icons show more than that they are selected.
#include <array>

#include "modules/Wildmere/animals/AnimalCategory.h"
#include "modules/Wildmere/food/FoodCategory.h"
#include "modules/Wildmere/gui/Button.h"
#include "modules/Wildmere/plants/TreeBrush.h"

namespace Wildmere {

// One species of trees.
class TreeButton final : public Button {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  TreeCategory TreeBrush = TreeCategory::Pine;
  Vector3 pivot;             // about which the bar folds it
  Object SelectedIndicator;  // where the mark of the selected one lies
};

// Shows the selected species.
class TreeToolButton final : public Button {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void ShowIcon(const Object& wanted);
  Object pineIcon, birchIcon, spruceIcon, aspenIcon, oakIcon, currentIcon_;
};

// The magnifying glass lies on it.
class ZoomToolButton final : public Button {
 public:
  void OnStart() override;
  void OnFrame() override;
  void HideIcon() { SelectedTarget->SetActive(false); }
  void ShowIcon() { SelectedTarget->SetActive(true); }

 private:
  Vector3 originalToolPosition_, pressedToolPosition_;
  Quaternion originalToolRotation_;
  float pressedLerp_ = 0;
};

// A box with the food that the child has collected.
class FoodButton final : public Button {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Enable() override;
  bool HasFood() const { return prevValue_ > 0; }
  Wildmere::FoodCategory FoodCategory = FoodCategory::Mushroom;

 private:
  static constexpr float rotateMaxTime = 0.3f;
  int Count() const;
  void UpdateFoodIndicators(int count);
  void StartHop();
  engine::Routine HopSoon();
  void MoveFood(float seconds);
  void PuffWhenEmpty();
  void Hop(float seconds);
  std::vector<Object> FoodIndicators;
  Object FoodBox, MovableBox;
  std::vector<Vector3> indicatorPositions_;
  Object currentFood_;
  int prevValue_ = 0;
  Vector3 originalFoodPosition_, targetFoodPosition_, boxOriginalPosition_;
  Quaternion boxOriginalRotation_;
  float rotateTimer_ = 0, rotateDirec_ = 1;
};

// A little animal that jumps when one of its kind has come.
class AnimalIcon final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Animal", Animal); }
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnAnimalSpawned(AnimalCategory category);
  AnimalCategory Animal = AnimalCategory::Hare;
  engine::Vector3 position_;
  float blend_ = 0;
};

}  // namespace Wildmere
