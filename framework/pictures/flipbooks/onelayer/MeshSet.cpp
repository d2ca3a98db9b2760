/*
 * Lists the animators below its object once, on first use, and shows one at a time. Every lookup
 * goes through Elements(), so it works even before OnCreate. Jump, Play and Stop differ just in
 * the delegate they hand to Activate, which puts out the others before it starts the chosen one.
 */
#include "framework/pictures/flipbooks/onelayer/MeshSet.h"

#include "engine/render/Renderer.h"
#include "framework/pictures/flipbooks/ChildKey.h"

using namespace engine;

namespace MirelEngine {

void MeshSetElement::Toggle(bool visible) const {
  if (Animator) Animator->Renderer().SetEnabled(visible);
}

const std::vector<MeshSetElement>& MeshSet::Elements() {
  // The flag is set before the list is filled, so the search runs once even if it finds nothing;
  // animators added later aren't picked up.
  if (!std::exchange(m_HasElements, true)) InitElements();
  return m_Elements;
}

// The first one whose object is on stays visible.
void MeshSet::InitElements() {
  bool hasVisible = false;
  for (const Ref<MeshAnimator>& animator : GetAllBelow<MeshAnimator>(Inactive::kInclude)) {
    MeshSetElement element{MirelMesh::ChildKey(Owner(), animator->Owner(), '/'), animator};
    // An animator with an empty key is left as it is: not listed, stopped or hidden.
    if (element.Key.empty()) continue;
    if (!hasVisible && animator->Owner().ActiveSelf()) {
      hasVisible = true;
    } else {
      animator->Stop();
      element.Toggle(false);
    }
    m_Elements.push_back(std::move(element));
  }
}

const MeshSetElement* MeshSet::Find(const std::string& key) {
  for (const MeshSetElement& element : Elements())
    if (element.Key == key) return &element;
  return nullptr;
}

Ref<MeshAnimator> MeshSet::FindAnimator(const std::string& key) {
  const MeshSetElement* element = Find(key);
  return element ? element->Animator : Ref<MeshAnimator>();
}

void MeshSet::Activate(const std::string& key, const Block& activate, const Block& deactivate) {
  const MeshSetElement* chosen = Find(key);
  for (const MeshSetElement& element : Elements()) {
    // Compared by address, so of two elements with the same key the second is hidden.
    if (&element == chosen) continue;
    if (element.Animator) deactivate(*element.Animator);
    element.Toggle(false);
  }
  // An unknown key leaves m_ActiveKey as it was.
  if (!chosen) return;
  chosen->Toggle(true);
  if (chosen->Animator) activate(*chosen->Animator);
  m_ActiveKey = key;
}

void MeshSet::Jump(const std::string& key, int frame) {
  Activate(key, [frame](MeshAnimator& a) { a.Jump(frame); });
}
void MeshSet::Play(const std::string& key) {
  Activate(key, [](MeshAnimator& a) { a.Play(); });
}
void MeshSet::Play(const std::string& key, int frame) {
  Activate(key, [frame](MeshAnimator& a) { a.Play(frame); });
}

}  // namespace MirelEngine
