/*
 * Declares the component that receives the clips' events and the one that sends triggers to the
 * animators. Between them the reveal's stages start a clip and learn how far it has come.
 */
#pragma once
// The chest: its clips tell here what happens in them.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Animator;
class AudioSource;
}  // namespace engine
namespace MirelMesh {
class MeshAnimator;
}

namespace VornaletBundle::TreasureReveal {

class TreasureRevealController;

class TreasureChest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // The chest counts as moving from the start, so a tap has no effect until a clip reports that it
  // rests.
  void OnStart() override { IsChestMoving = true; }
  // The waiting stage reads this in each frame and doesn't complete while it is true.
  bool IsChestMoving = false;

  void ChestIsMoving() { IsChestMoving = true; }
  void ChestIsResting() { IsChestMoving = false; }
  void ChestLockBreakingVFX();
  void ChestIsExploding();
  void ChestIsZooming();

 private:
  // These are private but can still be called by clips, because Fields registers them from inside
  // the class. An unset source plays nothing.
  void PlayChestDropOneAudio() { Play(m_ChestDropOneAudioSource); }
  void PlayChestDropTwoAudio() { Play(m_ChestDropTwoAudioSource); }
  void PlayChestDropThreeAudio() { Play(m_ChestDropThreeAudioSource); }
  void PlayChestDropFourAudio() { Play(m_ChestDropFourAudioSource); }
  void PlayChestLiftShakeOneAudio() { Play(m_ChestLiftShakeOneAudioSource); }
  void PlayChestLiftShakeTwoAudio() { Play(m_ChestLiftShakeTwoAudioSource); }
  void PlayChestLiftShakeThreeAudio() { Play(m_ChestLiftShakeThreeAudioSource); }
  void Play(const engine::Ref<engine::AudioSource>& source);

  // Must be set, since the clip's events use it without a check.
  engine::Ref<TreasureRevealController> m_TreasureRevealController;
  engine::Ref<MirelMesh::MeshAnimator> m_MeshAnimator;  // what flies about when the lock breaks
  engine::Ref<engine::AudioSource> m_ChestDropOneAudioSource, m_ChestDropTwoAudioSource,
      m_ChestDropThreeAudioSource, m_ChestDropFourAudioSource, m_ChestLiftShakeOneAudioSource,
      m_ChestLiftShakeTwoAudioSource, m_ChestLiftShakeThreeAudioSource;
};

// The chest and its shadow move together.
class TreasureAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Takes the name of a trigger that both animators know, such as "IsUnlocking" or "Idle".
  void SetTrigger(const std::string& animationName);

 private:
  engine::Ref<engine::Animator> m_ChestAnimator, m_ChestShadowAnimator;
};

}  // namespace VornaletBundle::TreasureReveal
