#pragma once
// Two plants in two bottles. A lever sends both down into the machine, and the view follows them to a garden,
// where a new one walks out, or a seed with a species that only these two lead to.
#include "modules/Greenvat/stations/WorkStationController.h"
#include "modules/Greenvat/stations/crossbreed/BottleFitter.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedMachine.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelector.h"

namespace Greenvat {

class CrossBreedController : public WorkStationController, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  enum class State { Idle, SwitchingTargetOut, SwitchingTargetIn, CameraPan, Revealing };
  static constexpr float SWITCH_OUT_Y_POSITION = -3, CAMERA_PAN_TARGET_Y_REVEAL = -28,
                         SWITCH_CHAR_TIME = 0.4f, CAMERA_PAN_TIME = 10;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  static CrossBreedController& Station();

  void SetCrossBreedPlant(int32_t type);
  void ChangeCrossBreedPlant(int32_t type);  // a seed has got into its bottle
  void ToggleCrossBreedPlant();              // the next species
  void CrossBreedLeverPulled() { pendingCrossBreed_ = true; }
  void CheckEvolution();
  bool IsSelectingPlant() const { return curState_ != State::CameraPan && curState_ != State::Revealing; }
  CharacterPlant* CrossBreedPlant() const { return crossBreedPlant.Get(); }

 private:
  void Enter(State state);
  void Chat();
  void SwitchOut();
  void SwitchIn();
  void PerformCrossBreed();
  void Pan(float seconds);
  void SinkPlant(CharacterPlant& plant, const engine::SceneObject& place, float since, float spin) const;
  void RevealResult();
  void WalkOut(const PlantSaveData& plant);
  void Reveal();
  void OnRevealWalkComplete() { currentPlant->Movement().SetLocomotion(std::make_unique<TouchLocomotion>()); }
  engine::Ref<CharacterPlant> Bottled(const PlantSaveData& plant, const engine::SceneObject& place,
                                      const CrossBreedContainer& bottle) const;

  engine::Ref<CrossBreedMachine> machineHandler;
  engine::Ref<CrossBreedContainer> currentBottle, crossBreedBottle;
  std::vector<BottleFit> bottleFits;
  void PlaySong();
  void HintAtWayBack(float seconds);
  engine::Ref<engine::AudioSource> song;  // for who is new
  engine::Ref<engine::SceneObject> crossBreedCharacterAttachPoint, cameraWalkingTarget;
  engine::Ref<Toolkit::RudizazevaSpline> revealWalkingSpline;
  engine::Curve plantScaleUpCurve_{"0:0 0.6:1.15 0.8:0.95 1:1"},
      plantScaleDownCurveX_{"0:1 0.3:1.25 0.6:0.5 1:0"}, plantScaleDownCurveY_{"0:1 0.3:0.7 0.6:1.5 1:0"},
      spinSpeedCurve_{"0:0 0.8:700 1.6:1400 3:1400"},
      plantMoveIn_ = engine::Curve::Ease(0, 1), plantMoveOut_ = engine::Curve::Ease(0, 1),
      CameraPanCurve{"0:0 0.1:0.03 0.56:0.97 0.7:1"};  // at the door when it opens
  float cameraPanTime = CAMERA_PAN_TIME, characterRevealDelay = 1.2f, revealDelay = 0.4f,
        revealWalkTime = 1.8f, cameraZoomOutTime = 2, bottledSize = 2.5f;

  engine::Ref<CharacterPlant> crossBreedPlant;
  State curState_ = State::Idle;
  float stateTimer_ = 0, nextPlantReaction_ = 4, nextHintTime_ = 0;
  int hints_ = 0;
  int32_t targetType_ = 0, resultId_ = 0;
  Vector3 cameraFrom_;
  bool pendingCrossBreed_ = false, shouldEvolveByCrossBreed_ = false;
};

}  // namespace Greenvat
