#pragma once
// A figure that comes in, then stays in motion: the flip-books "In", "Loop" and "Out" below it.
#include "framework/pictures/flipbooks/MeshAnimatorMultiplexer.h"

namespace MirelMesh {

class FigureAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Play() { PlayAnimator(GetAnimator("In")); }
  // "Out" may be "In" backwards: turning round on its way, the figure goes on from the same picture.
  void PlayAnimator(const engine::Ref<MeshAnimator>& animator);
  bool OutIsReversedIn() const { return m_OutIsReversedIn; }

 private:
  engine::Ref<MeshAnimator> GetAnimator(const char* name);
  void OnMeshAnimatorStop(MeshAnimator& animator);
  engine::Ref<MeshAnimatorMultiplexer> m_MeshAnimatorMultiplexer;  // none: the first one below
  bool m_OutIsReversedIn = false;
};

}  // namespace MirelMesh
