#pragma once
// A creature that reacts to the car. It thinks a few times a second, and moves only by constant forces: one
// that is hit flies off, and comes back by itself. While the world is built it rests, and a finger finds it
// by one box.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/creatures/ConstantForce.h"
#include "modules/Drivlo/world/Triggers.h"

namespace Drivlo {

using Clips = std::vector<engine::Ref<engine::AudioClip>>;

class QVLivingObject : public QVTriggeredObjectBehaviour {
 public:
  void OnCreate() override;

  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;
  virtual bool IsActive() const { return true; }  // does anything but rest

 protected:
  // One of them, by chance. Says for how many seconds it is heard.
  float Voice(const Clips& clips);
  float Voice(const engine::Ref<engine::AudioClip>& clip);
  // The source that plays this clip all the time. Without one: the first that plays any.
  engine::Ref<engine::AudioSource> LoopOf(const engine::Ref<engine::AudioClip>& clip = {}) const;

  // Its figure makes its clips, after this component was created.
  engine::Animation& Moves();
  engine::AnimationState& State(const std::string& clip);
  // From its beginning; says how long it takes.
  float CrossFade(const std::string& clip);

  // The car, while it is in the world.
  static engine::Ref<engine::SceneObject> Car();
  // Degrees from its nose to a place, below 0 to its left.
  float TurnTo(const engine::Vector3& place) const;
  // How fast it is for its clips and loops, from 0 to 1.
  float Pace() const { return std::min(m_Body->Velocity().SqrLength() / 250, 1.0f); }

  engine::Ref<engine::Rigidbody3D> m_Body;
  engine::Ref<ConstantForce> m_Force;
  bool bActive = true;

 private:
  void TakeEditorBox();

  engine::Ref<engine::Animation> m_Animation;
  engine::Ref<engine::AudioSource> m_VoiceAudio;
  engine::Ref<engine::BoxCollider3D> EditorBoxCollider;
  engine::Vector3 EBC_center, EBC_size;
};

}  // namespace Drivlo
