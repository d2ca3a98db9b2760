/*
 * Runs a figure's "In" into its "Loop" and lets "In" and "Out" take over from each other halfway.
 * OnStart listens for stops on each animator of the multiplexer; when "In" comes to its end,
 * OnMeshAnimatorStop starts "Loop". The multiplexer switches the others off, so PlayAnimator only
 * has to choose the frame to start from.
 */
#include "framework/pictures/flipbooks/FigureAnimation.h"

using namespace engine;

namespace MirelMesh {

void FigureAnimation::Fields(FieldVisitor& f) {
  f("m_MeshAnimatorMultiplexer", m_MeshAnimatorMultiplexer);
  f.Operation("PlayIn", this, &FigureAnimation::Play);
}

Ref<MeshAnimator> FigureAnimation::GetAnimator(const char* name) {
  if (!m_MeshAnimatorMultiplexer) m_MeshAnimatorMultiplexer = GetBelow<MeshAnimatorMultiplexer>();
  return m_MeshAnimatorMultiplexer ? m_MeshAnimatorMultiplexer->GetAnimator(name) : nullptr;
}

void FigureAnimation::OnStart() {
  Ref<MeshAnimator> in = GetAnimator("In"), out = GetAnimator("Out");
  if (!m_MeshAnimatorMultiplexer) return;
  for (const Ref<MeshAnimator>& animator : m_MeshAnimatorMultiplexer->Animators())
    animator->Owner().GetOrAdd<MeshAnimatorObserver>()->StopDelegate.Add(
        this, &FigureAnimation::OnMeshAnimatorStop);
  m_OutIsReversedIn =
      in && out && in->Animation() == out->Animation() && out->Direction == MeshAnimatorDirection::Reverse;
}

void FigureAnimation::PlayAnimator(const Ref<MeshAnimator>& animator) {
  if (!animator || animator->IsPlaying) return;
  Ref<MeshAnimator> current = m_MeshAnimatorMultiplexer->Animator(), in = GetAnimator("In"),
                    out = GetAnimator("Out");
  const bool isTurn = (current == in && animator == out) || (current == out && animator == in);
  // With "Out" as a reversed "In", turning round at frame 12 starts the other at 12; otherwise it
  // starts at 0.
  const bool goesOn = m_OutIsReversedIn && isTurn && current && current->IsPlaying;
  m_MeshAnimatorMultiplexer->Play(animator, goesOn ? current->CurrentIndex() : 0);
}

void FigureAnimation::OnMeshAnimatorStop(MeshAnimator& animator) {
  // An "In" cut short by another animator stops with IsComplete false and brings no "Loop".
  if (animator.IsComplete && GetAnimator("In") == &animator) PlayAnimator(GetAnimator("Loop"));
}

}  // namespace MirelMesh
