/*
 * Keeps the list of tools and the choice of one among them, and lets other code reach both by
 * ToolType. Questions about the selected tool answer with None, false or null when there is none,
 * so they can be asked at any time.
 */
#pragma once
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class ToolManager : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override { f("tools", tools); }
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void LateTick() override;
  void Unsetup() override;

  engine::Ref<Tool> ToolTypeToTool(ToolType type) const;
  template <class T>
  engine::Ref<T> Get(ToolType type) const {
    // Empty when no tool has the type, or when the one that has it isn't a T.
    return ToolTypeToTool(type).template As<T>();
  }
  std::vector<ToolType> GetUnimplementedToolTypes() const;  // those that only have a placeholder
  void SelectTool(ToolType type);
  void ReleaseTool();
  bool HasTool() const { return static_cast<bool>(selectedTool); }
  ToolType SelectedToolType() const { return selectedTool ? selectedTool->type : ToolType::None; }
  bool HasTouch() const { return selectedTool && selectedTool->HasTouch(); }
  STTouch* FirstTouch() const { return selectedTool ? selectedTool->GetTouch(0) : nullptr; }

  // A station hands the selected tool a finger that was down already.
  bool IsInterestedInReceivingTouchFromStation(const STTouch& touch) const;
  void PassTouchFromStation(STTouch& touch);
  // Ticked as if it was selected.
  void RequestPendingUpdates(Tool& tool);
  void FinishPendingUpdates(Tool& tool);

  std::vector<engine::Ref<Tool>> tools;
  // Change it through SelectTool: writing it directly skips Deselect and Select, and a touch in
  // the old tool would get no end.
  engine::Ref<Tool> selectedTool;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  std::vector<engine::Ref<Tool>> toolWithPendingUpdates_;
};

}  // namespace Rollmira
