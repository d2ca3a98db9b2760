#pragma once
// Tools that do nothing with the food.
#include "engine/core/Log.h"
#include "modules/Rollmira/tools/Tool.h"

namespace Rollmira {

// Holds the place of a tool that has nothing to do. ToolManager lists them.
class ToolEmpty final : public Tool {};

// For developers: says in the log what a tool is told.
class ToolTest final : public Tool {
 public:
  void OnTouchUpdate(STTouch& touch) override { engine::Log::Info(std::to_string(touch.FramesDown), this); }
  void SelectedTick() override { engine::Log::Info("Tool test -> Tick", this); }
};

}  // namespace Rollmira
