#pragma once
// Shows one of the animators below it at a time: "In", "Loop" and "Out" of the same figure. Each is named by
// its way down, "Banner.In".
#include <string>
#include <vector>

#include "framework/pictures/flipbooks/MeshAnimator.h"

namespace MirelMesh {

class LayerMaskExtensions {
 public:
  static bool Contains(uint32_t mask, int layer) { return (mask >> (layer & 31) & 1) != 0; }
  static bool Contains(uint32_t mask, const engine::SceneObject* object) {
    return object && Contains(mask, object->Layer());
  }
  static bool Contains(uint32_t mask, const engine::Component* component) {
    return component && Contains(mask, &component->Owner());
  }
};

// The lists are made on first use; after children came, went or got other names, call Invalidate.
class MeshAnimatorMultiplexer : public engine::Component {
 public:
  using Block = engine::Delegate<void(MeshAnimator&)>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { Solo(Animator()); }

  void Generate();
  void Check() {
    if (!m_IsReady) Generate();
  }
  void Invalidate() { m_IsReady = false; }
  uint32_t LayerMask() const { return m_LayerMask; }  // of the objects whose animators take part
  void SetLayerMask(uint32_t mask);

  const std::vector<engine::Ref<MeshAnimator>>& Animators() { return Check(), m_Animators; }
  const std::vector<std::string>& Keys() { return Check(), m_Keys; }  // in the same order
  std::string GenerateKey(const MeshAnimator* animator) const;
  std::string GetKey(const MeshAnimator* animator);  // empty when it isn't one of them
  engine::Ref<MeshAnimator> GetAnimator(const std::string& key);
  bool Contains(const MeshAnimator* animator) { return !GetKey(animator).empty(); }
  bool Contains(const std::string& key) { return GetAnimator(key).Alive(); }

  // The one that is shown.
  engine::Ref<MeshAnimator> Animator();
  void SetAnimator(const engine::Ref<MeshAnimator>& animator) { m_Animator = animator; }

  // All hide the others first; with anything else than one of the animators, that is all.
  void Apply(engine::Ref<MeshAnimator> animator, const Block& activate, const Block& deactivate);
  // The others keep playing, hidden.
  void Solo(const engine::Ref<MeshAnimator>& animator) { Apply(animator, {}, {}); }
  // These stop them.
  void Jump(const engine::Ref<MeshAnimator>& animator);
  void Jump(const engine::Ref<MeshAnimator>& animator, int frame);
  void Play(const engine::Ref<MeshAnimator>& animator);
  void Play(const engine::Ref<MeshAnimator>& animator, int frame);
  void Stop(const engine::Ref<MeshAnimator>& animator);
  void Stop(const engine::Ref<MeshAnimator>& animator, int frame);

 private:
  void Only(const engine::Ref<MeshAnimator>& animator, const Block& activate);
  engine::Ref<MeshAnimator> m_Animator;
  uint32_t m_LayerMask = ~0u;
  std::vector<engine::Ref<MeshAnimator>> m_Animators;
  std::vector<std::string> m_Keys;
  bool m_IsReady = false;
};

// Hands out its animators in a random order: each once a round, and never the same one twice in a row.
class MeshAnimatorPool : public engine::Component {
 public:
  using List = std::vector<engine::Ref<MeshAnimator>>;
  void Fields(engine::FieldVisitor& f) override { f("m_AllAnimators", m_AllAnimators); }
  const List& AllAnimators() const { return m_AllAnimators; }
  void SetAllAnimators(List animators);
  const List& UnusedAnimators();  // those of this round
  engine::Ref<MeshAnimator> NextAnimator();

 private:
  List m_AllAnimators, m_UnusedAnimators;
};

}  // namespace MirelMesh
