/*
 * Shows a species on a bag and answers the finger. The rope reports touch and pull; the box
 * borrows a seed from the selector's pool when it first needs one, lets it fall or sends it back
 * at the end, and forgets it either way, while the selector goes on moving it. Setup must come
 * before Tick and Loop, which use the jiggle bone.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelectorBox.h"

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/game/SceneController.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelector.h"

using namespace engine;

namespace Greenvat {

static constexpr float kPoseSize = 0.37f, kPause = 0.5f;  // between two seeds

void CrossBreedSelectorBox::Fields(FieldVisitor& f) {
  f("hanging", hanging), f("sticker", sticker), f("poseHolder", poseHolder),
      f("seedSpawnPosition", seedSpawnPosition), f("onTouchScaleCurve", onTouchScaleCurve);
}

void CrossBreedSelectorBox::Setup(CrossBreedSelector& selector) {
  selector_ = &selector;
  jiggleBone_ = std::make_unique<JiggleBone>(hanging);
  jiggleBone_->boneAxis = {0, -1, 0};
  jiggleBone_->bMass *= Random::Range(0.8f, 1.5f);
  jiggleBone_->axisStiffness *= Random::Range(0.8f, 1.2f);
}

// Over 750 of 765, so an average above 250 for the three channels.
static bool IsWhite(const Color& color) { return (color.r + color.g + color.b) * 255 > 750; }

void CrossBreedSelectorBox::SetPlant(const PlantBlueprint& blueprint) {
  curPlantId_ = blueprint.type;
  seedTypeId_ = blueprint.seedType;
  // The old pose is destroyed before the new one is built in the same holder; the assignment below
  // alone would do it the other way round.
  currentPose_ = nullptr;
  currentPose_ =
      std::make_unique<ChartPlant>(Game().Plants(), PlantSaveData(blueprint), Vector2(), *poseHolder);
  currentPose_->SetScale(kPoseSize);
  const ColorSet& colors = Game().Plants().ColorsOf(blueprint.GetColorSetIndex());
  PropertyBlock block;
  block.SetColor("_Color", !IsWhite(colors.head)   ? colors.head
                           : !IsWhite(colors.body) ? colors.body
                                                   : colors.leaf);
  sticker->Get<MeshRenderer>()->SetPropertyBlock(block);
}

void CrossBreedSelectorBox::Loop() {
  Owner().SetLocalRotation({});
  // The jump to the other end must not count as speed in the next Tick.
  prevPos_ = Owner().Position();
  jiggleBone_->Restart();
}

void CrossBreedSelectorBox::Tick(float seconds) {
  sinceTouch_ += seconds;
  sinceSpawn_ += seconds;
  // Even a short tap plays the curve to its end.
  if (hasTouch_ || sinceTouch_ <= onTouchScaleCurve.Duration())
    Owner().SetLocalScale(onTouchScaleCurve.EvaluateXYX(sinceTouch_));
  else
    Owner().SetLocalScale(Lerp(Owner().LocalScale(), Vector3(1, 1, 1), Clamp01(seconds * 8)));
  if (seconds > 0) velocity = (Owner().Position() - prevPos_) * (1 / seconds);
  prevPos_ = Owner().Position();
  jiggleBone_->Tick(seconds);
}

// --- The finger and the seed

void CrossBreedSelectorBox::OnTouchStart() {
  Sounds().PlayEffect("breedGrabBag", Owner().Position());
  sinceTouch_ = 0;
  hasTouch_ = true;
}

void CrossBreedSelectorBox::OnTouchEnd(bool pullDownBag) {
  hasTouch_ = playedAppearSound_ = false;
  // A seed falls only from a resting row and after the pause; otherwise it goes back.
  if (pullDownBag && sinceSpawn_ > kPause && selector_->Rope().IsStationary())
    ReleaseSeed();
  else
    HideSeed();
}

CrossBreedSeed& CrossBreedSelectorBox::CurrentSeed() {
  if (!currentSeed_) {
    currentSeed_ = &selector_->GetSeed();
    currentSeed_->Appear(*seedSpawnPosition, curPlantId_, seedTypeId_);
  }
  return *currentSeed_;
}

void CrossBreedSelectorBox::SeedAppear(float weight) {
  CurrentSeed().SetWeight(weight);
  if (weight > -0.1f && !std::exchange(playedAppearSound_, true))
    Sounds().PlayEffect("breedOpenBag", Owner().Position());
}

void CrossBreedSelectorBox::ReleaseSeed() {
  // No seed yet means a touch too short for one to show. Appear, in CurrentSeed, clears the flag
  // that Pressed sets, so it has to run first.
  if (!currentSeed_) CurrentSeed().Pressed();
  currentSeed_->FallStart();
  currentSeed_ = nullptr;
  sinceSpawn_ = 0;
}

void CrossBreedSelectorBox::HideSeed() {
  if (currentSeed_) currentSeed_->HideStart();
  currentSeed_ = nullptr;
}

}  // namespace Greenvat
