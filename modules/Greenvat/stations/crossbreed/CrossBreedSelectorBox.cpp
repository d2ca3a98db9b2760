#include "modules/Greenvat/stations/crossbreed/CrossBreedSelectorBox.h"

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/shell/SceneController.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelector.h"

using namespace engine;

namespace Greenvat {

static constexpr float kPoseSize = 0.37f, kPause = 0.5f;  // between two seeds

void CrossBreedSelectorBox::Fields(FieldVisitor& f) {
  f("hanging", hanging), f("sticker", sticker), f("poseHolder", poseHolder),
      f("seedSpawnPosition", seedSpawnPosition), f("onTouchScaleCurve", onTouchScaleCurve);
}

void CrossBreedSelectorBox::Setup(CrossBreedSelector& selector) {
  _selector = &selector;
  _jiggleBone = std::make_unique<JiggleBone>(hanging);
  _jiggleBone->boneAxis = {0, -1, 0};
  _jiggleBone->bMass *= Random::Range(0.8f, 1.5f);
  _jiggleBone->axisStiffness *= Random::Range(0.8f, 1.2f);
}

static bool IsWhite(const Color& color) { return (color.r + color.g + color.b) * 255 > 750; }

// The one that others become this species by.
static SeedType SeedOf(int32_t type) {
  for (const PlantBlueprint& species : Game().Plants().Plants())
    for (const EvolutionInfo& evolution : species.evolutions)
      if (evolution.evolvesTo == type) return evolution.seed;
  return SeedType::A;
}

void CrossBreedSelectorBox::SetPlant(const PlantBlueprint& blueprint) {
  _curPlantId = blueprint.type;
  _seedTypeId = SeedOf(blueprint.type);
  _currentPose = nullptr;
  _currentPose =
      std::make_unique<ChartPlant>(Game().Plants(), PlantSaveData(blueprint), Vector2(), *poseHolder);
  _currentPose->SetScale(kPoseSize);
  const ColorSet& colors = Game().Plants().ColorsOf(blueprint.GetColorSetIndex());
  PropertyBlock block;
  block.SetColor("_Color", !IsWhite(colors.head)   ? colors.head
                           : !IsWhite(colors.body) ? colors.body
                                                   : colors.leaf);
  sticker->Get<MeshRenderer>()->SetPropertyBlock(block);
}

void CrossBreedSelectorBox::Loop() {
  Owner().SetLocalRotation({});
  _prevPos = Owner().Position();
  _jiggleBone->Restart();
}

void CrossBreedSelectorBox::Tick(float seconds) {
  sinceTouch_ += seconds;
  sinceSpawn_ += seconds;
  if (_hasTouch || sinceTouch_ <= onTouchScaleCurve.Duration())
    Owner().SetLocalScale(onTouchScaleCurve.EvaluateXYX(sinceTouch_));
  else
    Owner().SetLocalScale(Lerp(Owner().LocalScale(), Vector3(1, 1, 1), Clamp01(seconds * 8)));
  if (seconds > 0) velocity = (Owner().Position() - _prevPos) * (1 / seconds);
  _prevPos = Owner().Position();
  _jiggleBone->Tick(seconds);
}

// --- The finger and the seed

void CrossBreedSelectorBox::OnTouchStart() {
  Sounds().PlayEffect("breedGrabBag", Owner().Position());
  sinceTouch_ = 0;
  _hasTouch = true;
}

void CrossBreedSelectorBox::OnTouchEnd(bool pullDownBag) {
  _hasTouch = _playedAppearSound = false;
  if (pullDownBag && sinceSpawn_ > kPause && _selector->Rope().IsStationary())
    ReleaseSeed();
  else
    HideSeed();
}

CrossBreedSeed& CrossBreedSelectorBox::CurrentSeed() {
  if (!_currentSeed) {
    _currentSeed = &_selector->GetSeed();
    _currentSeed->Appear(*seedSpawnPosition, _curPlantId, _seedTypeId);
  }
  return *_currentSeed;
}

void CrossBreedSelectorBox::SeedAppear(float weight) {
  CurrentSeed().SetWeight(weight);
  if (weight > -0.1f && !std::exchange(_playedAppearSound, true))
    Sounds().PlayEffect("breedOpenBag", Owner().Position());
}

void CrossBreedSelectorBox::ReleaseSeed() {
  if (!_currentSeed) CurrentSeed().Pressed();
  _currentSeed->FallStart();
  _currentSeed = nullptr;
  sinceSpawn_ = 0;
}

void CrossBreedSelectorBox::HideSeed() {
  if (_currentSeed) _currentSeed->HideStart();
  _currentSeed = nullptr;
}

}  // namespace Greenvat
