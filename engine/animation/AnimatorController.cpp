/*
 * Finds clips by name and reads a controller's graph from text. The graph names its clips by
 * strings, so FindClip is where a name becomes a clip. An override controller asks its own list
 * first and then the original, which may itself be an override, so a lookup can go down a chain.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/animation/Animator.h"

namespace engine {

bool AnimatorStateInfo::IsName(std::string_view name) const { return Is(Animator::Hash(name)); }
bool AnimatorStateInfo::IsTag(std::string_view tag) const {
  return !tag.empty() && tagHash == Animator::Hash(tag);
}

AnimatorController::AnimatorController(std::string_view graph, std::vector<Ref<AnimationClip>> clips)
    : m_Clips(std::move(clips)) {
  m_Graph.ReadText(graph);
}

void AnimatorController::Behaviour::Fields(FieldVisitor& f) { f("state", state), f("behaviour", behaviour); }

void AnimatorController::Fields(FieldVisitor& f) {
  f("m_Clips", m_Clips), f("m_Graph", m_Graph), f("m_Behaviours", m_Behaviours);
}

Ref<AnimationClip> AnimatorController::FindClip(const std::string& name) const {
  for (const Ref<AnimationClip>& clip : m_Clips)
    if (clip && clip->Name() == name) return clip;
  return nullptr;
}

void AnimatorOverrideController::Override::Fields(FieldVisitor& f) { f("clip", clip), f("instead", instead); }

void AnimatorOverrideController::Fields(FieldVisitor& f) {
  AnimatorController::Fields(f);
  f("m_Original", m_Original), f("m_Overrides", m_Overrides);
}

Ref<AnimationClip> AnimatorOverrideController::FindClip(const std::string& name) const {
  // The first entry for a name wins, but one without a clip is passed over, so the original's clip
  // still shows.
  for (const Override& override : m_Overrides)
    if (override.clip == name && override.instead) return override.instead;
  return m_Original->FindClip(name);
}

std::vector<Ref<AnimationClip>> AnimatorOverrideController::Clips() const {
  std::vector<Ref<AnimationClip>> clips = m_Original->Clips();
  // Length and order stay those of the original's list, and empty places stay empty.
  for (Ref<AnimationClip>& clip : clips)
    if (clip) clip = FindClip(clip->Name());
  return clips;
}

}  // namespace engine
