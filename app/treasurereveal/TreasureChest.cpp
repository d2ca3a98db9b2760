/*
 * Turns the events of the chest's clips into sounds, a flag for movement and steps of the reveal.
 * Fields registers the operations by name, and the clips call them from there. Two of the events
 * push the reveal on to exploding and zooming, so the clip sets the pace of that part. Triggers go
 * the other way, from the stages to the animators of chest and shadow.
 */
#include "app/treasurereveal/TreasureChest.h"

#include "app/treasurereveal/TreasureRevealController.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"

using namespace engine;

namespace VornaletBundle::TreasureReveal {

void TreasureChest::Fields(FieldVisitor& f) {
  f("m_TreasureRevealController", m_TreasureRevealController), f("m_MeshAnimator", m_MeshAnimator);
  f("m_ChestDropOneAudioSource", m_ChestDropOneAudioSource),
      f("m_ChestDropTwoAudioSource", m_ChestDropTwoAudioSource);
  f("m_ChestDropThreeAudioSource", m_ChestDropThreeAudioSource);
  f("m_ChestDropFourAudioSource", m_ChestDropFourAudioSource);
  f("m_ChestLiftShakeOneAudioSource", m_ChestLiftShakeOneAudioSource);
  f("m_ChestLiftShakeTwoAudioSource", m_ChestLiftShakeTwoAudioSource);
  f("m_ChestLiftShakeThreeAudioSource", m_ChestLiftShakeThreeAudioSource);
  // Clips refer to these strings, so a changed name has to be changed in the clips as well.
  f.Operation("ChestIsMoving", this, &TreasureChest::ChestIsMoving);
  f.Operation("ChestIsResting", this, &TreasureChest::ChestIsResting);
  f.Operation("ChestLockBreakingVFX", this, &TreasureChest::ChestLockBreakingVFX);
  f.Operation("ChestIsExploding", this, &TreasureChest::ChestIsExploding);
  f.Operation("ChestIsZooming", this, &TreasureChest::ChestIsZooming);
  f.Operation("PlayChestDropOneAudio", this, &TreasureChest::PlayChestDropOneAudio);
  f.Operation("PlayChestDropTwoAudio", this, &TreasureChest::PlayChestDropTwoAudio);
  f.Operation("PlayChestDropThreeAudio", this, &TreasureChest::PlayChestDropThreeAudio);
  f.Operation("PlayChestDropFourAudio", this, &TreasureChest::PlayChestDropFourAudio);
  f.Operation("PlayChestLiftShakeOneAudio", this, &TreasureChest::PlayChestLiftShakeOneAudio);
  f.Operation("PlayChestLiftShakeTwoAudio", this, &TreasureChest::PlayChestLiftShakeTwoAudio);
  f.Operation("PlayChestLiftShakeThreeAudio", this, &TreasureChest::PlayChestLiftShakeThreeAudio);
}

void TreasureChest::Play(const Ref<AudioSource>& source) { PlaySound(*this, source); }

void TreasureChest::ChestLockBreakingVFX() {
  // No state is set here; the reveal is moved on by the clip's later call to ChestIsExploding.
  m_TreasureRevealController->OnLockBreaking();
  m_MeshAnimator->Play();
}
void TreasureChest::ChestIsExploding() { m_TreasureRevealController->SetState(RevealState::ChestExploding); }
// Entering the zoom ends the explosion stage, and its pieces are no longer moved from then on. The
// clip should therefore call this only when they have landed.
void TreasureChest::ChestIsZooming() { m_TreasureRevealController->SetState(RevealState::ChestZooming); }

void TreasureAnimator::Fields(FieldVisitor& f) {
  f("m_ChestAnimator", m_ChestAnimator), f("m_ChestShadowAnimator", m_ChestShadowAnimator);
}

// Both animators get the same name, so each needs a trigger called that. Sending it to one alone
// would part the shadow from the chest.
void TreasureAnimator::SetTrigger(const std::string& animationName) {
  m_ChestAnimator->SetTrigger(animationName);
  m_ChestShadowAnimator->SetTrigger(animationName);
}

}  // namespace VornaletBundle::TreasureReveal
