#pragma once
// Shows one of the animators below it at a time. Each is named by its way down, "Body/Idle".
#include <string>
#include <vector>

#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"

namespace MirelEngine {

struct MeshSetElement {
  std::string Key;
  engine::Ref<MeshAnimator> Animator;
  void Toggle(bool visible) const;
};

class MeshSet : public engine::Component {
 public:
  using Block = engine::Delegate<void(MeshAnimator&)>;
  void OnCreate() override { Elements(); }

  const std::vector<MeshSetElement>& Elements();
  const MeshSetElement* Find(const std::string& key);  // null when there is none
  engine::Ref<MeshAnimator> FindAnimator(const std::string& key);
  const std::string& ActiveKey() const { return m_ActiveKey; }  // of the one activated last

  // All hide the others; an unknown key hides everything.
  void Activate(const std::string& key, const Block& activate, const Block& deactivate = &Halt);
  void Jump(const std::string& key, int frame);
  void Play(const std::string& key);
  void Play(const std::string& key, int frame);
  void Stop(const std::string& key) { Activate(key, &Halt); }

 private:
  static void Halt(MeshAnimator& animator) { animator.Stop(); }
  void InitElements();
  std::vector<MeshSetElement> m_Elements;
  std::string m_ActiveKey;
  bool m_HasElements = false;
};

}  // namespace MirelEngine
