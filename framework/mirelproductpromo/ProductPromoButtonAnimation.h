#pragma once
// The promotion's button as a flip-book: it comes ("In"), then lives ("Loop").
#include "framework/mirelmesh/MeshAnimatorMultiplexer.h"

namespace MirelProductPromo {

class ProductPromoButtonAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Play() { PlayAnimator(GetAnimator("In")); }
  // "Out" may be "In" backwards: one then goes on where the other was.
  void PlayAnimator(const engine::Ref<MirelMesh::MeshAnimator>& animator);

 private:
  engine::Ref<MirelMesh::MeshAnimator> GetAnimator(const char* name) const;
  void CheckOutIsReversedIn();
  void OnMeshAnimatorStop(MirelMesh::MeshAnimator& animator);
  engine::Ref<MirelMesh::MeshAnimatorMultiplexer> m_MeshAnimatorMultiplexer;
  bool m_OutIsReversedIn = false;
};

}  // namespace MirelProductPromo
