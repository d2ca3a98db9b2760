#pragma once
// Small ones that react to the car: some run away from it, some come along, some only look.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/creatures/Agent.h"
#include "modules/Drivlo/world/Triggers.h"

namespace engine {
class Animation;
class AudioClip;
}  // namespace engine

namespace Drivlo {

// What both of them share: where the car is, their legs, their clips.
class QVCritter : public QVTriggeredObjectBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  virtual void Think(const engine::Vector3& target) = 0;
  void Move(bool moves);  // shows it, and is heard when it begins
  engine::Ref<Agent> m_Agent;
  float defaultAgentSpeed = 0, minimumDistance = 10, ignoreDistance = 100;

 private:
  void Update();
  std::string m_Cry;
  std::vector<engine::Ref<engine::Animation>> birds_;
  bool moves_ = false;
};

// Keeps away, in more of a hurry the nearer the car is.
class QVAvoider final : public QVCritter {
  void Think(const engine::Vector3& target) override;
};

// Comes to the car and walks with it. When the car is far it goes home.
class QVStalker final : public QVCritter {
 public:
  QVStalker() { ignoreDistance = 30; }
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void Think(const engine::Vector3& target) override;
  float slowdownDistance = 100;
  engine::Vector3 homePosition;
};

// What the feet of a figure call. Those whose gait is heard as a loop have no sound of their own here.
class Feet final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Step();

 private:
  engine::Ref<engine::AudioClip> m_Sound;
};

// Turns to the car, wherever it is.
class QVLookAtScript final : public engine::Component {
 public:
  void OnFrame() override;
};

// Stands as a car needs it that comes near, so that it is always met from the front.
class QVLookAtRamp final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_MinDistance", MinDistance), f("m_MaxDistance", MaxDistance);
  }
  void OnFrame() override;

 private:
  float MinDistance = 15, MaxDistance = 75;
};

}  // namespace Drivlo
