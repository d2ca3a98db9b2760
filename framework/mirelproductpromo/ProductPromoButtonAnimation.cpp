/*
 * Drives a button's flip-book through a multiplexer of named animators. OnStart hooks a stop
 * observer to each animator, and the stop of a completed "In" starts "Loop". All starts go through
 * PlayAnimator, which decides at which frame index the next one begins.
 */
#include "framework/mirelproductpromo/ProductPromoButtonAnimation.h"

using namespace engine;
using namespace MirelMesh;

namespace MirelProductPromo {

void ProductPromoButtonAnimation::Fields(FieldVisitor& f) {
  f("m_MeshAnimatorMultiplexer", m_MeshAnimatorMultiplexer);
  f("OutIsReversedIn", m_OutIsReversedIn);
  f.Operation("PlayIn", this, &ProductPromoButtonAnimation::Play);
}

void ProductPromoButtonAnimation::OnStart() {
  // A multiplexer set in content wins; otherwise the first one found below is taken. Without one,
  // GetAnimator gives null and PlayAnimator does nothing.
  if (!m_MeshAnimatorMultiplexer) m_MeshAnimatorMultiplexer = GetBelow<MeshAnimatorMultiplexer>();
  if (!m_MeshAnimatorMultiplexer) return;
  for (const Ref<MeshAnimator>& animator : m_MeshAnimatorMultiplexer->Animators())
    animator->Owner().GetOrAdd<MeshAnimatorObserver>()->StopDelegate.Add(
        this, &ProductPromoButtonAnimation::OnMeshAnimatorStop);
  CheckOutIsReversedIn();
}

Ref<MeshAnimator> ProductPromoButtonAnimation::GetAnimator(const char* name) const {
  return m_MeshAnimatorMultiplexer ? m_MeshAnimatorMultiplexer->GetAnimator(name) : nullptr;
}

void ProductPromoButtonAnimation::CheckOutIsReversedIn() {
  Ref<MeshAnimator> in = GetAnimator("In"), out = GetAnimator("Out");
  // Only ever switches the flag on, so a true that came from content stays even when the animators
  // don't match.
  if (in && out && in->Animation() == out->Animation() && out->Direction == MeshAnimatorDirection::Reverse)
    m_OutIsReversedIn = true;
}

void ProductPromoButtonAnimation::PlayAnimator(const Ref<MeshAnimator>& animator) {
  if (!m_MeshAnimatorMultiplexer || !animator || animator->IsPlaying) return;
  Ref<MeshAnimator> current = m_MeshAnimatorMultiplexer->Animator(), in = GetAnimator("In"),
                    out = GetAnimator("Out");
  const bool isTurn = (current == in && animator == out) || (current == out && animator == in);
  // A turn from "In" to "Out" or back, made while the first still plays, starts at its current
  // index: stopped at 7, the other begins at 7, not 0. The test of current matters, as two null
  // references also compare equal above.
  const bool goesOn = m_OutIsReversedIn && isTurn && current && current->IsPlaying;
  m_MeshAnimatorMultiplexer->Play(animator, goesOn ? current->CurrentIndex() : 0);
}

void ProductPromoButtonAnimation::OnMeshAnimatorStop(MeshAnimator& animator) {
  // An "In" that was interrupted has IsComplete false and must not start the loop.
  if (animator.IsComplete && GetAnimator("In") == &animator) PlayAnimator(GetAnimator("Loop"));
}

}  // namespace MirelProductPromo
