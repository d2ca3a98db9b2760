/*
 * Plays the banner's flip-books through a multiplexer, one handing over to the next. OnStart
 * listens for the stop of each animator, and when "In" has run to its end, "Loop" follows by
 * itself. Requests go through PlayAnimator, which picks the frame to start from.
 */
#include "app/menu/effects/BannerAnimation.h"

using namespace engine;
using MirelMesh::MeshAnimator;

namespace VornaletBundle {

void BannerAnimation::Fields(FieldVisitor& f) {
  f("m_meshAnimatorMultiplexer", m_meshAnimatorMultiplexer);
  f.Operation("Play", this, &BannerAnimation::Play);
}

Ref<MirelMesh::MeshAnimatorMultiplexer> BannerAnimation::MeshAnimatorMultiplexer() {
  if (!m_meshAnimatorMultiplexer) m_meshAnimatorMultiplexer = GetBelow<MirelMesh::MeshAnimatorMultiplexer>();
  return m_meshAnimatorMultiplexer;
}

void BannerAnimation::OnStart() {
  if (!MeshAnimatorMultiplexer()) return;
  for (const Ref<MeshAnimator>& animator : m_meshAnimatorMultiplexer->Animators())
    animator->Owner().Add<MirelMesh::MeshAnimatorObserver>()->StopDelegate.Add(
        this, &BannerAnimation::OnMeshAnimatorStop);
  Ref<MeshAnimator> in = m_meshAnimatorMultiplexer->GetAnimator("In"),
                    out = m_meshAnimatorMultiplexer->GetAnimator("Out");
  // True only if both show the same animation and "Out" runs it backwards; only then does a frame
  // number of one fit the other.
  m_OutIsReversedIn = in && out && in->Animation() == out->Animation() &&
                      out->Direction == MirelMesh::MeshAnimatorDirection::Reverse;
}

void BannerAnimation::Play() {
  if (MeshAnimatorMultiplexer()) PlayAnimator(m_meshAnimatorMultiplexer->GetAnimator("In"));
}

// Turning round on its way in or out, the banner goes on from the same picture.
void BannerAnimation::PlayAnimator(const Ref<MeshAnimator>& animator) {
  // Asking for the animator that is already playing doesn't restart it.
  if (!MeshAnimatorMultiplexer() || !animator || animator->IsPlaying) return;
  Ref<MeshAnimator> active = m_meshAnimatorMultiplexer->Animator();
  int frame = 0;
  if (m_OutIsReversedIn && active && active->IsPlaying) {
    std::string from = m_meshAnimatorMultiplexer->GetKey(active.Get()),
                to = m_meshAnimatorMultiplexer->GetKey(animator.Get());
    // If "In" is at frame 7 when "Out" is asked for, "Out" starts at 7. Other changes start at 0.
    if ((from == "In" && to == "Out") || (from == "Out" && to == "In")) frame = active->CurrentIndex();
  }
  m_meshAnimatorMultiplexer->Play(animator, frame);
}

void BannerAnimation::OnMeshAnimatorStop(MeshAnimator& animator) {
  // IsComplete tells a finished "In" from one that was cut short, say by "Out", which must not
  // lead to "Loop".
  if (animator.IsComplete && m_meshAnimatorMultiplexer->GetKey(&animator) == "In")
    PlayAnimator(m_meshAnimatorMultiplexer->GetAnimator("Loop"));
}

}  // namespace VornaletBundle
