/*
 * Puts one plant figure on the board, posed once and then left still. The constructor ticks the
 * figure until it has settled; later calls touch just its silhouette and the holder around it.
 * Wobble and growth work on the holder's position, turn and scale. To bring it back, Release sets
 * the progress to 0, and ReturnOriginalValues is then called each frame until IsAtOriginalPosition
 * holds.
 */
#include "modules/Greenvat/chart/ChartPlant.h"

using namespace engine;

namespace Greenvat {

static constexpr Color kSilhouette{0.86f, 0.76f, 0.56f, 1};  // the paper's, but darker
static constexpr float kPale = 0.5f;                         // how much of it who can be reached has
static constexpr int kFramesToSettle = 12;

ChartPlant::ChartPlant(const PlantHub& hub, const PlantSaveData& plant, const Vector2& at, SceneObject& board)
    : type(plant.baseType),
      id(plant.id),
      holder_(SceneObject::Create("ChartPlant", &board)),
      figure_(std::make_unique<CharacterFigure>(hub, plant, false, &*holder_)),
      at_(at) {
  // It stands still once it has found its feet.
  const float size = kSize / std::max(2.0f, figure_->Height());
  // A figure 7 high is halved to 3.5. One only 1 high is divided by 2, not by 1, and so ends at
  // 1.75: small plants stay small beside the others.
  height_ = figure_->Height() * size;
  CharacterFigure::Stance stance;
  // The stance is at the feet, so half the height below puts the middle of the figure on the
  // holder.
  stance.at = holder_->Position() - Vector3(0, height_ / 2, 0);
  stance.scale = size;
  const int personality =
      plant.isCrossBred && plant.personality != 5 ? plant.personality : hub.BlueprintOf(type).personality;
  const PoseBlueprint* pose = hub.Poses() ? hub.Poses()->GetPoseFromPlantType(type) : nullptr;
  figure_->AnimateEyeReaction(ChartPoseHub::EyePoseOf(personality));
  figure_->AnimateMouthReaction(ChartPoseHub::MouthPoseOf(personality));
  CharacterMotion motion;
  motion.seconds = 0.04f;
  motion.floorY = stance.at.y;
  // Twelve steps of 0.04 make 0.48 seconds. The pose is struck after the first tick, which leaves
  // the other eleven to settle into it.
  for (int i = 0; i < kFramesToSettle; ++i) {
    motion.now += motion.seconds;
    figure_->Tick(stance, motion);
    if (pose && i == 0) figure_->Strike(hub, pose->pose);
    figure_->LateTick();
    figure_->Show(stance.at.z);
  }
  // Moved last, as the stance above was worked out from where the holder stood before.
  holder_->SetLocalPosition({at.x, at.y, 0});
}

bool ChartPlant::Covers(const Vector2& point) const {
  return std::abs(point.x - at_.x) < 2.1f && std::abs(point.y - at_.y) < 2.5f;
}

// --- Its colours

void ChartPlant::SetTintAmount(float amount) { figure_->SetSilhouette(kSilhouette, amount); }
// Runs from 0.5 at amount 0 to the full silhouette at 1; an amount of 0.5 gives 0.75.
void ChartPlant::SetHighlight(float amount) { figure_->SetSilhouette(kSilhouette, Lerp(kPale, 1, amount)); }

// --- Its motion

void ChartPlant::SetScale(float scale) {
  // The wish is kept as given and only the holder is held at 0.01 or more, so growth from 0 still
  // starts at 0.
  scale_ = scale;
  holder_->SetLocalScale(std::max(0.01f, scale));
}

void ChartPlant::GrowTowards(float scale, float share) {
  SetScale(scale_ + (scale - scale_) * Clamp01(share));
}

void ChartPlant::UpdateSelectionWobble(float heightOffset, float targetScale, const Quaternion& rotation,
                                       float seconds) {
  holder_->SetLocalPosition({at_.x, at_.y + heightOffset, -0.6f});
  holder_->SetLocalRotation(rotation);
  GrowTowards(targetScale, seconds * 2);
}

// At 8 per second the progress is full after an eighth of a second. Each call goes on from the
// current values, and a share of 1 lands exactly on the place. Without a Release before, the share
// is 1 at once and it snaps back.
void ChartPlant::ReturnOriginalValues(float seconds) {
  returnLerp_ += seconds * 8;
  const float share = Clamp01(returnLerp_);
  holder_->SetLocalPosition(Lerp(holder_->LocalPosition(), Vector3(at_.x, at_.y, 0), share));
  holder_->SetLocalRotation(Slerp(holder_->LocalRotation(), Quaternion(), share));
  GrowTowards(1, share);
}

}  // namespace Greenvat
