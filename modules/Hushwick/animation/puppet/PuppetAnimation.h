#pragma once
// A flip-book that a puppet acts. Content holds only who moves and how: each frame is drawn when it is first
// shown.
#include "modules/Hushwick/animation/puppet/PuppetPainter.h"

namespace Hushwick {

class PuppetAnimation : public MeshAnimationAsset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  int FrameCount() const override { return static_cast<int>(frames_.size()); }
  engine::Ref<engine::Mesh> FrameMesh(int index) const override;

 private:
  void CollectSounds();
  void Draw(const Puppet& puppet, float share, engine::Vector2 at, engine::Mesh& mesh) const;
  engine::Ref<Puppet> m_Puppet;
  engine::Ref<PuppetMotion> m_Motion;
  engine::Ref<PuppetMotion> m_Mood;  // laid over the motion
  PuppetLayer m_Layer = PuppetLayer::kAll;
  bool m_FacesLeft = false;
  mutable std::vector<engine::Ref<engine::Mesh>> frames_;
};

}  // namespace Hushwick
