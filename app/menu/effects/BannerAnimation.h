#pragma once
// A banner that comes in, then stays in motion: the flip-books "In", "Loop" and "Out" below it.
#include "framework/mirelmesh/MeshAnimatorMultiplexer.h"

namespace VornaletBundle {

class BannerAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Play();
  engine::Ref<MirelMesh::MeshAnimatorMultiplexer> MeshAnimatorMultiplexer();
  bool OutIsReversedIn() const { return m_OutIsReversedIn; }

 protected:
  void PlayAnimator(const engine::Ref<MirelMesh::MeshAnimator>& animator);

 private:
  void OnMeshAnimatorStop(MirelMesh::MeshAnimator& animator);
  engine::Ref<MirelMesh::MeshAnimatorMultiplexer> m_meshAnimatorMultiplexer;  // none: the first one below
  bool m_OutIsReversedIn = false;
};

}  // namespace VornaletBundle
