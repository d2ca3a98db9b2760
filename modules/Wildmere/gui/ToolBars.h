#pragma once
// The rows of buttons that tools are taken from. A tap chooses one; a finger that slides off a button works
// with it at once.
#include "engine/ui/Graphic.h"
#include "modules/Wildmere/gui/BarButton.h"
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/tools/Tools.h"
#include "modules/Wildmere/tools/ZoomViewTools.h"

namespace Wildmere {

class TreeBar;

struct ToolEntry {
  engine::Ref<BarButton> button;
  engine::Ref<NatureTool> tool;
  void Fields(engine::FieldVisitor& f) { f("button", button), f("tool", tool); }
};

class OverViewToolBar final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Tools", m_Tools), f("m_TreeBar", m_TreeBar); }
  void OnStart() override;
  void Show(bool show);

 private:
  void Choose(const BarButton& button);
  void OnTap(BarButton* button);
  void OnDragOff(BarButton* button, int finger);
  std::vector<ToolEntry> m_Tools;  // the first one is chosen when the bar comes
  engine::Ref<TreeBar> m_TreeBar;
};

struct SpeciesEntry {
  engine::Ref<BarButton> button;
  TreeCategory species = TreeCategory::Birch;
  void Fields(engine::FieldVisitor& f) { f("button", button), f("species", species); }
};

// Unfolds over the button of the tree tool, whose icon is the chosen species.
class TreeBar final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Show(bool show);
  bool IsShown() const { return isShown_; }

 private:
  void OnPress(BarButton* button);
  void OnTap(BarButton*) { Show(false); }
  void OnDragOff(BarButton* button, int finger);
  std::vector<SpeciesEntry> m_Species;
  engine::Ref<TreeTool> m_TreeTool;
  engine::Ref<engine::SceneObject> m_Icon;
  bool isShown_ = false;
};

// A box of food: how full it is can be seen.
struct FoodEntry {
  engine::Ref<BarButton> button;
  FoodCategory food = FoodCategory::Mushroom;
  std::vector<engine::Ref<engine::SceneObject>> items;
  engine::Ref<engine::Graphic> dust;  // flies up where nothing is left
  int shown = -1;
  float hop = 0, dusty = 0;
  void Fields(engine::FieldVisitor& f) {
    f("button", button), f("food", food), f("items", items), f("dust", dust);
  }
};

class FoodBar final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Foods", m_Foods), f("m_FoodTool", m_FoodTool); }
  void OnStart() override;
  void OnFrame() override;

 private:
  FoodEntry& EntryOf(const BarButton* button);
  void OnPress(BarButton* button);
  void OnDragOff(BarButton* button, int finger);
  std::vector<FoodEntry> m_Foods;
  engine::Ref<FoodTool> m_FoodTool;
};

}  // namespace Wildmere
