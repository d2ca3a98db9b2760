#include "modules/Jiggum/gui/toolbar/JellyItem.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/shell/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kPulledPixels = 20, kSize = 0.86f;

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
  if (!pan_->PullIsPanning() || pan_->RawWay() < kPulledPixels) return;
  Jellies::Groups().Pull(GetCompoundType(), Owner().Position().XY(), pan_);
  pan_ = std::make_shared<PanGesture>(touchReceiver_);
  grown_ = 0;
}

void JellyItem::LateTick() {
  grown_ = MoveTowards(grown_, 1.0f, Time::DeltaTime() * 3);
  const float size = kSize * SmoothStep(0, 1, grown_) * (IsSelected() ? 1.12f : 1);
  Jellies::DrawInGui(GetCompoundType(), Owner().Position().XY(), size, Owner().Position().z - 0.2f);
}

}  // namespace Jiggum
