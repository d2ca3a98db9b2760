#pragma once
// How things answer when the car comes near, and when it leaves.
#include <string>

#include "modules/Drivlo/world/Zones.h"

namespace engine {
class AnimationClip;
}

namespace Drivlo {

class QVAnimationController final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Activate", activateAnimationName), f("m_Deactivate", deactivateAnimationName);
  }

 private:
  void doActivate() override { Blend(activateAnimationName); }
  void doDeactivate() override { Blend(deactivateAnimationName); }
  void Blend(const std::string& clip);
  std::string activateAnimationName, deactivateAnimationName;
};

class QVColorController final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Show(); }
  void OnFrame() override;

 private:
  void doActivate() override { isActivating = true; }
  void doDeactivate() override { isActivating = false; }
  void Show();
  engine::Color activeColor{0, 1, 0}, inactiveColor{1, 0, 0};
  float activateTime = 0.2f, deactivateTime = 1, lit_ = 0;
  bool isActivating = false;
};

class QVParticleController final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Particles", m_Particles); }

 private:
  void doActivate() override;
  void doDeactivate() override;
  engine::Ref<engine::SceneObject> m_Particles;
};

class QVSoundController final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_RandomSounds", randomSounds); }

 private:
  void doActivate() override;
  std::vector<std::string> randomSounds;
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
  bool isActive = false;
};

}  // namespace Drivlo
