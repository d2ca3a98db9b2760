/*
 * Declares the list, its tiles and the button that opens a panel. The tiles reuse the picture
 * loading of LevelButton but do without a GridManager.
 */
#pragma once
// The saved worlds in one long list, as another way in.
#include "engine/core/Fields.h"
#include "modules/Gizmoro/title/LevelButton.h"

namespace Gizmoro {

class LoadGrid : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("box", box), f("newBox", newBox); }
  void OnStart() override;
  // Numbers the boxes' names: "Child 0" is the one for a new world.
  int addedFiles = 0;

 private:
  void AddBox(const std::string& file);
  engine::Ref<engine::SceneObject> box, newBox;
};

// Sets file_ directly and has no grid, so OnClick must be replaced: the base version would call
// the grid.
class LoadLevelButton : public LevelButton {
 public:
  void SetLevel(const std::string& file);
  void OnClick() override;
};

class ShowGridButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnClick();

 private:
  engine::Ref<engine::SceneObject> panel;
};

}  // namespace Gizmoro
