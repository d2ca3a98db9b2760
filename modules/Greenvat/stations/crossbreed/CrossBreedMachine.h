#pragma once
// What happens below the two bottles: two lumps run down their pipes, and call out on the way; a grinder
// turns, a wave dances on a screen, and a door opens.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/render/LineRenderer.h"
#include "modules/Greenvat/character/CharacterVoice.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedLever.h"
#include "toolkit/ropes/TubeRenderer.h"

namespace Greenvat {

class CrossBreedMachine : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override {}
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void StartAnimation(float charOneSize, float charTwoSize);  // once a visit
  void Reset() { lever->Reset(); }
  CrossBreedLever& Lever() const { return *lever; }
  Vector3 SeedSpawnPosition() const { return seedSpawnTransform->Position(); }

 private:
  struct PlantSoundAtPipeSpot {
    float splineTime = 0;  // 0 to 1 along the pipe
    std::vector<VoiceEffect> voiceEffects;
    void Fields(engine::FieldVisitor& f) { f("splineTime", splineTime), f("voiceEffects", voiceEffects); }
  };
  struct Pipe {
    engine::Ref<Toolkit::RudizazevaSpline> spline;
    engine::Ref<Toolkit::TubeRenderer> deformRenderer;
    engine::Curve splineAnimCurve{"0:0 1.5:1"}, shakeAnimCurve, shakeAnimSizeCurve;
    std::vector<PlantSoundAtPipeSpot> plantSoundSpots;  // in their order
    void Fields(engine::FieldVisitor& f);
    float size = 1;
    size_t nextSpot = 0;
  };
  void MoveBulge(Pipe& pipe, bool isPartner, float share);
  void ShowWave(float fast, float seconds);
  void OpenDoor(float before);

  engine::Ref<CrossBreedLever> lever;
  engine::Ref<engine::SceneObject> grinder, door, seedSpawnTransform;
  engine::Ref<engine::LineRenderer> oscilloscope;
  Pipe pipeA, pipeB;
  engine::Curve grinderSpeedCurve{"0:0 1:600 5:600 8:0"}, openingCurve{"0:0 0.5:-110 0.7:-90 0.9:-98"};
  float animationDelay = 2, animationTime = 5, doorOpenTime = 4;

  float animationTimer_ = 0, oscilloscopeTime_ = 0, time_ = 0;
  bool isAnimating_ = false;
};

}  // namespace Greenvat
