#pragma once
// Beside a flip-book's animator: plays sounds with its frames. Each run takes another one of its lists of
// sounds.
#include <optional>

#include "framework/base/values/RandomArrayIndex.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"
#include "framework/play/sounds/AudioAnimation.h"

namespace VornaletBundle {

class MeshAudioAnimator : public engine::Component, public MirelMesh::IMeshAnimatorObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnMeshAnimatorJump(MirelMesh::MeshAnimator& animator) override;
  void OnMeshAnimatorPlay(MirelMesh::MeshAnimator& animator) override;
  void OnMeshAnimatorStop(MirelMesh::MeshAnimator& animator) override;
  const engine::Ref<MirelAudio::AudioAnimation>& Animation() const { return m_Animation; }  // of this run

 private:
  std::vector<engine::Ref<MirelAudio::AudioAnimation>> m_AudioAnimations;
  bool m_StopAudioWithAnimation = false;
  engine::Ref<MirelAudio::AudioAnimation> m_Animation;
  std::optional<MirelUtils::RandomArrayIndex> m_RandomIndex;
};

}  // namespace VornaletBundle
