#pragma once
// A plant that lives in a room: its figure, how it moves, what it says, what it thinks of things, and who
// leads it.
#include <memory>
#include <optional>

#include "modules/Greenvat/character/CharacterEventReceiver.h"
#include "modules/Greenvat/character/CharacterMovement.h"
#include "modules/Greenvat/character/CharacterNurtureEffects.h"
#include "modules/Greenvat/character/CharacterReactor.h"
#include "modules/Greenvat/character/LabStateSoundController.h"
#include "modules/Greenvat/figure/CharacterFigure.h"
#include "modules/Greenvat/touch/PanState.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

class CharacterSceneController;

class CharacterPlant : public UpdateManagedBehaviour, public ITickable, public ILateTickable {
 public:
  using Vector3 = engine::Vector3;
  // For the plant with this record; seedlings belong to a parent.
  static engine::Ref<CharacterPlant> Make(const PlantSaveData& plant, const Vector3& at,
                                          CharacterPlant* parent = nullptr);
  CharacterPlant();
  ~CharacterPlant() override;
  void OnDestroy() override;
  void Tick() override;
  void LateTick() override;

  const PlantSaveData& Data() const { return *saveData_; }
  const PlantBlueprint& Species() const { return *blueprint_; }
  const CharacterAnimationCurvesBlueprint& Curves() const { return *curves_; }
  bool IsSeedling() const { return parentPlant != nullptr; }
  bool IsMainPlant() const;
  bool HasTouch() const { return movement_.Locomotion().HasTouch(); }
  bool IsWet() const { return nurtureEffects_->HasNurtureEffect(NurtureEffectType::Wet); }
  int GetPersonality() const;
  void OnCollision(engine::SceneObject& other, const Vector3& relativeVelocity);  // somebody has run into it
  float NormalizedWeight() const { return engine::Clamp01((weight - 1) / 3); }

  CharacterMovement& Movement() { return movement_; }
  const CharacterMovement& Movement() const { return movement_; }
  CharacterReactor& Reactor() { return *reactor_; }
  CharacterVoice& Voice() { return *voice_; }
  CharacterAnimator& Animator() { return animator_; }
  CharacterLookAt& LookAt() { return lookAt_; }
  CharacterEventReceiver& Events() { return *events_; }
  LabStateSoundController& StateSounds() { return sounds_; }
  CharacterNurtureEffects& NurtureEffects() { return *nurtureEffects_; }
  CharacterFigure& Figure() const { return *figure_; }
  CollisionManager& Room() const;

  // --- Where it is
  float Scale() const;
  float Height() const { return figure_->Height() * Scale(); }
  Vector3 Extents() const;  // half of its size
  engine::Bounds GetBounds() const;
  Vector3 GetCenterPosition() const { return GetBounds().center; }
  Vector3 MouthPosition() const { return figure_->Mouth(); }
  void Place(const Vector3& place);
  void KeepAboveFloor() const;                 // moss, whose body may sink
  void Stretch(const engine::Vector2& scale);  // across and up, while it grows
  // Before the chart it stands still, says its name to every touch, and shifts its feet.
  void StandByChart();

  // --- Who leads it
  void SetCharacterSceneController(std::unique_ptr<CharacterSceneController> controller);
  template <class T>
  T* GetCharacterSceneController() const {
    return dynamic_cast<T*>(characterSceneController_.get());
  }

  // --- What happens to it
  void OnTouchStart();
  void OnTouchUpdate(const PanState& panState);
  void OnTouchEnd(const PanState* panState);
  void OnObjectImpact(int airImpactsCount);  // a toy has hit it
  void OnJumpStart() {}
  void OnJumpEnd() { nurtureEffects_->OnJumpEnd(); }
  void OnFlyStart() const { figure_->AttachmentPoints().AnimateHappyReaction(); }
  void OnFlyEnd() const { figure_->AttachmentPoints().AnimateHappyReaction(); }
  void OnHeadingChange() const {
    if (!animator_.IsPlaying()) figure_->AttachmentPoints().AnimateHappyReaction();
  }
  void Push(const Vector3& force) { figure_->Body().ApplyPushForce(force); }
  void Shake(const Vector3& velocity);  // of the camera, by who is heavy
  void SmashCeiling();
  void Idle();
  void StopIdling();

  float size = 2.7f;                // of its figure
  float bodyScale = 1, growth = 1;  // swollen; 0 to 1 while it appears
  float leapHeight = 0;             // above where it stands, while somebody makes it leap
  float weight = 1, wetnessWeightModifier = 0, surfaceWeightModifier = 0;
  Tint tint;
  std::optional<float> leansTo;  // degrees, to what it basks in
  bool gapes = false, isHidden = false, isOutside = false;
  static inline Toolkit::PerVisit<bool> sayHelloOnSceneLoad{false};  // who comes from the title is greeted
  CharacterPlant* parentPlant = nullptr;
  engine::Delegate<void(const Vector3&, CharacterPlant&)> OnStep;
  engine::Delegate<void(const Vector3&)> onWetPlace;  // where something may grow
  engine::Delegate<void()> onCeilingSmashed;

 private:
  void SetUp(const PlantSaveData& plant, const Vector3& at);
  void SetupCollider();
  void WeighBred();
  void MoveFigure(float seconds);
  CharacterMotion MotionNow(float seconds);
  CharacterFigure::Stance StanceNow() const;
  void SaveAccessoriesInfo() const;
  void OnFootstep();
  void PlayFootStepSound(const Vector3& foot);
  void TurnHead(float seconds);

  std::unique_ptr<PlantSaveData> saveData_;
  const PlantBlueprint* blueprint_ = nullptr;
  engine::Ref<CharacterAnimationCurvesBlueprint> curves_;
  std::unique_ptr<CharacterFigure> figure_;
  CharacterMovement movement_{*this};
  CharacterAnimator animator_;
  CharacterLookAt lookAt_;
  engine::Ref<CharacterEventReceiver> events_;
  std::unique_ptr<CharacterVoice> voice_;
  std::unique_ptr<CharacterReactor> reactor_;
  LabStateSoundController sounds_{*this};
  std::unique_ptr<CharacterNurtureEffects> nurtureEffects_;
  std::unique_ptr<CharacterSceneController> characterSceneController_;
  Toolkit::OwnShadow shadow_;
  CharacterMotion motion_;
  Vector3 localBounds_{0.25f, 1, 0.15f};  // half of its size, at a scale of 1
  float lastTouchTime_ = -100, nextIdleCallTime_ = 0, lastFootstepTime_ = -100, now_ = 0;
  Toolkit::Spring squash_;
  float stretch_ = 0, leapTime_ = 0, sinceMoving_ = 666;
  bool leaps_ = false;  // by itself, in a clip
  bool standsByChart_ = false;
};

}  // namespace Greenvat
