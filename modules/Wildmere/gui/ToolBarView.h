#pragma once
// How a tool bar and its buttons come and go.
#include "modules/Wildmere/gui/BottomBar.h"
#include "modules/Wildmere/gui/Button.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/gui/ToolButtons.h"

namespace Wildmere {

class ToolBarView : public GuiElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  virtual void Show(bool reversed);
  void Hide() override;

 protected:
  void LateStart() override;
  std::vector<engine::Ref<Button>> buttons;

 private:
  using GuiElement::Show;
  engine::Ref<Wildmere::BottomBar> BottomBar;
};

class OverViewToolBarView final : public ToolBarView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  engine::Ref<Button> ZoomToolButton, RaiseToolButton, DigToolButton, TreeToolButton, RemoveTreeToolButton;
};

// The species unfold from behind the one in the middle.
class TreeBarView final : public ToolBarView {
 public:
  enum class State { Intro, Idle, Outro };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override {}
  void Show(bool reversed) override;
  void Hide() override;
  bool IsAnimating() const { return state_ != State::Idle; }
  engine::Ref<TreeButton> SpruceButton, BirchButton, PineButton, AspenButton, OakButton;
  std::vector<engine::Ref<TreeButton>> Species() const {
    return {SpruceButton, BirchButton, PineButton, AspenButton, OakButton};
  }

 protected:
  void LateStart() override;

 private:
  static constexpr float SHOW = -1, HIDE = 1;
  void Rotate(float sign, float rotatingTime);
  // About a place and an axis in its own space; its icon, if there is one, appears on the way.
  engine::Routine Turn(engine::Ref<engine::SceneObject> object, Vector3 pivot, Vector3 axis, float angle,
                       float duration, engine::Ref<engine::SceneObject> icon);
  State state_ = State::Outro;
};

// Five boxes. They don't come one after the other.
class FoodBarView final : public GuiElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Show() override;
  void Hide() override;
  engine::Ref<FoodButton> RedBerryToolButton, BlueBerryToolButton, MushroomToolButton, AcornToolButton,
      FishToolButton;
  std::vector<engine::Ref<FoodButton>> Boxes() const {
    return {RedBerryToolButton, BlueBerryToolButton, MushroomToolButton, AcornToolButton, FishToolButton};
  }

 private:
  float low_ = 0;  // 1: half below the edge of the screen
};

class ZoomInToolBarView final : public ToolBarView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  engine::Ref<Wildmere::FoodBarView> FoodBarView;
};

}  // namespace Wildmere
