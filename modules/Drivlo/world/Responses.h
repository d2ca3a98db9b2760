#pragma once
// How things answer when something comes near, and when it leaves.
#include <string>

#include "modules/Drivlo/world/Triggers.h"

namespace engine {
class AnimationClip;
class AudioClip;
class Material;
}  // namespace engine

namespace Drivlo {

class QVAnimationController final : public QVTriggeredObjectBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void doActivate(bool) override { Blend(activateAnimationName_); }
  void doDeactivate(bool) override { Blend(deactivateAnimationName_); }

 private:
  std::string Add(const engine::Ref<engine::AnimationClip>& clip);
  void Blend(const std::string& clip);
  engine::Ref<engine::AnimationClip> ActivateAnimation, DeactivateAnimation;
  std::string activateAnimationName_, deactivateAnimationName_;
};

// Its material goes to one colour and back.
class QVColorController final : public QVTriggeredObjectBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void doActivate(bool) override { Begin(true); }
  void doDeactivate(bool) override { Begin(false); }

 private:
  void Begin(bool activating);
  engine::Color activeColor{0, 1, 0}, inactiveColor{1, 0, 0}, currentColor_;
  float activateTime = 0.2f, deactivateTime = 1;
  bool isActivating_ = false, isDeactivating_ = false;
  double lerpStartTime_ = 0;
};

class QVParticleController final : public QVTriggeredObjectBehaviour {
 public:
  void doActivate(bool) override;
  void doDeactivate(bool) override;
};

class QVSoundController final : public QVTriggeredObjectBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void doActivate(bool) override;

 private:
  std::vector<engine::Ref<engine::AudioClip>> randomSounds;
};

// Tells everybody that somebody has come to its object, and that nobody is there any more.
class QVProximityAnnouncer final : public QVTriggeredObjectBehaviour {
 public:
  void doActivate(bool) override;
  void doDeactivate(bool) override;
};

// A tile that sounds, dips and lights up under whoever stands on it.
class QVToneEmitter final : public QVTriggeredObjectBehaviour, public engine::ITrigger3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnTriggerEnter(engine::Collider3D& other) override;
  void OnTriggerExit(engine::Collider3D& other) override;

 private:
  engine::Material& Tile() const;
  std::vector<engine::Ref<engine::AudioClip>> sounds;
  engine::Color litColor{250 / 255.f, 1, 86 / 255.f}, unlitColor{214 / 255.f, 217 / 255.f, 105 / 255.f};
  bool isShutingDown_ = false;
  double shutDownTime_ = 0;
  int numColliders_ = 0;
};

// Comes out for a while and goes in again, all by itself.
class QVTimedAnimation final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  std::string activateAnimationName, deactivateAnimationName;
  float activeTime = 2, inactiveTime = 1, waited_ = 0;
  bool isActive_ = false;
};

}  // namespace Drivlo
