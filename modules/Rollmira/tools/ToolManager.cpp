/*
 * Keeps one selected tool and passes fingers and ticks on to it. Setup gathers the tools and signs
 * up for touches; from then on SelectTool changes the tool, and fingers that come while none is
 * selected are left alone. Each tool gets Tick, but only the selected one and those with pending
 * updates get SelectedTick.
 */
#include "modules/Rollmira/tools/ToolManager.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/SimpleTools.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

void ToolManager::Setup() {
  if (tools.empty()) tools = World::FindAll<Tool>(Inactive::kInclude);
  for (const Ref<Tool>& tool : tools) tool->Setup();
  // Set directly, without Select(), so no select sound is played at the start.
  selectedTool = ToolTypeToTool(ToolType::None);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ToolManager::OnTouch}, STTouchPriority::TOOL);
}

void ToolManager::LateSetup() {
  for (const Ref<Tool>& tool : tools) tool->LateSetup();
}

void ToolManager::Unsetup() {
  for (const Ref<Tool>& tool : tools)
    if (tool) tool->Unsetup();
}

Ref<Tool> ToolManager::ToolTypeToTool(ToolType type) const {
  auto found =
      std::find_if(tools.begin(), tools.end(), [type](const auto& tool) { return tool->type == type; });
  // The first tool of a type wins, and an unknown type gives an empty Ref.
  return found == tools.end() ? Ref<Tool>() : *found;
}

std::vector<ToolType> ToolManager::GetUnimplementedToolTypes() const {
  std::vector<ToolType> types;
  for (const Ref<Tool>& tool : tools)
    if (tool.As<ToolEmpty>()) types.push_back(tool->type);
  return types;
}

void ToolManager::SelectTool(ToolType type) {
  Ref<Tool> next = ToolTypeToTool(type);
  // The old tool ends its touch while it is still the selected one. Choosing the same tool again
  // skips this, so a finger at work isn't cut off.
  if (selectedTool && selectedTool != next) selectedTool->Deselect();
  selectedTool = next;
  if (!next) return;
  next->Select();
  if (const Ref<Station>& station = TheGame().stationManager->station)
    next->SetInteractionPlane(*station->physicsPlaneTransform);
}

void ToolManager::ReleaseTool() {
  if (selectedTool) selectedTool->Release();
}

void ToolManager::OnTouch(const Toolkit::TouchList& touches) {
  if (selectedTool) selectedTool->OnTouch(touches, Game::smoothDeltaTime);
}

bool ToolManager::IsInterestedInReceivingTouchFromStation(const STTouch& touch) const {
  return selectedTool && selectedTool->IsInterestedInReceivingTouchFromStation(touch);
}

void ToolManager::PassTouchFromStation(STTouch& touch) {
  if (selectedTool) selectedTool->OnTouchPassedFromElsewhere(touch, Game::smoothDeltaTime);
}

void ToolManager::RequestPendingUpdates(Tool& tool) {
  // Taken out first, so asking twice still gives one tick per frame.
  FinishPendingUpdates(tool);
  toolWithPendingUpdates_.emplace_back(&tool);
}

void ToolManager::FinishPendingUpdates(Tool& tool) {
  std::erase_if(toolWithPendingUpdates_, [&](const Ref<Tool>& one) { return one == &tool; });
}

void ToolManager::Tick() {
  if (selectedTool) selectedTool->SelectedTick();
  // A copy, because a tool may call FinishPendingUpdates from its own tick and change the list
  // during the loop.
  std::vector<Ref<Tool>> pending = toolWithPendingUpdates_;
  for (const Ref<Tool>& tool : pending)
    if (tool != selectedTool) tool->SelectedTick();
  for (const Ref<Tool>& tool : tools) tool->Tick();
}

void ToolManager::LateTick() {
  if (selectedTool) selectedTool->SelectedLateTick();
}

}  // namespace Rollmira
