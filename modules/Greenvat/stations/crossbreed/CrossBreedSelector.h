#pragma once
// Bags with seeds hang on a rope, one for each species that the child has had. They are drawn down or tapped
// for a seed; drawn aside, the row moves on, and has no end.
#include <memory>

#include "engine/animation/Curve.h"
#include "engine/render/LineRenderer.h"
#include "modules/Greenvat/chart/ChartPlant.h"
#include "modules/Greenvat/loop/UpdateManager.h"
#include "modules/Greenvat/sound/SceneAudioHub.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

// One bag, and the point of the rope that it hangs from.
class CrossBreedSelectorBox : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void SetPlant(const PlantBlueprint& species);
  void Swing(float seconds, const Vector2& home, const Vector2& pull);
  void Squash() { sinceTouch_ = 0; }
  engine::SceneObject& SeedSpawnPosition() const { return *seedSpawnPosition; }
  const PlantBlueprint& Species() const { return *species_; }
  const engine::Color& BorderColor() const { return borderColor_; }

  Vector2 offset, velocity;  // from its place
  bool isHeld = false;
  float sinceRelease = 100;

 private:
  engine::Ref<engine::SceneObject> sticker, poseHolder, seedSpawnPosition;
  engine::Curve onTouchScaleCurve{"0:0 0.1:0.14 0.22:-0.08 0.34:0"};
  const PlantBlueprint* species_ = nullptr;
  std::unique_ptr<ChartPlant> _currentPose;
  engine::Color borderColor_;
  float turn_ = 0, sinceTouch_ = 100;
};

class CrossBreedSelector : public UpdateManagedBehaviour,
                           public ISetuppable,
                           public ITickable,
                           public ITouchReceiver {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  static constexpr int BOXES_COUNT = 5;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }

 private:
  float HomeOf(size_t box) const;
  CrossBreedSelectorBox* NearestBox(const Vector3& place) const;
  void PlayIntro(float seconds);
  void FollowFinger(float seconds);
  void PullBag(float seconds);
  void LetGo();
  void Glide(float seconds);
  void LoopBoxes();
  void MoveBoxes(float seconds);
  void MoveSeeds(float seconds);
  void ShowRope() const;
  void ReleaseSeed(CrossBreedSelectorBox& box);
  CrossBreedSeed& SeedOf(CrossBreedSelectorBox& box);
  bool IsStationary() const { return std::abs(rowSpeed_) < 0.1f; }
  bool IsEndless() const { return _selectorBoxes.size() >= 4; }

  engine::Ref<engine::SceneObject> selectorBoxPrefab, seedPrefab, seedTarget;
  engine::Ref<engine::LineRenderer> rope;
  std::vector<SeedRail> rails;
  engine::Curve introductionCurve{"0:1 0.7:-0.05 0.9:0.02 1.1:0"};
  float introDelay = 1, spacing_ = 5, hangs = 0.5f, releaseRopDeceleration = 9;

  std::vector<const PlantBlueprint*> _blueprints;
  std::vector<engine::Ref<CrossBreedSelectorBox>> _selectorBoxes;  // from the left
  std::vector<std::unique_ptr<CrossBreedSeed>> _seedPool;
  int first_ = 0;  // the species in the leftmost bag
  HeldTouch _panState;
  engine::Ref<CrossBreedSelectorBox> _pressedSeedBag;
  CrossBreedSeed* _currentSeed = nullptr;
  SceneAudioHub::Source _loopSource;
  float row_ = 0, rowSpeed_ = 0, introTime_ = 0;
  bool _doingIntro = true, _draggingRope = false, _playedAppearSound = false;
};

}  // namespace Greenvat
