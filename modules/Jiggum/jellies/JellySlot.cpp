/*
 * Draws one waiting jelly with its eye. Take hands it to a group and keeps only a weak pointer, so
 * Draw notices by itself when the group is gone and shows a fresh one.
 */
#include "modules/Jiggum/jellies/JellySlot.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

static constexpr float kGlide = 5.87f, kSmallest = 0.2f;

JellySlot::~JellySlot() { Hide(); }

void JellySlot::Hide() { RandomEyes::GiveBack(eye_); }

void JellySlot::Take(CompoundType type, Vector2 middle, const std::shared_ptr<PanGesture>& pan,
                     Vector2 moved) {
  taken_ = Jellies::Groups().Pull(type, middle, pan, moved);
  Hide();
}

// One that was let go over the toolbar is back in its place.
void JellySlot::Draw(CompoundType type, Vector2 middle, float size, float z) {
  if (const std::shared_ptr<JellyGroupController> taken = taken_.lock()) {
    below_ = taken->IsInGameCamera() ? comesFrom_ : 0;
    return;
  }
  if (size < kSmallest) return Hide();
  // Covers a share of the way each frame, 0.587 of it at 0.1 seconds; the clamp keeps a long frame
  // from overshooting.
  below_ -= below_ * Clamp01(Time::DeltaTime() * kGlide);
  const Vector2 at = middle - Vector2(0, below_);
  Jellies::DrawInGui(type, at, size, z);
  if (!eye_) eye_ = Jellies::Eyes().NewEye(type);
  eye_->Place(Vector3(at, z - 0.05f));
  eye_->Owner().SetLocalScale(size);
  eye_->Owner().SetLayerBelow(GUICamera::kLayer);
}

}  // namespace Jiggum
