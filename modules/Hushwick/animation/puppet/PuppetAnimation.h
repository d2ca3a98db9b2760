#pragma once
// A flip-book that a puppet acts. Content holds only who moves and how: each frame is drawn when it is first
// shown, and those of the flip-books that nobody has looked at for longest are forgotten.
#include "modules/Hushwick/animation/puppet/PuppetPainter.h"

namespace Hushwick {

class PuppetAnimation : public MeshAnimationAsset {
 public:
  static constexpr int kMostFrames = 1200;  // of all flip-books together: some 30 MB
  ~PuppetAnimation() override { Forget(); }
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  int FrameCount() const override { return static_cast<int>(frames_.size()); }
  engine::Ref<engine::Mesh> FrameMesh(int index) const override;
  std::vector<engine::Vector2> GetPolyColliderPoints(int index) const override;

 private:
  void MakeRoom() const;
  void Forget() const;
  void CollectSounds();
  void DrawFriend(float share, engine::Mesh& mesh) const;
  void DrawMount(float share, engine::Mesh& mesh) const;
  void Draw(const Puppet& puppet, float share, engine::Vector2 at, engine::Mesh& mesh) const;
  engine::Ref<Puppet> m_Puppet;
  engine::Ref<PuppetMotion> m_Motion;
  engine::Ref<PuppetMotion> m_Mood;  // laid over the motion
  engine::Ref<Puppet> m_Mount;       // what it rides, rocking with it
  PuppetLayer m_Layer = PuppetLayer::kAll;
  bool m_FacesLeft = false;
  mutable std::vector<engine::Ref<engine::Mesh>> frames_;
  mutable int drawn_ = 0;
  static inline int allDrawn_ = 0;
  static inline std::vector<const PuppetAnimation*> shown_;  // those with frames; the last one was shown last
};

}  // namespace Hushwick
