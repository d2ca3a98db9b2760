/*
 * Follows a flip-book through its observer calls. The start of a run picks the list of sounds, and
 * each jump while it plays starts what that list holds for the current index, with its own loop,
 * pitch and volume. The stop silences them only when the field asks for it.
 */
#include "app/menu/effects/MeshAudioAnimator.h"

#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using namespace MirelAudio;
using MirelMesh::MeshAnimator;

namespace VornaletBundle {

void MeshAudioAnimator::Fields(FieldVisitor& f) {
  f("m_AudioAnimations", m_AudioAnimations);
  f("m_StopAudioWithAnimation", m_StopAudioWithAnimation);
}

void MeshAudioAnimator::OnMeshAnimatorPlay(MeshAnimator& animator) {
  m_Animation = nullptr;
  if (!m_AudioAnimations.empty()) {
    // Made at the first run that has lists and then kept, so later runs go on in its sequence. Its
    // length stays that of this moment.
    if (!m_RandomIndex) m_RandomIndex.emplace(static_cast<int>(m_AudioAnimations.size()));
    m_Animation = m_AudioAnimations.at(static_cast<size_t>(m_RandomIndex->Advance()));
  }
  OnMeshAnimatorJump(animator);  // the frame that it starts with sounds, too
}

void MeshAudioAnimator::OnMeshAnimatorJump(MeshAnimator& animator) {
  if (!animator.IsPlaying || !m_Animation) return;
  Ref<AudioManager> manager = AudioManager::Instance();
  if (!manager) return;
  for (const AudioAnimationElement& element : m_Animation->ElementsAt(animator.CurrentIndex())) {
    Ref<AudioPlayer> player = manager->Play(element.AudioClip, &Owner());
    if (!player) continue;
    player->Source().SetLoop(element.IsLoop);
    player->Source().SetPitch(element.Pitch);
    player->SetVolume(element.Volume);
  }
}

void MeshAudioAnimator::OnMeshAnimatorStop(MeshAnimator&) {
  if (!m_StopAudioWithAnimation) return;
  // Reaches the players below the object, also one that wasn't started here.
  for (const Ref<AudioPlayer>& player : GetAllBelow<AudioPlayer>()) player->Source().Stop();
}

}  // namespace VornaletBundle
