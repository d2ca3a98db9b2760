#pragma once
// A tool of the toolbar that works in the world: below a finger that touches the world while the tool is
// chosen, or one that carries it there straight from the toolbar.
#include "modules/Jiggum/gui/toolbar/GuiToolbar.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

class ToolItem : public GuiItem {
 public:
  void Setup() override;
  void Tick() override { HandleTouches(); }
  void ReleaseTouch() { pan_->Release(); }

 protected:
  // `pan` belongs to the world's input, or is the tool's own. The points are in the world.
  virtual void OnWorldTouch(const PanGesture& pan) = 0;
  virtual void OnCarriedIntoWorld(engine::Vector2 at) = 0;
  virtual void OnCarried(engine::Vector2 at) = 0;
  virtual JelliesAudioHubGame::Effect JelliesAudioHubGame::*ButtonSound() const = 0;

 private:
  void HandleTouches();
  void HandleOwnTouch();
  std::shared_ptr<PanTapGesture> pan_;
  double selectedTouchTime_ = 0;
  bool hasEnteredWorld_ = false;
};

}  // namespace Jiggum
