/*
 * Sees to it that of the animators below an object only the chosen one is active, and draws
 * animators at random from a pool. Generate collects those that have a key and match the layer
 * mask in two parallel lists, which the lookups read. Jump, Play and Stop go through Apply, which
 * switches the others off and stops them before it acts on the chosen one.
 */
#include "framework/pictures/flipbooks/MeshAnimatorMultiplexer.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/pictures/flipbooks/ChildKey.h"

using namespace engine;

namespace MirelMesh {

void MeshAnimatorMultiplexer::Fields(FieldVisitor& f) {
  f("m_Animator", m_Animator);
  f("m_LayerMask", m_LayerMask);
}

void MeshAnimatorMultiplexer::SetLayerMask(uint32_t mask) {
  if (mask != std::exchange(m_LayerMask, mask)) Invalidate();
}

// --- Who takes part

void MeshAnimatorMultiplexer::Generate() {
  m_Animators.clear();
  m_Keys.clear();
  // Inactive ones count, since Apply switches off all but one.
  for (const Ref<MeshAnimator>& animator : GetAllBelow<MeshAnimator>(Inactive::kInclude)) {
    std::string key = GenerateKey(animator.Get());
    // The key is empty for an animator on the multiplexer's own object, so that one takes no part.
    if (key.empty() || !LayerMaskExtensions::Contains(m_LayerMask, animator.Get())) continue;
    m_Animators.push_back(animator);
    m_Keys.push_back(key);
  }
  m_IsReady = true;
  Solo(Animator());
}

std::string MeshAnimatorMultiplexer::GenerateKey(const MeshAnimator* animator) const {
  return animator ? ChildKey(Owner(), animator->Owner(), '.') : std::string();
}

std::string MeshAnimatorMultiplexer::GetKey(const MeshAnimator* animator) {
  Check();
  for (size_t i = 0; animator && i < m_Animators.size(); ++i)
    if (m_Animators[i] == animator) return m_Keys[i];
  return {};
}

Ref<MeshAnimator> MeshAnimatorMultiplexer::GetAnimator(const std::string& key) {
  Check();
  auto found = std::find(m_Keys.begin(), m_Keys.end(), key);
  return found == m_Keys.end() ? Ref<MeshAnimator>()
                               : m_Animators[static_cast<size_t>(found - m_Keys.begin())];
}

Ref<MeshAnimator> MeshAnimatorMultiplexer::Animator() {
  // A choice that no longer takes part, after a new mask for instance, is forgotten here.
  if (m_Animator && !Contains(m_Animator.Get())) m_Animator = nullptr;
  return m_Animator;
}

// --- Showing one of them

void MeshAnimatorMultiplexer::Apply(Ref<MeshAnimator> animator, const Block& activate,
                                    const Block& deactivate) {
  // For a stranger or none, all are switched off and m_Animator ends up empty.
  if (!Contains(animator.Get())) animator = nullptr;
  // What a callback does may make the lists anew.
  std::vector<Ref<MeshAnimator>> animators = m_Animators;
  for (const Ref<MeshAnimator>& other : animators) {
    if (!other || other == animator) continue;
    other->Owner().SetActive(false);
    deactivate(*other);
  }
  if (animator) {
    // Active first, since StartStepping starts no routine on an inactive object.
    animator->Owner().SetActive(true);
    activate(*animator);
  }
  // Set last: a callback that asks Animator() meanwhile is still told the former one.
  m_Animator = animator;
}

static void Halt(MeshAnimator& animator) { animator.Stop(); }
void MeshAnimatorMultiplexer::Only(const Ref<MeshAnimator>& animator, const Block& activate) {
  Apply(animator, activate, Halt);
}

void MeshAnimatorMultiplexer::Jump(const Ref<MeshAnimator>& animator) {
  Only(animator, [](MeshAnimator& a) { a.Jump(); });
}
void MeshAnimatorMultiplexer::Jump(const Ref<MeshAnimator>& animator, int frame) {
  Only(animator, [frame](MeshAnimator& a) { a.Jump(frame); });
}
void MeshAnimatorMultiplexer::Play(const Ref<MeshAnimator>& animator) {
  Only(animator, [](MeshAnimator& a) { a.Play(); });
}
void MeshAnimatorMultiplexer::Play(const Ref<MeshAnimator>& animator, int frame) {
  Only(animator, [frame](MeshAnimator& a) { a.Play(frame); });
}
void MeshAnimatorMultiplexer::Stop(const Ref<MeshAnimator>& animator) { Only(animator, Halt); }
void MeshAnimatorMultiplexer::Stop(const Ref<MeshAnimator>& animator, int frame) {
  Only(animator, [frame](MeshAnimator& a) { a.Stop(frame); });
}

// --- The pool

void MeshAnimatorPool::SetAllAnimators(List animators) {
  m_AllAnimators = std::move(animators);
  // Ends the round in progress; UnusedAnimators refills from the new list when next asked.
  m_UnusedAnimators.clear();
}

const MeshAnimatorPool::List& MeshAnimatorPool::UnusedAnimators() {
  if (m_UnusedAnimators.empty()) m_UnusedAnimators = m_AllAnimators;
  return m_UnusedAnimators;
}

Ref<MeshAnimator> MeshAnimatorPool::NextAnimator() {
  if (UnusedAnimators().empty()) return nullptr;
  Ref<MeshAnimator> next =
      m_UnusedAnimators[static_cast<size_t>(Random::Range(0, static_cast<int>(m_UnusedAnimators.size())))];
  // Of A, B and C, each one drawn leaves the list. If A is the last, the list is refilled and
  // loses A again, so the next round has only B and C and A doesn't come twice running. A single
  // animator stays in, or there would be none to draw.
  std::erase(m_UnusedAnimators, next);
  // The last one of a round stays out of the next draw.
  if (UnusedAnimators().size() > 1 && m_UnusedAnimators.size() == m_AllAnimators.size())
    std::erase(m_UnusedAnimators, next);
  return next;
}

}  // namespace MirelMesh
