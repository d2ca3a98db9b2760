/*
 * Chooses its jelly at a press and hands the finger to slot_ once it pulls far enough. LateTick
 * draws the jelly through the same slot, larger while it is selected.
 */
#include "modules/Jiggum/gui/toolbar/JellyItem.h"

#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kPulled = 0.05f, kSize = 0.86f;

void JellyItem::Fields(FieldVisitor& f) {
  GuiItem::Fields(f);
  f("Type", Type);
}

void JellyItem::Setup() {
  GuiItem::Setup();
  pan_ = std::make_shared<PanGesture>(touchReceiver_);
}

void JellyItem::Tick() {
  if (pan_->PullPressed()) {
    Hub::Play(&Hub::JellyWakeUp);
    Jellies::Gui()->SetDrawCompoundType(GetCompoundType());
    Toolbar->SelectItem(this);
  }
  const GameCamera& camera = *GameCamera::Instance();
  // Both points go through the present camera, so only the finger's own way counts and not a
  // movement of the view.
  if (!pan_->PullIsPanning() || Distance(camera.ScreenToWorld(pan_->PullRawPanStartPositions()),
                                         camera.ScreenToWorld(pan_->PullRawPanPositions())) <= kPulled)
    return;
  slot_.Take(GetCompoundType(), Owner().Position().XY(), pan_);
  // The slot now has the old gesture; keeping it here would take the same pull again in the next
  // frame.
  pan_ = std::make_shared<PanGesture>(touchReceiver_);
}

void JellyItem::LateTick() {
  slot_.Draw(GetCompoundType(), Owner().Position().XY(),
             kSize * Owner().LocalScale().x * (IsSelected() ? 1.12f : 1), Owner().Position().z - 0.2f);
}

}  // namespace Jiggum
