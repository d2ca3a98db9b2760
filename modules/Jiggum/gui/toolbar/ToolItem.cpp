/*
 * Decides which finger works the tool: one that started on its button or one in the world. The
 * button's finger selects, deselects or is carried into the world, and subclasses get the
 * resulting points.
 */
#include "modules/Jiggum/gui/toolbar/ToolItem.h"

#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

static constexpr float kTap = 0.4f;

void ToolItem::Setup() {
  GuiItem::Setup();
  pan_ = std::make_shared<PanTapGesture>(touchReceiver_, kTap);
}

// Whichever finger came first.
void ToolItem::HandleTouches() {
  const PanGesture& world = Jellies::Input().GetPan();
  if (pan_->IsActive() && (!world.IsActive() || pan_->TouchTime() < world.TouchTime()))
    HandleOwnTouch();
  else if (IsSelected())
    OnWorldTouch(world);
}

void ToolItem::HandleOwnTouch() {
  if (pan_->PullTapPressed()) hasEnteredWorld_ = false;
  if (!IsSelected()) {
    if (!pan_->PullTapPressed()) return;
    selectedTouchTime_ = pan_->TouchTime();
    JelliesAudioHubGame::Play(ButtonSound());
    return Toolbar->SelectItem(this);
  }
  // The release of the very touch that selected the tool must not deselect it, so the touch times
  // are compared.
  if (pan_->PullTapReleased() && pan_->TouchTime() != selectedTouchTime_) {
    JelliesAudioHubGame::Play(ButtonSound());
    return Toolbar->DeselectItem(*this);
  }
  if (!pan_->PullIsPanning()) return;
  const Vector2 screen = pan_->PullRawPanPositions(), at = GameCamera::Instance()->ScreenToWorld(screen);
  // Once in the world, a finger goes on working even when it passes over the GUI; the next press
  // resets this.
  if (hasEnteredWorld_) return OnCarried(at);
  if (Jellies::Gui()->IsPositionInGui(GUICamera::PointAt(screen))) return;
  hasEnteredWorld_ = true;
  OnCarriedIntoWorld(at);
}

}  // namespace Jiggum
